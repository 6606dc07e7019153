/*
 * Gives names and absolute scene paths as compile-time character arrays, so that lookups share one
 * spelling.
 */
#pragma once

// Names of the scene objects that always exist, and their paths for world::Find.
namespace PathDefinitions {
    constexpr char ROOT[] = "/", SLASH[] = "/";
    constexpr char HEMISPHERE_LIGHT_GROUP[] = "HemisphereLightGroup", MAIN_FRAME[] = "MainFrame", UI_ROOT[] = "UI Root",
                   UI_SLOT[] = "UiSlot", CHAT_MAIN_UI[] = "ChatMainUi", GUILD_LOBBY_UI[] = "GuildLobbyPanelUi",
                   CHAT_GUILD_UI[] = "ChatGuild";
    // The paths repeat the names above by hand, so both must change together. If UiSlot moves, the
    // two chat paths below it have to follow as well.
    constexpr char SCENE_HEMISPHERE_LIGHT_GROUP[] = "/HemisphereLightGroup", SCENE_MAIN_FRAME[] = "/MainFrame",
                   SCENE_UI_ROOT[] = "/MainFrame/UI Root", SCENE_UI_SLOT[] = "/MainFrame/UI Root/UiSlot",
                   SCENE_DEVICE_UTC[] = "/MainFrame/UI Root/DeviceUTC",
                   SCENE_CHAT_MAIN_UI[] = "/MainFrame/UI Root/UiSlot/ChatMainUi",
                   SCENE_CHAT_GUILD_UI[] = "/MainFrame/UI Root/UiSlot/GuildLobbyPanelUi/ChatGuild";
}
