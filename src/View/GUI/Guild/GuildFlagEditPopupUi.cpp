/*
 * Edits a copy of a badge and hands it back on save. OnInit takes the four numbers from the
 * parameter and sorts the known flags into shapes and signs. The tabs switch between these two
 * lists and the colours; a click in either, or the random button, changes _badgeUnits and
 * refreshes preview and marks. The caller's badge stays untouched until it accepts the result.
 */
#include "View/GUI/Guild/GuildFlagEditPopupUi.h"

#include "DB/GuildFlagDB.h"
#include "DB/I18N.h"
#include "Framework/Settings/ViewSettings.h"
#include "Framework/Time/TimeSystem.h"

#include <random>

COMPONENT(GuildFlagShapeEntryUiCtrl)
COMPONENT(GuildFlagEditPopupUi)

static constexpr int firstSign = 1000;    // shapes have smaller numbers

void GuildFlagShapeEntryUiCtrl::UpdateWith(const GuildFlagDef& shape, bool isChosen)
{
    guildbadge::ShowShape(*_icon, shape.id);
    _selected->SetActive(isChosen);
}

void GuildFlagEditPopupUi::OnTest() { SetUiParam(GuildFlagEditPopupUiParam{.badgeUnits = {1, 1003, 1, 5}}); }

void GuildFlagEditPopupUi::OnInit()
{
    _badgeUnits = _uiParam->badgeUnits;
    // The code below indexes 0 to 3 directly; numbers missing from a short badge become 0.
    _badgeUnits.resize(4);
    for (auto& shapes : _shapes)
        shapes.clear();
    // The comparison serves as index: id 1 goes to list 0, the shapes, and id 1003 to list 1, the
    // signs.
    for (const GuildFlagDef* def : GuildFlagDB::Get().GetAllDefs())
        _shapes[def->id >= firstSign].push_back(def);
    static constexpr std::string_view titles[] = {"깃발", "문양", "염료"};
    _tabCtrl->Clear();
    for (int tab = 0; tab < int(std::size(titles)); tab++)
        _tabCtrl->Setup(tab, Tr(titles[tab]), TabState::Enable, [this, tab](int, TabState state) {
            if (state == TabState::Enable)
                ShowTab(tab);
        });
    _tabCtrl->Show(0);
    Refresh();
}

void GuildFlagEditPopupUi::ShowTab(int tab)
{
    const bool isColors = tab == 2;
    _itemArea->SetActive(!isColors);
    _colorListView->SetActive(isColors);
    if (isColors)
        return;
    // Used both as the list to show and as the place in _badgeUnits to change, so the two must
    // keep the same order.
    _shown = tab;
    ShowShapes();
}

void GuildFlagEditPopupUi::ShowShapes()
{
    _itemListView->Rows<GuildFlagShapeEntryUiCtrl>(
        _shapes[_shown],
        [this](GuildFlagShapeEntryUiCtrl& entry, const GuildFlagDef* shape) {
            entry.UpdateWith(*shape, shape->id == _badgeUnits[_shown]);
        },
        [this](GuildFlagShapeEntryUiCtrl&, int index) {
            _badgeUnits[_shown] = _shapes[_shown].at(size_t(index))->id;
            Refresh();
        });
}

void GuildFlagEditPopupUi::ShowColors(std::vector<ColorButton>& buttons, int chosen)
{
    for (int i = 0; i < int(buttons.size()); i++) {
        buttons[i].color->SetColor(guildbadge::GetColor(i));
        buttons[i].chosen->SetActive(i == chosen);
    }
}

void GuildFlagEditPopupUi::OnRefresh(int)
{
    _preview->Setup(_badgeUnits);
    _itemListView->Refresh();
    ShowColors(_colorList1, _badgeUnits[2]);
    ShowColors(_colorList2, _badgeUnits[3]);
}

void GuildFlagEditPopupUi::OnClickColorBtn(int part, int color)
{
    // The colours follow shape and sign: part 0 changes number 2, the shape's colour, and part 1
    // changes number 3, the sign's.
    _badgeUnits[2 + part] = color;
    Refresh();
}

void GuildFlagEditPopupUi::OnClickRandom()
{
    std::mt19937 random(unsigned(TimeEx::fixedTickCnt));
    // Needs a count above 0, as count - 1 would wrap around; hence the tests for empty lists at
    // both uses.
    const auto draw = [&](size_t count) { return std::uniform_int_distribution<size_t>(0, count - 1)(random); };
    for (int part = 0; part < 2; part++)
        if (!_shapes[part].empty())
            _badgeUnits[part] = _shapes[part][draw(_shapes[part].size())]->id;
    for (int part = 2; part < 4; part++)
        if (const size_t colors = ViewSettings::Get().guildFlagColors.size())
            _badgeUnits[part] = int(draw(colors));
    Refresh();
}

void GuildFlagEditPopupUi::OnClickSave() { Close(GuildFlagEditPopupUiResult{{ButtonId::Ok}, _badgeUnits}); }
