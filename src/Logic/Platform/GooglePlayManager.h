#pragma once
#include "Engine/Scene/Component.h"

// Scores and their tables at the phone's games service. The game sends none.
class GooglePlayManager : public Component {
public:
    static Ref<GooglePlayManager> getInstance();    // on an object of its own

    void setGooglePlayServiceSubmit(int /*nType*/, const std::string& /*strID*/, int64_t /*value*/) {}
    void showGooglePlayServiceBoard(int /*nType*/, const std::string& /*strID*/) {}

private:
    static inline Ref<GooglePlayManager> instance;
    static inline Ref<Object> container;
    FIELDS_ON(GooglePlayManager, Component)
};
