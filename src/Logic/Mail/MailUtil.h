#pragma once
struct Mail;

// What a mail brings.
namespace MailUtil {
    bool IsAttachedCharacterSelectItem(const Mail& mail);    // a ticket for a hero of the player's choice
    bool IsAttachedGearSelectItem(const Mail& mail);         // one for a piece of gear
}
