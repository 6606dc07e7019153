#pragma once
#include "DB/LangType.h"
#include "Engine/Base/Value.h"
#include "Engine/Scene/Object.h"
#include "Framework/Log/ExceptionUtil.h"

// What layouts of old screens may carry for those who arrange them.

// Names a group of interface objects.
class UIGroup : public Component {
public:
    std::string _name;
    FIELDS_ON(UIGroup, Component, _name)
};

// How a grid of objects is to be arranged.
class UIAlignHelper : public Component {
public:
    static inline bool _autoArrange = false;
    int _columns = 10, _widgetWidth = 0, _widgetHeight = 0;
    float _XInterval = 100, _YInterval = 100;
    std::vector<Ref<Object>> _objects;
    FIELDS_ON(UIAlignHelper, Component, _columns, _widgetWidth, _widgetHeight, _XInterval, _YInterval)
};

// Was once to translate texts. Labels do that by themselves, so it says that it has nothing to do here.
class QvUILocalize : public Component {
public:
    std::string key;
    LangType mLanguage = LangType::ENG;
    bool mStarted = false;

    void OnFirstFrame() override
    {
        mStarted = true;
        Localize();
    }
    void OnEnabled() override
    {
        if (mStarted)
            Localize();
    }
    void OnLocalize(LangType langType)
    {
        if (langType != mLanguage)
            Localize();
    }
    void Localize() { ExceptionUtil::Throw("Not implemented."); }
    FIELDS_ON(QvUILocalize, Component, key, mLanguage)
    METHODS(QvUILocalize, OnLocalize, Localize)
};
