// A full account: 300 heroes in all that they can wear, 2,000 pieces of gear.
#include "DB/SoulstoneDB.h"
#include "Engine/Base/Json.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Hero/CharacterManager.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Hero/PartyManager.h"
#include "Logic/Item/ItemManager.h"
#include "Logic/NetLogic.h"
#include "Logic/Player/PlayerManager.h"

#include <benchmark/benchmark.h>

// Builds the account as the text of a server's reply, so that logging in includes reading the
// JSON.
static std::string MakeAccount()
{
    PlayerStatus status;
    // The inventories are held by pointer and have to exist before anything is put into them.
    status.characterInventoryStatus = std::make_shared<CharacterInventoryStatus>();
    status.gearInventoryStatus = std::make_shared<GearInventoryStatus>();
    status.jewelInventoryStatus = std::make_shared<JewelInventoryStatus>();
    auto& gears = status.gearInventoryStatus->gears;
    for (int i = 0; i < 2000; i++) {
        Item jewel;
        // Jewels are numbered 10,000 to 11,999 and gear 1 to 2,000, so no number is used twice.
        jewel.itemNo = 10'000 + i;
        jewel.itemId = 210001;
        jewel.mainOptVal0 = 10;
        status.jewelInventoryStatus->jewels.push_back(std::make_shared<Item>(jewel));
        Item gear;
        gear.itemNo = 1 + i;
        gear.itemId = 110101 + i % 7;
        gear.optTypes = {1, 5, 6, 9};
        gear.optVals = {10, 20, 30, 40};
        gear.holes = {17, 17, 17};
        // The first hole holds the jewel made in the same pass, named by its item number and not
        // by its itemId; 0 fills the other two.
        gear.jewelIds = {jewel.itemNo, 0, 0};
        gears.push_back(std::make_shared<Item>(gear));
    }
    const auto& families = SoulstoneDB::Get().GetAllDefs();
    for (int i = 0; i < 300; i++) {
        Character hero = CharacterUtil::MakeCharacter(families[size_t(i) % families.size()]->baseCharId + 5, i + 1);
        hero.lv = 50;
        hero.equipItems.resize(16);
        // Six of the 16 places are filled, with consecutive gear: hero 0 wears 1 to 6, hero 299
        // wears 1,795 to 1,800. No piece is worn twice, and 200 stay in the bag.
        for (int slot = 0; slot < 6; slot++)
            hero.equipItems[size_t(slot)] = 1 + i * 6 + slot;
        status.characterInventoryStatus->characters.push_back(std::make_shared<Character>(hero));
    }
    return ToJson(status);
}

// Members are built in the order they are declared, before the constructor's body: first the text,
// then the managers, and going online comes last.
struct Account {
    Account() { FrontInfo::SetOnlineForUnitTest(); }
    void LogIn() { NetLogic::DoProcessPlayerStatus("", FromJson<std::shared_ptr<PlayerStatus>>(text)); }

    const std::string text = MakeAccount();
    PlayerManager player;
    ItemManager items;
    CharacterManager heroes;
    PartyManager parties;
};

// Under 50 ms: from the reply's text to the managers filled.
static void LogIn(benchmark::State& state)
{
    Account account;
    // From the second pass on, the managers already hold an account, so what is measured is mostly
    // logging in over an earlier state.
    for (auto _ : state)
        account.LogIn();
}
BENCHMARK(LogIn)->Unit(benchmark::kMillisecond);

// Under 5 ms: lists of heroes sort by it.
static void PowerOfAllHeroes(benchmark::State& state)
{
    Account account;
    account.LogIn();
    // Fetching the list is part of the measured time, along with the power of each hero in it.
    for (auto _ : state)
        for (const auto& hero : account.heroes.GetCharacterList(ICharacterManager::allBattleTypes))
            benchmark::DoNotOptimize(CharacterUtil::GetTotalPower(*hero));
}
BENCHMARK(PowerOfAllHeroes)->Unit(benchmark::kMillisecond);

// Under 0.1 ms: a reply changes ten pieces of gear.
static void TenItemsChange(benchmark::State& state)
{
    Account account;
    account.LogIn();
    const auto changed = std::make_shared<UnifiedChanged>();
    auto& gears = changed->equipItems.emplace();
    // Steps of 190 from 100 give ten numbers, 100 to 1,810. Heroes wear the first nine; the last
    // lies in the bag, since worn gear ends at 1,800.
    for (int itemNo = 100; itemNo < 2000; itemNo += 190) {
        gears.emplace_back().itemNo = itemNo;
        gears.back().lv = IntChangeDelta(0, 3);
    }
    // The same change is applied in each pass and is built outside the loop, so building it costs
    // nothing here.
    for (auto _ : state)
        NetLogic::DoProcessUnifiedChanged("", changed);
}
BENCHMARK(TenItemsChange)->Unit(benchmark::kMicrosecond);
