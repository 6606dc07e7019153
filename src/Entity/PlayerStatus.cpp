/*
 * Holds the single explicit instantiation of the player record's type information.
 */
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"

template const TypeInfo* TypeOf<std::shared_ptr<PlayerStatus>>();
