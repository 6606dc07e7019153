#pragma once
#include "Engine/Base/Vec.h"

// What the command line may ask for.
struct Options {
    static constexpr const char* help =
        "Options: --check --spots --where TEXT --headless --frames N --picture FILE.png --size WxH --scene NAME --data DIR\n"
        "         --show SCREEN --click \"X,Y X,Y\" --gallery DIR --language ENG|KOR --strip N\n"
        "         --server http://HOST:PORT --balance N\n"
        "         --phone android|iphone";

    bool check = false;       // only prints the mistakes in the content
    bool spots = false;       // only lists the spots that the maps of the guild war may have
    std::string where;        // only lists the screens with that in their names, with their layouts and classes
    bool headless = false;    // no display: frames run as fast as they can, each 1/60 s long
    int frames = 0;           // stop after so many; 0: when somebody quits
    std::string picture;      // keeps the last frame there
    std::string size = "1280x720";
    std::string scene;       // empty: the way of a player, from the splash on; samples stand in a scene of their own
    std::string data;        // folder for everything that this run writes
    std::string click;       // places of the picture, clicked one after the other every half second
    std::string show;        // a screen or any other layout, opened with sample content
    std::string gallery;     // a picture of every screen goes there, and the client ends
    std::string language;    // for this run, in place of the player's
    std::string server;      // address of a front server, such as http://127.0.0.1:8080; empty: a game on this device
    std::string phone;       // plays as on an "android" or an "iphone", with a phone that only pretends
    int balance = 0;         // streaks end after so many battles, whatever comes of them
    int strip = 0;           // the picture shows so many moments of the run side by side, the last at its end
    FIELDS(Options, check, spots, where, headless, frames, picture, size, scene, data, click, show, gallery, language, server,
        phone, balance, strip)

    static Options Read(std::span<char*> arguments);    // throws std::invalid_argument with the reason
    std::pair<int, int> GetSize() const;
    std::string GetScene() const;
    std::vector<Vec2> GetClicks() const;    // pixels from the top-left
};
