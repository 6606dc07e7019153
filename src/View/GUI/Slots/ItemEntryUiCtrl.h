#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/Item.h"
#include "Framework/Files/Preference.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/GemRow.h"

struct CharacterDef;

struct ItemEntryLook {
    bool selected = false;
    int forceCnt = -1;    // else as many as there are
    bool useBigFrame = false;
    bool redMark = false;    // of an owned item: when the forge can do something with it
    bool newMark = false;
};

// The slot of an item in all inventories, forges and popups: an owned item, a definition, even a character.
//   _slot->UpdateWith(*item, {.redMark = true});
class ItemEntryUiCtrl : public UiCtrl {
public:
    using Items = std::vector<std::shared_ptr<Item>>;
    using CallbackType = std::function<void()>;

    // For developers who measure long lists.
    static inline PrefBool redmarkOff{"Redmark off"}, diaOff{"Dia off"}, etcOff{"Etc off"};

    void UpdateWith(IItem& item, const ItemEntryLook& look = {});
    void UpdateWith(IItem& item, const Items& itemList, const ItemEntryLook& look = {});    // its jewels are in the list
    void UpdateWith(const ItemDef& itemDef, const ItemEntryLook& look = {});
    void UpdateBySetName(const ItemDef& itemDef, const ItemEntryLook& look = {});
    void UpdateWithDefAndLv(const ItemDef& itemDef, int enhanceLv);
    void UpdateWithDefAndCnt(const ItemDef& itemDef, int cnt, bool redMark = false);
    void UpdateWithCollection(int itemId, bool selected, bool enabled);
    void UpdateWithNpc(const CharacterDef& npcDef);
    void UpdateWithNpc(const CharacterDef& npcDef, int level);
    void ClearUI();

    void SetClickHandler(CallbackType cb);
    void OnLongTouch(CallbackType cb);
    void EnableTouch(bool enabled);

    void OnDestroyed() override;

private:
    struct State {
        bool selected = false, enabled = true, redMark = false, useBigFrame = false;
    };
    void LoadIcon(const ItemDef& itemDef);
    void UpdateDef(const ItemDef& itemDef, const ItemEntryLook& look);
    void UpdateCommon(const ItemDef& itemDef, const State& state);
    void UpdateOwned(IItem& item, const ItemEntryLook& look, bool showRedMark);
    void PaintFrames(const ItemDef& itemDef, bool useBigFrame);
    void UpdateGems(const ItemDef& itemDef);
    void ShowSockets(IItem& item, const Items* itemList);
    void HideSockets();
    void SetLevelText(int lv, int maxLv);

    Ref<UISprite> _smallFrame, _bigFrame, _rarityStars, _redMark, _soulStoneMark;
    Ref<UITexture> _icon;
    Ref<Object> _exclusiveGearEffect, _selection, _dimmer, _diaPivot, _newObj;
    Ref<UILabel> _name, _enhanceLv, _stackCnt, _setLb;
    std::vector<Ref<UISprite>> _slots, _slotholes;    // jewels, and the sockets that hold them
    bool _selected = false;
    GemRow _gems;
    FIELDS_ON(ItemEntryUiCtrl, UiCtrl, _icon, _selection, _diaPivot, _slots, _slotholes)
    MAYBE(ItemEntryUiCtrl, _smallFrame, _bigFrame, _rarityStars, _redMark, _soulStoneMark, _exclusiveGearEffect, _dimmer, _newObj,
        _name, _enhanceLv, _stackCnt, _setLb)
};

// An icon with two texts and a button.
class ScrapThumbUiCtrl : public Component {
public:
    void Init(std::string_view iconPath, std::string_view text1, std::string_view text2);

private:
    Ref<UITexture> _icon;
    Ref<UILabel> _text1, _text2;
    Ref<UISmartButton> _button;
    FIELDS_ON(ScrapThumbUiCtrl, Component, _icon, _text1, _text2, _button)
};
