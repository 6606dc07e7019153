#pragma once
#include "Framework/Port.h"
#include "Ports/MsgBoxType.h"

#include <functional>
#include <string>
#include <vector>

struct GuildwarStatusChange;

// What the network shows to the player, and where it sends him. The screen manager fills it in; without one nothing is
// shown and no box is ever answered.
class INetScreens : public Port<INetScreens> {
public:
    virtual ~INetScreens() = default;

    // ---- Boxes. Titles and texts come translated. ----

    struct MsgBox {
        std::string title;    // empty: none
        std::string text;
        MsgBoxType type = MsgBoxType::Ok;
        std::function<void(bool isOk)> onClosed;    // once, with true for the first button
        std::vector<std::string> labels;            // of the buttons; empty: the usual ones
        float autoRetry = 0;                        // seconds until it answers as its first button would; 0: never
        bool isOkUnanswered = false;                // what it counts as when a change of scenes closes it
    };
    using CloseBox = std::function<void()>;
    virtual CloseBox ShowSystemMsgBox(MsgBox) { return {}; }    // the answer closes it
    virtual void ShowExceptionMsgBox(const std::string& /*text*/, std::function<void()> /*onClosed*/) {}
    virtual void ShowInstantError(const std::string& /*text*/, float /*seconds*/, float /*delay*/ = 0) {}

    // ---- Overlays ----

    enum class Overlay { Waiting, Connecting };
    virtual void ShowOverlay(Overlay, bool /*isShown*/) {}
    virtual void UnloadOverlays() {}

    // ---- Scenes ----

    virtual void QuitApplication() {}
    virtual void MoveToTitleScene() {}    // closes connections and screens first
    virtual bool IsOnTitleScene() const { return false; }
    virtual bool RestartTitle() { return false; }             // false when the title is not what is open
    virtual void CloseMainUi(std::string_view /*name*/) {}    // if it is the one that is open

    // ---- The guild war, for the battle or else the map that is open ----

    virtual void OnGuildwarClosed() {}
    virtual void OnGuildwarChange(const GuildwarStatusChange&) {}    // for a battle only; the guild-war manager hears of it next
    virtual void OnGuildwarSyncProblem() {}    // the battle that is open ends without a report: somebody else decided it
    virtual bool HasGuildwarEndedBattle() const { return false; }    // the player was thrown out of a battle and knows it
};
