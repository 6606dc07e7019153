#pragma once
struct Mail;

// What a mail brings, and who wrote it.
namespace MailUtil {
    bool IsFromPlayer(const Mail& mail);                     // the game's own may have colours in their texts
    bool IsAttachedCharacterSelectItem(const Mail& mail);    // a ticket for a hero of the player's choice
    bool IsAttachedGearSelectItem(const Mail& mail);         // one for a piece of gear
}
