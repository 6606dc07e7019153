#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Base/Registry.h"
#include "Ports/ButtonId.h"
#include "Ports/UiId.h"

#include <functional>
#include <memory>
#include <string>
#include <typeinfo>

class UiCtrl;
struct UiResult;

// What a screen is opened with. A screen that others open has a record of its own, in a header without the screen. It names the
// screen, and what comes back if that is more than a button:
//   struct InputBoxUiParam : UiParam {
//       static constexpr UiId screen = UiId::InputBoxUi;
//       using Result = InputBoxUiResult;
//       std::string title, mainMsg, subMsg;
//   };
struct UiParam {
    using Result = UiResult;

    std::function<void(UiCtrl&)> onLoadCompleted;    // the screen is ready
    bool dontCloseOnSceneChange = false;             // a popup that stays through scene changes and pushes
};

// What a screen tells when it closes.
struct UiResult {
    std::string btId;      // the button that closed it
    Ref<UiCtrl> uiCtrl;    // filled in on the way
};

// Any record derived from Base. Hand it over as it is:  LoadChildUi(ui, UiId::TestChildUi, TestChildUiParam{…})
template<class Base> class RecordPtr : public std::shared_ptr<Base> {
public:
    RecordPtr() = default;
    RecordPtr(std::nullptr_t) {}
    template<class T>
    requires std::is_base_of_v<Base, T> RecordPtr(T record)
        : std::shared_ptr<Base>(std::make_shared<T>(std::move(record))),
          _type(&typeid(T)),
          _typeName(TypeName<T>()),
          _throwAs(&ThrowAs<T>)
    {
    }

    const std::type_info& GetType() const { return _type ? *_type : typeid(void); }
    std::string_view GetTypeName() const { return _typeName; }
    // None unless the record is a T or derived from it.
    template<class T> T* As() const
    {
        if (!*this || GetType() == typeid(T))
            return static_cast<T*>(this->get());
        try {
            _throwAs(this->get());    // the language's only way from a plain record to the bases that it has
        } catch (T* found) {
            return found;
        } catch (...) {
        }
        return nullptr;
    }

private:
    template<class T> static void ThrowAs(Base* record) { throw static_cast<T*>(record); }

    const std::type_info* _type = nullptr;
    std::string_view _typeName;
    void (*_throwAs)(Base*) = nullptr;
};
using UiParamPtr = RecordPtr<UiParam>;
using UiResultPtr = RecordPtr<UiResult>;
