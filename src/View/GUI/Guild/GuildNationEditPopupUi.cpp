/*
 * Lets one nation be chosen from lists split by first letter. OnInit takes over the nation chosen
 * before and shows its tab; ShowNations collects, sorts and lists the nations of a tab. A click on
 * a row only changes _nationCode, which outlasts a change of tab, and the button closes the popup
 * with that code.
 */
#include "View/GUI/Guild/GuildNationEditPopupUi.h"

#include "DB/LeagueNationDB.h"
#include "Framework/Text/QvUtilText.h"
#include "View/Util/DisplayTexts.h"

#include <algorithm>
#include <cctype>

COMPONENT(NationListEntryUiCtrl)
COMPONENT(GuildNationEditPopupUi)

static constexpr struct {
    std::string_view caption;
    // Upper bound of the tab, as a capital. The entries must ascend, since FindTab takes the first
    // that fits.
    char last;
} tabs[] = {{"A~E", 'E'}, {"F~J", 'J'}, {"K~O", 'O'}, {"P~T", 'T'}, {"U~Z", 'Z'}};

// Names with other letters stand on the first tab.
static int FindTab(const LeagueNationDef& nation)
{
    // Made unsigned because isalpha must not be given a negative char. Bytes from 0x80 on, such as
    // the start of a UTF-8 letter outside ASCII, go to tab 0, and so does an empty name.
    const unsigned char first = nation.name.empty() ? 0 : (unsigned char)(nation.name.front());
    if (first >= 0x80 || !std::isalpha(first))
        return 0;
    // A name like "korea" gives K, which is past E and J but not past O, so the tab is 2.
    return int(std::ranges::find_if(tabs, [&](const auto& tab) { return std::toupper(first) <= tab.last; }) - tabs);
}

void NationListEntryUiCtrl::UpdateWith(const LeagueNationDef& nation, bool isChosen)
{
    _nationName->SetText(nation.name);
    _nationFlag->SetSpriteName(UiUtil::GetNationFlagName(nation.id));
    _selected->SetActive(isChosen);
}

void GuildNationEditPopupUi::OnInit()
{
    const LeagueNationDef* chosen = LeagueNationDB::Get().FindDef(_uiParam->_nationCode);
    _nationCode = chosen ? chosen->id : 0;
    _tabCtrl->Clear();
    for (int tab = 0; tab < int(std::size(tabs)); tab++)
        _tabCtrl->Setup(tab, tabs[tab].caption, TabState::Enable, [this, tab](int, TabState state) {
            if (state == TabState::Enable)
                ShowNations(tab);
        });
    // Show runs ShowNations while this is false, so only that first list starts at the chosen
    // nation; later ones start at the top.
    _hasOpened = false;
    _tabCtrl->Show(chosen ? FindTab(*chosen) : 0);
    _hasOpened = true;
}

void GuildNationEditPopupUi::ShowNations(int tab)
{
    _nations.clear();
    for (const LeagueNationDef* nation : LeagueNationDB::Get().GetAllDefs())
        if (FindTab(*nation) == tab)
            _nations.push_back(nation);
    std::ranges::sort(_nations, [](const auto* a, const auto* b) { return TextUtil::CompareNames(a->name, b->name) < 0; });
    const auto chosen = _hasOpened ? _nations.end() : std::ranges::find(_nations, _nationCode, &LeagueNationDef::id);
    _nationlist->Init(
        int(_nations.size()), chosen == _nations.end() ? 0 : int(chosen - _nations.begin()),
        [this](Object& entry, int index) {
            const LeagueNationDef& nation = *_nations.at(size_t(index));
            layouts::FindPart<NationListEntryUiCtrl>(entry)->UpdateWith(nation, nation.id == _nationCode);
        },
        {},
        [this](Object&, int index) {
            _nationCode = _nations.at(size_t(index))->id;
            _nationlist->Refresh();
        });
}

void GuildNationEditPopupUi::OnClickNationBt() { Close(GuildNationEditResult{{ButtonId::Ok}, _nationCode}); }
