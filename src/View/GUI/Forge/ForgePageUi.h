#pragma once
#include "Engine/Scene/Routine.h"
#include "View/GUI/Forge/ItemEnhanceResultUiParam.h"
#include "View/GUI/Forge/RecipeItemThumbUiCtrl.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

class ForgeMainUi;

// A material that goes into the item, in the order of a list. The slot shows then what is left of it.
struct ForgeThrow {
    Ref<RecipeItemThumbUiCtrl> thumb;
    const ItemDef& def;
    int left = 0, needed = 0;
};

// A page of the forge: what can be done with one item. While work goes on that has been paid for, the page stays as it is; it shows
// the item anew when the work has ended, in whatever way.
class ForgePageUi : public UiCtrl {
public:
    void SetItem(std::shared_ptr<IItem> item, ForgeMainUi& forge);
    const std::shared_ptr<IItem>& GetItem() const { return _baseItem; }

    void OnInit() override;
    void OnEnableUI() override { SetNeedRefresh(); }
    void OnRefresh(int flags) override;

    bool IsWorking() const { return _workCount > 0; }

protected:
    virtual void OnItemSet() {}
    virtual void ShowItem() {}    // also without one

    // The materials fly into the item; then come the result and, once the player has seen it, `then`.
    struct Work {
        enum class Way { Forged, Hammered, Dissolved };    // with two strokes before; in a light that swells after it

        Way way = Way::Forged;
        std::vector<ForgeThrow> throws;
        bool pausesAfterLast = true;
        float rest = 0.8f;    // seconds until the result
        std::optional<ItemEnhanceResultUiParam> result;
        UiId failure = UiId::Invalid;    // the screen that tells of it
        std::function<void()> then;
        bool returnsJewels = false;
    };
    void Start(Work work);

    void ShowHead();                              // item, name and grade
    void ShowCaution(const std::string& text);    // none: nothing is in the way
    static int GetHeldGold();
    static void PlaySound(std::string_view id);

    std::shared_ptr<IItem> _baseItem;
    Ref<ForgeMainUi> _mainUi;
    Ref<ItemEntryUiCtrl> _baseItemUi;

private:
    class Working;
    Routine DoWork(Work work);
    void ShowResult(const Work& work);
    void Flash();
    void Swell(float seconds);

    Ref<UILabel> _nameLb, _gradeLb, _cautionText;
    Ref<Object> _cautionTextFrame, _backSp;
    Ref<UISprite> _baseItemFlashEffect;    // a light around the item
    int _workCount = 0;
    FIELDS_ON(ForgePageUi, UiCtrl, _baseItemUi, _nameLb, _gradeLb, _cautionText, _cautionTextFrame, _baseItemFlashEffect, _backSp)
};
