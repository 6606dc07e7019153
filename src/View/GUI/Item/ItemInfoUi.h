#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Entity/Character.h"
#include "Entity/Item.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

// A socket of gear: the jewel in it, else its kind.
struct SocketLine {
    Ref<Object> line;    // hidden without a socket
    Ref<UISprite> img;
    Ref<UILabel> name, value;

    void Clear() const;
    void Show(ItemOptType socket, const Item* jewel = nullptr) const;
    FIELDS(SocketLine, img, name)
    MAYBE(SocketLine, line, value)
};

// What is known of an item: its name and grade, its battle power, options, sockets and skill, compared with another.
class ItemInfoUi : public Component {
public:
    struct Subject {
        const ItemDef& def;
        IItem* item = nullptr;    // null: what such items may be like
        ICharacter* character = nullptr;
        IItem* compareItem = nullptr;
    };
    void Show(const Subject& subject);

private:
    struct PowerDesc {
        Ref<UILabel> name, value, comp;
        FIELDS(PowerDesc, name, value, comp)
    };
    struct OptDesc {
        Ref<Object> line;
        Ref<UILabel> name, value, comp;
        void SetTexts(std::string_view nameText, std::string_view valueText, bool makesRoom) const;
        FIELDS(OptDesc, line, name, value, comp)
    };

    void ShowHead(const Subject& subject);
    void ShowOptions(const Subject& subject);
    void ShowSockets(const Subject& subject);
    void ShowSkill(const Subject& subject);
    void ShowStack(const ItemDef& def);

    Ref<ItemEntryUiCtrl> _itemEntry;
    Ref<UILabel> _title, _rarityAndQuality, _skillDesc, _quantity, _desc1, _desc2;
    Ref<Object> _infosGearItem, _infosStackItem, _socketsGo;
    PowerDesc _powerDesc;
    std::vector<OptDesc> _opts;    // the main one first
    std::vector<SocketLine> _slots;
    FIELDS_ON(ItemInfoUi, Component, _itemEntry, _title, _rarityAndQuality, _infosGearItem, _powerDesc, _opts, _slots)
    MAYBE(ItemInfoUi, _skillDesc, _quantity, _desc1, _desc2, _infosStackItem, _socketsGo)
};
