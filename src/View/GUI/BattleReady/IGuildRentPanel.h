#pragma once
#include <functional>

struct GuildRentCharacterSimple;

// The guild's part of the party screen, where heroes of other members are rented for a battle of the guild war.
class IGuildRentPanel {
public:
    virtual ~IGuildRentPanel() = default;

    virtual int GetRentCnt() const = 0;      // how many more battles they may be rented for
    virtual int GetRentPrice() const = 0;    // in gold, for those that are rented now
    virtual bool IsRentMainUiActive() const = 0;
    virtual void ShowEntrySelectUi(int64_t charNo) = 0;    // whether it is rented has changed
    virtual void RefreshHeroes() = 0;

    std::function<void(const GuildRentCharacterSimple&)> onClickRentHero;
};
