#pragma once
#include "Engine/Ui/UIScrollView.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/Character.h"
#include "View/GUI/Barrack/MaterialSlotUi.h"
#include "View/GUI/Base/UiCtrl.h"

struct GuardianDef;

// A guardian in the list: an owned one with what its next level takes, or one with what it takes to call it.
class GuardianWideListEntryUiCtrl : public Component {
public:
    std::shared_ptr<ICharacter> hero;    // null: not owned
    const GuardianDef* charDef = nullptr;
    std::function<void()> onClick, onClickSummon;

    void UpdateWith(const GuardianDef& def, const std::shared_ptr<ICharacter>& owned);
    void ShowSummonButtonForTutorialTest() { _summonBt->SetActive(true); }
    const Ref<UISmartButton>& GetSummonButton() const { return _summonBt; }

    void OnClickEntry() { onClick(); }
    void OnClickSummonBt() { onClickSummon(); }

private:
    Ref<UILabel> _name, _level, _Desc;
    Ref<UITexture> _portrait;
    Ref<UISprite> _rarityStars;
    Ref<Object> _redMark;
    Ref<UISmartButton> _summonBt;
    std::vector<MaterialSlotUi> _materials;
    FIELDS_ON(
        GuardianWideListEntryUiCtrl, Component, _name, _level, _Desc, _portrait, _rarityStars, _redMark, _summonBt, _materials)
    METHODS(GuardianWideListEntryUiCtrl, OnClickEntry, OnClickSummonBt)
};

// The guardians of the barracks: first those that can be called now and the owned ones, then the missing ones.
class GuardianPageUi : public UiCtrl {
public:
    void OnInit() override;
    void OnClose() override;
    void OnRefresh(int flags) override;
    bool FindButtonForTutorial(ButtonFindParam& param) override;

private:
    struct Entry {
        const GuardianDef* def = nullptr;
        std::shared_ptr<ICharacter> owned;
    };
    void AddSection(std::string_view title, const std::vector<Entry>& entries, float& y);
    void AddEntry(const Entry& entry, Vec3 place);
    void OnClickSummonBt(int charId);
    void ShowSummoned(int charId);

    Ref<UIScrollView> scrollView;
    Ref<GuardianWideListEntryUiCtrl> templateListEntry;
    Ref<Object> templateLabel, templateLine;
    std::vector<Ref<GuardianWideListEntryUiCtrl>> _entries;
    std::vector<Ref<Object>> _made;
    FIELDS_ON(GuardianPageUi, UiCtrl, scrollView, templateListEntry, templateLabel, templateLine)
};
