/*
 * Moves guild settings between _settings and the controls of a form. ShowForm writes them out and
 * ReadForm takes back description, level and toggles. Badge and nation are changed in popups,
 * whose results go into _settings at once, so ReadForm leaves them alone.
 */
#include "View/GUI/Guild/GuildFormUi.h"

#include "DB/LeagueNationDB.h"
#include "DB/PlayerLevelDB.h"
#include "View/GUI/Guild/GuildFlagEditPopupUiParam.h"
#include "View/GUI/Guild/GuildNationEditParam.h"
#include "View/Util/DisplayTexts.h"

#include <charconv>

// Choices are counted from 1.
static void Choose(const std::vector<Ref<UIToggle>>& toggles, int choice)
{
    // A choice of 0 matches no toggle and so switches them all off.
    for (int number = 1; const Ref<UIToggle>& toggle : toggles)
        toggle->SetValue(number++ == choice);
}

static void TakeChoice(int& choice, const std::vector<Ref<UIToggle>>& toggles)
{
    // If no toggle is on, the choice keeps its former value; if several are, the last one counts.
    for (int number = 1; const Ref<UIToggle>& toggle : toggles) {
        if (toggle->GetValue())
            choice = number;
        number++;
    }
}

static int ReadNumber(const std::string& text)
{
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be a number: "12" gives 12, but "12a", an empty text or one too large
    // for an int gives 0.
    return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

int GuildFormUi::GetHighestLevel()
{
    int highest = 0;
    // Takes the id of the last row, so the result depends on the levels coming in ascending order.
    // Without rows it is 0.
    for (const PlayerLevelDef* level : PlayerLevelDB::Get().GetAllDefs())
        highest = level->id;
    return highest;
}

void GuildFormUi::ShowForm()
{
    ShowBadge();
    ShowNation(_settings.nationId);
    _guildDesc->SetValue(_settings.intro);
    // Stored from 0 but shown from 1: a stored 0 appears as 1, and ReadForm subtracts the 1 again.
    _levelLimit->SetValue(std::to_string(_settings.lvLimit + 1));
    Choose(_tendencyToggles, _settings.tendency);
    Choose(_joinTypeToggles, _settings.joinType);
    Choose(_battleFieldToggles, _settings.gwarTime);
    UiUtil::DisplayGWarTime(_guildwarTimeText);
}

void GuildFormUi::ReadForm()
{
    _settings.intro = _guildDesc->GetValue();
    _settings.lvLimit = ReadNumber(_levelLimit->GetValue()) - 1;
    TakeChoice(_settings.tendency, _tendencyToggles);
    TakeChoice(_settings.joinType, _joinTypeToggles);
    TakeChoice(_settings.gwarTime, _battleFieldToggles);
}

void GuildFormUi::ShowNation(int nationCode)
{
    // An unknown code is stored as 0, no nation, and shows the empty outline.
    _settings.nationId = LeagueNationDB::Get().FindDef(nationCode) ? nationCode : 0;
    _nationFlag->SetSpriteName(_settings.nationId ? UiUtil::GetNationFlagName(nationCode) : "ic_flag_outline");
}

void GuildFormUi::OnClickFlagEdit()
{
    Open(GuildFlagEditPopupUiParam{.badgeUnits = _settings.badgeUnits}, [this](const GuildFlagEditPopupUiResult& result) {
        if (result.btId != ButtonId::Ok)
            return;
        _settings.badgeUnits = result.badgeUnits;
        ShowBadge();
    });
}

void GuildFormUi::OnClickNationEdit()
{
    Open(GuildNationEditParam{._nationCode = _settings.nationId}, [this](const GuildNationEditResult& result) {
        if (result.btId == ButtonId::Ok)
            ShowNation(result.nationCode);
    });
}
