#pragma once
#include "Engine/Scene/Object.h"
#include "Ports/SceneId.h"
#include "Ports/UiId.h"

#include <optional>

class UiCtrl;

// What a push hid, for the way back.
struct UiStackFrame {
    Ref<UiCtrl> mainUi;                   // null once it has been closed down there
    std::vector<Ref<UiCtrl>> popupUis;    // in the order in which they were opened
    std::vector<Ref<Object>> extraUis;
    SceneId sceneId{};

    bool Contains(UiId uiId) const;
};

// The hidden screens, frame above frame. Frames are taken out before their screens close, since closing a screen may open and
// close others.
class ScreenStack {
public:
    bool IsEmpty() const { return _frames.empty(); }
    const UiStackFrame* Top() const { return _frames.empty() ? nullptr : &_frames.back(); }
    const UiStackFrame* Bottom() const { return _frames.empty() ? nullptr : &_frames.front(); }
    bool Contains(UiId uiId) const;
    Ref<UiCtrl> Find(UiId uiId) const;    // also parts of hidden screens; the upper frames first

    void Push(UiStackFrame frame) { _frames.push_back(std::move(frame)); }
    UiStackFrame TakeTop();
    std::optional<UiStackFrame> TakeByMainUi(UiId uiId);    // the highest with that main screen
    void Forget(const Ref<UiCtrl>& ui);                     // a screen has closed down there
    void Clear() { _frames.clear(); }

private:
    std::vector<UiStackFrame> _frames;
};
