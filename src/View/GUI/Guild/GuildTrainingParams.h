#pragma once
#include "Entity/GuildTraining.h"
#include "Ports/UiParam.h"

// The guild's training centre: the player's room, those of others, and who came to help.
struct GuildTrainingMainUiParam : UiParam {
    static constexpr UiId screen = UiId::GuildTrainingMainUi;
    int tabIdx = 0;
};

// Who is to train in a slot of the player's room?
struct GTrainingSelectHeroParam : UiParam {
    static constexpr UiId screen = UiId::GuildTrainingHeroSelectPopupUi;
    int slotIdx = 0;
};

// Another member's heroes in training, who can be helped.
struct TrainingOtherUserHeroParam : UiParam {
    static constexpr UiId screen = UiId::GuildTrainingOtherUserHeroPopupUi;
    int64_t guildMemberID = 0;
    int guildMemberLv = 0;
    std::vector<TrainingCenterMemberCharacterInfo> characterList;
};
