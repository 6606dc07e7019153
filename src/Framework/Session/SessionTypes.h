#pragma once
#include "Framework/Session/ServiceType.h"

ENUM(OnlineMode, int, NotDefined = -1, Offline, Online)
// What kind of client the server takes this one for. Types below SUBMISSION are in-house ones.
ENUM(ClientType, int, CLIENT_TYPE_UNKNOWN, CLIENT_TYPE_DEV, CLIENT_TYPE_QV_QA, CLIENT_TYPE_PUBLISHER_QA, CLIENT_TYPE_SUBMISSION,
    CLIENT_TYPE_LIVE)
