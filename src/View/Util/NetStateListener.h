#pragma once
#include "Engine/Ui/UIEventList.h"

// Handlers that a scene names for the steps of the connection.
class NetStateListener : public Component {
public:
    UIEventList onLogin, onPrepare, onReady, onSocketWillOpen, onSocketOpen, onCreatePlayer, onError;
    FIELDS_ON(NetStateListener, Component, onLogin, onPrepare, onReady, onSocketWillOpen, onSocketOpen, onCreatePlayer, onError)
};
