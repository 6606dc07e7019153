#pragma once
#include "Ports/UiId.h"
#include "Ports/UiParam.h"
#include "View/GUI/Base/UiTypes.h"

struct BattleContext;

// What a scene is entered with: a screen to open there. Scenes that need more derive their own.
struct SceneParam {
    UiId wantUiId = UiId::Invalid;
    UiParamPtr wantUiParam;
    UiPush wantUiPush = UiPush::None;

    SceneParam() = default;
    SceneParam(UiId uiId, UiParamPtr uiParam, UiPush push) : wantUiId(uiId), wantUiParam(std::move(uiParam)), wantUiPush(push) {}
    virtual ~SceneParam() = default;
};

struct BattleSceneParam : SceneParam {
    std::shared_ptr<BattleContext> battleCtx;
    explicit BattleSceneParam(std::shared_ptr<BattleContext> ctx) : battleCtx(std::move(ctx)) {}
};
