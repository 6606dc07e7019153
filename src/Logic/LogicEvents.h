#pragma once
#include "Engine/Base/Delegate.h"

// Tells screens and scenes that something has changed.
namespace LogicEvents {
    inline Event<> onPlayerModified, onCharactersModified, onPartiesModified, onItemsModified, onInvenSizeModified, onStageListModified,
        onGuildModified, onMailBoxModified;
}
