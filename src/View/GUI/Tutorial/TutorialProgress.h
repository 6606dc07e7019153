#pragma once
#include <algorithm>
#include <string>
#include <vector>

enum class TutorialCustomConditionType : int;
struct TutorialTaskDef;

// Which tutorials the player has behind him, and which one comes next.
class TutorialProgress {
public:
    static constexpr int specialIds = 1000;    // from here on they are never resumed, rewarded or saved along with other requests

    void Read(const std::vector<std::string>& saved);    // "E101" is done, "S105" has begun
    void Clear();
    bool IsDone(int tutorialId) const { return std::ranges::count(_done, tutorialId) > 0; }
    int GetStarted() const { return _started; }    // 0: none

    // The one that fits the moment best, or none. A condition names the situation that a screen has told of.
    const TutorialTaskDef* Choose(TutorialCustomConditionType condition, bool isTestMode) const;

private:
    const TutorialTaskDef* ChooseBest(TutorialCustomConditionType condition) const;
    // How much the situation asks for this one; 0: not at all.
    int GetScore(const TutorialTaskDef& task, TutorialCustomConditionType condition, bool ignoreGeneral = false) const;

    std::vector<int> _done;
    int _started = 0;
};
