/*
 * Defines the requests for the player's portrait, name, intro and push settings, and for saving
 * and rewarding tutorials. Each constructor picks the address and fills param, whose struct names
 * its own fields in FIELDS_ON. Where a request overrides HandleResult, that applies the answer to
 * the game, and DoRequestOffline stands in for the server.
 */
#pragma once
#include "Entity/Shop.h"
#include "Net/NetProtocolGeneric.h"

// What the player says of himself, and the tutorials that he finished.

struct ChangeIconParam : DefaultParam {
    int selectedIconId = 0;
    FIELDS_ON(ChangeIconParam, DefaultParam, selectedIconId)
};
struct ChangeIconResult : DefaultResult {
    // HandleResult applies this id, not the requested one, so an offline answer has to fill it as
    // well.
    int selectedIconId = 0;
    FIELDS_ON(ChangeIconResult, DefaultResult, selectedIconId)
};

// Shows a hero's portrait as the player's.
struct NetChangeIcon : NetProtocolGeneric<ChangeIconParam, ChangeIconResult> {
    explicit NetChangeIcon(int charId) : NetProtocolGeneric(RestUri2::ChangeIcon) { param.selectedIconId = charId; }
    void HandleResult() override;
    void DoRequestOffline() override;
};

struct ChangePlayerNameParam : DefaultParam {
    std::string name;
    bool create = false;    // free: the first name, or the first that the player chose himself
    FIELDS_ON(ChangePlayerNameParam, DefaultParam, name, create)
};

// HandleResult reads the new name from param, so param.name must stay as it is until the answer
// has been handled.
struct NetChangePlayerName : NetProtocolGeneric<ChangePlayerNameParam, DefaultResult> {
    NetChangePlayerName(std::string playerName, bool create) : NetProtocolGeneric(RestUri2::ChangePlayerName)
    {
        param.name = std::move(playerName);
        param.create = create;
    }
    void DoRequestOffline() override;
    void HandleResult() override;
};

struct ChangePlayerIntroParam : DefaultParam {
    std::string intro;
    FIELDS_ON(ChangePlayerIntroParam, DefaultParam, intro)
};

// Overrides neither HandleResult nor DoRequestOffline, so the base class alone deals with the
// answer and with playing offline.
struct NetChangePlayerIntro : NetProtocolGeneric<ChangePlayerIntroParam, DefaultResult> {
    explicit NetChangePlayerIntro(std::string intro) : NetProtocolGeneric(RestUri2::ChangePlayerIntro)
    {
        param.intro = std::move(intro);
    }
};

struct PushSettingParam : DefaultParam {
    // No value and an empty list are different things: the empty list says that no kind is
    // switched off.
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
    // Has a value only if the request was made from a list. For a single tutorial the number goes
    // into saveTutorialId, which DefaultParam brings along.
    std::optional<std::vector<std::string>> developerSaveTutorials;
    FIELDS_ON(SaveTutorialParam, DefaultParam, developerSaveTutorials)
};

// Saves a tutorial that the player finished. Developers save any number of them.
struct NetTutorialSave : NetProtocolGeneric<SaveTutorialParam, DefaultResult> {
    explicit NetTutorialSave(int tutorialId) : NetProtocolGeneric(RestUri2::SaveTutorial) { param.saveTutorialId = tutorialId; }
    explicit NetTutorialSave(std::vector<std::string> tutorials) : NetProtocolGeneric(RestUri2::SaveTutorial)
    {
        // The list is never sent empty: without tutorials it holds the single entry "E0".
        param.developerSaveTutorials = tutorials.empty() ? std::vector<std::string>{"E0"} : std::move(tutorials);
    }
};

struct GetTutorialRewardParam : DefaultParam {
    int tutorialId = 0;
    std::optional<std::vector<Reward>> developerRewards;
    FIELDS_ON(GetTutorialRewardParam, DefaultParam, tutorialId, developerRewards)
};

// Asks either for the reward of one tutorial or, for developers, for a given list of rewards. With
// a list tutorialId stays 0, and with a number developerRewards has no value.
struct NetGetTutorialReward : NetProtocolGeneric<GetTutorialRewardParam, DefaultResult> {
    explicit NetGetTutorialReward(int tutorialId) : NetProtocolGeneric(RestUri2::GetTutorialReward)
    {
        param.tutorialId = tutorialId;
    }
    explicit NetGetTutorialReward(std::vector<Reward> rewards) : NetProtocolGeneric(RestUri2::GetTutorialReward)
    {
        param.developerRewards = std::move(rewards);
    }
    void DoRequestOffline() override;
};

// The server grants what a tutorial sells.
struct NetTutorialCheckPurchase : NetProtocolGeneric<BuyShopProductParam, BuyShopProductResult> {
    // Uses the same param and result types as buying a shop product, so a change to those reaches
    // this request too.
    NetTutorialCheckPurchase(int productId, int count) : NetProtocolGeneric(RestUri2::TutorialCheckPurchase)
    {
        param.productId = productId;
        param.cnt = count;
    }
    void DoRequestOffline() override;
};
