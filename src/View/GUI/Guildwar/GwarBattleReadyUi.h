/*
 * Declares a panel that sets two teams against each other. Both halves are a Side, so each has the
 * same parts and is filled through the same Show call from a list of heroes and a team index,
 * while ShowMySide and ShowOtherSide keep the two apart.
 */
#pragma once
#include "Engine/Base/Value.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Guildwar/GuildwarParams.h"

class HeroThumbUi;
class UILabel;
class UISprite;
class UITexture;

// Both sides of a battle for a spot. It goes by itself.
class GwarBattleReadyUi : public UiCtrlT<GwarBattleReadyUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    struct Hero {
        int charId = 0, lv = 0, grade = 0;
        bool isLeader = false;
    };
    struct Side {
        Ref<UISprite> _backFrameSp;
        std::vector<Ref<HeroThumbUi>> _HeroThumbs;
        Ref<UITexture> _Portrait;
        Ref<UILabel> _Name, _GuildName;
        FIELDS(Side, _backFrameSp, _HeroThumbs, _Portrait, _Name, _GuildName)

        void Show(const std::vector<Hero>& heroes, int teamIdx);
    };
    void ShowMySide();
    void ShowOtherSide();

    Side _mine, _other;
    FIELDS_ON(GwarBattleReadyUi, UiCtrl, _mine, _other)
};
