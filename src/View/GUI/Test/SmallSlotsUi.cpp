#include "DB/I18N.h"
#include "DB/SkillDB.h"
#include "Entity/Home.h"
#include "Framework/Files/ResourcesPath.h"
#include "View/GUI/Barrack/CharPortraitPanelUi.h"
#include "View/GUI/Controls/FeeButton.h"
#include "View/GUI/Controls/ProgressBarUi.h"
#include "View/GUI/Item/ItemExpGaugeUiCtrl.h"
#include "View/GUI/Rewards/HeroPreviewPopupUi.h"
#include "View/GUI/Slots/IconThumbUiCtrl.h"
#include "View/GUI/Slots/SkillEntryUi.h"

// Small widgets of heroes and items. A button fills the gauges up.
class SmallSlotsUi : public UiCtrl {
public:
    void OnFirstFrame() override
    {
        UiCtrl::OnFirstFrame();
        for (int i = 0; i < int(_stars.size()); i++)
            _stars[size_t(i)]->SetUiParam(HeroStarUiParam{.birthGrade = BirthGrade(i + 1), .rarity = i + 2});
        const Reward rewards[] = {Reward(RewardType::General, 1500, PredefinedItemId::Gold), Reward(RewardType::Gear, 1, 110205),
            Reward(RewardType::Character, 1, 110013), Reward(RewardType::Costume, 1, 900001)};
        for (size_t i = 0; i < std::size(rewards); i++)
            _icons[i]->UpdateWith(rewards[i], true);
        _icons.back()->UpdateWith("");
        _skillIcon->Init(SkillDB::Get().GetDef(11001));
        _scrap->Init(ResourcesPath::dummyIconRootDir, "12 / 30", Tr("보유"));
        for (int i = 0; i < int(_gauges.size()); i++)
            _gauges[size_t(i)]->UpdateWith(ItemType::Gear, 3, i * 2, (i + 1) * 150);
        for (int i = 0; i < int(_stats.size()); i++)
            _stats[size_t(i)]->Init(Tr("전투력"), 1200, (i - 1) * 35);
        for (int i = 0; i < int(_portraits.size()); i++)
            _portraits[size_t(i)]->UpdateWith(i * 4 + 1, i == 0 ? 2 : 110010, i != 2);
        _feeBt->Setup("", EntranceFeeType::Food, 12);
        _progress->Init(30, 120);
    }
    void OnClickLevelUp()
    {
        for (const Ref<ItemExpGaugeUiCtrl>& gauge : _gauges)
            gauge->TweenUpTo(4, 10, {});
        _progress->SetCurValue(100);
    }

private:
    std::vector<Ref<HeroStarUiCtrl>> _stars;
    std::vector<Ref<IconThumbUiCtrl>> _icons;
    Ref<SkillIconUiCtrl> _skillIcon;
    Ref<ScrapThumbUiCtrl> _scrap;
    std::vector<Ref<ItemExpGaugeUiCtrl>> _gauges;
    std::vector<Ref<CharStatEntryUiCtrl>> _stats;
    std::vector<Ref<HeroPortraitUiCtrl>> _portraits;
    Ref<FeeButton> _feeBt;
    Ref<ProgressBarUi> _progress;
    FIELDS_ON(SmallSlotsUi, UiCtrl, _stars, _icons, _skillIcon, _scrap, _gauges, _stats, _portraits, _feeBt, _progress)
    METHODS(SmallSlotsUi, OnClickLevelUp)
};
COMPONENT(SmallSlotsUi)
