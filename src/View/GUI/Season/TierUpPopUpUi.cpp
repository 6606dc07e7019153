/*
 * Fills a popup from the tier number in its parameter: the tier's name on two labels, a mark for
 * the grade, and the group's icon on four textures. OnInit hides the marks before it looks the
 * tier up, so an unknown tier leaves them all dark and sets no name or icon.
 */
#include "DB/I18N.h"
#include "DB/LeagueTierDB.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Season/SeasonParams.h"
#include "View/Util/TextureLoader.h"

// The player's guild has reached a higher tier of the league.
class TierUpPopUpUi : public UiCtrlT<TierUpParam> {
public:
    void OnTest() override { _uiParam->newTier = 9; }
    void OnInit() override;

private:
    // Grades repeat in threes from tier 2 on: 2, 3 and 4 give 0, 1 and 2, and 5 gives 0 again.
    // Tier 1 stands alone.
    static int GetTier123Idx(int tier) { return tier == 1 ? -1 : (tier + 1) % 3; }
    static std::string GetTierIconName(int tierGroup)
    {
        return tierGroup >= 1 && tierGroup <= 8 ? Format("LeagueIcon_{0}", tierGroup) : "";
    }

    Ref<UITexture> _texTierL, _texTierR, _texWingL, _texWingR;
    std::vector<Ref<Object>> _tier123;    // the grades within a tier
    Ref<UILabel> _labelTier1, _labelTier2;

    FIELDS_ON(TierUpPopUpUi, UiCtrl, _texTierL, _texTierR, _texWingL, _texWingR, _tier123, _labelTier1, _labelTier2)
};
COMPONENT(TierUpPopUpUi)

void TierUpPopUpUi::OnInit()
{
    for (const Ref<Object>& mark : _tier123)
        mark->SetActive(false);
    const LeagueTierDef* tier = LeagueTierDB::Get().FindDef(_uiParam->newTier);
    if (!tier)
        return;
    _labelTier1->SetText(Tr(tier->name));
    _labelTier2->SetText(Tr(tier->name));
    // For tier 1 the -1 becomes the largest size_t, which fails the bound, so no mark is lit.
    if (const size_t grade = size_t(GetTier123Idx(tier->id)); grade < _tier123.size())
        _tier123[grade]->SetActive(true);
    if (const std::string icon = GetTierIconName(tier->group); !icon.empty())
        for (const Ref<UITexture>& texture : {_texTierL, _texTierR, _texWingL, _texWingR})
            TextureLoader::Load(*texture, "Images/GUI/" + icon);
}
