/*
 * Hands the model to the listed views, skipping empty entries.
 */
#include "View/GUI/Binding/ViewModel.h"

void ViewModel::OnCreated()
{
    if (!_model)
        return;
    for (const Ref<View>& view : _views)
        if (view)
            view->SetModel(_model);
}
