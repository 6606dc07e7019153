/*
 * Declares the guild league page, its list entry and the rewards popup above it. The page owns the
 * popup through its CtrlManager, and both close by a callback that their opener sets after loading
 * them.
 */
#pragma once
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guild/GuildFlagImg.h"

// Declared only by name: a shared pointer and references are enough here, and the source file
// includes the full types.
struct GetGwarGuildRankingResult;
struct GWarGuildRankingData;

// A guild at its place in the league.
class GuildLeagueEntryUiCtrl : public UIListEntry {
public:
    // Serves the rows of the list and the player's own entry alike; the caller chooses the colour.
    void Setup(const GWarGuildRankingData& entry, const Color& frameColor);

private:
    Ref<UISprite> _bgFrame;
    Ref<GuildFlagImg2> _flag;
    Ref<UILabel> _rank, _name, _score;
    FIELDS_ON(GuildLeagueEntryUiCtrl, UIListEntry, _bgFrame, _flag, _rank, _name, _score)
};

// When the league's rewards come.
class GuildLeagueRewardPopupUi : public UiCtrl {
public:
    // The argument isn't used, so the caller may pass an empty one.
    void Init(const std::string& /*url of the news about it*/) { Refresh(); }
    void OnClickClose();

    std::function<void()> cbClickedCancelButton;

    // Takes the key even if no callback is set, so that it doesn't close the page beneath.
    EscapeKey OnEscapeKey() override
    {
        OnClickClose();
        return EscapeKey::Taken;
    }

private:
    Ref<UILabel> NoticeLabel;
    FIELDS_ON(GuildLeagueRewardPopupUi, UiCtrl, NoticeLabel)
    METHODS(GuildLeagueRewardPopupUi, OnClickClose)
};

// The league of all guilds, with the player's own below.
class GuildLeaguePanelUi : public UiCtrl {
public:
    void OnClickReward();
    void OnClickClose();

    // Has to be set by the opener, or closing does nothing.
    std::function<void()> cbClickedCloseButton;

    void OnInit() override;
    EscapeKey OnEscapeKey() override;

private:
    void Show(std::shared_ptr<const GetGwarGuildRankingResult> league);

    Ref<UIListView> _mainListView;
    // Stays hidden until a ranking arrives that includes the player's guild.
    Ref<GuildLeagueEntryUiCtrl> _myEntry;
    CtrlManager _ctrlManager{*this};
    FIELDS_ON(GuildLeaguePanelUi, UiCtrl, _mainListView, _myEntry)
    METHODS(GuildLeaguePanelUi, OnClickReward, OnClickClose)
};
