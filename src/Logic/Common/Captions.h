#pragma once
#include "DB/I18N.h"

#include <utility>

// What players read for the numbers from 0 on. All texts are translated at the first question, and again after the texts have
// changed. Other numbers have no text.
template<size_t count> class Captions {
public:
    explicit Captions(const char* const (&keys)[count]) : _keys(keys)
    {
        I18N::onLanguageChanged.Add([this] { _needTranslate = true; });
    }
    Captions(const Captions&) = delete;
    Captions& operator=(const Captions&) = delete;

    const std::string& operator[](int index)
    {
        static const std::string none;
        if (index < 0 || size_t(index) >= count)
            return none;
        if (std::exchange(_needTranslate, false))
            for (size_t i = 0; i < count; i++)
                _texts[i] = Tr(_keys[i]);
        return _texts[size_t(index)];
    }

private:
    const char* const (&_keys)[count];
    std::string _texts[count];
    bool _needTranslate = true;
};
