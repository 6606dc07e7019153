#include "Entity/PlayerStatus.h"

template const TypeInfo* TypeOf<std::shared_ptr<PlayerStatus>>();
