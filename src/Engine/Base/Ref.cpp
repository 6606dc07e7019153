/*
 * Hands out slots whose generation tells a living object from an earlier one in the same slot:
 * ending slot 5 at generation 1 raises it to 2, so old references read as none and the next Begin
 * may return {5, 2}.
 */
#include "Engine/Base/Ref.h"

#include "Engine/Base/DeadReference.h"

#include <string>

std::vector<uint32_t> Life::generations(1, 0);

static std::vector<uint32_t>& FreeSlots()
{
    static std::vector<uint32_t> slots;
    return slots;
}

Life Life::Begin()
{
    auto& free = FreeSlots();
    if (free.empty()) {
        generations.push_back(1);
        return {uint32_t(generations.size() - 1), 1};
    }
    const uint32_t slot = free.back();
    free.pop_back();
    return {slot, generations[slot]};
}

void Life::End() const
{
    // EndLife may have run before the destructor; a second End must not free the slot twice.
    if (!IsAlive())
        return;
    if (++generations[slot] == 0)    // 0 means "never alive"
        generations[slot] = 1;
    FreeSlots().push_back(slot);
}

void ThrowDeadReference(const char* type)
{
    throw DeadReference(std::string("Used a reference to something that is gone: ") + type);
}
