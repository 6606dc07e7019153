/*
 * Declares the requests for the player's intro, his push settings and his tutorials. Each command
 * joins a param struct to a path from RestUri2, and its constructor fills param completely, so
 * nothing has to be set afterwards. The tutorial commands have one constructor for an id and one
 * for developers; each leaves the field of the other at its default.
 */
#pragma once
#include "Net/Entity/Reward.h"
#include "Net/NetProtocolGeneric.h"

// What the player says of himself, and the tutorials that he finished.

struct ChangePlayerIntroParam : DefaultParam {
    std::string intro;
    FIELDS_ON(ChangePlayerIntroParam, DefaultParam, intro)
};

struct NetChangePlayerIntro : NetProtocolGeneric<ChangePlayerIntroParam, DefaultResult> {
    explicit NetChangePlayerIntro(std::string intro) : NetProtocolGeneric(RestUri2::ChangePlayerIntro)
    {
        param.intro = std::move(intro);
    }
};

struct PushSettingParam : DefaultParam {
    // Unset and empty are different values here, and the constructor passes on whichever it gets.
    std::optional<std::vector<int>> push;    // kinds that are switched off
    FIELDS_ON(PushSettingParam, DefaultParam, push)
};

struct NetSetPush : NetProtocolGeneric<PushSettingParam, DefaultResult> {
    explicit NetSetPush(std::optional<std::vector<int>> push) : NetProtocolGeneric(RestUri2::PushSetting)
    {
        param.push = std::move(push);
    }
};

struct SaveTutorialParam : DefaultParam {
    // Stays unset for a tutorial that is saved by its id.
    std::optional<std::vector<std::string>> developerSaveTutorials;
    FIELDS_ON(SaveTutorialParam, DefaultParam, developerSaveTutorials)
};

// Saves a tutorial that the player finished. Developers save any number of them.
struct NetTutorialSave : NetProtocolGeneric<SaveTutorialParam, DefaultResult> {
    // saveTutorialId is inherited from DefaultParam, which is why SaveTutorialParam does not
    // declare it.
    explicit NetTutorialSave(int tutorialId) : NetProtocolGeneric(RestUri2::SaveTutorial) { param.saveTutorialId = tutorialId; }
    explicit NetTutorialSave(std::vector<std::string> tutorials) : NetProtocolGeneric(RestUri2::SaveTutorial)
    {
        // The list is never sent empty: without any tutorials it holds the single entry "E0".
        param.developerSaveTutorials = tutorials.empty() ? std::vector<std::string>{"E0"} : std::move(tutorials);
    }
};

struct GetTutorialRewardParam : DefaultParam {
    // Stays 0 when developers name the rewards themselves; the offline answer then saves no
    // tutorial.
    int tutorialId = 0;
    // When set, it replaces the rewards of the tutorial's row in the offline answer.
    std::optional<std::vector<Reward>> developerRewards;
    FIELDS_ON(GetTutorialRewardParam, DefaultParam, tutorialId, developerRewards)
};

struct NetGetTutorialReward : NetProtocolGeneric<GetTutorialRewardParam, DefaultResult> {
    explicit NetGetTutorialReward(int tutorialId) : NetProtocolGeneric(RestUri2::GetTutorialReward)
    {
        param.tutorialId = tutorialId;
    }
    explicit NetGetTutorialReward(std::vector<Reward> rewards) : NetProtocolGeneric(RestUri2::GetTutorialReward)
    {
        param.developerRewards = std::move(rewards);
    }
};
