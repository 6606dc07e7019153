/*
 * Shows one stage in detail: Show stores the definition, then fills in the place, the stars, the
 * rewards and the enemies, and ends on the first info page. Only a pointer to the definition is
 * kept, so it must live as long as the panel shows it. The stars are looked up again on each
 * update, and _clearGrade remembers what is drawn, so that an unchanged grade costs no redraw.
 */
#include "View/GUI/BattleReady/StagePanel.h"

#include "DB/CharacterDB.h"
#include "DB/RewardGroupDB.h"
#include "DB/StageDB.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IWorldManager.h"
#include "View/GUI/Barrack/HeroParams.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

COMPONENT(StagePanel)

void StagePanel::Show(const StageDef& stage)
{
    _stageDef = &stage;
    // Forgets the former stage's grade. Otherwise a new stage with the same grade would leave
    // UpdateStars early, and the sweep hint would still be that of the old one.
    _clearGrade = -1;
    ShowPlace();
    UpdateStars();
    ShowRewards();
    ShowEnemies();
    SelectInfoPage(0);
}

void StagePanel::ShowPlace()
{
    const StageDef& stage = *_stageDef;
    _chapter->SetText(StageUtil::BuildChapterName(stage, true));
    _title->SetText(StageUtil::MakeStageCaption(stage, StageUtil::StageCaptionType::StageIdAndName));
    _goal->SetText(stage.SubName());
    _desc->SetText(stage.Desc());
    _stageSpec->SetActive(int(stage._stageSpec) > 0);
    // The name is looked up even when the label is hidden, so 0 has to be a valid index too.
    _stageSpec->SetText(GameConst::StageSpecNames[size_t(stage._stageSpec)]);
    _stageLvObject->SetActive(stage.stageLv != -1);
    _stagedifficultylv->SetText(Format("Lv {0}", stage.stageLv));
    const std::vector<std::string> descs = stage.StarDescs();
    for (size_t i = 0; i < std::min(descs.size(), _starDescs.size()); i++)
        _starDescs[i]->SetText(descs[i]);
    _stageImg->SetTexture(ResourcesPath::bgIllustRootDir + stage.scenario);
    // With three entries in mobID, image 0 takes index 2, image 1 index 1 and image 2 index 0; a
    // fourth image would be hidden.
    for (size_t i = 0; i < _enemyImgs.size(); i++) {
        // The last one in the list is the strongest.
        const CharacterDef* enemy =
            i < stage.mobID.size() ? CharacterDB::Get().FindDef(stage.mobID[stage.mobID.size() - 1 - i]) : nullptr;
        _enemyImgs[i]->SetActive(enemy);
        if (enemy)
            TextureLoader::Load(*_enemyImgs[i], "Images/Illust/Bust/" + enemy->portrait);
    }
}

void StagePanel::UpdateStars()
{
    // An update may come before Show has set a stage.
    if (!_stageDef)
        return;
    const int grade = IWorldManager::Get().GetStage(_stageDef->id)->clearGrade;
    if (grade == _clearGrade)
        return;
    _clearGrade = grade;
    // A grade above 3 counts as no stars at all.
    const int stars = grade > 3 ? 0 : grade;
    _star1->SetActive(stars >= 1);
    _star2->SetActive(stars >= 2);
    _star3->SetActive(stars >= 3);
    constexpr StageType swept[] = {StageType::Normal, StageType::Boss, StageType::Special, StageType::Weekly};
    _sweepHint->SetActive(stars < 3 && _stageDef->sweepOff == 0 && std::ranges::count(swept, _stageDef->type) > 0);
}

void StagePanel::ShowRewards()
{
    _rewardListView->Rows<RewardEntryUiCtrl>(_stageDef->rewItemID, [](RewardEntryUiCtrl& entry, int rewardGroupId) {
        if (const RewardGroupDef* group = RewardGroupDB::Get().FindDef(rewardGroupId))
            entry.Setup(*group);
        else
            entry.SetupEmpty();
    });
}

void StagePanel::ShowEnemies()
{
    _enemyListView->Rows<RewardEntryUiCtrl>(_stageDef->mobID, [](RewardEntryUiCtrl& entry, int charId) {
        entry.Setup(Reward(RewardType::Character, 1, charId));
        // The id is captured by value, since the click comes after this callback has returned.
        entry.SetCustomClickHandler([charId] { GoTo(HeroMainUiParam{.charId = charId, .allowNavigation = false}); });
    });
}

void StagePanel::SelectInfoPage(int page)
{
    _infoPageRoot0->SetActive(page == 0);
    _infoPageBt0->Select(page == 0);
    _infoPageRoot1->SetActive(page == 1);
    _infoPageBt1->Select(page == 1);
}
