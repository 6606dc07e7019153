/*
 * Borrows gems from the shared diamond pool, hangs them on a slot in a centred row and gives them
 * back on release. The row is rebuilt only when the count changes, while the sprites are set on
 * each call, so a slot reused for another rarity gets its new colour.
 */
#include "View/GUI/Slots/GemRow.h"

#include "Engine/Ui/UISprite.h"
#include "View/GUI/Slots/CommonUiObjPools.h"

#include <algorithm>
#include <utility>

std::string_view GemRow::SpriteOf(int rarity)
{
    static constexpr std::string_view sprites[] = {
        "", "Inven_Grade_Green", "Inven_Grade_Blue", "Inven_Grade_Violet", "Inven_Grade_Yellow", "Inven_Grade_Red"};
    return rarity < 0 ? sprites[5] : sprites[std::min(rarity, 5)];
}

void GemRow::Show(Object& slot, int count, int rarity, float y)
{
    constexpr float distance = 23;
    if (count != int(_gems.size())) {
        Release();
        for (int i = 0; i < count; i++) {
            const Ref<Object> gem = CommonUiObjPools::Get().diamondPool().AcquireObject();
            gem->SetParent(&slot, false);
            // Three gems stand at -23, 0 and 23, two at -11.5 and 11.5.
            gem->SetLocalPosition({CentredX(i, count, distance), y, 0});
            gem->name = "diamondInst" + std::to_string(i);
            gem->SetActive(true);
            _gems.push_back(gem);
        }
    }
    for (const Ref<Object>& gem : _gems)
        if (const Ref<UISprite> sprite = gem ? gem->Get<UISprite>() : nullptr)
            sprite->SetSpriteName(SpriteOf(rarity));
}

void GemRow::Release()
{
    // The list is emptied first, so a second Release() finds nothing to return.
    const std::vector<Ref<Object>> gems = std::exchange(_gems, {});
    // Get() would make a new pools object here.
    if (!CommonUiObjPools::Exists())
        return;    // they go with their slots
    CommonUiObjPools& pools = CommonUiObjPools::Get();
    for (const Ref<Object>& gem : gems) {
        if (!gem)
            continue;
        gem->SetActive(false);
        gem->SetParent(&pools.GetObject(), false);
        pools.diamondPool().ReleaseObject(gem);
    }
}
