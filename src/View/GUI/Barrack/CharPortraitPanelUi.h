#pragma once
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Barrack/PortraitPanelUi.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

// Any character by its definition: a hero that nobody owns, a guardian, the boss of a raid.
class CharPortraitPanelUi : public PortraitPanelUi {
public:
    struct Look {
        int lv1b = 1;    // below 0: the level is not shown
        float modelScale = 1;
        const CostumeItemDef* costumeDef = nullptr;
        AnimatorStateId initialAnim{};
    };
    void Setup(int charId, const Look& look);
    void SetupForRaidLobby(int charId, float modelScale = 1, AnimatorStateId initialAnim = {});

    void OnEnableUI() override;
    void OnRefresh(int flags) override;

private:
    void Show(int charId, const Look& look, bool isRaidLobby);
    void ShowModel();

    std::string _portraitSfxId;    // another backdrop than the usual one
    const CharacterDef* _charDef = nullptr;
    Look _look;
    bool _isRaidLobby = false;
    FIELDS_ON(CharPortraitPanelUi, PortraitPanelUi, _portraitSfxId)
};

// A hero of another player, as the arena knows him.
class ArenaHeroPortraitPanelUi : public PortraitPanelUi {
public:
    using Hero = std::shared_ptr<ICharacter>;
    std::function<void(const std::shared_ptr<Item>& item, int slot)> cbClickedItemSlot;

    void Setup(Hero hero, bool bViewDollModel = true);
    void Choose(int slot);    // marks it; -1: none
    void OnClickEquipSlot();
    void OnRefresh(int flags) override;

private:
    std::shared_ptr<Item> FindWorn(size_t slot) const;

    std::vector<Ref<ItemEntryUiCtrl>> _gearSlotEntryUiCtrls;
    Hero _hero;
    bool _bViewDollModel = true;
    int _chosenSlot = -1;
    FIELDS_ON(ArenaHeroPortraitPanelUi, PortraitPanelUi, _gearSlotEntryUiCtrls)
    METHODS(ArenaHeroPortraitPanelUi, OnClickEquipSlot)
};

// A square picture of a hero or player between two frames that tell his rank of nobility.
class HeroPortraitUiCtrl : public UiCtrl {
public:
    std::function<void()> cbClickedButton;

    void UpdateWith(int nobilityType, int charId, bool enabled);
    void Clear();
    void OnclickedButton();

private:
    Ref<UITexture> _portrait;
    Ref<UISprite> _frameL, _frameR;
    FIELDS_ON(HeroPortraitUiCtrl, UiCtrl, _portrait, _frameL, _frameR)
    METHODS(HeroPortraitUiCtrl, OnclickedButton)
};
