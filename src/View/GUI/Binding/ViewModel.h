#pragma once
#include "View/GUI/Binding/Binder.h"

// Gives a model to the views that the layout names, as soon as it wakes.
class ViewModel : public Component {
public:
    void OnCreated() override;

protected:
    Ref<Model> _model;

private:
    std::vector<Ref<View>> _views;
    FIELDS_ON(ViewModel, Component, _views)
};

// The usual one, with a model of its own.
template<class T> class ViewModelT : public ViewModel {
public:
    T& ConcreateModel() { return _concreateModel; }
    void OnCreated() override
    {
        _model = _concreateModel;
        ViewModel::OnCreated();
    }

private:
    T _concreateModel;
};
