/*
 * Turns a dialog into a queue of functions that each show one line, and plays them in order. Both
 * forms of StartDialog build the queue and hand it to Play, which drops what was there and shows
 * the first line. From then on the screen drives it: its onNext callback fetches the next line,
 * and when none is left End hides the screen, unless it is to stay, and tells the caller.
 */
#include "View/SceneManagers/NpcDialogManager.h"

#include "DB/CommonDialogDB.h"
#include "Framework/Session/ContentReset.h"
#include "Ports/ITutorialManager.h"
#include "View/GUI/Base/GuiManager.h"

#include <utility>

COMPONENT(NpcDialogManager)

void NpcDialogManager::OnCreated()
{
    Instance = this;
    ContentReset::parts[ContentReset::Screens].Add([this] { ResetContent(); }, this);
}

void NpcDialogManager::StartDialog(CommonDialogType type, std::vector<int> dialogIds, NpcDialogOptions options)
{
    std::vector<Line> lines;
    // The row is looked up when its line is shown, not here. _options is read then too, so it is
    // the set that Play has stored by that time.
    for (int id : dialogIds)
        lines.push_back([this, type, id](INpcDialogUi& ui) {
            const CommonDialogDef& row = type == CommonDialogType::TerritoryQuest ? TerritoryDialogDB::Get().GetDef(id)
                                                                                  : ChapterDialogDB::Get().GetDef(id);
            ui.DoSay(
                type, row, _options, [this] { ShowNextDialog(); }, [this] { Skip(); });
        });
    Play(std::move(lines), std::move(options));
}

void NpcDialogManager::StartDialog(std::string speakerName, std::string msg, int slotIdx, NpcDialogOptions options)
{
    Play({[=, this](INpcDialogUi& ui) {
        ui.DoSay(
            slotIdx, speakerName, {}, msg, _options, [this] { ShowNextDialog(); }, [this] { Skip(); });
    }},
        std::move(options));
}

void NpcDialogManager::Play(std::vector<Line> lines, NpcDialogOptions options)
{
    // Must come before the new options are stored, because keeping the screen is noted in the old
    // ones.
    ResetContent(false, true);
    // With nothing to say, the end is told at once and no screen is opened.
    if (lines.empty()) {
        if (options.onDialogEnd)
            options.onDialogEnd();
        return;
    }
    _lines = std::move(lines);
    _options = std::move(options);
    ShowNextDialog();
}

void NpcDialogManager::ShowNextDialog()
{
    INpcDialogUi* const ui = _nextLine < _lines.size() ? GetReadyUi() : nullptr;
    if (!ui)
        return End();
    // A copy, since the screen may call onNext while the line still runs. On the last line that
    // leads to End, which clears _lines and would destroy the running function.
    const Line line = _lines[_nextLine++];
    line(*ui);
}

// None when this build has no such screen: the dialog ends, and the game goes on.
INpcDialogUi* NpcDialogManager::GetReadyUi()
{
    if (_dialogUi && _dialogUi->GetUiState() == UiState::Inited)
        _dialogUi->SetActive(true);
    else
        _dialogUi = GuiManager::Get().LoadStaticUi(UiId::NpcDialogUi);
    return dynamic_cast<INpcDialogUi*>(_dialogUi.Get());
}

void NpcDialogManager::End()
{
    ResetContent();
    ITutorialManager::Get().OnUiClose(UiId::NpcDialogUi);
    // Taken out before the call, so it runs once and a dialog it starts can store its own options.
    // The reset above comes first for the same reason: later, it would wipe that new dialog.
    if (const auto onEnd = std::exchange(_options.onDialogEnd, nullptr))    // it may start the next dialog
        onEnd();
}

void NpcDialogManager::Skip()
{
    ITutorialManager::Get().OnUiClose(UiId::NpcDialogUi);
    if (const auto onSkip = _options.onSkipBt)
        onSkip();
}

// Unloading wins over keeping. onDialogEnd is left in _options, because End calls it after this.
void NpcDialogManager::ResetContent(bool forceUnloadUi, bool forceKeepUi)
{
    _lines.clear();
    _nextLine = 0;
    if (forceKeepUi)
        _options.dontCloseUi = true;
    if (!_dialogUi)
        return;
    if (forceUnloadUi)
        GuiManager::Get().CloseUi(std::exchange(_dialogUi, nullptr));
    else if (!_options.dontCloseUi)
        _dialogUi->SetActive(false);
}
