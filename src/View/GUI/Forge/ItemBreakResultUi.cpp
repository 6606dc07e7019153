#include "View/GUI/Forge/ItemBreakResultUi.h"

#include "DB/ItemDB.h"
#include "Engine/Scene/Tween.h"
#include "Ports/IItemManager.h"
#include "View/Sound/SoundManager.h"

#include <algorithm>

COMPONENT(ItemBreakResultUi)

void ItemBreakResultUi::OnTest()
{
    ItemBreakResultUiParam param;
    for (int id : {310001, 310002, 310003})
        param.recipeItems.push_back({IItemManager::Get().CreateItem(ItemDB::Get().GetDef(id), 0, false), id % 10 * 4});
    SetUiParam(std::move(param));
}

void ItemBreakResultUi::OnInit()
{
    const auto& items = _uiParam->recipeItems;
    const size_t count = std::min(items.size(), _lines.size());
    for (size_t i = 0; i < _lines.size(); i++) {
        _lines[i].line->SetActive(false);
        if (i < count && items[i].item)
            _lines[i].entry->UpdateWithDefAndCnt(ItemDB::Get().GetDef(items[i].item->itemId), std::max(1, items[i].quantity));
    }
    SoundManager::Get().PlaySoundId("sfx_gear_brake");
    routines::Start(this, Reveal(count));
}

Routine ItemBreakResultUi::Reveal(size_t count)
{
    constexpr float pause = 0.2f, fading = 0.3f;
    co_await Seconds(pause);
    for (size_t i = 0; i < count; i++) {
        _lines[i].line->SetActive(true);
        SoundManager::Get().PlaySoundId("sfx_gear_in");
        tweens::Number(
            AnyRef(&GetObject()), 1, 0, [flash = _lines[i].flash](float alpha) { flash->SetAlpha(alpha); }, {.duration = fading});
        co_await Seconds(pause);
    }
}
