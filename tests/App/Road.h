#pragma once
#include "Engine/Base/Log.h"
#include "Engine/Scene/Object.h"
#include "Entity/UnifiedChanged.h"
#include "Logic/StageId.h"
#include "Ports/UiId.h"

#include <functional>
#include <string>
#include <vector>

// A player who begins at the title of the real client. He has one finger, touches what he sees, and goes on as soon as he can:
//   road.Start();   road.Tap("_enterExploreBtn");   road.Fight();
// Whatever stops him throws, with what is on the screen.
class Road {
public:
    Road();
    ~Road();

    void Begin();      // the process begins: splash, title, and a touch on it
    void Start();      // and on to the home screen
    void Restart();    // it ended, and begins again with what was kept

    void Tap(std::string_view button);           // by its id, or the name that its layout gives it. Waits until it can be touched
    bool TapIfThere(std::string_view button);    // false when nothing like it can be touched now
    void TapStage(StageId stageId);              // on the map
    void Fight();                                // from the popup of a stage to the result
    void CloseLevelUp();                         // which comes up over the result
    void GoHome();                               // from wherever he is, by the back key
    void Press(Vec2 pixel);                      // at once
    void PressBack();
    void WaitFor(UiId screen, double seconds);    // until it is there and nothing covers it
    void Wait(double seconds);
    void FollowTutorial();    // to its end: he touches what it shows him, and reads on

    bool IsOpen(UiId screen) const;
    std::string Describe() const;    // the screens that are open
    const std::vector<std::string>& GetErrors() const { return _errors; }

    static constexpr double frame = 0.05;    // seconds: as long as a step of a battle
    std::function<void()> onFrame;           // whoever wants to disturb him
    bool skipsTutorials = true;              // he knows the game
    bool hasSeenOpening = true;

private:
    struct Target {
        Ref<Object> object;
        Vec2 pixel;
        std::string above;    // what a finger would touch there
    };
    bool Find(const std::function<bool(const Object&)>& isWanted, Target& found) const;
    void Touch(const std::string& what, const std::function<bool(const Object&)>& isWanted);
    void PressWhenSeen(Vec2 pixel);
    void CloseGreeting();    // what came up by itself, and covers what he wants
    void SkipTutorial();

    bool _isSkipping = false;
    Vec2 _pressed;
    double _pressedTime = 0;
    std::string _folder, _data, _cache;
    std::vector<std::string> _errors;
    Event<std::string_view, std::string_view, enginelog::Type>::Handler _log;
};
