#pragma once
#include "Engine/Ui/UILabel.h"

// Shows a text that a message brings.
class LabelSetter : public Component {
public:
    void OnUpdate(const std::string& msg) { _targetLabel->SetText(msg); }

private:
    Ref<UILabel> _targetLabel;
    FIELDS_ON(LabelSetter, Component, _targetLabel)
    METHODS(LabelSetter, OnUpdate)
};
