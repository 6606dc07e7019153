/*
 * Runs the bundle download and shows its progress while pictures turn. OnInit picks the pictures,
 * clears the gauges and starts the downloader with OnDownLoadComplete as its callback; OnUpdate
 * then polls the downloader for texts, gauges and the page timer. The result, good or bad, closes
 * the popup and goes to the opener inside FilePatchPopupUiResult.
 */
#include "View/GUI/Title/FilePatchPopupUiCtrl.h"

#include "Bundle/AssetBundleConfig.h"
#include "Bundle/AssetBundleDownloader.h"
#include "DB/I18N.h"
#include "DB/LoadingScreenDB.h"
#include "DB/LocalizeDB.h"
#include "Engine/Window/Window.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Session/QvVersion.h"
#include "Logic/Option/DeviceConfig.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

COMPONENT(FilePatchPopupUiCtrl)

void FilePatchPopupUiCtrl::OnInit()
{
    InitRandomImage();
    ClearGauges();
    PatchState->SetText("");
    _currBundleNo = -1;
    _bundleState = BundleState::Downloading;
    _versionInfo->SetText("v" + QvVersion::Current().ToString() + " " + FrontInfo::wantBundleId);
    // The picture test leaves before the downloader is made, so _downloadModule stays null and
    // OnUpdateDownload is not reached.
    if (_unitTestForIllustView)
        return;
    // The phone must not sleep during a long download; OnClose gives back the player's own
    // setting.
    window::KeepScreenOn(true);
    // Both texts are translated before StartDownload, so they are in place by the time a download
    // can fail.
    AssetBundleConfig::ErrorMsg_NoPatchFileExists = Tr("패치파일_존재안함");
    AssetBundleConfig::ErrorMsg_HashMismatch = Tr("패치파일_해쉬값불일치");
    _downloadModule = &GetObject().GetOrAdd<AssetBundleDownloader>();
    _downloadModule->StartDownload(IfOpen([this](const ABDResultInfo& info) { OnDownLoadComplete(info); }));
}

void FilePatchPopupUiCtrl::OnClose() { window::KeepScreenOn(DeviceConfig::instance().keepScreenOn); }

void FilePatchPopupUiCtrl::OnDownLoadComplete(const ABDResultInfo& info)
{
    // A failure skips the states and only closes, with its reason left in info for the opener.
    if (info.type == ABDResultType::Success) {
        SetBundleState(BundleState::Finished);
        QvDebug::Log("AssetBundleDownLoadModule 다운로딩 완료");
        SetBundleState(BundleState::Ready);    // the next scenes load them when they need them
        QvDebug::Log("AssetBundleLoadModule 로딩 완료");
    }
    Close(FilePatchPopupUiResult{{ButtonId::Ok}, info});
}

void FilePatchPopupUiCtrl::OnUpdate()
{
    UpdateShowRandomImage();
    if (_downloadModule && _bundleState == BundleState::Downloading)
        OnUpdateDownload();
}

void FilePatchPopupUiCtrl::SetBundleState(BundleState state)
{
    _bundleState = state;
    PatchState->SetText(Tr(state == BundleState::Ready ? "로딩_완료" : "파일_로딩_중_..._"));
}

// ---- Pictures ----

// Before the first download only heroes and tips that came with the client can be shown; later the heroes.
void FilePatchPopupUiCtrl::InitRandomImage()
{
    constexpr int heroScreen = 1;
    const bool isFirstInstall = AssetBundleConfig::BUNDLE_VERSION() == "0";
    _screenDefs.clear();
    // On a first install both heroes and tips may pass, but a picture that can't be found is
    // dropped in either case.
    for (const LoadingScreenDef* def : LoadingScreenDB::Get().GetAllDefs())
        if ((isFirstInstall || def->uiType == heroScreen) && textures::Exists(ResourcesPath::LoadingImagePath + def->image))
            _screenDefs.push_back(def);
    // Negating uiType puts higher types first, and the id orders equals upward: as (uiType, id),
    // the defs (1, 7), (0, 3), (1, 2) come out as (1, 2), (1, 7), (0, 3).
    std::ranges::sort(_screenDefs, {}, [](const LoadingScreenDef* def) { return std::pair(-def->uiType, def->id); });
    currentImgIdx = -1;
    Turn(1);
}

// Moves through _screenDefs in a ring and restarts the page timer, so a picture chosen by hand
// also stays its full time. With no pictures it shows nothing and currentImgIdx stays -1.
void FilePatchPopupUiCtrl::Turn(int steps)
{
    _autoPageTimer = 0;
    const int count = int(_screenDefs.size());
    if (count == 0)
        return;
    // Adding count keeps the sum from falling below zero before the modulo: with 4 pictures, a
    // step back from 0 gives (0 - 1 + 4) % 4 = 3. From -1 a step forward gives 0, while a step
    // back first lifts -1 to 0 and so also lands on 3.
    currentImgIdx = (std::max(currentImgIdx, steps > 0 ? -1 : 0) + steps + count) % count;
    ShowImage(*_screenDefs[size_t(currentImgIdx)]);
}

void FilePatchPopupUiCtrl::ShowImage(const LoadingScreenDef& def)
{
    const bool isHero = def.uiType == 1;
    _heroDescRootGo->SetActive(isHero);
    _defaultDescRootGo->SetActive(!isHero);
    if (isHero) {
        const std::pair<Ref<UILabel>, std::string_view> texts[] = {{_heroNameLb, "로딩화면_제목_{0}"},
            {_heroGradeLb, "로딩화면_설명1_{0}"}, {_heroJobAndBattleTypeLb, "로딩화면_설명2_{0}"},
            {_heroSubTitleLb, "로딩화면_설명3_{0}"}, {_heroDescLb, "로딩화면_설명4_{0}"}};
        for (const auto& [label, key] : texts)
            label->SetText(I18N::TranslateNumbered<GuideLocalDB>(key, def.id));
    } else {
        _titleLb->SetText("");
        _descLb->SetText(def.Desc());
    }
    const std::string image = ResourcesPath::LoadingImagePath + def.image;
    const bool isUpperHalf = def.partitionType == 0;
    QvDebug::Log("LoadingUi - " + image + (isUpperHalf ? "상단" : "하단"));
    TextureLoader::Load(*_guideIllustImageTx, image);
    // One image holds two pictures, one above the other. partitionType 0 shows v from 0.5 to 1,
    // any other value v from 0 to 0.5.
    _guideIllustImageTx->SetUvRect({0, isUpperHalf ? 0.5f : 0, 1, 0.5f});
}

void FilePatchPopupUiCtrl::UpdateShowRandomImage()
{
    // Pictures turn by themselves only while bundle files come in; during the other states the
    // timer stands still. The test needs no downloader for it.
    if (!_unitTestForIllustView && (!_downloadModule || _downloadModule->GetState() != ABDState::DownloadBundleFiles))
        return;
    _autoPageTimer += clocks.unscaledDelta;
    if (_autoPageTimer >= _autoPageTimeout)
        Turn(1);
}

// ---- The download ----

void FilePatchPopupUiCtrl::ClearGauges()
{
    for (const Ref<UIProgressBar>& gauge : {IndividualGauge, TotalGauge})
        gauge->SetValue(0);
    for (const Ref<UILabel>& label : {IndividualLabel, TotalLabel})
        label->SetText("");
}

void FilePatchPopupUiCtrl::OnUpdateDownload()
{
    const ABDState state = _downloadModule->GetState();
    const int total = _downloadModule->GetTotalDownloadCnt();
    // An empty list counts as done, which also avoids dividing by zero.
    const float ratio = total == 0 ? 1 : float(_downloadModule->GetSavedCount()) / float(total);
    const auto best = _downloadModule->GetBestProgress();
    if (state == ABDState::DownloadMasterFile || state == ABDState::CalcDownloadList) {
        PatchState->SetText(Tr("다운로드_목록_구성중_..."));
        return state == ABDState::CalcDownloadList ? ClearGauges() : void();
    }
    if (state != ABDState::DownloadBundleFiles)
        return PatchState->SetText("");
    // Unpacking is named only once the file's progress has reached 1; until then the text speaks
    // of downloading.
    PatchState->SetText(Tr(best.isDecompressing && best.progress == 1 ? "압축_해제중" : "파일_다운로드_중_..."));
    // exchange stores the new number and yields the old one, so isNext holds only for the update
    // in which the file changes. That update shows the gauge full, and the next one shows the new
    // file's own progress.
    const bool isNext = std::exchange(_currBundleNo, best.nthFile) != best.nthFile;
    IndividualGauge->SetValue(isNext ? 1 : best.progress);
    std::string counter = I18N::CurrentLang() == LangType::KOR ? Format("{0} / {1}", best.nthFile, total) : "";
    if (!QvApplication::IsLiveMode())
        counter += Format(" (DelayTime:{0:F1})", best.delayTime);
    IndividualLabel->SetText(counter);
    TotalGauge->SetValue(ratio);
    // The cast cuts off the fraction, so 2 of 3 files reads 66%, not 67%.
    TotalLabel->SetText(Format("{0}%", int(ratio * 100)));
}
