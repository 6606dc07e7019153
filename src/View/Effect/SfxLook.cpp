/*
 * Holds the parts of Sfx that callers use from outside: attaching, hiding, colours and parameter
 * slots. A slot pairs an object inside the effect with one from the caller, and may have a
 * callback. Each SetParam ends in OnParamSlotAssigned, which tells the listeners, so a slot should
 * not be written past it. An index without a slot is ignored when writing and reads as an empty
 * slot.
 */
#include "Engine/Ui/UIWidget.h"
#include "Framework/Log/QvDebug.h"
#include "View/Effect/Sfx.h"
#include "View/Effect/SfxDigitBoard.h"
#include "View/Effect/SfxNode.h"
#include "View/Effect/SfxParticleExtension.h"

#include <utility>

// Where an effect is, how it looks, and what its caller puts into it.

void Sfx::Attach(Ref<Object> baseTarget, Ref<Object> target, SfxAttachType type)
{
    QvDebug::Assert(bool(baseTarget), "attach transform root is null.");
    _attachment.Set(baseTarget, target, type);
    // Placed at once, so the effect doesn't show at its former place until the next update.
    _attachment.Place(GetObject());
}

void Sfx::SetPosition(float x, float y) { GetObject().SetPosition({x, y, GetObject().GetPosition().z}); }

// Only parts that draw are switched off by hiding; the others stay enabled, so the effect's time
// and logic go on.
static bool IsSeen(const Component& part) { return dynamic_cast<const Renderer*>(&part) || dynamic_cast<const UIWidget*>(&part); }

void Sfx::SetVisible(bool visible)
{
    if (visible) {
        // Only what hiding switched off comes back, so a part that was disabled before stays so.
        // The list is emptied on the way, and parts destroyed in the meantime are skipped.
        for (const Ref<Component>& part : std::exchange(_hiddenParts, {}))
            if (part)
                part->SetEnabled(true);
        return;
    }
    // Hiding twice does no harm: parts already off are not enabled, so they don't enter the list
    // again.
    for (const Ref<Component>& part : GetObject().FindAllDown<Component>())
        if (part->IsEnabled() && IsSeen(*part)) {
            part->SetEnabled(false);
            _hiddenParts.push_back(part);
        }
}

void Sfx::ClearTrails()
{
    for (const Ref<Trail>& trail : m_trailRenderers)
        if (trail)
            trail->Clear();
}

void Sfx::SetTeamColor(Color color)
{
    // Kept even when the effect doesn't use it for its renderers.
    _teamColor = color;
    if (m_useTeamColor)
        SetRenderColor(m_renderersUsingTeamColor, color);
}

void Sfx::SetRenderColor(const std::vector<Ref<Renderer>>& renderers, Color color)
{
    static const PropertyId tint = PropertyOf("_TintColor");
    for (const Ref<Renderer>& renderer : renderers)
        if (const MaterialRef material = renderer ? renderer->GetMaterial() : nullptr)
            material->SetColor(tint, color);
}

Ref<SfxParticleExtension> Sfx::GetDefaultParticleExtension() const { return GetObject().FindDown<SfxParticleExtension>(); }

void Sfx::SetParticlePositionFromTo(Vec3 from, Vec3 to)
{
    const Ref<SfxParticleExtension> extension = GetDefaultParticleExtension();
    // Without the extension the effect isn't moved either.
    if (!extension)
        return;
    SetPosition(from.x, from.y);
    extension->m_tractionPos = {to.x, to.y};
}

void Sfx::SetDigitBoardValues(int xPos, int yPos, int num)
{
    SetPosition(float(xPos), float(yPos));
    if (const Ref<SfxDigitBoard> board = GetObject().FindDown<SfxDigitBoard>())
        board->CountTo(num);
}

// ---- Slots ----

const SfxParamSlot& Sfx::GetParamSlot(int index) const
{
    // One shared empty slot lets the reference stay valid for any index. SfxCurveTweenPos relies
    // on this: its default of -1 finds no goal here and falls back to its own.
    static const SfxParamSlot none;
    return HasParamSlot(index) ? m_paramSlots[size_t(index)] : none;
}

int Sfx::FindParamSlotIdxByName(std::string_view name) const
{
    // The first of several slots with the same name wins.
    const auto found = std::ranges::find(m_paramSlots, name, &SfxParamSlot::name);
    return found == m_paramSlots.end() ? -1 : int(found - m_paramSlots.begin());
}

const SfxParamSlot* Sfx::FindParamSlotByName(std::string_view name) const
{
    const int index = FindParamSlotIdxByName(name);
    // Points into the vector, so it must not be kept across TryUpgradeVersion, which rebuilds the
    // slots.
    return index < 0 ? nullptr : &m_paramSlots[size_t(index)];
}

void Sfx::SetParam(int slotIdx, SfxParam outerObj)
{
    if (!HasParamSlot(slotIdx))
        return;
    // Leaves the slot's callback as it was, unlike the overload that takes a whole slot and
    // replaces both.
    m_paramSlots[size_t(slotIdx)].outerObj = std::move(outerObj);
    OnParamSlotAssigned(slotIdx);
}

void Sfx::SetParam(int slotIdx, const SfxParamSlot& source)
{
    if (!HasParamSlot(slotIdx))
        return;
    m_paramSlots[size_t(slotIdx)].outerObj = source.outerObj;
    m_paramSlots[size_t(slotIdx)].callback = source.callback;
    OnParamSlotAssigned(slotIdx);
}

void Sfx::SetParam(int slotIdx, SfxParamSlotCallback callback)
{
    if (!HasParamSlot(slotIdx))
        return;
    SfxParamSlot& slot = m_paramSlots[size_t(slotIdx)];
    slot.callback = callback;
    // Called at once if the inner object is there already. A null callback only removes the former
    // one, but the listeners are still told.
    if (slot.innerObj && callback)
        callback(slot.innerObj);
    OnParamSlotAssigned(slotIdx);
}

void Sfx::AddParamSlotListener(Ref<SfxParamSlotListener> listener)
{
    // A listener added twice is told once. It isn't told of slots filled before it came.
    if (std::ranges::find(m_paramSlotListeners, listener) == m_paramSlotListeners.end())
        m_paramSlotListeners.push_back(listener);
}

bool Sfx::TryUpgradeVersion()
{
    if (m_version == CURRENT_VERSION)
        return false;
    if (!m_resourceSlots.empty()) {
        // Old slots take the place of whatever the new list held: targetObj becomes the inner
        // object, obj the outer one. The nodes are upgraded only in this case; an effect without
        // old slots just gets the new number.
        m_paramSlots.clear();
        for (const SfxResourceSlot& old : std::exchange(m_resourceSlots, {}))
            m_paramSlots.push_back({.name = old.name, .innerObj = old.targetObj, .outerObj = old.obj});
        for (const Ref<SfxNode>& node : GetObject().FindAllDown<SfxNode>(true))
            node->UpgradeVersion();
    }
    QvDebug::Warning("SFX[" + GetObject().name + "] 버전을 업그레이드했습니다(" + std::to_string(m_version) + " -> "
        + std::to_string(CURRENT_VERSION) + ").");
    // Set after the message, which names the old version.
    m_version = CURRENT_VERSION;
    return true;
}

void Sfx::EmptySlots()
{
    // Slots with nothing in them are passed over, so their listeners hear nothing. The others lose
    // their outer object and callback but keep name and inner object.
    for (size_t i = 0; i < m_paramSlots.size(); i++)
        if (!m_paramSlots[i].IsEmpty() || m_paramSlots[i].callback)
            SetParam(int(i), SfxParamSlot{});
}

void Sfx::OnParamSlotAssigned(int slotIdx)
{
    // An index survives growth of the vector, where an iterator would not. The size is read anew
    // each time, so a listener added during the loop is told as well.
    for (size_t i = 0; i < m_paramSlotListeners.size(); i++)    // one of them may add another
        if (const Ref<SfxParamSlotListener> listener = m_paramSlotListeners[i])
            listener->OnSfxParamSlotAssigned(slotIdx, m_paramSlots[size_t(slotIdx)]);
}
