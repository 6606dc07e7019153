/*
 * Starts two scripted scenes, a demo battle and an intro. Each function fills a BattleContext with
 * a scenario name, a flag and an end callback, and Play loads the scene with it. At the end of the
 * scenario the callback calls onFade(false) and then the caller's onEndScenario.
 */
#include "View/Util/DemoBattle.h"

#include "Logic/Battle/BattleContext.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/ISceneLoadingManager.h"

static void Play(std::string_view scene, std::shared_ptr<BattleContext> context)
{
    ISceneLoadingManager::Get().LoadScene(scene, std::make_shared<BattleSceneParam>(std::move(context)));
}

static void ShowScreenAgain() { ISceneLoadingManager::onFade(false); }

void GameViewUtil::PlayDemoBattle(std::function<void()> onEndScenario)
{
    IContentsLockManager::Get().SetDemoBattleMode(true);
    auto context = std::make_shared<BattleContext>();
    context->forceScenario = "00_EventStage2";
    context->isDemoBattle = true;
    context->onEndScenarioCb = [onEndScenario = std::move(onEndScenario)] {
        // The mode set before loading is lifted first, so that whatever onEndScenario starts no
        // longer runs as a demo.
        IContentsLockManager::Get().SetDemoBattleMode(false);
        ShowScreenAgain();
        onEndScenario();
    };
    Play("NewIntro", std::move(context));
}

void GameViewUtil::PlayIntroCutScene(std::function<void()> onEndScenario)
{
    auto context = std::make_shared<BattleContext>();
    context->forceScenario = "StartScene_Test";
    context->isIntroCutscene = true;
    context->onEndScenarioCb = [onEndScenario = std::move(onEndScenario)] {
        ShowScreenAgain();
        onEndScenario();
    };
    Play("DirectionScene_1", std::move(context));
}
