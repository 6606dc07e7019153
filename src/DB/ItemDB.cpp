/*
 * Finds an item of any kind by its id and gives it in the common form of ItemDef. The kind follows
 * from the id and decides both which table is asked and which text keys are used. Gear and
 * costumes come straight from their tables; the other kinds are copied into a view on first
 * request, and the view is kept in this table's own dictionary. Names and descriptions are
 * translated when first read and cached in the record.
 */
#include "DB/ItemDB.h"

#include "DB/ConstructionItemDB.h"
#include "DB/CostumeItemDB.h"
#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/JewelItemDB.h"
#include "DB/MaterialItemDB.h"
#include "DB/OpenTable.h"
#include "DB/SiegeItemDB.h"
#include "DB/SoulstoneDB.h"
#include "DB/StatueItemDB.h"
#include "DB/StockItemDB.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"

TABLE(ItemDB)

namespace {
    // Used as the index into keys below, so the order of both must agree.
    enum TextKind { Name, Desc, Desc2 };
    constexpr ItemType statueType{10};    // as their ids say; the items themselves have no type
    constexpr struct {
        ItemType type;
        // The template argument fixes the text table, so that one function type serves all rows.
        std::string (*translate)(std::string_view key, int id);
        // A kind may give fewer than three keys. The rest are empty, and TranslateItem then
        // answers with an empty text instead of looking anything up.
        std::string_view keys[3];    // by TextKind
    } itemTexts[] = {
        {ItemType::Gear, &I18N::TranslateNumbered<EquipItemLocalDB>,
            {"장비아이템_이름_{0}", "장비아이템_설명_{0}", "장비아이템_설명2_{0}"}},
        {ItemType::Jewel, &I18N::TranslateNumbered<EquipItemLocalDB>,
            {"보석아이템_이름_{0}", "보석아이템_설명_{0}", "보석아이템_설명2_{0}"}},
        {ItemType::Material, &I18N::TranslateNumbered<MaterialItemLocalDB>,
            {"재료아이템_이름_{0}", "재료아이템_설명_{0}", "재료아이템_설명2_{0}"}},
        {ItemType::Soulstone, &I18N::TranslateNumbered<MaterialItemLocalDB>,
            {"용병조각_이름_{0}", "용병조각_설명_{0}", "용병조각_설명2_{0}"}},
        {ItemType::Stock, &I18N::TranslateNumbered<MaterialItemLocalDB>,
            {"소모아이템_이름_{0}", "소모아이템_설명_{0}", "소모아이템_설명2_{0}"}},
        {ItemType::Construction, &I18N::TranslateNumbered<MaterialItemLocalDB>,
            {"건설아이템_이름_{0}", "건설아이템_설명_{0}", "건설아이템_설명2_{0}"}},
        {ItemType::Costume, &I18N::TranslateNumbered<EquipItemLocalDB>, {"코스튬_이름_{0}"}},
        {statueType, &I18N::TranslateNumbered<MaterialItemLocalDB>, {"석상_이름_{0}", "석상_설명_{0}"}},
    };

    std::string TranslateItem(int id, TextKind kind)
    {
        for (const auto& [type, translate, keys] : itemTexts)
            if (type == ItemDB::GetItemType(id))
                return keys[kind].empty() ? "" : translate(keys[kind], id);
        return "??_" + std::to_string(id);
    }

    // What the tables tell about their items beyond id and kind.
    void Fill(ItemDef& view, const ItemBaseDef& def)
    {
        // Copies the whole base part, the cached texts included. This overload also serves kinds
        // that add nothing of their own, such as materials.
        static_cast<ItemBaseDef&>(view) = def;
        // The copy above brought the record's serviceType along; views do not carry it.
        view.serviceType = ServiceType::None;
    }
    void Fill(ItemDef& view, const JewelItemDef& def)
    {
        // The cast picks the overload for the base. Without it this function would call itself
        // without end.
        Fill(view, static_cast<const ItemBaseDef&>(def));
        view.wear = def.wear;
        view.level = def.level;
        // A jewel's single option takes the place of the main option that gear has.
        view.mainOptType = def.optType0;
        view.mainOptValRange = def.opt0Val;
    }
    // Statues can neither be sold nor looked for.
    void Fill(ItemDef& view, const StatueItemDef& def)
    {
        Fill(view, static_cast<const ItemBaseDef&>(def));
        // Must follow the base copy, which would otherwise bring the record's values back.
        view.sell = view.sellPrice = 0;
        view.getLoc.clear();
    }
    void Fill(ItemDef& view, const SoulstoneDef& def)
    {
        // Only these four are taken over. FindView starts with a fresh view, so everything else,
        // rarity for one, keeps its default.
        view.icon = def.icon;
        view.sell = def.sell;
        view.sellPrice = def.sellPrice;
        view.getLoc = def.getLoc;
    }
    void Fill(ItemDef& view, const ConstructionItemDef& def)
    {
        // Puts the record's own texts into the caches, so Name() and Desc() look up a translation
        // only if these are empty.
        view.SetName(def.name);
        view.SetDesc(def.desc);
        view.icon = def.icon;
        view.icon2 = def.icon2;
        view.rarity = def.rarity;
    }
}

const std::string& ItemBaseDef::Name() const
{
    // Empty means not read yet, so an empty text is asked for again at each call. A cached text
    // keeps the language in which it was first read.
    if (_nameCache.empty())
        _nameCache = ItemDB::GetLocalizedItemName(id);
    return _nameCache;
}

const std::string& ItemBaseDef::Desc() const
{
    if (_descCache.empty())
        _descCache = ItemDB::GetLocalizedItemDesc(id);
    return _descCache;
}

const std::string& ItemBaseDef::Desc2() const
{
    if (_desc2Cache.empty())
        _desc2Cache = ItemDB::GetLocalizedItemDesc2(id);
    return _desc2Cache;
}

std::string ItemDB::GetLocalizedItemName(int id) { return TranslateItem(id, Name); }
std::string ItemDB::GetLocalizedItemDesc(int id) { return TranslateItem(id, Desc); }
std::string ItemDB::GetLocalizedItemDesc2(int id) { return TranslateItem(id, Desc2); }

const ItemDef* ItemDB::FindDef(int id)
{
    // Finds the views that FindView stored earlier. The call must name the base class, or it would
    // come back to this override.
    if (const ItemDef* known = DictionaryDB::FindDef(id))
        return known;
    switch (const ItemType type = GetItemType(id)) {
    // No copy is made: the pointer leads into the table of the kind itself, and nothing is stored
    // here.
    case ItemType::Gear: return GearItemDB::Get().FindDef(id);
    case ItemType::Costume: return CostumeItemDB::Get().FindDef(id);
    case ItemType::Jewel: return FindView<JewelItemDB>(id, type);
    case ItemType::Material: return FindView<MaterialItemDB>(id, type);
    case ItemType::Soulstone: return FindView<SoulstoneDB>(id, type);
    case ItemType::Stock: return FindView<StockItemDB>(id, type);
    case ItemType::Construction: return FindView<ConstructionItemDB>(id, type);
    case ItemType::Siege: return FindView<SiegeItemDB>(id, type);
    // Statues have no ItemType, so their view gets None. Ids of unknown kinds also end up here and
    // give null unless the statue table has them.
    default: return FindView<StatueItemDB>(id, ItemType::None);
    }
}

// Copies the record of one kind into a view and keeps it, so that FindDef finds it directly next
// time. A miss stores nothing, and the table is asked again at the next call.
template<class KindDB> const ItemDef* ItemDB::FindView(int id, ItemType type)
{
    const auto* def = KindDB::Get().FindDef(id);
    if (!def)
        return nullptr;
    ItemDef view;
    Fill(view, *def);
    // Set after Fill, because some overloads leave the id alone and none sets the type.
    view.id = id;
    view.type = type;
    return &AddDef(id, std::move(view));
}

const ItemDef& ItemDB::GetDefOr(int id, const char* report, bool showsBox)
{
    if (const ItemDef* def = FindDef(id))
        return *def;
    // insert tells whether the id is new, which keeps an id that is asked for again and again from
    // filling the log. GetDef and GetDef2 share the list, so whichever comes first makes the
    // report.
    if (_invalidIdList.insert(id).second) {
        const std::string message = report + std::to_string(id);
        QvDebug::Error(message);
        if (showsBox && !QvApplication::IsDevMode() && ExceptionUtil::showMsgBox)    // there every error line has its box
            ExceptionUtil::showMsgBox(LogType::Error, message, "");
    }
    // One object shared by all unknown ids. Its name is set beforehand so that Name() does not try
    // to translate id 0.
    static const ItemDef nullDef = [] {
        ItemDef def;
        def.SetName("(null)");
        return def;
    }();
    return nullDef;
}
