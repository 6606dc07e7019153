/*
 * Names sprites, folders and files of the content as compile-time constants, with helpers that
 * join a folder and a name into a path. Folders have a type of their own, while sprite names and
 * whole file paths are plain views. Some folders stand under several names, such as
 * achievementIconRootDir and buildingQuestIconRootDir, so moving one means changing each of them.
 */
#pragma once
#include <string>
#include <string_view>

// Where things stand in the content:  ResourcesPath::characterIllustRootDir + name
namespace ResourcesPath {
    // The view does not own its characters. The constants below point at literals, which last for
    // the whole run; a Folder built from a temporary string would be left dangling.
    struct Folder {
        std::string_view path;    // ends in "/"
        // Lets a Folder go wherever a std::string_view is taken, without a copy.
        operator std::string_view() const { return path; }
        // Joins without adding a separator, which is why path must end in one: chatPrefabDir +
        // "Line" gives "GUI/Chat/Line". The result is a new string that the caller owns.
        friend std::string operator+(Folder folder, std::string_view name) { return std::string(folder.path).append(name); }
    };

    // ---- Sprites ----

    constexpr std::string_view CashIcon = "icon_cash", IdolPointIcon = "icon_ip", MileageIcon = "icon_miliage",
                               FriendPointIcon = "icon_fp", SmallFrame = "Inven_Large_Boader_1",
                               SmallFrameExclusiveGear = "Inven_Compose_Boader_1", BigFrame = "Inven_Large_Boader_2",
                               BigFrameExclusiveGear = "Inven_Compose_Boader_2", EmptyLeagueTierIcon = "LeagueIcon_0",
                               EmptyLeagueTierClass = "LeagueClass_0";
    // The index is one below the number in the name: ColorLineSpriteNames[0] is "r_bg_1", and 4 is
    // the last valid index.
    constexpr std::string_view ColorLineSpriteNames[] = {"r_bg_1", "r_bg_2", "r_bg_3", "r_bg_4", "r_bg_5"};

    // ---- Folders and files ----

    constexpr Folder statueIllustRootDir{"Images/Illust/Statue/"}, guildwarSpotIllustDir{"Images/Illust/GuildwarSpot/"},
        shopProductIllustRootDir{"Images/Illust/ShopProduct/"}, bgIllustRootDir{"Images/Illust/BG/"},
        characterIllustRootDir{"Images/Illust/Character/"}, buildingIllustRootDir{"Images/Illust/LobbyPopup/"},
        charillustWithoutBGRootDir{"Images/illust/CharacterBig/"}, event_illustRootDir{"Images/Illust/Event/"},
        dialogDollModelRootDir{"Models/DialogNPC/"}, buildingIconRootDir{"Images/Icon/Building/"},
        homeModelRootDir{"Models/Background/00_Stronghold01/"}, guildTowerIconRootDir{"Images/Icon/Tower/"},
        gwarTechIconRootDir{"Images/Icon/GwarTech/"}, rewardTypeIconRootDir{"Images/Icon/RewardType/"},
        itemIconRootDir{"Images/Icon/Item/"}, buildingQuestIconRootDir{"Images/Icon/Achievement/"},
        achievementIconRootDir{"Images/Icon/Achievement/"}, guideIconRootDir{"Images/Icon/Guide/"},
        chapterIconRootDir{"Images/ChapterImages/"}, guildRaidIconRootDir{"Images/LoadingImages/"}, skillIconRootDir{"Images/"},
        guildTierIconRootDir{"Images/GUI/"}, hotTimeEventIconRootDir{"Images/Icon/Event_HotTime/"},
        rewardGroupIconRootDir{"Images/Icon/RewardGroup/"}, guildwarMapDir{"GuildwarMap/"},
        guildwarMapDataDir{"GuildwarMapData/"}, LoadingImagePath{"Images/LoadingImages/"},
        ChapterImagePath{"Images/ChapterImages/"}, modelRootDir{"Models/Character/"}, sfxRootDir{"Effects/Sfx/"},
        portraitRootDir{"Images/Illust/CharacterSmall/"}, skillVisualRootDir{"Models/Character/"},
        scenarioFileRootDir{"Scenario/"}, specialDungeonRootDir{"Images/SpecialDungeon/"}, chatPrefabDir{"GUI/Chat/"},
        mailPrefabDir{"GUI/Mail/"}, guildPrefabDir{"GUI/Guild/"}, guildRePrefabDir{"GUI/Guild/"}, questPrefabDir{"GUI/Quest/"},
        commonPrefabDir{"GUI/Common/"}, CommonGuideTextureDir{"Images/CommonGuide/"}, CommonGuidePrefabDir{"GUI/CommonGuide/"},
        heroViewBackImgDir{"Images/HeroViewBackImg/"}, npcDialogDir{"NpcDialog/"}, gachaIntroCardPackImgDir{"Images/GUI/"};
    // These are plain views, so the + of Folder does not apply to them. BuildDataPath starts with
    // a slash and is meant to follow a folder's path, and dummyIconRootDir has no slash at its
    // end.
    constexpr std::string_view ClientLogicConstDataPath = "NonBundle/ClientConstData", RevisionPath = "NonBundle/Revision",
                               GameOptionPath = "NonBundle/GameOption", BuildDataPath = "/../Build/BuildData.txt",
                               dummyIconRootDir = "Images/Icon/Item/Dummy";

    constexpr Folder dataRootDir{"Data/"}, prefabRootDir{"Prefabs/"};
    // The name is appended as it is, with no extension: "Hero" gives "Data/Hero".
    inline std::string GetDataPath(std::string_view assetName) { return dataRootDir + assetName; }
    // The name may contain folders itself: "GUI/Chat/Line" gives "Prefabs/GUI/Chat/Line".
    inline std::string GetPrefabPath(std::string_view name) { return prefabRootDir + name; }
}
