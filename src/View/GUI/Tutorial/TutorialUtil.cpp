/*
 * Takes the player to the screen that a tutorial step needs and reports arrival through a
 * callback. DoShortcut chooses the way; those that change screens mostly pass through
 * EnsureHomeScene, which waits for a running scene load, and open their screen from there. Since
 * arrival can be many frames later, the callbacks hold copies of their parameters. The remaining
 * functions look things up: the guild condition for TutorialProgress, a fighter's position, and
 * the hero behind a target.
 */
#include "View/GUI/Tutorial/TutorialUtil.h"

#include "DB/CharacterDB.h"
#include "DB/TutorialTaskDB.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Scene/Routine.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Protocol/ShopCommands.h"
#include "View/GUI/Barrack/HeroMainUi.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Home/HomeBottomUiCtrl.h"
#include "View/GUI/Shop/ShopUiParam.h"
#include "View/Util/GuiUtil.h"

#include <algorithm>
#include <iterator>
#include <sstream>

using TutorialUtil::Callback;

static void Open(UiId screen, UiParamPtr param = {}) { UiCtrl::GoTo(screen, std::move(param)); }

// ---- Ways ----

static void EnsureHomeScene(const Callback& onComplete);

// Takes the callback by value: the routine is suspended between frames, when a reference from the
// caller could be dangling.
static Routine EnsureHomeSceneLater(Callback onComplete)
{
    while (ISceneLoadingManager::Get().IsLoading())
        co_await NextFrame();
    // Asks again from the start, since the load may have ended in another scene than home.
    EnsureHomeScene(onComplete);
}

// A change of scenes that is under way would refuse another one.
static void EnsureHomeScene(const Callback& onComplete)
{
    ISceneLoadingManager& scenes = ISceneLoadingManager::Get();
    if (scenes.IsLoading())
        routines::Start(GuiManager::Instance.Get(), EnsureHomeSceneLater(onComplete));
    else if (scenes.GetCurrSceneId() == SceneId::HomeScene)
        GuiManager::Get().StackBackTo(UiId::HomeMainUi, UiStackBackMode::KeepLastFrameButClosePopupUis, onComplete);
    else
        scenes.LoadScene(SceneNames::Home, {}, ScenePush::None, onComplete);
}

// Without its goods the shop still opens.
static void OpenShop(const Callback& onComplete)
{
    const auto open = [onComplete] {
        Open(UiId::ShopMainUi, ShopUiParam{});
        onComplete();
    };
    const bool isSent = NetSend(
        NetGetShopProducts(ShopProductType::Summon, 0, false), [open](const GetShopProductsResult&) { open(); },
        [open](const NetError& error) {
            // A request that is sent again will still bring an answer. Opening here as well would
            // show the shop and call onComplete twice.
            if (!IsSentAgain(error))
                open();
            return NetErrorResult::None;
        });
    // Without a sent request no answer is to be expected, so the step would wait forever if the
    // shop were not opened here.
    if (!isSent)
        open();
}

static void OpenHero(const std::string& nameKey, int mainTab, int subTab, const Callback& onComplete)
{
    const auto isHero = [&](const CharacterDef* def) { return def && def->nameKey == nameKey; };
    // When this hero's screen is already open, just the main tab changes; there is no way through
    // home and subTab is not used.
    if (const Ref<HeroMainUi> screen{dynamic_cast<HeroMainUi*>(GuiManager::Get().GetCurrMainUi().Get())};
        screen && isHero(screen->GetCurrCharDef())) {
        screen->ShowTab(mainTab);
        return onComplete();
    }
    EnsureHomeScene([=] {
        Open(UiId::BarrackMainUi);
        // A hero the player does not have leaves him at BarrackMainUi, and the step still goes on.
        if (const auto hero = TutorialUtil::FindHero(ButtonFindType::CharNameKey, nameKey))
            Open(UiId::HeroMainUi, HeroMainUiParam{.hero = hero, .mainTabIdx = mainTab, .subTabIdx = subTab});
        onComplete();
    });
}

static void OpenGuildLobby(const Callback& onComplete)
{
    EnsureHomeScene([=] {
        // Membership is asked on arrival, not at the start. A player without a guild stays at
        // home.
        if (IGuildManager::Get().isJoined())
            HomeBottomUiCtrl::HandleGuildMenu([onComplete](bool) { onComplete(); });
        else
            onComplete();
    });
}

static void OpenSiegeCraft(int tab, const Callback& onComplete)
{
    // Looks for the main screen when it runs, not when it is made, because the screen is opened in
    // between. A screen without a TabCtrl just completes.
    const auto showTab = [=] {
        const Ref<UiCtrl> screen = GuiManager::Get().GetCurrMainUi();
        if (const Ref<TabCtrl> tabs = screen ? screen->GetObject().FindDown<TabCtrl>() : nullptr)
            tabs->Show(tab);
        onComplete();
    };
    if (GuiManager::Get().GetCurrMainUiId() == UiId::GuildSiegeCraftMainUi)
        return showTab();
    OpenGuildLobby([=] {
        if (IGuildManager::Get().isJoined())
            Open(UiId::GuildSiegeCraftMainUi);
        showTab();
    });
}

static bool IsGuildScreen(UiId screen)
{
    // The range relies on the order of UiId: any screen placed between these two counts as one of
    // the guild.
    return screen == UiId::GuildMainUi || screen == UiId::GuildShopMainUi
        || (screen >= UiId::GuildLendHeroMainUi && screen <= UiId::GuildTowerMainUi);
}

void TutorialUtil::DoShortcut(TutorialShortcutType type, const std::string& param, Callback onComplete)
{
    // Words are split at white space: "Key 1 2" gives the nameKey "Key", main tab 1 and sub tab 2.
    // A number that is absent or unreadable becomes 0.
    std::istringstream text(param);
    const std::vector<std::string> words(std::istream_iterator<std::string>(text), {});
    const auto numberAt = [&](size_t i) { return int(i < words.size() ? ParseInt(words[i]).value_or(0) : 0); };
    switch (type) {
    case TutorialShortcutType::Home: return EnsureHomeScene(onComplete);
    case TutorialShortcutType::Shop: return EnsureHomeScene([onComplete] { OpenShop(onComplete); });
    case TutorialShortcutType::CharacterList:
        return EnsureHomeScene([onComplete] {
            Open(UiId::BarrackMainUi);
            onComplete();
        });
    case TutorialShortcutType::ChapterMap:
        return EnsureHomeScene([onComplete, chapter = numberAt(0)] {
            GuiUtil::LoadChapterMainUi(chapter);
            onComplete();
        });
    case TutorialShortcutType::GuildLobby:
        // From a guild screen the player is not sent back through home.
        return IsGuildScreen(GuiManager::Get().GetCurrMainUiId()) ? onComplete() : OpenGuildLobby(onComplete);
    case TutorialShortcutType::Character: return OpenHero(words.empty() ? "" : words[0], numberAt(1), numberAt(2), onComplete);
    case TutorialShortcutType::GuildSiegeCraft: return OpenSiegeCraft(numberAt(0), onComplete);
    case TutorialShortcutType::None: break;
    }
    // Reached by None; the other ways have returned and taken the callback with them, so it is not
    // called twice.
    onComplete();
}

bool TutorialUtil::CanStartGuildLobbyTutorial(TutorialCustomConditionType& customCond)
{
    using enum TutorialCustomConditionType;
    static constexpr std::pair<UiId, TutorialCustomConditionType> conditions[] = {{UiId::GuildLobbyUi, GuildLobbyEnter},
        {UiId::GuildSiegeCraftMainUi, GuildCraftEnter}, {UiId::GuildShopMainUi, GuildShopEnter},
        {UiId::GuildMainUi, GuildInfoEnter}, {UiId::GuildTrainingMainUi, GuildTrainingEnter},
        {UiId::GuildTowerMainUi, GuildTowerEnter}, {UiId::GuildLendHeroMainUi, GuildLentEnter}};
    // Overwritten even when the answer is false. TutorialProgress::Choose relies on that and
    // ignores the result.
    customCond = None;
    const auto found =
        std::ranges::find(conditions, GuiManager::Get().GetCurrMainUiId(), &std::pair<UiId, TutorialCustomConditionType>::first);
    // Being on a listed screen is not enough; a popup must be active too.
    if (!GuiManager::Get().IsPopUpUiActivate() || found == std::end(conditions))
        return false;
    customCond = found->second;
    return true;
}

Vec3 TutorialUtil::GetBattleCharacterPos(const std::string& battleCharName)
{
    ButtonFindParam fighter{.findType = ButtonFindType::CharNameKey, .id = battleCharName};
    const Ref<UiCtrl> hud = GuiManager::Get().FindUi(UiId::BattleMainUi);
    // The HUD writes worldPos into fighter while it searches, so the position may be read only
    // after the search has succeeded.
    return hud && !battleCharName.empty() && hud->FindButtonForTutorial(fighter) ? fighter.worldPos : Vec3{};
}

// ---- Heroes ----

bool TutorialUtil::IsPartyHero(ButtonFindType type)
{
    // Relies on the four values standing side by side in the enum, as does the slot computed in
    // FindHero.
    return type >= ButtonFindType::ExploreHero0 && type <= ButtonFindType::ExploreHero3;
}

std::shared_ptr<Character> TutorialUtil::FindHero(ButtonFindType type, const std::string& id)
{
    const ICharacterManager& heroes = ICharacterManager::Get();
    if (IsPartyHero(type)) {
        // ExploreHero2 minus ExploreHero0 gives slot 2, thus charNos[2]. The id plays no part
        // here.
        const auto slot = size_t(type) - size_t(ButtonFindType::ExploreHero0);
        return heroes.FindCharacter(IPartyManager::Get().GetParty(CharacterPartyType::Default)->charNos[slot]);
    }
    // With several heroes of one nameKey the first in the list is taken.
    if (type == ButtonFindType::CharNameKey)
        for (const auto& hero : heroes.GetCharacterList())
            if (hero->charDefCache()->nameKey == id)
                return hero;
    return nullptr;
}
