#pragma once
#include "View/GUI/Tutorial/TutorialTask.h"

enum class TutorialCustomConditionType : int;
struct Character;

// Ways that a tutorial takes the player, and what it looks for there. Each way ends with one call, whatever happens on it.
namespace TutorialUtil {
    using Callback = std::function<void()>;

    // Parameters: the chapter; a hero's nameKey, with its main and sub tab behind it; the tab of siege weapons.
    void DoShortcut(TutorialShortcutType type, const std::string& param, Callback onComplete);

    // Which tutorial of the guild's screens a popup may have made room for.
    bool CanStartGuildLobbyTutorial(TutorialCustomConditionType& customCond);

    // Where things are on the interface; zero for what is not there. The map's buttons are found by their screen alone.
    Vec3 GetBattleCharacterPos(const std::string& battleCharName);
    inline Vec3 GetWorldmapButtonPos(int /*chapterNo*/, int /*stageNo*/) { return {}; }

    bool IsPartyHero(ButtonFindType type);    // ExploreHero0 to ExploreHero3
    // By its nameKey, or by its slot in the default party; none for other kinds of targets.
    std::shared_ptr<Character> FindHero(ButtonFindType type, const std::string& id);
}
