#pragma once
#include "Engine/Base/Vec.h"

// What the command line may ask for.
struct Options {
    static constexpr const char* help = R"(Plays Embervale. Options:
  --size WxH                  of the window or picture
  --language ENG|KOR
  --server http://HOST:PORT   plays on that server; without one the game runs on this device
  --phone android|iphone      plays as on a phone, with a store and accounts that only pretend
  --data DIR                  keeps everything that this run writes in a folder of its own

Without a display, and for looking at one thing:
  --headless                  needs no display; frames run as fast as they can
  --frames N                  ends after so many frames
  --picture FILE.png          keeps the last frame
  --strip N                   shows so many moments of the run in the picture
  --show SCREEN               opens a screen, page or list row with sample content
  --scene NAME                begins in a scene of content/Scenes, such as Widgets or Effects
  --click "X,Y X,Y"           touches these places of the picture, one every half second
  --gallery DIR               draws all screens and ends
  --balance N                 ends streaks of battles after so many

Questions that are answered at once:
  --check                     which mistakes are in the content
  --where TEXT                which screens have that in a name, with layout and class
  --spots                     which spots the maps of the guild war may have)";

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
