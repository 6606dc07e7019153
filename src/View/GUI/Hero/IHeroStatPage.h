#pragma once

// All stats of a hero at a level and step of promotion. The preview of heroes shows the page of the hero's own screen.
class IHeroStatPage {
public:
    struct Look {
        bool dontMoreStat = false;    // only the main ones
        bool keepScrollPosition = false;
    };
    virtual ~IHeroStatPage() = default;
    virtual void Init(int charId, int lv, int grade, const Look& look) = 0;
};
