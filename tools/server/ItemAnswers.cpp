// Selling and breaking items, and the forge.
#include "Protocol/ForgeCommands.h"
#include "Protocol/ItemCommands.h"
#include "tools/server/Answers.h"

using answers::Add;

// Adds the commands that sell, enhance, craft and set items. Those that take an item number are
// made per request, when it is known; the others start from blank values, since param is filled in
// afterwards.
AT_START([] {
    Add(NetItemSell(RemoveType::SELL, NetItemSell::Items{}));    // its path is that of breaking, too
    // One maker serves gear and costumes, so the path has to be named here for each.
    for (const auto path : {RestUri2::EnhanceGear, RestUri2::EnhanceCostume})
        Add<EnhanceItemParam>(path, [](const EnhanceItemParam& param) { return NetItemEnhance(param.itemNo, {}, false); });
    for (const auto path : {RestUri2::EquipToolJewel, RestUri2::EquipCostumeJewel})
        Add<EquipToolJewelParam>(path, [](const EquipToolJewelParam& param) { return NetItemCarve(param.toolNo, {}); });
    Add(NetItemAlchemize(0));
    Add(NetItemCombine(0, {}, 0));
    Add(NetItemLapidary(0, {}));
    Add<EvolveGearParam>(RestUri2::CraftGear, [](const auto&) { return NetItemCraft(Item(), {}, 0); });
    Add<EvolveGearParam>(RestUri2::EvolveGear, [](const auto&) { return NetItemEvolve(Item(), {}, 0); });
    Add<RenewOptionGearParam>(RestUri2::RenewOptionGear, [](const auto&) { return NetRenewOptionGear(Item(), 0); });
})
