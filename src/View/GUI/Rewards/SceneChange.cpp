/*
 * Chains screens by callbacks: the effect's impact loads the hero's screen, and that screen's
 * result callback starts whatever follows. Where a link cannot be loaded, its callback is run at
 * once, so that the caller's sequence still goes on.
 */
#include "View/GUI/Rewards/SceneChange.h"

#include "Entity/Character.h"
#include "Entity/DefaultResult.h"
#include "Entity/UnifiedChanged.h"
#include "View/Effect/SfxManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Rewards/RewardParams.h"

void GameViewUtil::ShowSceneChangeSfx(std::function<void()> onImpact)
{
    const Ref<Sfx> sfx = SfxManager::Get().LoadSfxById("SfxUiSceneChange");
    if (!sfx)
        return onImpact();
    // Other events of the effect are ignored; only the impact lets the caller act.
    sfx->eventCallback = [onImpact = std::move(onImpact)](Sfx&, SfxEventType type, const std::string&) {
        if (type == SfxEventType::Impact)
            onImpact();
    };
}

void GameViewUtil::ShowSummonProgressUi(int charId, std::function<void()> onComplete)
{
    ShowSceneChangeSfx([charId, onComplete = std::move(onComplete)] {
        const Ref<UiCtrl> ui = GuiManager::Get().LoadMainUi(SummonProgressUiParam{.charId = charId}, UiPush::PushAll);
        // Without a screen there is nobody to report its end, so onComplete is called directly.
        if (ui && onComplete)
            ui->SetResultCb(onComplete);
        else if (onComplete)
            onComplete();
    });
}

void GameViewUtil::ShowSummonProgressUiRecursivelyIfHasNewHero(const DefaultResult& result, int idx)
{
    // Ends when the reply has no list of heroes or idx has passed its last one. The closure keeps
    // its own copy of the result, since it runs long after the caller's reference may be gone.
    if (result.changed && result.changed->addCharacters && idx < std::ssize(*result.changed->addCharacters))
        ShowSummonProgressUi((*result.changed->addCharacters)[size_t(idx)]->charId,
            [result, idx] { ShowSummonProgressUiRecursivelyIfHasNewHero(result, idx + 1); });
}
