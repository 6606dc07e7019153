/*
 * Shows an icon for each running bonus and explains one when it is tapped. FindBuffs gathers what
 * is to be seen, and RefreshHotTimeEventUi compares it with buffs and redraws only on a
 * difference. Enabling, a change of events and the tick of every second all lead there. The index
 * in buffs is also the index of the icon, which the click handler relies on.
 */
#include "View/GUI/HotTime/HotTimeEventMainUiCtrl.h"

#include "Framework/Time/ClockManager.h"
#include "Ports/IHotTimeEventManager.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/HotTime/HotTimeEventTooltipUiCtrl.h"
#include "View/Util/DisplayTexts.h"
#include "View/Util/TextureLoader.h"

#include <charconv>

COMPONENT(HotTimeEventMainUiCtrl)

void HotTimeEventMainUiCtrl::OnEnableUI()
{
    ListenWhileEnabled(IHotTimeEventManager::onChanged, [this] { RefreshHotTimeEventUi(); });
    // List and icons are emptied together. With the old list kept, the refresh below could find it
    // equal and leave the icons hidden.
    buffs.clear();
    for (const Ref<UITexture>& icon : _icons)
        icon->GetObject().GetParent()->SetActive(false);
    RefreshHotTimeEventUi();
}

void HotTimeEventMainUiCtrl::OnLazyUpdate(LazyUpdateType type)
{
    if (type == LazyUpdateType::Every1s)
        RefreshHotTimeEventUi();    // one may have ended
}

std::vector<HotTimeEventMainUiCtrl::Buff> HotTimeEventMainUiCtrl::FindBuffs() const
{
    std::vector<Buff> found;
    for (const auto& [_, event] : IHotTimeEventManager::Get().GetEvents())
        if (event->endTime > ClockManager::serverTime())
            for (const HotTime& hotTime : event->typeToValue)
                if (hotTime.showIcon && found.size() < _icons.size())
                    found.push_back({hotTime, event->endTime});
    return found;
}

void HotTimeEventMainUiCtrl::RefreshHotTimeEventUi()
{
    std::vector<Buff> now = FindBuffs();
    if (now == buffs)
        return;
    buffs = std::move(now);
    for (size_t i = 0; i < _icons.size(); i++) {
        _icons[i]->GetObject().GetParent()->SetActive(i < buffs.size());
        if (i < buffs.size())
            TextureLoader::Load(*_icons[i],
                std::string("Images/Icon/Event_HotTime/")
                    .append(UiUtil::GetHotTimeEventIcon(HotTimeType(buffs[i].hotTime.hotTimeType))));
    }
}

void HotTimeEventMainUiCtrl::OnClickIconBt()
{
    const Ref<UISmartButton> button = UISmartButton::current;
    size_t slot = buffs.size();
    // The button's id is the slot as text, so "1" means the second icon. If it is no number,
    // from_chars leaves slot at buffs.size(), and the check below ends the call.
    if (button)
        std::from_chars(button->_btId.data(), button->_btId.data() + button->_btId.size(), slot);
    if (slot >= buffs.size())
        return;
    const HotTime& hotTime = buffs[slot].hotTime;
    HotTimeEventTooltipUiCtrl::ShowFor(button->GetObject(),
        {._name = UiUtil::GetHotTimeEventTitle(HotTimeType(hotTime.hotTimeType)),
            ._desc = UiUtil::GetHotTimeEventDesc(hotTime),
            ._time = buffs[slot].endTime,
            ._iconWidget = button->GetObject().FindDown<UIWidget>()});
}
