/*
 * Reads the figure's height and the lengths of two animator clips from the loaded template; if the
 * template, its figure or its animator is missing, every measure stays 0.
 */
#include "Engine/Model/ModelMeasures.h"

#include "Engine/Data/Assets.h"
#include "Engine/Model/Figure.h"
#include "Engine/Scene/Animator.h"

ModelMeasures ModelMeasures::Of(std::string_view path)
{
    const Ref<Object> model = assets::LoadTemplate(path);
    const Ref<Figure> figure = model ? model->Get<Figure>() : nullptr;
    const Ref<Animator> animator = model ? model->Get<Animator>() : nullptr;
    if (!figure || !animator)
        return {};
    return {
        figure->height, animator->GetLength(AnimHash("Base Layer.Dying")), animator->GetLength(AnimHash("Base Layer.Special0"))};
}
