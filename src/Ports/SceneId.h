#pragma once
#include "Engine/Base/Registry.h"

// What a scene is for. Its configuration says so.
ENUM(SceneId, int, None, TitleSceneDev, HomeScene, BattleScene, GuildwarScene = 6, TitleSceneLive, EmptyScene,
    SkillTestScene = 1000)

// What a scene change does to the stack of scenes: empties it, puts the present scene on it, or goes back to the last one.
ENUM(ScenePush, int, None, Push, Pop)

// Scenes that the code opens by name; stages name their battlefields themselves.
namespace SceneNames {
    constexpr std::string_view DevTitle = "00_DevTitleScene", LiveTitle = "00_LiveTitleScene", Home = "00_Stronghold",
                               Worldmap = "00_WorldMapScene", Guildwar = "GuildwarScene", EmptyScene = "EmptyScene",
                               MonsterRush = "SPDungeon_Monster";

    constexpr bool IsTitle(std::string_view name) { return name == DevTitle || name == LiveTitle; }
}
