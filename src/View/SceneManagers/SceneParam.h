#pragma once
#include <memory>
#include <utility>

enum class UiId : int;
enum class UiPush : int;
struct BattleContext;
struct UiParam;

// What a scene is entered with: a screen to open there. Scenes that need more derive their own.
struct SceneParam {
    UiId wantUiId{-1};                  // none
    std::shared_ptr<UiParam> wantUiParam;
    UiPush wantUiPush{};

    SceneParam() = default;
    SceneParam(UiId uiId, std::shared_ptr<UiParam> uiParam, UiPush push)
        : wantUiId(uiId), wantUiParam(std::move(uiParam)), wantUiPush(push)
    {
    }
    virtual ~SceneParam() = default;
};

struct BattleSceneParam : SceneParam {
    std::shared_ptr<BattleContext> battleCtx;
    explicit BattleSceneParam(std::shared_ptr<BattleContext> ctx) : battleCtx(std::move(ctx)) {}
};
