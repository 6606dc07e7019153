/*
 * Follows the chain of boxes from this one on, to look for gold or to append a new last box.
 */
#include "Logic/Battle/BattleRecords.h"

bool FieldDropBoxInfo::HasGoldDropInList() const { return isGoldDrop || (next && next->HasGoldDropInList()); }

void FieldDropBoxInfo::AddInList(bool isGold, int boxType)
{
    FieldDropBoxInfo* last = this;
    while (last->next)
        last = last->next.get();
    last->next = std::make_shared<FieldDropBoxInfo>(isGold, boxType);
}
