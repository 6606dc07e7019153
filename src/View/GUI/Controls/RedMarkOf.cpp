#include "View/GUI/Controls/RedMarkOf.h"

#include "Ports/IRedMarkManagers.h"

COMPONENT(RedMarkOf)

static bool IsOfAttendance(RedMarkIndex mark)
{
    return mark >= RedMarkIndex::attention_daily && mark <= RedMarkIndex::attention_comeback;
}

void RedMarkOf::OnEnabled()
{
    UISmartButton& button = *GetObject().Get<UISmartButton>();
    if (IsOfAttendance(_mark))
        IAttendanceBookRedMarkManager::Get().AddRedMarkListener(_mark, button);
    else
        IQuestRedMarkManager::Get().AddRedMarkListener(_mark, button);
}

void RedMarkOf::OnDisabled()
{
    UISmartButton& button = *GetObject().Get<UISmartButton>();
    if (IsOfAttendance(_mark))
        IAttendanceBookRedMarkManager::Get().RemoveRedMarkListener(_mark, button);
    else
        IQuestRedMarkManager::Get().RemoveRedMarkListener(_mark, button);
}
