/*
 * Fills a loading screen from one record. The base class resets the progress bar and loads the
 * picture, while the two derived kinds write their own texts through ShowTexts. Without a record
 * only the guide picture is cleared.
 */
#include "View/GUI/Popups/LoadingUi.h"

#include "DB/LoadingScreenDB.h"
#include "DB/LocalizeDB.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Log/QvDebug.h"
#include "View/Util/TextureLoader.h"

COMPONENT(LoadingStageUi)
COMPONENT(LoadingHeroUi)

void LoadingUi::OnTest()
{
    for (const LoadingScreenDef* def : LoadingScreenDB::Get().GetAllDefs())
        if (def->uiType == GetTestUiType())
            SetUiParam(LoadingUiParam{.candiDef = def});
}

void LoadingUi::OnInit()
{
    SetProgress(0);
    const LoadingScreenDef* def = _uiParam->candiDef;
    if (!def)
        return _guideIllustImage->SetTexture(TextureRef());
    ShowTexts(*def);
    ShowPicture(*def);
}

void LoadingUi::ReleseResources()
{
    // The full-size picture is optional in the layout, so its reference may be null.
    for (const Ref<UITexture>& picture : {_fullSizeIllustImage, _guideIllustImage})
        if (picture)
            picture->SetTexture(TextureRef());
}

// A file holds two pictures, one above the other.
void LoadingUi::ShowPicture(const LoadingScreenDef& def)
{
    const std::string path = ResourcesPath::LoadingImagePath + def.image;
    if (!TextureLoader::Load(*_guideIllustImage, path))
        QvDebug::Error("Cannot load the loading image: " + path);
    // Partition type 0 takes the half that starts at 0.5, other types the half that starts at 0;
    // both use the full width.
    _guideIllustImage->SetUvRect({0, def.partitionType == 0 ? 0.5f : 0, 1, 0.5f});
}

void LoadingStageUi::ShowTexts(const LoadingScreenDef& def)
{
    _guideTitle->SetText(def.Title());
    _guideDesc->SetText(def.Desc());
}

void LoadingHeroUi::ShowTexts(const LoadingScreenDef& def)
{
    const std::pair<Ref<UILabel>, std::string_view> texts[] = {{_nameLb, "로딩화면_제목_{0}"}, {_gradeLb, "로딩화면_설명1_{0}"},
        {_jobAndBattleTypeLb, "로딩화면_설명2_{0}"}, {_subTitleLb, "로딩화면_설명3_{0}"}, {_desc, "로딩화면_설명4_{0}"}};
    // Each label has a numbered key of its own, and the record's id is the number.
    for (const auto& [label, key] : texts)
        label->SetText(I18N::TranslateNumbered<GuideLocalDB>(key, def.id));
    // The anchors depend on the new texts, so this comes after the loop.
    _gradeLb->UpdateAnchors();
}
