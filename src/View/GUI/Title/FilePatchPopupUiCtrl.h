/*
 * Declares the popup that waits for the bundle download and turns loading pictures meanwhile. The
 * downloader feeds the state text, gauges and counters, while _screenDefs, currentImgIdx and
 * _autoPageTimer drive the pictures; OnUpdate advances both.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISlider.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Title/FilePatchPopupUiParam.h"

class AssetBundleDownloader;
struct LoadingScreenDef;

// Shows how far the download of new bundles has come, and introduces heroes meanwhile.
class FilePatchPopupUiCtrl : public UiCtrlT<FilePatchPopupUiParam> {
public:
    void OnClick_Next() { Turn(1); }
    void OnClick_Prev() { Turn(-1); }

    // Has to run before OnInit, which reads the flag to leave the download out.
    void OnTest() override { _unitTestForIllustView = true; }
    void OnInit() override;
    void OnUpdate() override;
    void OnClose() override;
    EscapeKey OnEscapeKey() override { return EscapeKey::Taken; }    // a download is not left by accident

private:
    // OnUpdate polls the downloader only in Downloading; after a success Finished and Ready follow
    // each other at once.
    enum class BundleState { Downloading, Finished, Ready };

    void InitRandomImage();
    void Turn(int steps);
    void ShowImage(const LoadingScreenDef& def);
    void UpdateShowRandomImage();
    void ClearGauges();
    void SetBundleState(BundleState state);
    void OnUpdateDownload();
    void OnDownLoadComplete(const ABDResultInfo& info);

    Ref<UILabel> PatchState, IndividualLabel, TotalLabel, _titleLb, _descLb, _heroNameLb, _heroSubTitleLb, _heroGradeLb,
        _heroJobAndBattleTypeLb, _heroDescLb, _versionInfo;
    Ref<UIProgressBar> IndividualGauge, TotalGauge;
    Ref<UITexture> _guideIllustImageTx;
    Ref<Object> _defaultDescRootGo, _heroDescRootGo;
    float _autoPageTimeout = 5;    // seconds

    // Set in OnInit on the popup's own object; null until then and throughout the picture test.
    Ref<AssetBundleDownloader> _downloadModule;
    // Filled and sorted by InitRandomImage, in the order of showing.
    std::vector<const LoadingScreenDef*> _screenDefs;
    // -1 means none yet: no picture shown, no file seen.
    int currentImgIdx = -1, _currBundleNo = -1;
    // Unscaled seconds since the last turn; Turn sets it back to 0.
    float _autoPageTimer = 0;
    BundleState _bundleState = BundleState::Downloading;
    bool _unitTestForIllustView = false;    // pictures only, nothing is downloaded
    FIELDS_ON(FilePatchPopupUiCtrl, UiCtrl, PatchState, IndividualLabel, TotalLabel, _titleLb, _descLb, _heroNameLb,
        _heroSubTitleLb, _heroGradeLb, _heroJobAndBattleTypeLb, _heroDescLb, _versionInfo, IndividualGauge, TotalGauge,
        _guideIllustImageTx, _defaultDescRootGo, _heroDescRootGo, _autoPageTimeout)
    METHODS(FilePatchPopupUiCtrl, OnClick_Next, OnClick_Prev)
};
