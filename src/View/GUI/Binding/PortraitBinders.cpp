/*
 * Passes a whole number from the model to the thumbnail on the same object, as its frame or its
 * icon.
 */
#include "View/GUI/Binding/PortraitBinders.h"

#include "Framework/Log/QvDebug.h"

COMPONENT(PortraitFrameBinder)
COMPONENT(PortraitIconBinder)

void PortraitBinder::OnCreated()
{
    _userThumbUi = GetObject().Get<IUserThumbUi>();
    QvDebug::Assert(bool(_userThumbUi), "Failed. " + std::string(GetTypeName()) + ".Awake: UserThumbUi is null.");
    // Comes last because it may show the first value at once, which needs the thumbnail.
    PropertyBinder::OnCreated();
}

void PortraitFrameBinder::OnChange()
{
    const int nobility = GetProperty<int>();
    if (_userThumbUi)
        _userThumbUi->Setup(-1, 0, nobility, -1, true);
}

void PortraitIconBinder::OnChange()
{
    const int portrait = GetProperty<int>();
    if (!_userThumbUi)
        return;
    _userThumbUi->Prepare(true);
    _userThumbUi->SetupCharIcon(portrait);
}
