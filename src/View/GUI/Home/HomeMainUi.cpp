/*
 * Runs the lobby: it puts the buildings into the scene, keeps labels, buttons and hints current,
 * and leads to the other screens. OnInit and OnEnableUI set things up, then OnUpdate polls the
 * managers and redraws from what they say. A tap on a building opens its popup, while a long touch
 * starts _focusing, which holds the camera's flight and lasts until the camera is back or the
 * screen is disabled or closed. While it runs, the interface is parked and the building colliders
 * are off.
 */
#include "View/GUI/Home/HomeMainUi.h"

#include "DB/I18N.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/Home.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/LogicEvents.h"
#include "Logic/Player/BuildingUtil.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Logic/Shop/ShopUtil.h"
#include "Ports/IDashboard.h"
#include "Ports/IExpeditionRedMarker.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/ITerritoryQuestsManager.h"
#include "Ports/ITutorialManager.h"
#include "Ports/IWorldManager.h"
#include "Ports/IWorldRaidManager.h"
#include "Protocol/ArenaCommands.h"
#include "Protocol/LostTowerCommands.h"
#include "Protocol/RaidCommands.h"
#include "View/GUI/Attention/DailyAttentionBookUiParam.h"
#include "View/GUI/Base/ButtonFindParam.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/ChallengeWorld/ChallengeWorldMainUiParam.h"
#include "View/GUI/Controls/OverWorld.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/GameConfig/PlayerNamePopupUiParam.h"
#include "View/GUI/Home/BuildingLabelUi.h"
#include "View/GUI/Home/BuildingLookHelper.h"
#include "View/GUI/Home/EstateBuildingParams.h"
#include "View/GUI/Home/HomeBottomUiCtrl.h"
#include "View/GUI/Home/HomeSlots.h"
#include "View/GUI/Season/GWarHomeMainUiCtrl.h"
#include "View/SceneManagers/HomeSceneManager.h"
#include "View/SceneManagers/NpcDialogManager.h"
#include "View/Sound/SoundManager.h"
#include "View/Util/GameViewUtil.h"
#include "View/Util/GuiUtil.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

COMPONENT(HomeMainUi)

// ---- Life ----

void HomeMainUi::OnInit()
{
    // The bottom bar is loaded only when there is none yet, so opening the lobby again uses the
    // one that is already up.
    if (!HomeBottomUiCtrl::Instance)
        GuiManager::Get().LoadStaticUi(UiId::HomeBottomUi);
    IContentsGuideManager::Get().ResetOrder();
    Listen(LogicEvents::onLanguageChanged, [this] {
        _openInfo = nullptr;    // its texts are written again
        SetNeedRefresh();
    });
    // The same two buttons are taken off the list in OnClose; the pairs must stay in step, or the
    // manager would keep a button whose screen has closed.
    for (const Ref<UISmartButton>& button : {_toggleBt, _attentionBt})
        IAttendanceBookRedMarkManager::Get().AddRedMarkListener(RedMarkIndex::attention_daily, *button);
    InitializeBuildings();
    _arrangementUi->Init();
    _arrangementUi->EnableUis();
    IExpeditionRedMarker::Get().CheckReward();
    if (ISceneLoadingManager::Get().GetPrevSceneId() == SceneId::GuildwarScene)    // whoever leaves the war's map returns there
        routines::NextFrame(this, [] { GoTo(GWarHomeMainUiParam{}); });
    if (const PlayerStatus& player = IPlayerManager::Get().GetPlayerData(); player.isCreateName)
        IHomeEventBroker::Get().ReserveEvent(HomeEventId::CreateNickNameUi, UiId::PlayerNamePopupUi,
            PlayerNamePopupUiParam{.title = Tr("계정_이름"),
                .prevUserName = player.name,
                .mode = PlayerNamePopupUiParam::Mode::ChangeAfterAutoCreate});
    ShopUtil::TryOpenPersonalizedPackagePopupByCondition(PopupConditionType::LOGIN);
}

void HomeMainUi::OnClose()
{
    _focusing.reset();
    _arrangementUi->Close();
    for (const Ref<UISmartButton>& button : {_toggleBt, _attentionBt})
        IAttendanceBookRedMarkManager::Get().RemoveRedMarkListener(RedMarkIndex::attention_daily, *button);
}

void HomeMainUi::OnEnableUI()
{
    // One missing model is enough to set up all buildings again; those that still stand are
    // replaced by LoadBuildingModel. A building without a place in the scene keeps this true, so
    // the setup then runs at every enabling.
    if (std::ranges::any_of(_homeBuildingAttribs, [](const auto& attrib) { return !attrib.buildingInstance; }))
        InitializeBuildings();
    SoundManager::Get().PlayBgm("bgm_Territory");
    // Each part of a drag restarts the idle time that UpdateExplorationBalloon counts, so a long
    // drag does not count as idleness.
    ListenWhileEnabled(UICamera::onDragStart, [this](Object*) { deltaTime = 0; });
    ListenWhileEnabled(UICamera::onDrag, [this](Object*, Vec2) { deltaTime = 0; });
    ListenWhileEnabled(UICamera::onDragEnd, [this](Object*) { deltaTime = 0; });
    ListenWhileEnabled(UICamera::onKey, [this](std::string_view) {
        if (_focusing)
            _focusing->TryStartFocusOut(false);
    });
    const bool isTold = NpcDialogManager::Get().IsDialogPlaying() || ITutorialManager::Get().HasActiveTutorial();
    // During a dialog or a tutorial the refresh runs at once and the daily attendance check is
    // left out. Otherwise the refresh waits for that check to answer.
    if (isTold)
        RefreshStuff_OnEnableUI();
    else
        ContentResetUtil::CheckDailyAttentionBookReset(IfOpen([this](bool) { RefreshStuff_OnEnableUI(); }));
    // Asked once per enabling and kept, while UpdateEventButtons asks the other two sources of the
    // same red mark at every update.
    _existExplorationReward = IWorldManager::Get().HasRedMarkAllChapterStageClearRewards();
    const bool hasGuide = IContentsGuideManager::Get().ShowGuideRedMark();
    _guideBtn->ShowRedMark(hasGuide);
    if (const Ref<Object> flare = QvUtil::FindChildRecursively(_guideBtn->GetObject(), "Flare"))
        flare->SetActive(hasGuide);
}

void HomeMainUi::RefreshStuff_OnEnableUI()
{
    _arrangementUi->EnableUis();
    IShopRedMarkManager::Get().CheckShopRedMark();
    IHomeEventBroker::Get().OnHomeUiEnabled();
    PlaceContentButtons();
}

void HomeMainUi::PlaceContentButtons()
{
    // The guide button follows the ones that were placed: with both shown it takes the small slot
    // of index 2, with one shown index 1, with none index 0. If the layout has no such slot, it
    // stays where it is.
    const size_t placed = home::PlaceUnlocked({_guildWarBtn, _challengeBtn}, _btPosList);    // from the right
    if (placed < _smallBtPosList.size())
        _guideBtn->GetObject().SetLocalPosition(_smallBtPosList[placed]->GetLocalPosition());
}

void HomeMainUi::OnRefresh(int) { RefreshUiLabels(); }

std::optional<DashboardModification> HomeMainUi::OnModifyDashboard()
{
    return DashboardModification{.layout = DashboardLayoutType::Home, .backFrameType = DashboardOpacity::SemiAlpha};
}

bool HomeMainUi::FindButtonForTutorial(ButtonFindParam& param)
{
    // The bottom bar is asked first; this screen's own buttons are searched only if it is absent
    // or finds nothing.
    return (HomeBottomUiCtrl::Instance && HomeBottomUiCtrl::Instance->FindButtonForTutorial(param))
        || UiCtrl::FindButtonForTutorial(param);
}

void HomeMainUi::OnUpdate()
{
    UpdateContentsOpenGuide();
    UpdateExplorationBalloon();
    UpdateGuildwar();
    UpdateBuildingLabelUIs();
    UpdateEventButtons();
    if (_focusing)
        _focusing->OnUpdate();
}

void HomeMainUi::UpdateEventButtons()
{
    _arrangementUi->UpdateEveryTimeEventBt();
    // The flags are used up here: the buttons are updated once, then the mark is cleared so that
    // later updates skip them until something changes again.
    if (IChargingEventsManager& events = IChargingEventsManager::Get(); events.GetUpdateFlag()) {
        _arrangementUi->UpdateEventBt(events.GetUpdateFlags());
        events.SetUpdateFlag(false);
    }
    _enterExploreBtn->ShowRedMark(
        _existExplorationReward || IWorldRaidManager::Get().canGetReward() || IExpeditionRedMarker::Get().existReward());
}

void HomeMainUi::UpdateContentsOpenGuide()
{
    const OpenInfo* info = IContentsGuideManager::Get().GetContentsOpenGuideInfo();
    _contentsOpenBtn->SetActive(info != nullptr);
    // The pointer tells whether the guide has moved on, so icon and texts are written only for a
    // new entry. Setting _openInfo to null, as a change of language does, forces them to be
    // written again. When there is no entry the old pointer is kept, and only the button hides.
    if (!info || std::exchange(_openInfo, info) == info)
        return;
    const Ref<Object> button = _contentsOpenBtn->GetObject();
    if (const Ref<Object> icon = QvUtil::FindChildRecursively(button, "Icon"))
        TextureLoader::Load(*icon->Get<UITexture>(), "Images/Icon/Guide/" + info->icon);
    for (const auto& [label, text] : {std::pair("Name", &info->title), std::pair("SubName", &info->subTitle)})
        if (const Ref<Object> found = QvUtil::FindChildRecursively(button, label))
            found->Get<UILabel>()->SetText(*text);
}

// Invites a player who does nothing.
void HomeMainUi::UpdateExplorationBalloon()
{
    constexpr float idleSeconds = 5.5f;
    deltaTime += clocks.gameDelta;
    // A drag sets the count to 0, so this also takes down a balloon that is showing. After a drag
    // the balloon comes after 5.5 seconds; after it has played to its end the count resumes at 5,
    // so it returns half a second later.
    if (deltaTime < idleSeconds)
        return _explorationTB->SetActive(false);
    if (_explorationTB->IsActiveSelf())
        return;
    _explorationTB->SetActive(true);
    if (const Ref<TweenAlpha> tween = _explorationTB->Get<TweenAlpha>()) {
        // The tween is rewound because it stands at its end after the last showing. Set replaces
        // the handler instead of adding one more each time.
        tween->onFinished.Set([this] { OnFinishExplorationTextBalloon(); });
        tween->SetFactor(0);
        tween->PlayForward();
    }
}

void HomeMainUi::OnFinishExplorationTextBalloon()
{
    constexpr float soon = 5;
    _explorationTB->SetActive(false);
    deltaTime = soon;
}

// ---- Buildings ----

void HomeMainUi::InitializeBuildings()
{
    for (HomeBuildingAttrib& attrib : _homeBuildingAttribs) {
        // The label is prepared even if the scene has no place for the building; only the model
        // and the positions are skipped then, and the other buildings go on.
        attrib.buildingLabelUiCtrl->Init(attrib);
        const Ref<BuildingLookHelper> place = BuildingLookHelper::Find(attrib.resNamePrefix);
        if (!place) {
            QvDebug::Warning("The scene has no place for " + attrib.resNamePrefix);
            continue;
        }
        // The pivot must be set before LoadBuildingModel, which hangs the new model under it.
        // Since the scene may be a new one, pivot and places are found afresh at each run, and
        // GetOrAdd reuses the components from the run before.
        attrib.buildingPivot = place->GetObject();
        attrib.buildingLabelUiCtrl->GetObject().GetOrAdd<OverWorld>().place = place->_labelTransform;
        attrib.bulidingColliderGo->GetOrAdd<OverWorld>().place = attrib.buildingPivot;
        home::LoadBuildingModel(attrib, home::GetLevel(attrib.type));
    }
    UpdateBuildingLabelUIs();
}

void HomeMainUi::ShowBuildingLevel(BuildingType type, int lv0)
{
    // Only the model changes here; the label follows by itself at the next update. A type that the
    // layout does not have changes nothing.
    for (HomeBuildingAttrib& attrib : _homeBuildingAttribs)
        if (attrib.type == type)
            home::LoadBuildingModel(attrib, lv0);
}

void HomeMainUi::UpdateBuildingLabelUIs()
{
    for (const HomeBuildingAttrib& attrib : _homeBuildingAttribs) {
        const BuildingStatus* status = BuildingUtil::FindBuildingStatus(attrib.type);
        const bool isCastle = attrib.type == BuildingType::LordCastle;
        // Only the castle has free rewards. The others pass the default of 0 out of 0, for which
        // IsReady() is false.
        attrib.buildingLabelUiCtrl->Setup(status ? status->level : 0, ITerritoryQuestsManager::Get().CanBuildingLvUp(attrib.type),
            isCastle ? home::CheckBuildingFreeReward(status) : home::FreeRewards());
    }
}

const HomeBuildingAttrib* HomeMainUi::FindTouchedBuilding() const
{
    // Compares with the button whose event is running, so this is to be called from a button's
    // handler only. The pointer it returns leads into _homeBuildingAttribs and is good as long as
    // that list is not changed.
    const auto attrib = std::ranges::find_if(_homeBuildingAttribs,
        [](const HomeBuildingAttrib& attrib) { return attrib.bulidingColliderGo.Get() == &UISmartButton::current->GetObject(); });
    return attrib == _homeBuildingAttribs.end() ? nullptr : &*attrib;
}

// The interface makes room until the camera is back.
static void MoveInterfaceAway(HomeMainUi& lobby, bool isAway)
{
    lobby.StartParkingAnimation(isAway);
    if (HomeBottomUiCtrl::Instance)
        HomeBottomUiCtrl::Instance->StartParkingAnimation(isAway);
    IDashboard::Get().StartParkingAnimation(isAway);
}

// A button that was touched while the interface moved away has opened another screen, which needs the bar.
void HomeMainUi::OnDisableUI()
{
    if (!_focusing)
        return;
    // The flight back needs the process, so it comes before reset(). That also destroys the
    // callback which would have brought the interface back, hence the call after it.
    _focusing->FlyBack();
    _focusing.reset();
    MoveInterfaceAway(*this, false);
}

void HomeMainUi::OnLongTouchBuilding()
{
    const HomeBuildingAttrib* attrib = FindTouchedBuilding();
    const Ref<BuildingLookHelper> place = attrib ? BuildingLookHelper::Find(attrib->resNamePrefix) : nullptr;
    const Ref<HomeSceneData> scene = QvUtil::FindTypeInScene<HomeSceneData>("SceneConfig");
    // A null attrib gives a null place, so this check also covers it, and attrib may be used
    // below. A second long touch during a flight is ignored.
    if (_focusing || !place || !place->lookTransform || !scene)
        return;
    const BuildingDef* def = BuildingDB::Get().FindDefByTypeAndLv(attrib->type, home::GetLevel(attrib->type));
    MoveInterfaceAway(*this, true);
    // The callback runs when the camera's visit is over: the interface returns at once, the
    // process goes a frame later. If the level has no definition, the description is empty.
    _focusing.emplace(*place->lookTransform, scene->buildingFocus,
        HomeBuildingLockUiParam{.name = Tr(attrib->nameKey), .desc = def ? def->desc : ""}, [this] {
            MoveInterfaceAway(*this, false);
            routines::NextFrame(this, [this] { _focusing.reset(); });    // it is what reports this
        });
}

void HomeMainUi::OnClickHomeBuilding()
{
    const HomeBuildingAttrib* attrib = FindTouchedBuilding();
    if (!attrib)
        return;
    const BuildingDef* def = BuildingDB::Get().FindDefByTypeAndLv(attrib->type, home::GetLevel(attrib->type));
    // The popup needs the effect of the present level, so a building without a definition for it
    // does not open.
    if (!def)
        return;
    EstateBuildingUiParam param{.type = attrib->type,
        .name = attrib->nameKey,
        .imagePrefix = attrib->resNamePrefix,
        .lv = home::GetLevel(attrib->type),
        .buffT = def->effectType,
        .buffV = def->effectVal};
    // The first reward goes to its own field and the rest to others: of A, B and C, reward is A
    // and others holds B and C. The check for an empty list must come before front() and begin() +
    // 1.
    if (const auto rewards = def->activeRewards(); attrib->type == BuildingType::LordCastle && !rewards.empty()) {
        const home::FreeRewards free = home::CheckBuildingFreeReward(BuildingUtil::FindBuildingStatus(attrib->type));
        param.reward = rewards.front();
        param.others.assign(rewards.begin() + 1, rewards.end());
        param.max = free.max;
        param.cnt = free.got;
    }
    Open(std::move(param));
}

// ---- Parking ----

static void StartParkingTween(const Ref<Object>& object, bool isParking)
{
    constexpr float seconds = 0.5f;
    if (!object)
        return;
    TweenAlpha& fade = object->GetOrAdd<TweenAlpha>();
    fade.duration = seconds;
    fade.from = 1;
    fade.to = 0;
    // One tween serves both ways: forward it fades from 1 to 0, backward it brings the object in
    // again.
    fade.Play(isParking);
    if (const Ref<TweenPosition> move = object->Get<TweenPosition>()) {
        // Parking starts the move from its beginning, but the return leaves the factor alone and
        // so sets out from where the object is. Objects without a TweenPosition only fade.
        if (isParking)
            move->SetFactor(0);
        move->Play(isParking);
    }
}

void HomeMainUi::StartParkingAnimation(bool isParking)
{
    StartParkingTween(_territoryQuestNpcUiRoot, isParking);
    StartParkingTween(_buildingLabelPanel, isParking);
    for (const Ref<Object>& object : _parkingUis)
        StartParkingTween(object, isParking);
    // The colliders go at once, without waiting for the fade, so no building can be tapped while
    // the interface is away.
    for (const HomeBuildingAttrib& attrib : _homeBuildingAttribs)
        attrib.bulidingColliderGo->SetActive(!isParking);
}

// ---- Ways to everything else ----

bool HomeMainUi::CanUseMenuButton()
{
    const Ref<HomeSceneManager> scene = HomeSceneManager::Find();
    // Where the scene has no manager to object, the buttons work.
    return !scene || scene->CanUseMenuButton();
}

void HomeMainUi::OnClickEnterExplore()
{
    if (CanUseMenuButton())
        GuiUtil::LoadChapterMainUi(-1);
}

void HomeMainUi::OnClickEnterChallengeWorldBt()
{
    if (CanUseMenuButton())
        GoTo(ChallengeWorldMainUiParam{});
}

void HomeMainUi::OnClickAttention() { Open(UiId::DailyAttentionBookUi, DailyAttentionBookUiParam{}); }

// The goals tell how far the player has come in the tower, the arena and the raid.
void HomeMainUi::OnClickGuide()
{
    // The requests go one after another, each sent from the callback of the one before, and the
    // popup opens only after the raid's reply. The results are not read here.
    NetSend(NetGetLostTowerStatus(), [](const GetLostTowerStatusResult&) {
        ContentResetUtil::CheckArenaReset([](bool) {
            NetSend(NetGetArenaStatus(), [](const GetArenaStatusResult&) {
                NetSend(NetGetWorldRaidStatus(),
                    [](const WorldRaidStatusResult&) { GuiManager::Get().ShowPopup(UiId::ContentsGoalGuideUi); });
            });
        });
    });
}

void HomeMainUi::OnClickContentsOpenGuide()
{
    // The popup gets a copy, so it does not depend on _openInfo, which may change while it is
    // open. After a change of language the pointer is null until the next update, and a click does
    // nothing.
    if (_openInfo)
        Open(UiId::ContentsOpenGuideUi, OpenInfo(*_openInfo));
}
