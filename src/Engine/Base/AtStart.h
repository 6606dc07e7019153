#pragma once

// Runs when the program starts, before main:  AT_START([] { loop::onShutdown.Add([] { loaded.reset(); }); })
#define AT_START(...) AT_START_NAMED_(__COUNTER__, __VA_ARGS__)
#define AT_START_NAMED_(number, ...) AT_START_NUMBERED_(number, __VA_ARGS__)
#define AT_START_NUMBERED_(number, ...) [[maybe_unused]] static const bool ranAtStart##number = ((__VA_ARGS__)(), true);
