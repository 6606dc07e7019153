#pragma once
#include "Engine/Ui/UIScrollView.h"
#include "View/GUI/Barrack/HeroInfoPanelUi.h"
#include "View/GUI/Rewards/HeroBaseStatsUi.h"

struct ExternalStat;

// What a hero is good at, and with whom it is better still.
class HeroInfoSynergyPageUi : public UiCtrl {
public:
    void Init(const CharacterDef& charDef);

    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    HeroBaseStatsUi _baseStatsUi;
    std::vector<SynergyEntryUi> _entryUis;
    const CharacterDef* _charDef = nullptr;
    FIELDS_ON(HeroInfoSynergyPageUi, UiCtrl, _baseStatsUi, _entryUis)
};

// All stats of a hero as a text. The preview of heroes shows it, too, for any level and step of promotion.
class HeroInfoStatPageUi : public UiCtrl {
public:
    struct Look {
        bool dontMoreStat = false;    // only the main ones
        bool keepScrollPosition = false;
    };
    void Init(std::shared_ptr<ICharacter> hero);
    void Init(int charId, int lv, int grade, const Look& look);
    void OnRefresh(int flags) override;

private:
    struct Shown {
        const CharacterDef* def = nullptr;
        int lv = 0, grade = 0;
    };
    std::string MakeBaseStats(const Shown& shown, const ExternalStat& bonus) const;
    std::string MakeMoreStats(const CharacterDef& def, const ExternalStat& bonus) const;
    std::string MakeLine(ItemOptType type, std::string_view value, std::string_view bonus) const;
    void Stack(const std::vector<std::pair<Ref<UILabel>, Ref<UILabel>>>& blocks) const;

    Ref<UILabel> _specCaption, _spec, _leaderSkillCaption, _leaderSkill, _baseStatCaption, _baseStat, _moreStatCaption, _moreStat;
    Color _statColor1 = Color::Rgb(0xa9b8d4), _statColor2 = Color::Rgb(0xf4f0e4), _statColor3 = Color::Rgb(0x56c28a);
    Ref<UIScrollView> _scrollView;
    std::shared_ptr<ICharacter> _hero;    // null: as the numbers say
    int _charId = 0, _lvPreview = 0, _gradePreview = 0;
    Look _look;
    FIELDS_ON(HeroInfoStatPageUi, UiCtrl, _specCaption, _spec, _baseStatCaption, _baseStat, _moreStatCaption, _moreStat,
        _statColor1, _statColor2, _statColor3, _scrollView)
    MAYBE(HeroInfoStatPageUi, _leaderSkillCaption, _leaderSkill)
};

// Where a hero comes from.
class HeroInfoStoryPageUi : public UiCtrl {
public:
    void Init(const CharacterDef& charDef);
    void OnRefresh(int flags) override;

private:
    Ref<UILabel> _desc;
    Ref<UIScrollView> _scrollView;
    const CharacterDef* _charDef = nullptr;
    FIELDS_ON(HeroInfoStoryPageUi, UiCtrl, _desc, _scrollView)
};
