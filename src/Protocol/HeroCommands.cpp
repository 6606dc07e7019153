/*
 * Finds the hero a summon brought, preferring the number in the reply's changes over the requested
 * id.
 */
#include "Protocol/HeroCommands.h"

#include "Entity/UnifiedChanged.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuardianManager.h"

void NetCharSummon::HandleResult()
{
    if (result.changed && result.changed->addCharacters)
        for (const auto& added : *result.changed->addCharacters)
            if (added->charNo > 0) {
                summonChar = ICharacterManager::Get().FindCharacter(added->charNo);
                return;
            }
    // Reached when the reply names no added hero with a number above 0.
    summonChar = ICharacterManager::Get().FindCharacterRegardlessRarity(param.charId);
}
