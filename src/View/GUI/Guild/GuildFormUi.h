#pragma once
#include "Engine/Ui/UIInput.h"
#include "Engine/Ui/UIToggle.h"
#include "Protocol/GuildCommands.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Guild/GuildFlagImg.h"

// What founding a guild and changing its settings have in common: a form with badge, nation, texts and choices.
class GuildFormUi : public UiCtrl {
public:
    void OnClickFlagEdit();
    void OnClickNationEdit();

protected:
    virtual void ShowBadge() = 0;
    void ShowForm();                 // what _settings say
    void ReadForm();                 // into _settings; a level that is no number becomes -1
    static int GetHighestLevel();    // of players
    void ShowNation(int nationCode);

    ChangeGuildSettingParam _settings;
    Ref<GuildFlagImg> _flag;

private:
    Ref<UIInput> _guildDesc, _levelLimit;
    Ref<UISprite> _nationFlag;
    std::vector<Ref<UILabel>> _guildwarTimeText;
    std::vector<Ref<UIToggle>> _tendencyToggles, _joinTypeToggles, _battleFieldToggles;
    FIELDS_ON(GuildFormUi, UiCtrl, _flag, _guildDesc, _levelLimit, _nationFlag, _guildwarTimeText, _tendencyToggles,
        _joinTypeToggles, _battleFieldToggles)
    METHODS(GuildFormUi, OnClickFlagEdit, OnClickNationEdit)
};

// Founds a guild.
class GuildCreatePanelUi : public GuildFormUi {
public:
    void OnClickCreateGuild();
    void OnClickNameCheck();
    void OnClickTendencyHelpIcon();
    void OnClickJoinTypeHelpIcon();
    void OnClickRoundHelp();

    std::function<void()> cbClickedGuildCreateButton;    // it stands

    void OnInit() override;

private:
    void ShowBadge() override { _flag->Setup(_settings.badgeUnits, GuildFlagImg::none, GuildFlagImg::none, 0); }
    bool CheckName();
    bool CheckLevel();
    void CallCreateGuild();

    Ref<UIInput> _guildName;
    FIELDS_ON(GuildCreatePanelUi, GuildFormUi, _guildName)
    METHODS(GuildCreatePanelUi, OnClickCreateGuild, OnClickNameCheck, OnClickTendencyHelpIcon, OnClickJoinTypeHelpIcon,
        OnClickRoundHelp)
};

// Changes the settings of the player's guild.
class GuildManagePanelUi : public GuildFormUi {
public:
    void OnClickSave();

    void OnInit() override;

private:
    void ShowBadge() override;
    void ShowFiltered();

    Ref<UIInput> _guildNotice;
    FIELDS_ON(GuildManagePanelUi, GuildFormUi, _guildNotice)
    METHODS(GuildManagePanelUi, OnClickSave)
};
