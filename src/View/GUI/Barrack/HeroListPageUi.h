#pragma once
#include "Engine/Ui/UIScrollView.h"
#include "View/GUI/Barrack/HeroWideListEntryUi.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/DropDownUi.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIScrollViewEntryHolder.h"

// The heroes of the barracks in sections: who can be called now, who stands in a party, the others, who is still missing. Each
// has a holder in the list, and gets a card when the holder is first seen.
class HeroListPageUi : public UiCtrl {
public:
    void Init(JobType jobType);

    void OnInit() override;
    void OnClose() override;
    void OnRefresh(int flags) override;
    bool FindButtonForTutorial(ButtonFindParam& param) override;

private:
    struct Entry {
        std::shared_ptr<Character> hero;
        const CharacterDef* def = nullptr;
        bool isParty = false;
    };
    struct Section {
        std::string_view name, title;    // no title: no line either
        std::vector<Entry> entries;
    };

    void UpdateList(bool resetScroll);
    std::vector<Section> CollectSections() const;
    bool IsWanted(const CharacterDef& def) const;
    void Clear();
    Ref<Object> AddCopy(Object& templ, float y);
    void AddHeading(const Section& section, float& y);
    void AddHolders(const Section& section, float& y);
    HeroWideListEntryUi& AttachEntry(UIScrollViewEntryHolder& holder, const Entry& entry);
    void OnClickHeroEntry(const HeroWideListEntryUi& entry) const;
    void OnClickSummonBt(const HeroWideListEntryUi& entry);
    Ref<UIScrollViewEntryHolder> FindHolder(const ButtonFindParam& param) const;

    Ref<TabCtrl> _mainTab;
    Ref<UIScrollView> _heroListScrollView;
    Ref<Object> _captionTempl, _splitterTempl;
    Ref<DropDownUi> _mainDropDown;
    Ref<UILabel> _heroCntLb;
    float _entryWidth = 346, _entryHeight = 140;    // from card to card
    int _entryColumns = 3;

    JobType _jobType{};
    int _battleType = -1;    // -1: all
    int _gradeIndex = 0;     // 0: all
    std::vector<Ref<UIScrollViewEntryHolder>> _entryHolders;
    std::vector<Ref<Object>> _entryUis, _miscObjs;
    FIELDS_ON(HeroListPageUi, UiCtrl, _mainTab, _heroListScrollView, _captionTempl, _splitterTempl, _mainDropDown, _heroCntLb,
        _entryWidth, _entryHeight, _entryColumns)
};
