/*
 * Lets the player pick the language of the texts, with buttons indexed by LangType. A click moves
 * the mark first; then the player is asked and sent to the title, or, by a developer setting, the
 * change happens in place. Both ways go through Change, which saves the choice and switches I18N.
 * If he declines, the mark goes back to the old language.
 */
#include "View/GUI/GameConfig/GameConfigLanguagePageUi.h"

#include "DB/I18N.h"
#include "Engine/Ui/UIRoot.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Option/DeviceConfig.h"
#include "Ports/IContentsGuideManager.h"
#include "Ports/IMainFrame.h"
#include "Ports/ISceneLoadingManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/MsgBoxUi.h"

COMPONENT(GameConfigLanguagePageUi)

void GameConfigLanguagePageUi::OnInit()
{
    std::vector<Vec3> places;    // those of the languages that there are stand side by side
    // All places are read before any button moves, because later buttons take places that earlier
    // ones have already left. With languages 0, 2 and 3 valid, button 2 moves to places[1] and
    // button 3 to places[2], where button 2 stood.
    for (const auto& button : _langButtons)
        places.push_back(button->GetObject().GetLocalPosition());
    size_t shown = 0;
    for (size_t i = 0; i < _langButtons.size(); i++) {
        const LangType language = LangType(i);
        if (I18N::IsValidLang(language))
            _langButtons[i]->GetObject().SetLocalPosition(places[shown++]);
        _langButtons[i]->SetText(LangTypeS::values[i]);
        _langButtons[i]->SetActive(I18N::IsValidLang(language));
        _langButtons[i]->SetClickHandler([this, language] { OnClickLangBt(language); });
    }
    Refresh();
}

void GameConfigLanguagePageUi::OnRefresh(int) { Mark(DeviceConfig::instance().Lang); }

void GameConfigLanguagePageUi::Mark(LangType language)
{
    for (size_t i = 0; i < _langButtons.size(); i++)
        _langButtons[i]->Select(LangType(i) == language);
}

void GameConfigLanguagePageUi::OnClickLangBt(LangType language)
{
    Mark(language);
    // Picking the language in use ends here, with no question and no reload.
    if (language == DeviceConfig::instance().Lang)
        return;
    if (DeveloperConfig::Get().misc.dontMoveTitleOnChangeLang)
        ChangeInPlace(language);
    else
        AskToChange(language);
}

static void Change(LangType language)
{
    DeviceConfig::instance().SetLang(language);
    DeviceConfig::Save();
    I18N::ChangeLanguage(language);
}

void GameConfigLanguagePageUi::AskToChange(LangType language)
{
    const LangType old = DeviceConfig::instance().Lang;
    const std::string text =
        Format("[{0}] → [{1}]\\n{2}", LangTypeS::values[int(old)], LangTypeS::values[int(language)], Tr("타이틀_이동"));
    const Ref<MsgBoxUi> box = talk::ShowBox("", text, MsgBoxType::YesNo);
    // Without a box nobody can answer, so the mark goes back at once.
    if (!box)
        return Mark(old);
    // The page is tested before its mark is put back, as it may be gone when the answer comes. The
    // change itself needs only the captured language, so it works without the page.
    box->SetResultCb([page = Ref(this), language, old](const UiResult& result) {
        if (result.btId == ButtonId::Ok) {
            Change(language);
            ISceneLoadingManager::needApplyLanguageForStaticUis = true;
            IMainFrame::Get().MoveToTitleScene(SceneNames::LiveTitle);
        } else if (page) {
            page->Mark(old);
        }
    });
}

void GameConfigLanguagePageUi::ChangeInPlace(LangType language)
{
    Change(language);
    IContentsGuideManager::Get().Make();
    UiCtrl::rootUiCtrl->RefreshUiLabels();
    // Texts that a screen sets in OnRefresh change language only when that runs again, so each
    // UiCtrl below the UI root is marked for it.
    if (const Ref<UIRoot> root = UIRoot::First())
        for (const Ref<UiCtrl>& screen : root->GetObject().FindAllDown<UiCtrl>())
            screen->SetNeedRefresh();
}
