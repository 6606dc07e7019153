/*
 * Lets the player open one slate and shows the buff it gave. A click goes from the slate through
 * its callback to Choose, which sends the type and waits for the reply. The reply opens that
 * slate, turns off clicks on all of them and starts a short wait. OnUpdate counts the wait down
 * and then brings up the button for closing.
 */
#include "DB/I18N.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Common/DisplayNames.h"
#include "Protocol/LostTowerCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/LostTower/LostTowerParams.h"

// A stone slate that makes the party stronger. What it gives shows when it has been opened.
class LostTowerSlateSelEntryUi : public Component {
public:
    using OnClick = std::function<void(LostTowerSlateType)>;

    void SetupForCloseState(LostTowerSlateType slateType, OnClick onClick);
    void SetupForOpenState(int buffVal, int prevBattleDifficulty, int bonusBuffVal);
    // An empty callback is what OnClickSlate tests for, so later clicks do nothing.
    void RefuseClicks() { _onClick = nullptr; }
    void OnClickSlate()
    {
        if (_onClick)
            _onClick(_slateType);
    }

private:
    Ref<Object> _closeStateRootGo, _openStateRootGo;
    Ref<UISprite> _closeSlateSp, _openSlateSp;
    std::vector<Ref<UIWidget>> _flashSprites;
    Ref<UILabel> _slateName, _buffName, _defaultBuffVal, _bonusBuffVal, _bonusBuffDesc;
    LostTowerSlateType _slateType{};
    OnClick _onClick;
    FIELDS_ON(LostTowerSlateSelEntryUi, Component, _closeStateRootGo, _openStateRootGo, _closeSlateSp, _openSlateSp,
        _flashSprites, _slateName, _buffName, _defaultBuffVal, _bonusBuffVal, _bonusBuffDesc)
    METHODS(LostTowerSlateSelEntryUi, OnClickSlate)
};

// Three slates, of which the player opens one. Then he may look at it before it goes.
class LostTowerSlateSelectionUi : public UiCtrlT<LostTowerSlateSelectionUiParam> {
public:
    void OnInit() override;
    void OnUpdate() override;
    EscapeKey OnEscapeKey() override    // he may come back to them
    {
        // This works at any time, even while the wait for the close button is still running.
        Close();
        return EscapeKey::Taken;
    }
    std::optional<DashboardModification> OnModifyDashboard() override
    {
        return DashboardModification{.layout = DashboardLayoutType::TitleOnly};
    }

private:
    void Choose(LostTowerSlateType slateType);

    std::vector<Ref<LostTowerSlateSelEntryUi>> _slateEntryUis;    // by type
    Ref<UILabel> _guideText;
    Ref<Object> _touchCloseBtGo;
    float _closeWaitTime = 2;    // seconds
    // Above 0 only while the wait runs; 0 or less means that there is nothing to count.
    float _closeTimer = 0;
    FIELDS_ON(LostTowerSlateSelectionUi, UiCtrl, _slateEntryUis, _guideText, _touchCloseBtGo, _closeWaitTime)
};

COMPONENT(LostTowerSlateSelEntryUi)
COMPONENT(LostTowerSlateSelectionUi)

static constexpr struct {
    // Indexed by the value of LostTowerSlateType, with attack first, then defence, then health. A
    // new type needs a row here and a colour in both colour lists of ViewSettings.
    std::string_view name, buff, closed, open;
} looks[] = {
    {"붉은_석판", "장비옵션_공격력", "Infinite_Buff_Attack_close", "Infinite_Buff_Attack_open"},
    {"푸른_석판", "장비옵션_방어력", "Infinite_Buff_Defense_close", "Infinite_Buff_Defense_open"},
    {"초록_석판", "장비옵션_생명력", "Infinite_Buff_Strength_close", "Infinite_Buff_Strength_open"},
};

// ---- A slate ----

void LostTowerSlateSelEntryUi::SetupForCloseState(LostTowerSlateType slateType, OnClick onClick)
{
    _slateType = slateType;
    _onClick = std::move(onClick);
    const auto& look = looks[size_t(slateType)];
    _slateName->SetText(Tr(look.name));
    _buffName->SetText(Tr(look.buff));
    for (const Ref<UILabel>& label : {_slateName, _buffName})
        label->SetColor(ViewSettings::Get().lostTower.slateColors.at(size_t(slateType)));
    // Both pictures are set now, so opening the slate only has to switch between the two roots.
    _closeSlateSp->SetSpriteName(look.closed);
    _openSlateSp->SetSpriteName(look.open);
    _closeStateRootGo->SetActive(true);
    _openStateRootGo->SetActive(false);
}

// SetupForCloseState must have run before, since the type that picks the flash colour and the
// picture of the open slate come from there.
void LostTowerSlateSelEntryUi::SetupForOpenState(int buffVal, int prevBattleDifficulty, int bonusBuffVal)
{
    _closeStateRootGo->SetActive(false);
    _openStateRootGo->SetActive(true);
    for (const Ref<UIWidget>& flash : _flashSprites)
        flash->SetColor(ViewSettings::Get().lostTower.slateFlashColors.at(size_t(_slateType)));
    _defaultBuffVal->SetText(Format("+{0}%", buffVal));
    _bonusBuffVal->SetText(Format("+{0}%", bonusBuffVal));
    // With a buff of 5 and a bonus of 0, only +5% is seen; the bonus value and its description are
    // hidden together.
    _bonusBuffVal->SetActive(bonusBuffVal > 0);    // an easy victory adds nothing
    _bonusBuffDesc->SetActive(bonusBuffVal > 0);
    _bonusBuffDesc->SetText(
        Format("{0} {1}\n{2}", StageDificultyTypeName::GetTypeString(prevBattleDifficulty), Tr("난이도"), Tr("승리_추가_효과")));
}

// ---- The three of them ----

void LostTowerSlateSelectionUi::OnInit()
{
    // Ends a wait that may be left from an earlier showing, so the close button cannot appear
    // before a slate is opened.
    _closeTimer = 0;
    _touchCloseBtGo->SetActive(false);
    _guideText->SetActive(true);
    // The position in the list becomes the slate's type, so the entries must stand in the order of
    // LostTowerSlateType.
    for (size_t i = 0; i < _slateEntryUis.size(); i++)
        _slateEntryUis[i]->SetupForCloseState(LostTowerSlateType(i), [this](LostTowerSlateType slateType) { Choose(slateType); });
}

void LostTowerSlateSelectionUi::Choose(LostTowerSlateType slateType)
{
    // Read before the request and kept by value, because the status may have changed by the time
    // the reply is there. It names the difficulty that earned the bonus.
    const int prevBattleLv = ILostTowerManager::Get().GetLostTowerStatus()->prevBattleLv;
    talk::Send(*this, NetLostTowerSelectBuff(slateType), [=, this](const SelectLostTowerBuffResult& result) {
        _guideText->SetActive(false);
        // The chosen slate is included, so neither it nor another can be sent a second time once
        // the reply is in.
        for (const Ref<LostTowerSlateSelEntryUi>& slate : _slateEntryUis)
            slate->RefuseClicks();
        _slateEntryUis.at(size_t(slateType))->SetupForOpenState(result.buffValue, prevBattleLv, result.addBuff);
        // Starts the wait in OnUpdate, which gives the player time to see the buff before the
        // close button appears.
        _closeTimer = _closeWaitTime;
    });
}

void LostTowerSlateSelectionUi::OnUpdate()
{
    // Also stops the count once it has run out, so the button is switched on just once for each
    // wait.
    if (_closeTimer <= 0)
        return;
    // Uses unscaled time, so a changed game speed does not alter the wait. From 2 seconds, steps
    // of 0.5 bring up the button at the fourth update.
    _closeTimer -= clocks.unscaledDelta;
    if (_closeTimer <= 0)
        _touchCloseBtGo->SetActive(true);
}
