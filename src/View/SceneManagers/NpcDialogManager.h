#pragma once
#include "Engine/Scene/Component.h"

#include <functional>

struct CommonDialogDef;
class UiCtrl;

// Whose rows a dialog plays: those of the territory's quests, or of chapters.
ENUM(CommonDialogType, int, None, TerritoryQuest, ChapterDialog)

struct NpcDialogOptions {
    float timeToAutoNext = 0;    // seconds after which a line goes on by itself; 0: never
    bool dontCloseUi = false;    // the screen stays for the next dialog
    bool showDimmer = true, showSkipBt = false;
    std::function<void()> onDialogEnd, onSkipBt;
};

// The screen that shows one line of a dialog.
class INpcDialogUi {
public:
    virtual ~INpcDialogUi() = default;
    using Callback = std::function<void()>;
    virtual void DoSay(CommonDialogType type, const CommonDialogDef& line, const NpcDialogOptions& options, Callback onNext,
        Callback onSkip) = 0;
    virtual void DoSay(int slotIdx, const std::string& speakerName, const std::string& charTexName, const std::string& msg,
        const NpcDialogOptions& options, Callback onNext, Callback onSkip) = 0;
};

// Lets the game's characters talk to the player: rows of a table one after the other, or a single message.
class NpcDialogManager : public Component {
public:
    static inline Ref<NpcDialogManager> Instance;
    static NpcDialogManager& Get() { return *Instance; }

    // Takes the place of a dialog that still plays; its end is not told.
    void StartDialog(CommonDialogType type, std::vector<int> dialogIds, NpcDialogOptions options = {});
    void StartDialog(
        std::string speakerName, std::string msg, int slotIdx, NpcDialogOptions options = {});    // 0: on the left, 1: right
    bool IsDialogPlaying() const { return !_lines.empty(); }
    // Forgets the dialog. The screen goes, hides or stays.
    void ResetContent(bool forceUnloadUi = false, bool forceKeepUi = false);

    void OnCreated() override;

private:
    using Line = std::function<void(INpcDialogUi&)>;

    void Play(std::vector<Line> lines, NpcDialogOptions options);
    void ShowNextDialog();
    INpcDialogUi* GetReadyUi();
    void End();
    void Skip();

    std::vector<Line> _lines;
    size_t _nextLine = 0;
    NpcDialogOptions _options;
    Ref<UiCtrl> _dialogUi;
    FIELDS_ON(NpcDialogManager, Component, _dialogUi)
};
