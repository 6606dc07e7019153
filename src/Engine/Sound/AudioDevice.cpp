/*
 * Opens the sound output through SDL and fills it from the mixer. SDL calls Fill on a thread of
 * its own, so mixing runs beside the main thread. Device number 0 means closed.
 */
#include "Engine/Sound/AudioDevice.h"

#include "Engine/Base/Log.h"
#include "Engine/Sound/Mixer.h"

#include <SDL2/SDL.h>

static SDL_AudioDeviceID device = 0;
static constexpr int deviceRate = 48000;

static void Fill(void*, Uint8* bytes, int size)
{
    // The size comes in bytes: 4096 of them are 1024 samples.
    mixer::Mix({reinterpret_cast<float*>(bytes), size_t(size) / sizeof(float)}, deviceRate);
}

bool audiodevice::Open()
{
    SDL_AudioSpec wanted{};
    wanted.freq = deviceRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 1;
    wanted.samples = 1024;
    wanted.callback = &Fill;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
        device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    // SDL opens devices paused, so playing has to be switched on.
    if (!device)
        enginelog::Warn(std::string("No sound: ") + SDL_GetError());
    else
        SDL_PauseAudioDevice(device, 0);
    return device != 0;
}

void audiodevice::Close()
{
    if (device)
        SDL_CloseAudioDevice(device);
    device = 0;
}
bool audiodevice::IsOpen() { return device != 0; }

void audiodevice::SetPaused(bool isPaused)
{
    if (device)
        SDL_PauseAudioDevice(device, isPaused);
}
