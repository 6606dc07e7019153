#pragma once
#include "Logic/TS/Element.h"

#include <typeinfo>

// Every kind of condition and action. Nothing else can come out of a scenario file.
namespace TS {
    struct ElementKind {
        int number = -1;                    // its ConditionType or ActionType
        const ClassInfo* info = nullptr;    // the class's name is the one in the files
        const std::type_info* type = nullptr;
        void (*make)(void* pointer) = nullptr;    // a new one for a std::shared_ptr<Condition> or <Action>
        bool isEvent = false;                     // waits for a battle message
        std::string_view tag;                     // the group in which authors find it
    };

    // In the order of their numbers. For Condition or Action; none for any other class.
    std::span<const ElementKind> KindsOf(const ClassInfo& base);

    struct ConditionAttribs {
        static std::span<const ElementKind> values() { return KindsOf(ClassOf<Condition>()); }
    };
    struct ConditionFactory {
        static std::shared_ptr<Condition> CreateObj(ConditionType type);
    };
    struct ActionFactory {
        static std::shared_ptr<Action> CreateObj(ActionType type);
    };
}
