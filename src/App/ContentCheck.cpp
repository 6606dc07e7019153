/*
 * Loads all content that has a reader and gathers the complaints as lines of text. CheckContent
 * first tries the layouts, then listens to the log while each file goes to the reader of its
 * folder, and at last compares the tables with texts, pictures, scenes and maps. Readers and
 * checks return nothing: what they or the loaders below them log as an error reaches the list
 * through the listener, which adds the path that is being read. So the listener must be there
 * before the first reader runs.
 */
#include "App/ContentCheck.h"

#include "App/Connections.h"
#include "DB/AchievementDB.h"
#include "DB/ChapterDB.h"
#include "DB/CharacterDB.h"
#include "DB/CharacterImageDB.h"
#include "DB/CostumeItemDB.h"
#include "DB/DailyMissionDB.h"
#include "DB/GearItemDB.h"
#include "DB/GuardianDB.h"
#include "DB/GuideListDB.h"
#include "DB/GuildwarSpotDB.h"
#include "DB/GwarTechDB.h"
#include "DB/I18N.h"
#include "DB/JewelItemDB.h"
#include "DB/LoadingScreenDB.h"
#include "DB/LocalizeDB.h"
#include "DB/MaterialItemDB.h"
#include "DB/NpcDB.h"
#include "DB/PackageDB.h"
#include "DB/RowPlace.h"
#include "DB/SfxDB.h"
#include "DB/SkillDB.h"
#include "DB/SoulstoneDB.h"
#include "DB/SoundDB.h"
#include "DB/StageDB.h"
#include "DB/StockItemDB.h"
#include "DB/TutorialTaskDB.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/ContentJson.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Draw/Material.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Scene/Animation.h"
#include "Engine/Scene/Animator.h"
#include "Engine/Scene/Member.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/World.h"
#include "Engine/Sound/AudioClip.h"
#include "Engine/Ui/Layout/LayoutBook.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Framework/Log/LogService.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Settings/BattleLogicSettings.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Framework/Settings/ClientSettings.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Framework/Settings/ListSettings.h"
#include "Framework/Settings/LogSettings.h"
#include "Framework/Settings/ResolutionSettings.h"
#include "Framework/Settings/RoomCameraSettings.h"
#include "Framework/Settings/ViewSettings.h"
#include "Framework/Text/CustomStringFormatter.h"
#include "Logic/Battle/SkillVisualDef.h"
#include "Logic/Common/SkillEffectTextFormatter.h"
#include "Logic/Event/OfflineEvents.h"
#include "Logic/Platform/PortalSettings.h"
#include "Logic/Stage/StageUtil.h"
#include "Net/NetSettings.h"
#include "View/Effect/SfxManager.h"
#include "View/GUI/Base/UiPrefabPath.h"
#include "View/GUI/Tutorial/TutorialTask.h"
#include "View/GUI/World/ChapterMapPanel.h"

#include <algorithm>
#include <memory>

// Pairs the name of a settings file with a function that loads it. A plain pointer is enough,
// since the lambda in Of captures nothing.
struct SettingsClass {
    std::string_view name;
    void (*read)();
};
template<class T> static constexpr SettingsClass Of()
{
    return {TypeName<T>(), [] { QvUtil::LoadSettingsByName<T>(TypeName<T>()); }};
}
// A class that isn't listed here has its file reported by ReadSettings as one that nobody reads.
static constexpr SettingsClass settingsClasses[] = {Of<BattleLogicSettings>(), Of<BattleVisualSettings>(), Of<BuildSettings>(),
    Of<ClientSettings>(), Of<DemoEvents>(), Of<GuildwarSettings>(), Of<KeySettings>(), Of<ListSettings>(), Of<LogSettings>(),
    Of<NetSettings>(), Of<PortalSettings>(), Of<ResolutionSettings>(), Of<RoomCameraSettings>(), Of<ViewSettings>()};

static void Complain(const std::string& text) { LogService::onLine(text, "", LogType::Error); }

static void ReadSettings(const std::string& path)
{
    // From "Settings/NetSettings" this takes "NetSettings", which must equal the name of the
    // class.
    const std::string name = path.substr(path.rfind('/') + 1);
    const auto known = std::ranges::find(settingsClasses, name, &SettingsClass::name);
    if (known == std::end(settingsClasses))
        return Complain("nobody reads these settings");
    known->read();
}

static void ReadTemplate(const std::string& path) { assets::LoadTemplate(path); }

// Whatever they move or call must be there.
static void CheckClips(Object& object)
{
    // Paths of curves are looked up from the object that holds the animation, not from the top of
    // the model.
    if (const Ref<Animation> animation = object.Get<Animation>())
        for (const ClipState& state : animation->GetStates()) {
            for (const ClipCurve& curve : state.clip->curves)
                if (!Member::Find(object, curve.path))
                    Complain(Format("the clip {0} moves something unknown: {1}", state.name, curve.path));
            // One component with such a method is enough, but it must sit on the same object, not
            // on a parent or child.
            for (const ClipEvent& event : state.clip->events)
                if (std::ranges::none_of(object.GetComponents(),
                        [&](const Component* component) { return component->GetType().info->FindMethod(event.method); }))
                    Complain(Format("the clip {0} calls something unknown: {1}", state.name, event.method));
        }
    for (Object* child : object.GetChildren())
        CheckClips(*child);
}

// Models build their bodies when they come to life.
static void MakeModel(const std::string& path)
{
    const Ref<Object> model = assets::LoadTemplate(path);
    if (!model)
        return;
    const Ref<Object> copy = world::Clone(*model);
    CheckClips(*copy);
    // No frame runs between the files, so the copy goes at once and doesn't stay beside the next
    // model.
    world::DestroyNow(copy);
}

static void ReadSkill(const std::string& path)
{
    const SkillVisualDef visual = LoadContentJson<SkillVisualFile>(path).SkillVisualData;
    for (const auto* sounds : {&visual.precastSounds, &visual.castSounds, &visual.castLoopSounds, &visual.targetSounds,
             &visual.wideTargetSounds, &visual.projectileSounds})
        for (const SoundEntry& sound : *sounds)
            if (!sound.soundId.empty() && !SoundDB::Get().FindDefByIdString(sound.soundId))
                Complain("there is no sound " + sound.soundId);
    for (const auto* entries : {&visual.precastSfxes, &visual.castSfxes, &visual.castLoopSfxes, &visual.targetSfxes,
             &visual.wideTargetSfxes, &visual.projectileSfxes, &visual.stateSfxes})
        for (const SfxEntry& entry : *entries)
            SfxManager::LoadTemplate(entry.sfx);    // which says what is missing
}

// The complaint is all that WithPlaceOfRow gets to find the row by, so callers begin it with the
// table, the id or key and a colon, as in "StageDB 12: ".
static void ComplainOfRow(const std::string& complaint) { Complain(WithPlaceOfRow(complaint)); }

// The files and pictures that a column of a table names.
template<class Database, class Record>
static void CheckColumn(std::string Record::*column, std::string_view folder, bool (*exists)(std::string_view path))
{
    for (const auto* def : Database::Inst().GetAllDefs()) {
        // A reference, not a copy: below, the address of this string is compared with that of each
        // field to learn the column's name for the complaint.
        const std::string& name = def->*column;
        // For the folder "Images/" and the icon "fire", exists is asked for "Images/fire". An
        // empty cell names nothing and passes.
        if (const std::string path = std::string(folder) + name; !name.empty() && !exists(path))
            for (const Field& field : ClassOf<std::remove_cvref_t<decltype(*def)>>().fields)
                if (field.In(def) == &name)
                    ComplainOfRow(Format("{0} {1}: {2}: there is no {3}", TypeName<Database>(), def->id, field.name, path));
    }
}

// Texts that are found by the number of their row, so that no search for keys would miss one.
template<class Database, class LocalDB> static void CheckTexts(std::initializer_list<std::string_view> keys)
{
    // For the skill 12, "SKILL_NAME_{0}" becomes the key "SKILL_NAME_12". An empty text counts as
    // a missing one.
    for (const auto* def : Database::Inst().GetAllDefs())
        for (const std::string_view key : keys)
            if (I18N::Translate<LocalDB>(Format(key, def->id), I18N::TranslationOption::ReturnEmptyIfNoVaue).empty())
                ComplainOfRow(
                    Format("{0} {1}: {2} has no {3}", TypeName<Database>(), def->id, TypeName<LocalDB>(), Format(key, def->id)));
}

// An effect names values of its skill, "{atkMul}", or of another one. The packer has compared the languages.
static void CheckPlaces(const SkillDef& skill, const std::string& key)
{
    // A missing text is empty here and brings no complaint; CheckTexts asks for those that must be
    // there.
    const std::string text = I18N::Translate<SkillLocalDB>(key, I18N::TranslationOption::ReturnEmptyIfNoVaue);
    // The formatter serves only to find the places; the text it builds is dropped.
    CustomStringFormatter::DoFormat(text, [&](std::span<const std::string_view> words) {
        std::string place;
        for (const std::string_view word : words)
            place += (place.empty() ? "" : ",") + std::string(word);
        // Each place is filled in alone, so that a complaint can name the one that fails.
        const std::string value = SkillEffectTextFormatter::DoFormat(skill, "{" + place + "}", 1);
        // Three signs of a value that isn't there: no words at all, the last word given back
        // unchanged, or a text that begins with "[invalid".
        if (words.empty() || value == words.back() || value.starts_with("[invalid"))
            ComplainOfRow(Format("SkillLocalDB {0}: a skill has no value {1}", key, place));
        return value;
    });
}

static void CheckSkillTexts()
{
    for (const SkillDef* skill : SkillDB::Get().GetAllDefs()) {
        // These two are filled in with values, unlike SKILL_DESC below, where a brace would be
        // shown as it is.
        for (const std::string_view key : {"SKILL_DESC2_{0}", "SKILL_DESC3_{0}"})
            CheckPlaces(*skill, Format(key, skill->id));
        if (skill->Desc().find('{') != std::string::npos)
            ComplainOfRow(Format("SkillLocalDB SKILL_DESC_{0}: is shown as written, nothing is filled in", skill->id));
    }
}

// Names for each table the texts that every row needs. A key that some rows may lack, such as
// SKILL_DESC3, stays out, or each such row would be reported.
static void CheckTexts()
{
    CheckTexts<SkillDB, SkillLocalDB>({"SKILL_NAME_{0}", "SKILL_DESC_{0}", "SKILL_DESC2_{0}"});
    CheckTexts<GwarTechDB, SkillLocalDB>({"TECH_NAME_{0}", "TECH_DESC_{0}"});
    CheckTexts<GuildwarSpotDB, SkillLocalDB>({"SPOT_NAME_{0}", "SPOT_DESC_{0}"});
    CheckTexts<StageDB, StageLocalDB>({"스테이지_이름_{0}", "스테이지_목표_{0}", "스테이지_설명_{0}"});
    CheckTexts<ChapterDB, StageLocalDB>({"챕터_이름_{0}", "챕터_설명_{0}"});
    CheckTexts<GearItemDB, EquipItemLocalDB>({"장비아이템_이름_{0}", "장비아이템_설명_{0}"});
    CheckTexts<JewelItemDB, EquipItemLocalDB>({"보석아이템_이름_{0}", "보석아이템_설명_{0}"});
    CheckTexts<CostumeItemDB, EquipItemLocalDB>({"코스튬_이름_{0}"});
    CheckTexts<MaterialItemDB, MaterialItemLocalDB>({"재료아이템_이름_{0}", "재료아이템_설명_{0}"});
    CheckTexts<StockItemDB, MaterialItemLocalDB>({"소모아이템_이름_{0}", "소모아이템_설명_{0}"});
    CheckTexts<SoulstoneDB, MaterialItemLocalDB>({"용병조각_이름_{0}", "용병조각_설명_{0}"});
    CheckTexts<DailyMissionDB, QuestLocalDB>({"일일미션_이름_{0}", "일일미션_설명_{0}"});
    CheckTexts<GuideListDB, GuideLocalDB>({"성장_가이드_이름_{0}", "성장_가이드_설명_{0}"});
    CheckTexts<LoadingScreenDB, GuideLocalDB>({"로딩화면_제목_{0}", "로딩화면_설명_{0}"});
    CheckTexts<CharacterImageDB, CharNameLocalDB>({"CHAR_DESC_{0}"});    // which has one row for each hero
    CheckTexts<CharacterImageDB, CharStoryLocalDB>({"{0}"});
}

// A costume's picture shows who wears it, others are found by the beginning of their name.
static bool HasItemPicture(std::string_view name)
{
    // "Costume_Knight" is looked for as "Models/Character/Knight", any other name such as "Sword"
    // as "Images/Icon/Item/Sword".
    constexpr std::string_view costume = "Costume_";
    return name.starts_with(costume) ? assets::Exists("Models/Character/" + std::string(name.substr(costume.size())))
                                     : textures::Exists("Images/Icon/Item/" + std::string(name));
}

// Only the atlas Common counts: a sprite that lies in another one is reported.
static bool HasSprite(std::string_view name) { return atlases::Load("Common")->Find(name); }
static bool HasScene(std::string_view name) { return scenes::Exists(name); }

static void CheckTables()
{
    for (const SfxDef* def : SfxDB::Get().GetAllDefs())
        SfxManager::LoadTemplate("Effects/Sfx/" + def->prefabName);
    // From here each line takes a column, the folder before its names and the test for the whole
    // path. Where the folder is empty, the test gets the bare name and adds what it needs.
    CheckColumn<CharacterDB>(&CharacterDef::model, "Models/Character/", assets::Exists);
    CheckColumn<CharacterDB>(&CharacterDef::portrait, "Models/Character/", assets::Exists);    // which is painted
    CheckColumn<NpcDB>(&CharacterDef::model, "Models/Character/", assets::Exists);
    CheckColumn<GuardianDB>(&CharacterDef::model, "Models/Character/", assets::Exists);
    CheckColumn<CharacterImageDB>(&CharacterImageDef::imageName, "Models/DialogNPC/", assets::Exists);
    CheckColumn<SkillDB>(&SkillDef::skillVisualName, "Models/Character/", assets::Exists);
    CheckColumn<SkillDB>(&SkillDef::icon, "Images/", textures::Exists);
    CheckColumn<SoulstoneDB>(&SoulstoneDef::icon, "Models/Character/", assets::Exists);    // who is painted on it
    CheckColumn<GearItemDB>(&GearItemDef::icon, "", HasItemPicture);
    CheckColumn<JewelItemDB>(&JewelItemDef::icon, "", HasItemPicture);
    CheckColumn<CostumeItemDB>(&CostumeItemDef::icon, "", HasItemPicture);
    CheckColumn<MaterialItemDB>(&MaterialItemDef::icon, "", HasItemPicture);
    CheckColumn<StockItemDB>(&StockItemDef::icon, "", HasItemPicture);
    CheckColumn<PackageDB>(&PackageDef::icon, "", HasItemPicture);
    CheckColumn<GwarTechDB>(&GwarTechDef::icon, "", HasSprite);
    CheckColumn<DailyMissionDB>(&DailyMissionDef::icon, "", HasSprite);
    CheckColumn<AchievementDB>(&AchievementDef::icon, "", HasSprite);
    CheckColumn<StageDB>(&StageDef::stageIcon, "", HasSprite);
    CheckColumn<StageDB>(&StageDef::scene, "", HasScene);
    CheckColumn<TutorialTaskDB>(&TutorialTaskDef::prefabName, "Tutorial/", assets::Exists);
    // A skill with a precastDT above 0 needs a castFlow with something that PC has beyond C; the
    // mask takes out what both share, so a flow of C alone doesn't pass. Skills without a visual
    // have no castFlow to compare.
    for (const SkillDef* skill : SkillDB::Get().GetAllDefs())
        if (skill->precastDT > 0 && !skill->skillVisualName.empty()
            && !SkillDB::Get().GetSkillVisualDef(*skill).HasFlowFlag(int(CastFlowType::PC) & ~int(CastFlowType::C)))
            ComplainOfRow(
                Format("SkillDB {0}: has precastDT, but the castFlow of {1} doesn't prepare", skill->id, skill->skillVisualName));
}

// Each stage of the story needs its place on a map, and each place its stage.
static void CheckMaps()
{
    // Filled from all maps first, since a stage is only missing if none of them has it.
    std::vector<int> onMaps;
    for (const std::string& path : assets::List("GUI/World"))
        if (const Ref<Object> layout = assets::LoadTemplate(path))
            if (const Ref<ChapterMapPanel> map = layout->Get<ChapterMapPanel>())
                for (const int stage : map->GetStageIds()) {
                    onMaps.push_back(stage);
                    if (!StageDB::Get().FindDef(stage))
                        Complain(Format("{0}: there is no stage {1}", path, stage));
                }
    for (const StageDef* stage : StageDB::Get().GetAllDefs())
        if (StageUtil::IsMainStoryDungeon(stage->type) && std::ranges::find(onMaps, stage->id) == onMaps.end())
            ComplainOfRow(Format("StageDB {0}: no map in GUI/World has a place for it", stage->id));
}

// An animator file is read through an Animator, so a bare object is made to carry one. GetCurrent
// is called for the reading that it brings, and its answer is dropped.
static void ReadAnimator(const std::string& path)
{
    const Ref<Object> model = world::CreateTemplate("Check");
    Animator& animator = model->Add<Animator>();
    animator.controller = path;
    animator.GetCurrent();
    world::DestroyNow(model);
}

static void ReadTutorial(const std::string& path)
{
    const Ref<Object> tutorial = assets::LoadTemplate(path);
    // A file that can't be loaded or has no TutorialTask leaves task null and is passed over here.
    if (const Ref<TutorialTask> task = tutorial ? tutorial->Get<TutorialTask>() : nullptr; task && task->CanEndUnsaved())
        Complain("a branch leads past the step that saves it");
}

// Files whose path begins with name go to read, with the whole path.
struct ContentFolder {
    std::string_view name;
    void (*read)(const std::string& path);
};
// The first match wins, so "Models/Character/Skills/" must stand before "Models/", or skills would
// be built as models. For sprites the name of the atlas is cut out: in "Sprites/Common/fire" the
// last slash is at 14, and 14 - 8 letters from 8 on give "Common".
static constexpr ContentFolder folders[] = {
    {"Animators/", ReadAnimator},
    {"Battlefields/", MakeModel},
    {"Effects/", MakeModel},
    {"Models/Character/Skills/", ReadSkill},
    {"Models/", MakeModel},
    {"Scenes/", ReadTemplate},
    {"Settings/", ReadSettings},
    {"Shaders/Materials/", [](const std::string& path) { materials::Load(path); }},
    {"Sounds/", [](const std::string& path) { audioclips::Load(path); }},
    {"Tutorial/", ReadTutorial},
    {"Sprites/", [](const std::string& path) { atlases::Load(path.substr(8, path.rfind('/') - 8)); }},
};

// Players would see the plain layouts that the client makes up.
static void AddScreensWithoutLayout(std::vector<std::string>& mistakes)
{
    for (const UiId screen : AllScreens()) {
        try {
            const std::string path = ResourcesPath::GetUiPrefabPath(screen);
            if (LayoutBook::ClassFor(path.substr(path.rfind('/') + 1)) && !assets::FindFile(path + ".ui"))
                mistakes.push_back(path + ".ui is missing");
        } catch (const std::exception&) {    // an id that names no screen
        }
    }
}

// In both languages, since their texts need different room.
static std::vector<std::string> CheckLayouts()
{
    // Labels get their texts through these hooks, which no main frame has filled here.
    ConnectLabels();
    std::vector<std::string> mistakes;
    // English is last and stays, so the texts of the tables are later looked up in it.
    for (const LangType language : {LangType::KOR, LangType::ENG}) {
        I18N::ChangeLanguage(language);
        for (std::string& mistake : layouts::Check())
            if (std::ranges::find(mistakes, mistake) == mistakes.end())
                mistakes.push_back(std::move(mistake));
    }
    return mistakes;
}

std::vector<std::string> CheckContent()
{
    // These come back as a list and not through the log, so the listener isn't needed yet.
    std::vector<std::string> mistakes = CheckLayouts();
    AddScreensWithoutLayout(mistakes);
    LogService::enableLog = true;    // which else the main frame does
    LogService::LogTagMask = LogCat::Default;
    std::string path;
    // Warnings and plain lines are dropped. A text with ".json:" or ".tsv:" in it already tells
    // its place; any other gets the path in front, such as "Sounds/hit: " and then the complaint.
    const auto listener = LogService::onLine.Add([&](std::string_view text, std::string_view, LogType type) {
        if (type == LogType::Error || type == LogType::Exception)
            mistakes.push_back(
                (text.find(".json:") == text.npos && text.find(".tsv:") == text.npos ? path + ": " : "") + std::string(text));
    });
    for (const std::string& next : assets::List("")) {
        // Set before the file is read, since the listener holds this variable by reference and
        // puts it before complaints.
        path = next;
        const auto folder =
            std::ranges::find_if(folders, [&](const ContentFolder& known) { return path.starts_with(known.name); });
        if (folder != std::end(folders))
            folder->read(path);
    }
    // No single file is being read from here on, so this stands before complaints that bring no
    // place.
    path = "content/tables";
    CheckTables();
    CheckTexts();
    CheckSkillTexts();
    CheckMaps();
    // The listener refers to mistakes and path, which end with this function.
    LogService::onLine.Remove(listener);
    return mistakes;
}
