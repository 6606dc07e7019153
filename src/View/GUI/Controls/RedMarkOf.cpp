/*
 * Registers the button on the same object as listener for one mark while enabled. Adding and
 * removing both choose the manager by _mark, so it must not change in between.
 */
#include "View/GUI/Controls/RedMarkOf.h"

#include "Ports/IRedMarkManagers.h"

COMPONENT(RedMarkOf)

// Each group of marks has a manager of its own.
template<class F> static void AskManagerOf(RedMarkIndex mark, F&& ask)
{
    // Both ends count, so each group must stay contiguous in the enum.
    if (mark >= RedMarkIndex::attention_daily && mark <= RedMarkIndex::attention_comeback)
        ask(IAttendanceBookRedMarkManager::Get());
    else if (mark >= RedMarkIndex::diplomacy_quest_0 && mark <= RedMarkIndex::diplomacyQuestGroup)
        ask(IDiplomacyQuestRedMarkManager::Get());
    else
        ask(IQuestRedMarkManager::Get());
}

void RedMarkOf::OnEnabled()
{
    AskManagerOf(_mark, [this](auto& manager) { manager.AddRedMarkListener(_mark, *GetObject().Get<UISmartButton>()); });
}

void RedMarkOf::OnDisabled()
{
    AskManagerOf(_mark, [this](auto& manager) { manager.RemoveRedMarkListener(_mark, *GetObject().Get<UISmartButton>()); });
}
