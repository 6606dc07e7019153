/*
 * Builds a column of buttons by cloning one hidden template for each guardian of the player, then
 * fits the back frame to the number of rows. A touch on a row closes the popup with that
 * guardian's charNo as its result. The rows are kept in _entryUis, which gives each new row its
 * index and lets the tutorial find a button by name.
 */
#include "DB/GuardianDB.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Text/Format.h"
#include "Ports/IGuardianManager.h"
#include "View/GUI/Base/ButtonFindParam.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/BattleReady/GuardianThumbUi.h"
#include "View/GUI/BattleReady/PartyParams.h"

// All guardians of the player, in a column over the place that they are chosen for.
class GuardianDropListPopupUi : public UiCtrlT<GuardianDropListPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    bool FindButtonForTutorial(ButtonFindParam& param) override;

private:
    float _entryInitY = 50, _entryHeight = 92, _entryScale = 1;    // a positive height lets it grow upwards
    Ref<GuardianThumbUi> _entryTemplate;
    Ref<UISprite> _backframe;
    std::vector<Ref<GuardianThumbUi>> _entryUis;
    FIELDS_ON(GuardianDropListPopupUi, UiCtrl, _entryInitY, _entryHeight, _entryScale, _entryTemplate, _backframe)
};

COMPONENT(GuardianDropListPopupUi)

void GuardianDropListPopupUi::OnTest()
{
    // Test guardians, one for each definition of rarity 0, are made only if the player has none.
    if (IGuardianManager::Get().GetGuardianCnt() > 0)
        return;
    for (const GuardianDef* def : GuardianDB::Get().GetAllDefs())
        if (def->rarity == 0)
            IGuardianManager::Get().CreateGuardian(def->id);
}

void GuardianDropListPopupUi::OnInit()
{
    // Without a place the popup stays where it was laid out.
    if (_uiParam->place)
        GetObject().SetPosition(*_uiParam->place);
    // The template is switched off and serves only as a source for clones, so each clone has to be
    // switched on again below.
    _entryTemplate->SetActive(false);
    // The exchange empties the list before the old rows are destroyed, so the indexes below start
    // at 0 again and a repeated init doesn't double the column.
    for (const Ref<GuardianThumbUi>& entry : std::exchange(_entryUis, {}))
        world::Destroy(entry->GetObject());
    for (const auto& guardian : IGuardianManager::Get().GetGuardianList()) {
        const float index = float(_entryUis.size());
        const Ref<Object> made = world::Clone(_entryTemplate->GetObject(), &GetObject());
        // With the defaults 50 and 92 the rows stand at 50, 142 and 234.
        made->SetLocalPosition({0, _entryInitY + index * _entryHeight, 0});
        made->SetLocalScale({_entryScale, _entryScale, 1});
        made->SetActive(true);
        const Ref<GuardianThumbUi> entry = made->Get<GuardianThumbUi>();
        // The handler holds its own share of the guardian, so it doesn't depend on the manager's
        // list staying the same while the popup is open.
        entry->Setup(Format("GuardianCandi_{0}", int(index)), guardian, [this, guardian] {
            Close(GuardianDropListPopupUiResult{{}, guardian->charNo});
        });
        _entryUis.push_back(entry);
    }
    const float step = std::abs(_entryHeight), first = std::abs(_entryInitY);
    // Half a step reaches from a row's centre to its edge, so the defaults leave a margin of 50 -
    // 46 = 4 at either end. Three rows give 2 * 4 + 3 * 92 = 284.
    const float height = 2 * (first - step / 2) + step * float(_entryUis.size());
    _backframe->SetSize(_backframe->GetWidth(), int(height));
    // The frame's place is half its height from the origin, up or down by the sign of
    // _entryHeight: 142 for the three rows above.
    _backframe->GetObject().SetLocalPosition({0, (_entryHeight < 0 ? -height : height) / 2, 0});
}

bool GuardianDropListPopupUi::FindButtonForTutorial(ButtonFindParam& param)
{
    const auto found = std::ranges::find_if(
        _entryUis, [&](const Ref<GuardianThumbUi>& entry) { return entry->GetGuardian()->charDefCache()->Name() == param.id; });
    // Other kinds of search, and names that no row has, are left to the base class. Of several
    // guardians with the same name the first row is taken.
    if (param.findType != ButtonFindType::CharNameKey || found == _entryUis.end())
        return UiCtrl::FindButtonForTutorial(param);
    param.SetResult((*found)->GetObject());
    return true;
}
