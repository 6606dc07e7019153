#pragma once
#include "View/GUI/MonsterRush/MonsterRushHeroes.h"
#include "View/GUI/Slots/HeroThumbUi.h"

// Shows a group of the monster rush. The party screen leaves out the hero who fights: he stands there himself.
class MonsterRushPartyHeroUi : public Component {
public:
    using OnClickHeroThumb = std::function<void(int slot, int index)>;

    void Init(OnClickHeroThumb onClickHeroThumb);
    void Show(const MonsterRushHeroes& heroes);

private:
    std::vector<Ref<HeroThumbUi>> HeroThumbs;    // by position
    int _slot = -1;
    FIELDS_ON(MonsterRushPartyHeroUi, Component, HeroThumbs)
};
