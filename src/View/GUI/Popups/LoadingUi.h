#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISlider.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"

struct LoadingScreenDef;

struct LoadingUiParam : UiParam {
    const LoadingScreenDef* candiDef = nullptr;    // null: no picture and the layout's own texts
};

// Covers the change from one scene to the next, with a picture and something to read.
class LoadingUi : public UiCtrlT<LoadingUiParam> {
public:
    void SetProgress(float val) { _progressBar->SetValue(val); }    // 0 to 1
    void ReleseResources();                                         // lets go of the pictures
    void OnTest() final;
    void OnInit() final;

protected:
    virtual void ShowTexts(const LoadingScreenDef& def) = 0;
    virtual int GetTestUiType() const = 0;    // of the records that it is made for

private:
    void ShowPicture(const LoadingScreenDef& def);

    Ref<UIProgressBar> _progressBar;
    Ref<UITexture> _fullSizeIllustImage, _guideIllustImage;
    FIELDS_ON(LoadingUi, UiCtrl, _progressBar, _guideIllustImage)
    MAYBE(LoadingUi, _fullSizeIllustImage)
};

class LoadingStageUi : public LoadingUi {
private:
    void ShowTexts(const LoadingScreenDef& def) override;
    int GetTestUiType() const override { return 0; }

    Ref<UILabel> _guideTitle, _guideDesc;
    FIELDS_ON(LoadingStageUi, LoadingUi, _guideTitle, _guideDesc)
};

// Introduces a hero.
class LoadingHeroUi : public LoadingUi {
private:
    void ShowTexts(const LoadingScreenDef& def) override;
    int GetTestUiType() const override { return 1; }

    Ref<UILabel> _nameLb, _subTitleLb, _gradeLb, _jobAndBattleTypeLb, _desc;
    FIELDS_ON(LoadingHeroUi, LoadingUi, _nameLb, _subTitleLb, _gradeLb, _jobAndBattleTypeLb, _desc)
};
