/*
 * Fills a row for one place where loot is found, either a stage or a looting location. Each
 * UpdateWith finds the definition, lets ShowStage or ShowLocation write the texts and the icon,
 * and then calls ShowOpen. ShowOpen stores the result in _stageActive and colours the row, so the
 * lock picture, which reads that flag, has to be set last. Rows can be filled again with another
 * kind of place, and the normal colour of the names is shared by all rows.
 */
#include "View/GUI/Slots/LootingListEntryUi.h"

#include "DB/I18N.h"
#include "DB/LootingLocationDB.h"
#include "DB/StageDB.h"
#include "Engine/Ui/Tweens.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IWorldManager.h"
#include "View/Util/LootingList.h"

COMPONENT(LootingListEntryUi)

static const Color red = Color::Rgb(0xe2605a);

// The first row created with a name label supplies the normal colour for the whole class; later
// rows leave it alone.
void LootingListEntryUi::OnCreated()
{
    if (!defaultColor && _stageName)
        defaultColor = _stageName->GetColor();
}

// Any id that LootingLocationDB doesn't have counts as a stage; StageDB isn't asked.
bool LootingListEntryUi::IsStageDropItem(int locationID) { return !LootingLocationDB::Get().FindDef(locationID); }

static bool IsOpen(int buttonId) { return !IContentsLockManager::Get().IsLockedByBtnId(ButtonType(buttonId)); }

// ---- What it shows ----

void LootingListEntryUi::UpdateWith(const LootingItem& item)
{
    if (_stageIconImg)
        _stageIconImg->SetColor({});
    if (item.stageDef)
        ShowStage(*item.stageDef, true);
    if (item.lootingLocationDef)
        ShowLocation(*item.lootingLocationDef);
    // When both definitions are set, the location has overwritten the name and icon of the stage,
    // so the row is coloured as a location too.
    if (item.stageDef || item.lootingLocationDef)
        ShowOpen(item.isOpen, item.stageDef && !item.lootingLocationDef);
    QvUtil::SetActive(_stageLockImg, !_stageActive);
}

void LootingListEntryUi::UpdateWith(int locationID)
{
    // Locations are looked up first, so an id found there isn't tried as a stage.
    if (const LootingLocationDef* location = LootingLocationDB::Get().FindDef(locationID)) {
        ShowLocation(*location);
        ShowOpen(IsOpen(location->buttonID), false);
        return QvUtil::SetActive(_stageLockImg, !_stageActive);
    }
    // Cleared before the lookup, so that an unknown id doesn't leave the row active from the place
    // it showed before.
    _stageActive = false;
    const StageDef* stage = StageDB::Get().FindDef(locationID);
    if (!stage)
        return;
    ShowStage(*stage, true);
    ShowOpen(IsStageOpen(*stage, true), true);
    QvUtil::SetActive(_stageLockImg, !_stageActive);
}

void LootingListEntryUi::UpdateWith(StageId stageId)
{
    _stageActive = false;
    const StageDef* stage = StageDB::Get().FindDef(stageId);
    if (!stage)
        return;
    ShowStage(*stage, false);
    ShowOpen(IsStageOpen(*stage, false), true);
    QvUtil::SetActive(_stageLockImg, !_stageActive);
}

// The rounds of a stage have one name, but for the weekly dungeons.
static std::string GetRoundSuffix(const StageDef& stage)
{
    // The suffix brings its own leading space, so it can be appended straight to the name.
    const StageDifficultyType difficulty = StageId(stage.id).GetDifficulty();
    return difficulty == StageDifficultyType::Easy || stage.type == StageType::Weekly
        ? ""
        : Format(" ({0})", StageDificultyTypeName::GetTypeString(difficulty));
}

void LootingListEntryUi::ShowStage(const StageDef& stage, bool withType)
{
    const StageId id = stage.id;
    const std::string name = stage.Name() + GetRoundSuffix(stage);
    // ShowLocation hides this label, so a row that goes from a location to a stage has to switch
    // it on again.
    if (_chapterName) {
        _chapterName->SetActive(true);
        _chapterName->SetText(StageUtil::BuildChapterName(stage, false));
    }
    // Stage 5 of chapter 3 reads "[3-5] Name". With withType, a stage that isn't Normal has the
    // name of its type in the brackets instead.
    if (_stageName)
        _stageName->SetText(withType && stage.type != StageType::Normal
                ? Format("[{0}] {1}", StageTypeS::GetTypeString(stage.type), name)
                : Format("[{0}-{1}] {2}", id.GetChapterNo(), id.GetStageNo(), name));
    if (_stageIconImg)
        _stageIconImg->SetSpriteName(stage.stageIcon + "_Small");
}

void LootingListEntryUi::ShowLocation(const LootingLocationDef& location)
{
    if (_chapterName)
        _chapterName->SetActive(false);
    if (_stageName)
        _stageName->SetText(Tr(location.nameKey));
    if (_stageIconImg)
        _stageIconImg->SetSpriteName(location.spriteName);
}

void LootingListEntryUi::ShowOpen(bool isOpen, bool isStage)
{
    _stageActive = isOpen;
    // A closed stage gets red names and red pictures; a closed location gets red names only.
    const Color name = isOpen ? defaultColor.value_or(Color()) : red, picture = isOpen || !isStage ? Color() : red;
    for (const Ref<UILabel>& label : {_stageName, _chapterName})
        if (label)
            label->SetColor(name);
    for (const Ref<UISprite>& sprite : {_stageIconImg, _stageLockImg})
        if (sprite)
            sprite->SetColor(picture);
}

// ---- Whether the player may go there ----

// The first stages of a chapter follow no other one: what they belong to may be open all the same.
bool LootingListEntryUi::IsStageOpen(const StageDef& stage, bool byType)
{
    if (DeveloperConfig::Get().misc.contentsUnlock)
        return true;
    // -1 stands for no stage before this one. Such a stage can open only through the check of its
    // contents, and only if byType asks for it.
    if (stage.prevStageId == -1)
        return byType && UiUtil::IsContentsOpenFor(stage);
    const std::shared_ptr<Stage> before = IWorldManager::Get().GetStage(stage.prevStageId);
    const StageId id = stage.id;
    // One clear of the stage before is enough. A world dungeon also needs its chapter unlocked at
    // the same difficulty; a stage the world manager doesn't return counts as not cleared.
    return before && before->clearCount >= 1
        && (!StageUtil::IsWorldDungeon(stage.type) || !StageUtil::IsChapterLocked(id.GetChapterNo(), id.GetDifficulty()));
}

void LootingListEntryUi::Select(bool bSelect)
{
    // A frame without a TweenColor is left as it is.
    if (const Ref<TweenColor> tween = bSelect ? _bgFrame->GetObject().Get<TweenColor>() : nullptr)
        tween->SetEnabled(true);
}
