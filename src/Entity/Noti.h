#pragma once
#include "Engine/Base/Registry.h"

// A numbered notification and its acknowledgement. The protocol has them; today's servers send none.
struct Noti {
    struct Param {
        int _notiNo_ = 0;
        std::string value;
        FIELDS(Param, _notiNo_, value)
    };
    std::string noti = "test";
    Param param;
    FIELDS(Noti, noti, param)
};
struct NotiAck {
    struct Ack {
        int _notiNo_ = 0;
        FIELDS(Ack, _notiNo_)
    };
    std::string noti = "test";
    Ack ack;
    FIELDS(NotiAck, noti, ack)
};
