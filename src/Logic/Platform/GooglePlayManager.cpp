/*
 * Creates the GooglePlayManager and its container object on first request, and returns the kept
 * one while it is set.
 */
#include "Logic/Platform/GooglePlayManager.h"

#include "Engine/Scene/World.h"

COMPONENT(GooglePlayManager)

Ref<GooglePlayManager> GooglePlayManager::getInstance()
{
    if (!instance) {
        container = world::Create("GooglePlayManagerContainer");
        instance = container->Add<GooglePlayManager>();
    }
    return instance;
}
