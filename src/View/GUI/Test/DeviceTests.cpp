/*
 * Small screens to try out what depends on the device: bundle downloads, file paths, sounds and
 * local notifications. They share no state with one another; inputs and labels come from the scene
 * through FIELDS_ON, and buttons reach the handlers listed in METHODS. The download screen has the
 * longest path: OnInit fills the inputs, OnClickStart copies them into static settings and starts
 * the downloader, and OnUpdate polls it to draw the progress and to note when the first bundle
 * begins. The last two components are empty.
 */
#include "Bundle/AssetBundleConfig.h"
#include "Bundle/AssetBundleDownloader.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Data/Paths.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UIInput.h"
#include "Engine/Ui/UILabel.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Text/Format.h"
#include "Ports/ILocalPush.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/Sound/SoundManager.h"

#include <algorithm>
#include <filesystem>

// Fetches bundles from a content server of one's own: AssetBundleConfig::m_downloadRootUrl.
class BundleDownloadTestMain : public UiCtrl {
public:
    void OnInit() override;
    void OnUpdate() override;
    void OnClickLzma() { _lzmaBt->Select(!_lzmaBt->IsSelected()); }
    void OnClickStart();

private:
    // Stays 0 until OnUpdate has set _startTime, so the steps before the first bundle file don't
    // count.
    double GetElapsed() const { return _startTime > 0 ? clocks.unscaled - _startTime : 0; }

    Ref<UISmartButton> _lzmaBt;
    Ref<UIInput> _serverInput, _bundleIdInput, _connectionsInput;
    Ref<UILabel> _result, _progress;
    Ref<AssetBundleDownloader> _downloader;
    double _startTime = 0;    // of the first bundle
    FIELDS_ON(BundleDownloadTestMain, UiCtrl, _lzmaBt, _serverInput, _bundleIdInput, _connectionsInput, _result, _progress)
    METHODS(BundleDownloadTestMain, OnClickLzma, OnClickStart)
};
COMPONENT(BundleDownloadTestMain)

void BundleDownloadTestMain::OnInit()
{
    _downloader = GetObject().GetOrAdd<AssetBundleDownloader>();
    _serverInput->SetValue("http://localhost:4001/Bundle/");
    _bundleIdInput->SetValue("lzmaTest");
    // Offers the count now in force, which may come from an earlier run, since it is a static.
    _connectionsInput->SetValue(std::to_string(AssetBundleDownloader::CONCURENT_DOWNLOAD_CNT));
    _lzmaBt->Select(true);
}

void BundleDownloadTestMain::OnClickStart()
{
    // This and the count below are statics: they must be set before StartDownload, and they
    // outlast the screen.
    AssetBundleConfig::m_downloadRootUrl = _serverInput->GetValue();
    // Text that is no number counts as 1, and numbers are held within 1 and 10: "0" gives 1, "25"
    // gives 10.
    AssetBundleDownloader::CONCURENT_DOWNLOAD_CNT =
        int(std::clamp<int64_t>(ParseInt(_connectionsInput->GetValue()).value_or(1), 1, 10));
    // Zero tells OnUpdate to take the time anew. Without it a second run would be timed from the
    // first bundle of the run before.
    _startTime = 0;
    _result->SetText("");
    // The callback holds this and writes to a label, so it must not run once the screen is gone;
    // it is passed through IfOpen for that.
    const auto onEnd = IfOpen([this](const ABDResultInfo& info) {
        // The time is counted from the first bundle file and not from the click. It reads 0.0 if
        // the download ends before OnUpdate has seen that state.
        _result->SetText(info.type == ABDResultType::Success ? Format("Success. ElapsedTime: {0:F1}", GetElapsed())
                                                             : Format("{0} errorString:{1}", info.error, info.errorDesc));
    });
    _downloader->StartDownload(onEnd, _lzmaBt->IsSelected(), _bundleIdInput->GetValue());
}

void BundleDownloadTestMain::OnUpdate()
{
    // The test for 0 lets this happen once in a run; later frames in the same state would
    // otherwise keep moving the start.
    if (_startTime == 0 && _downloader->GetState() == ABDState::DownloadBundleFiles)
        _startTime = clocks.unscaled;
    // Draws one block more than the full tenths, so that even no progress is visible: 0 gives 1
    // block, 0.35 gives 4, and 1 gives 11.
    const auto bar = [](float progress) {
        std::string text;
        for (int i = 0; i < int(progress * 10) + 1; i++)
            text += "■";
        return text;
    };
    const AssetBundleDownloader::BestProgress best = _downloader->GetBestProgress();
    const AssetBundleDownloader::Progress progress = _downloader->GetProgress();
    // The number in brackets is the bundle index of the first transaction, or -1 while there is
    // none. The queue size is turned from bytes into MB: 3145728 reads 3.00.
    std::string text = Format("ElapsedTime:{0:F1}\nPROGRESS: {1} {2}/{3} [{4}]{5}\nDecomp Queue(cnt:{6}, Size:{7:F2}MB)",
        GetElapsed(), _downloader->GetState(), best.nthFile, _downloader->GetTotalDownloadCnt(),
        progress.transactions.empty() ? -1 : progress.transactions.front().first, bar(best.progress), progress.decompJobCnt,
        double(progress.decompJobSize) / (1 << 20));
    // Adds a line with its own bar for each transaction now under way, including the one in
    // brackets above.
    for (const auto& [bundleIdx, share] : progress.transactions)
        text += Format("\n{0} {1}", bundleIdx, bar(share));
    _progress->SetText(text);
}

// Where this device keeps files.
class AndroidForderPathTestScene : public UiCtrl {
public:
    void OnInit() override { _anyText->SetValue(std::string(25, 's')); }
    void OnClickGetPath()
    {
        _persistentPath->SetValue(QvApplication::safeDataPath());
        _contentPath->SetValue(paths::content);
        // This overload takes no error_code, so it throws if there is no usable temporary
        // directory.
        _externalPath->SetValue(std::filesystem::temp_directory_path().string());
    }

private:
    Ref<UIInput> _persistentPath, _contentPath, _externalPath, _anyText;
    FIELDS_ON(AndroidForderPathTestScene, UiCtrl, _persistentPath, _contentPath, _externalPath, _anyText)
    METHODS(AndroidForderPathTestScene, OnClickGetPath)
};
COMPONENT(AndroidForderPathTestScene)

// Sounds, once and for good.
class SoundPlayTest : public UiCtrl {
public:
    void OnInit() override { _soundId->SetValue("UI_Button"); }
    // Goes by a clip name set in the scene, with pitch and delay, whereas the other two play
    // buttons go by sound id.
    void OnClickPlay() { SoundManager::Get().PlaySoundClip(audioclips::Load(_clip), false, 1, _pitch, _delayTime); }
    void OnClickPlayWithID() { SoundManager::Get().PlaySoundId(_soundId->GetValue()); }
    void OnClickPlayLoop()
    {
        // _handle has room for one sound. Without this stop, a second click would overwrite the
        // handle, and OnClickStopLoop could no longer reach the first loop.
        OnClickStopLoop();
        _handle = SoundManager::Get().PlaySoundId("drag_panel_dragging");
    }
    // The exchange hands over the old handle and leaves noSound behind, so a second click does not
    // stop the same handle again.
    void OnClickStopLoop() { SoundManager::Get().StopSound(std::exchange(_handle, SoundManager::noSound)); }
    void OnClickStopAll() { SoundManager::Get().StopAllSounds(true, false, false); }

private:
    Ref<UIInput> _soundId;
    std::string _clip;
    float _pitch = 1, _delayTime = 0;
    int _handle = SoundManager::noSound;
    FIELDS_ON(SoundPlayTest, UiCtrl, _soundId, _clip, _pitch, _delayTime)
    METHODS(SoundPlayTest, OnClickPlay, OnClickPlayWithID, OnClickPlayLoop, OnClickStopLoop, OnClickStopAll)
};
COMPONENT(SoundPlayTest)

// A notification that comes while nobody plays.
class NewModultTestScript : public UiCtrl {
public:
    void PushTest()
    {
        QvDebug::Log("Push Test");
        ILocalPush::Get().RegisterLocalPush("타이틀", "내용 블라블라", pushId, 5);
    }
    void UnPushTest()
    {
        QvDebug::Log("UnPush Test");
        ILocalPush::Get().UnregisterLocalPush(pushId);
    }
    // Old scenes name these. The portal does the login now.
    void GoogleSign() {}
    void FbInit() {}
    void FbLogin() {}
    void googleSignIn() {}

private:
    // Shared by PushTest and UnPushTest, so that the second takes back what the first has
    // registered.
    static constexpr int pushId = 10;
    FIELDS_ON(NewModultTestScript, UiCtrl)
    METHODS(NewModultTestScript, PushTest, UnPushTest, GoogleSign, FbInit, FbLogin, googleSignIn)
};
COMPONENT(NewModultTestScript)

// Old scenes carry these, too. Nothing is left for them to do.
class LevelLoadingTest : public Component {
    FIELDS_ON(LevelLoadingTest, Component)
};
COMPONENT(LevelLoadingTest)
class DialogTestScript : public Component {
    FIELDS_ON(DialogTestScript, Component)
};
COMPONENT(DialogTestScript)
