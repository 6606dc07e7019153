#pragma once

// Settings of the device, whoever plays on it.
struct DeviceConfig {
    bool isShowAllChat = true;          // of all channels
    int chatFilterLang = -1;            // a LangType; -1: every language

    static DeviceConfig& instance()
    {
        static DeviceConfig config;
        return config;
    }
};
