#pragma once
#include "Framework/Port.h"
#include "Ports/UiParam.h"

struct ContentsGoalGuideDef;

// A way to grow stronger.
struct GuideInfo : UiParam {
    std::string title, desc, titleIcon, descIcon;
    int order = 0;
    int shortCut = 0;    // of ShortcutDB
    bool isActive = false;
};

// Something that opens at a level of the player.
struct OpenInfo : UiParam {
    std::string image, title, subTitle, icon, desc;
    bool isActive = false;    // soon
    bool isOpened = false;
    int id = 0, openLv = 0;
};

// What the home recommends next.
class IContentsGuideManager : public Port<IContentsGuideManager> {
public:
    virtual ~IContentsGuideManager() = default;

    // The guide whose turn it is. NextOrder goes on when its popup has closed, ResetOrder begins anew.
    virtual const GuideInfo* GetContentsGuideInfo() { return nullptr; }
    virtual void NextOrder() {}
    virtual void ResetOrder() {}
    virtual bool ShowGuideRedMark() { return false; }
    // The next one that waits behind that order; behind the last comes the first again.
    virtual const GuideInfo* FindGuideBehind(int /*order*/) { return nullptr; }

    virtual const OpenInfo* GetContentsOpenGuideInfo() { return nullptr; }    // what opens soon
    virtual const OpenInfo* FindContentsOpenGuideInfoById(int /*id*/) { return nullptr; }
    virtual bool ShowContentsGuideRedMark() { return false; }

    virtual void Make() {}    // works out everything anew
};

// The goals that the game shows on its way.
class IContentsGoalGuideManager : public Port<IContentsGoalGuideManager> {
public:
    virtual ~IContentsGoalGuideManager() = default;

    virtual int GetContentsCount() const { return 0; }
    virtual const ContentsGoalGuideDef* GetContent(int /*index*/) const { return nullptr; }
};
