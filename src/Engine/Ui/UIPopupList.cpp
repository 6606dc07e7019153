/*
 * Opens a list of rows as a child of its object and takes the next press elsewhere as a choice or
 * a dismissal. Open and Close add and remove the press handler together with the list, so the
 * handler listens just as long as `_list` is set. A choice passes through SetValue like a value
 * set by code, so label and handlers follow either way.
 */
#include "Engine/Ui/UIPopupList.h"

#include "Engine/Scene/World.h"
#include "Engine/Ui/Collider.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UISprite.h"

COMPONENT(UIPopupList)

static constexpr int smallestRowHeight = 36;

void UIPopupList::OnFirstFrame()
{
    if (label && !_value.empty())
        label->SetText(_value);
}

void UIPopupList::SetValue(std::string_view value)
{
    if (label)
        label->SetText(value);
    if (value == _value)
        return;
    _value = value;
    const CurrentControl running(current, this);
    onChange.Run();
}

void UIPopupList::OnClick()
{
    if (IsOpen())
        Close();
    else
        Open();
}

void UIPopupList::Close()
{
    if (!_list)
        return;
    UICamera::onPress.Remove<&UIPopupList::OnPressAnywhere>(this);
    world::Destroy(_list);
    _list = nullptr;
}

// The list gets a panel of its own, in front of everything on the screen below it.
void UIPopupList::Open()
{
    const Ref<UIWidget> widget = GetObject().Get<UIWidget>();
    if (!widget || items.empty())
        return;
    const int width = widget->GetWidth(), height = std::max(widget->GetHeight(), smallestRowHeight);
    const Rect rect = widget->GetDrawingRect();
    _list = world::Create("List", &GetObject());
    // With three rows of 36 the centre lies 58 below rect.y, half of the back's height of 116.
    _list->SetLocalPosition({rect.x + rect.width / 2, rect.y - float(height) * float(items.size()) / 2 - 4});
    auto& panel = _list->Add<UIPanel>();
    panel.isInner = true;
    panel.queueMode = QueueMode::Explicit;
    panel.SetDepth(panel.GetDepth() + 50);
    auto& back = _list->Add<UISprite>();
    back.SetSpriteName(listSprite);
    back.SetSize(width, height * int(items.size()) + 8);
    for (size_t i = 0; i < items.size(); i++)
        AddRow(i, width - 8, height);
    UICamera::onPress.Add<&UIPopupList::OnPressAnywhere>(this);
}

void UIPopupList::AddRow(size_t index, int width, int height)
{
    const Ref<Object> row = world::Create(items[index], _list.Get());
    // Rows are spread around the list's centre, first on top: three rows of 36 stand at 36, 0 and
    // -36.
    row->SetLocalPosition({0, (float(items.size() - 1) / 2 - float(index)) * float(height)});
    auto& frame = row->Add<UISprite>();
    frame.SetSpriteName(items[index] == _value ? chosenSprite : "");
    frame.SetSize(width, height);
    row->Add<Collider>().is2D = true;
    frame.ResizeCollider();
    auto& text = world::Create("Text", row.Get())->Add<UILabel>();
    text.SetLocalizeOp(UILabel::LocalizationOp::Never);
    text.SetText(items[index]);
    text.SetSize(width - 20, height);
    text.SetPivot(Pivot::Left);
}

void UIPopupList::OnPressAnywhere(Object* object, bool isDown)
{
    // A press on the list's own object is left to OnClick: closing here would let that click open
    // the list again.
    if (!isDown || object == &GetObject())
        return;
    // Copied before Close destroys the row that carries the name.
    const std::string chosen = object && object->GetParent() == _list.Get() ? object->name : _value;
    Close();
    SetValue(chosen);
}
