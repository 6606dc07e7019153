/*
 * Draws a tree of technologies with the level, effect and price of the chosen one, and sends the
 * request to learn it. OnRefresh reads levels and research points from the war manager, sets up
 * the thumbs and then the panel of the selected technology. A click on a thumb just changes the
 * selection and asks for a refresh. Learning goes from the button through a confirming popup to a
 * network command, whose reply starts the effect and another refresh. Levels count from 0, with -1
 * for not learned, and the texts show them plus one.
 */
#include "DB/GwarTechDB.h"
#include "DB/I18N.h"
#include "Engine/Ui/UITexture.h"
#include "Framework/Files/ResourcesPath.h"
#include "Ports/IGuildwarManager.h"
#include "Protocol/GuildwarActionCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Guildwar/GuildwarParams.h"
#include "View/GUI/Guildwar/GwarTechTexts.h"
#include "View/Guildwar/GuildwarSceneManager.h"
#include "View/Sound/SoundManager.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

static IGuildwarManager& War() { return IGuildwarManager::Get(); }

static constexpr int noCost = -1;    // at the top, or the table ends before

// Research that the next level costs. `level` is the present one, -1 before the first.
static int GetNextCost(const GwarTechDef& tech, int level)
{
    // The price of a level stands at that level's own index: from -1 the first entry counts. With
    // a maximum of 5, level 3 pays entry 4, and level 4 is the top and gives noCost. The level
    // must be -1 or more, or the index would fall before the table.
    const int next = level + 1;
    return next < tech.maxTechLv1B && next < int(tech.reqTechPnts.size()) ? tech.reqTechPnts[size_t(next)] : noCost;
}

// With a maximum of 5, level -1 reads "Lv.0/5" and level 4 reads "Lv.5/5".
static std::string GetLevelText(const GwarTechDef& tech, int level) { return Format("Lv.{0}/{1}", level + 1, tech.maxTechLv1B); }

// ---- One technology ----

class GwarTechThumbUi : public Component {
public:
    void Setup(const GwarTechDef& tech, int level, bool isSelected, bool showRedMark, std::function<void(int techId)> onClick);
    void OnClickIcon() { _onIconClick(_targetTechDef->id); }
    void OnLongTouchIcon() { gwarTechTexts::ShowTooltip(*_targetTechDef, _currTechLv, *_tex); }

private:
    Ref<UITexture> _tex;
    Ref<UILabel> _name, _lvDesc, _lvUpCost;
    Ref<Object> _redMark, _selected, _lvUpUiGroup;
    // Not owned. Both touch handlers dereference it without a test, so Setup must have run before
    // a touch arrives.
    const GwarTechDef* _targetTechDef = nullptr;
    int _currTechLv = -1;
    std::function<void(int)> _onIconClick;
    FIELDS_ON(GwarTechThumbUi, Component, _tex, _name, _lvDesc, _lvUpCost, _redMark, _selected, _lvUpUiGroup)
    METHODS(GwarTechThumbUi, OnClickIcon, OnLongTouchIcon)
};
COMPONENT(GwarTechThumbUi)

void GwarTechThumbUi::Setup(
    const GwarTechDef& tech, int level, bool isSelected, bool showRedMark, std::function<void(int)> onClick)
{
    const int cost = GetNextCost(tech, level);
    // Setup runs at each refresh, about ten times a second, so the icon is loaded just when the
    // technology changes. The test has to stay ahead of the assignment below.
    if (_targetTechDef != &tech)
        TextureLoader::Load(*_tex, ResourcesPath::gwarTechIconRootDir + tech.icon);
    _targetTechDef = &tech;
    _currTechLv = level;
    _onIconClick = std::move(onClick);
    _selected->SetActive(isSelected);
    _redMark->SetActive(showRedMark);
    _lvDesc->SetText(GetLevelText(tech, level));
    _lvUpUiGroup->SetActive(cost != noCost);
    _lvUpCost->SetText(Format("x{0}", cost));
    _name->SetText(level < 0 ? tech.name() : Format("{0} Lv.{1}", tech.name(), level + 1));
}

// A row of the tree: technologies of one kind.
class GwarTechTreeEntryUiCtrl : public Component {
    FIELDS_ON(GwarTechTreeEntryUiCtrl, Component)
};
COMPONENT(GwarTechTreeEntryUiCtrl)

// ---- A question before learning ----

struct GwarTechLearnConfirmUiParam : UiParam {
    static constexpr UiId screen = UiId::GwarTechLearnConfirmUi;
    using Result = UiResult;
    const GwarTechDef* techDef = nullptr;
    int techLv = 0;    // that learning leads to
};

class GwarTechLearnConfirmUiCtrl : public UiCtrlT<GwarTechLearnConfirmUiParam> {
public:
    void OnTest() override { _uiParam->techDef = GwarTechDB::Get().FindDef(1); }
    void OnInit() override
    {
        // Whoever opens the popup must set techDef, and the definition must live as long as the
        // popup reads it.
        const GwarTechDef& tech = *_uiParam->techDef;
        // techLv is the level to be reached, so a first learning passes 0 and reads "Lv.1".
        _name->SetText(Format("{0} Lv.{1}", tech.name(), _uiParam->techLv + 1));
        _desc->SetText(gwarTechTexts::GetDesc(tech, _uiParam->techLv));
        TextureLoader::Load(*_icon, ResourcesPath::gwarTechIconRootDir + tech.icon);
    }
    EscapeKey OnEscapeKey() override
    {
        Close();
        return EscapeKey::Taken;
    }

private:
    Ref<UILabel> _name, _desc;
    Ref<UITexture> _icon;
    FIELDS_ON(GwarTechLearnConfirmUiCtrl, UiCtrl, _name, _desc, _icon)
};
COMPONENT(GwarTechLearnConfirmUiCtrl)

// ---- The screen ----

// What the player has learned in this war: attack, defence and what helps everywhere, a row for each. The research for it grows while
// he looks.
class GwarTechMainUi : public UiCtrlT<GwarTechTreeUiParam> {
public:
    void OnInit() override { Refresh(); }
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override
    {
        // Polls the points, so that the red marks appear by themselves as soon as a price can be
        // paid.
        if (type == LazyUpdateType::Every100ms)
            Refresh();
    }
    std::optional<DashboardModification> OnModifyDashboard() override
    {
        return DashboardModification{.layout = DashboardLayoutType::Guildwar, .backFrameType = DashboardOpacity::Opaque};
    }

    void OnClickTechLearnBt();

    // True for an empty techIds, since all_of holds for nothing; order and duplicates in either
    // list make no difference.
    static bool HasAllLearned(const std::vector<int>& techIds, const std::vector<int>& learnedTechIds)
    {
        return std::ranges::all_of(techIds, [&](int id) { return std::ranges::count(learnedTechIds, id) > 0; });
    }

private:
    struct Level {    // the present one or the next
        Ref<UILabel> lv, desc, manaCnt;
        void Show(const GwarTechDef& tech, int level) const;
        void ShowNone() const;
        FIELDS(Level, lv, desc, manaCnt)
    };
    void UpdateSelectedTechThumbUi();
    void Learn(int techId, bool isForLevelUp);
    Ref<GwarTechThumbUi> FindTechThumbUiForTechId(int techId) const;
    void ShowLevelUpEffect(int techId);
    // The label, the red marks and the test before learning all use this whole number, so they
    // agree with one another.
    static int GetTechPnt() { return int(War().GetMyResourcePnt(GwarResType::TechPnt).pnt); }

    std::vector<Ref<GwarTechThumbUi>> _techThumbUis;    // by id - 1
    Ref<UILabel> _techName, _techIconLv, _techLearnCost, _liveTechPnt;
    Ref<UITexture> _techIcon;
    Ref<UISprite> _techPntIcon;
    Level _currLv, _nextLv;
    Ref<Object> _nextLvUiGroup, _levelUpEffect;
    Ref<UISmartButton> _techLearnBt;
    // The two start apart, so that the first refresh loads the icon of technology 1.
    int _selectedTechId = 1, _shownTechId = 0;
    FIELDS_ON(GwarTechMainUi, UiCtrl, _techThumbUis, _techName, _techIconLv, _techLearnCost, _liveTechPnt, _techIcon,
        _techPntIcon, _currLv, _nextLv, _nextLvUiGroup, _levelUpEffect, _techLearnBt)
    METHODS(GwarTechMainUi, OnClickTechLearnBt)
};
COMPONENT(GwarTechMainUi)

void GwarTechMainUi::OnRefresh(int)
{
    const int techPnt = GetTechPnt();
    _liveTechPnt->SetText(I18N::Number(techPnt));
    for (size_t i = 0; i < _techThumbUis.size(); i++) {
        // Thumb 0 stands for technology 1, so the database needs a row for each id from 1 up to
        // the number of thumbs.
        const GwarTechDef& tech = GwarTechDB::Get().GetDef(int(i) + 1);
        const int level = War().GetTechLv(tech.id), cost = GetNextCost(tech, level);
        // The test for noCost is needed because it is -1: zero points would already cover that,
        // and a finished technology would get a red mark.
        _techThumbUis[i]->Setup(tech, level, tech.id == _selectedTechId, cost != noCost && techPnt >= cost, [this](int techId) {
            _selectedTechId = techId;
            SetNeedRefresh();
        });
    }
    UpdateSelectedTechThumbUi();
}

void GwarTechMainUi::Level::Show(const GwarTechDef& tech, int level) const
{
    lv->SetText(Format("Lv.{0}", level + 1));
    desc->SetText(gwarTechTexts::GetDesc(tech, level));
    const int mana = tech.GetManaReq(level);
    manaCnt->SetText(mana > 0 ? Tr("정복전_필요_마나", mana) : "");    // what is always at work needs none
}

void GwarTechMainUi::Level::ShowNone() const
{
    lv->SetText("Lv.-");
    desc->SetText("-");
    manaCnt->SetText("");
}

void GwarTechMainUi::UpdateSelectedTechThumbUi()
{
    const GwarTechDef& tech = GwarTechDB::Get().GetDef(_selectedTechId);
    const int level = War().GetTechLv(tech.id), cost = GetNextCost(tech, level);
    // exchange stores the new id and hands back the old one, so the texture is loaded when the
    // selection changes and not at each refresh.
    if (std::exchange(_shownTechId, tech.id) != tech.id)
        TextureLoader::Load(*_techIcon, ResourcesPath::gwarTechIconRootDir + tech.icon);
    _techName->SetText(tech.name());
    _techIconLv->SetText(GetLevelText(tech, level));
    // Before the first level this side shows dashes and the next side shows level 0 as "Lv.1". At
    // the top it is the other way round, with the next side also hidden.
    level < 0 ? _currLv.ShowNone() : _currLv.Show(tech, level);
    _nextLvUiGroup->SetActive(cost != noCost);
    cost == noCost ? _nextLv.ShowNone() : _nextLv.Show(tech, level + 1);
    const Color color = cost == noCost ? Color{0.5f, 0.5f, 0.5f} : Color{};
    // max turns noCost into 0, so a finished technology reads "x 0", in grey.
    _techLearnCost->SetText(Format("x {0}", std::max(0, cost)));
    _techLearnCost->SetColor(color);
    _techPntIcon->SetColor(color);
    // Stays enabled when points are lacking; the click then says so in a toast.
    _techLearnBt->SetButtonEnabled(cost != noCost);
}

void GwarTechMainUi::OnClickTechLearnBt()
{
    const GuildwarSceneManager* scene = GuildwarSceneManager::Find();
    // Viewing alone blocks learning. Where no scene is found, the click goes on to the other
    // tests.
    if (scene && scene->isViewMode())
        return talk::Toast(Tr("버튼_사용불가"));
    const GwarTechDef& tech = GwarTechDB::Get().GetDef(_selectedTechId);
    // Read anew rather than taken from the last refresh, since points and levels may have moved on
    // since then.
    const int level = War().GetTechLv(tech.id), cost = GetNextCost(tech, level);
    if (cost == noCost)
        return;
    if (GetTechPnt() < cost)
        return talk::Toast(Tr("연구력이_부족합니다"));
    // The callback holds a reference to the definition, which must outlive the popup, and the
    // level as it was at the click, even if it changes while the question is open.
    Open(GwarTechLearnConfirmUiParam{.techDef = &tech, .techLv = level + 1}, [this, &tech, level](const UiResult& result) {
        // A first learning, from level -1, sends false; a later level sends true.
        if (result.btId == ButtonId::Ok)
            Learn(tech.id, level >= 0);
    });
}

void GwarTechMainUi::Learn(int techId, bool isForLevelUp)
{
    // Nothing on the screen changes until the reply has come; the refresh then reads the level
    // from the war manager.
    talk::Send(*this, NetGwarTechLearn(techId, isForLevelUp), [this, techId](const GuildwarChangeResult&) {
        SoundManager::Get().PlaySoundId("sfx_char_summon_b");
        ShowLevelUpEffect(techId);
        SetNeedRefresh();
    });
}

Ref<GwarTechThumbUi> GwarTechMainUi::FindTechThumbUiForTechId(int techId) const
{
    // With 12 thumbs, id 12 gives the last, while 0 and 13 give null. Without the first test, 0
    // would pass the second and index before the start.
    return techId >= 1 && size_t(techId) <= _techThumbUis.size() ? _techThumbUis[size_t(techId) - 1] : nullptr;
}

void GwarTechMainUi::ShowLevelUpEffect(int techId)
{
    const Ref<GwarTechThumbUi> thumb = FindTechThumbUiForTechId(techId);
    if (!thumb)
        return;
    _levelUpEffect->SetActive(false);    // it begins anew
    _levelUpEffect->SetActive(true);
    _levelUpEffect->SetPosition(thumb->GetObject().GetPosition());
}
