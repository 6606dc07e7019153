#pragma once

// What the player has done, for the achievements of the phone's games service. Other devices have none.
enum class Deed { ClearedFirstChapter, JoinedKingdom, GotHero, BeatBoss, WonArena };

void ReportDeed(Deed deed);    // never fails: the game goes on without the service
