/*
 * Stands in for the player's screen: what the network wants to show is recorded in lists and
 * flags, where tests read it. Open boxes wait in order of arrival, and Answer closes the oldest
 * and passes the choice to its callback.
 */
#pragma once
#include "DB/LocalizeDB.h"
#include "Engine/Scene/Loop.h"
#include "Ports/INetScreens.h"

#include <deque>

// A player who reads what the network shows, and answers when he is told to.
struct TestScreens : INetScreens {
    std::deque<MsgBox> boxes;    // open ones
    std::vector<std::string> toasts;
    TestScreens()
    {
        loop::Guard("texts that the tests do without", [] { UiLocalDB::Get(); });
    }

    bool isWaiting = false, isConnecting = false, hasQuit = false, isAtTitle = false;

    CloseBox ShowSystemMsgBox(MsgBox box) override
    {
        boxes.push_back(std::move(box));
        return [this] { Answer(false); };
    }
    void ShowInstantError(const std::string& text, float, float) override { toasts.push_back(text); }
    void ShowOverlay(Overlay overlay, bool isShown) override
    {
        (overlay == Overlay::Waiting ? isWaiting : isConnecting) = isShown;
    }
    void QuitApplication() override { hasQuit = true; }
    void MoveToTitleScene() override { isAtTitle = true; }

    void Answer(bool isOk)
    {
        // The box leaves the list before its callback runs, since that may open the next one,
        // which must then be there to find.
        const MsgBox box = std::move(boxes.front());
        boxes.pop_front();
        if (box.onClosed)
            box.onClosed(isOk);
    }
    // Boxes with a countdown answer themselves.
    void EndCountdown()
    {
        if (!boxes.empty() && boxes.front().autoRetry > 0)
            Answer(true);
    }
};
