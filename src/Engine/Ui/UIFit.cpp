#include "Engine/Ui/UIFit.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

COMPONENT(UIFit)

static bool GrowsWithTheCard(const std::vector<UIFlow::Follower>& followers, const Object& object)
{
    const auto follower = std::ranges::find(followers, &object, [](const auto& one) { return one.object.Get(); });
    return follower != followers.end() && follower->grow != 0;
}

// Labels that have become lower print their texts smaller: a new text is measured in the full height.
size_t UIFit::HashTexts() const
{
    size_t hash = 0;
    for (const Ref<UILabel>& label : GetObject().FindAllDown<UILabel>(false))
        hash = hash * 31 + std::hash<std::string>()(label->GetText());
    return hash;
}

float UIFit::FindContentBottom() const
{
    float lowest = std::numeric_limits<float>::max();
    for (const Ref<UIWidget>& widget : GetObject().FindAllDown<UIWidget>(false)) {
        const Object& object = widget->GetObject();
        const Rect rect = widget->GetDrawingRect();
        const float top = UIPlace::In(&GetObject(), object).Point({0, rect.y + rect.height, 0}).y;
        if (auto* label = dynamic_cast<UILabel*>(widget.Get())) {
            if (!label->GetText().empty())
                lowest = std::min(lowest, top - label->GetPrintedSize().y);
        } else if (!GrowsWithTheCard(followers, object)) {
            lowest = std::min(lowest, top - rect.height);
        }
    }
    return lowest;
}

void UIFit::OnLateFrame()
{
    const Ref<UIWidget> card = GetObject().Get<UIWidget>();
    if (!card)
        return;
    if (const size_t texts = HashTexts(); std::exchange(_texts, texts) != texts)
        TakeAway(0);
    const Rect rect = card->GetDrawingRect();
    const float whole = rect.height + _taken, free = FindContentBottom() - pad - rect.y;
    TakeAway(std::floor(std::clamp(_taken + free, 0.f, std::max(0.f, whole - least))));
}

void UIFit::TakeAway(float height)
{
    const float more = _taken - height;
    if (std::abs(more) < 1)
        return;
    _taken = height;
    for (const UIFlow::Follower& follower : followers) {
        if (!follower.object)
            continue;
        if (const Ref<UIWidget> widget = follower.object->Get<UIWidget>(); widget && follower.grow != 0)
            widget->SetHeight(int(follower.length - follower.grow * height));
        follower.object->SetLocalPosition(follower.object->GetLocalPosition() + Vec3{0, follower.move * more, 0});
    }
}
