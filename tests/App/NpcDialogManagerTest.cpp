/*
 * Lets the real NpcDialogManager play its dialogs into a UI that only writes them down. SayingUi
 * appends each line to the story and keeps the two callbacks it was given, so nothing moves on
 * until the test calls onNext or onSkip. The order of words in the story then shows which dialogs
 * spoke, which were replaced and which end callbacks ran.
 */
#include "View/SceneManagers/NpcDialogManager.h"
#include "DB/CommonDialogDB.h"
#include "View/GUI/Base/UiCtrl.h"
#include "tests/App/AppTest.h"

namespace {
    // Says each line into the story. The test presses its buttons.
    class SayingUi : public UiCtrl, public INpcDialogUi {
    public:
        void DoSay(CommonDialogType, const CommonDialogDef& line, const NpcDialogOptions&, Callback next, Callback skip) override
        {
            // A line from the table is told by its id, a free one as speaker and text, such as
            // "Aria:old ".
            Say(std::to_string(line.id), next, skip);
        }
        void DoSay(int, const std::string& speaker, const std::string&, const std::string& msg, const NpcDialogOptions&,
            Callback next, Callback skip) override
        {
            Say(speaker + ":" + msg, next, skip);
        }
        Callback onNext, onSkip;
        FIELDS_ON(SayingUi, UiCtrl)

    private:
        void Say(const std::string& text, Callback next, Callback skip)
        {
            story += text + " ";
            onNext = std::move(next);
            onSkip = std::move(skip);
        }
    };
}

TEST_F(AppTest, CharactersSayOneLineAfterTheOther)
{
    StartWith("Bare");
    NpcDialogManager& dialogs = *NpcDialogManager::Instance;
    SayingUi& ui = world::Create("SayingUi")->Add<SayingUi>();
    ui.Init();
    *static_cast<Ref<UiCtrl>*>(ClassOf<NpcDialogManager>().Find("_dialogUi")->In(&dialogs)) = ui;
    const int first = ChapterDialogDB::Get().GetAllDefs().at(0)->id, second = ChapterDialogDB::Get().GetAllDefs().at(1)->id;

    // A dialog without lines ends at once, hence "nothing " comes first. The one after it is
    // replaced while it still speaks, and its end callback must stay silent.
    dialogs.StartDialog(CommonDialogType::ChapterDialog, {}, {.onDialogEnd = [] { story += "nothing "; }});
    dialogs.StartDialog("Aria", "old", 0, {.onDialogEnd = [] { story += "wrong "; }});
    dialogs.StartDialog(CommonDialogType::ChapterDialog, {first, second}, {.onDialogEnd = [&] {
        // The manager must already count as idle when it calls this, or a dialog begun from here
        // would be lost with the old one.
        EXPECT_FALSE(dialogs.IsDialogPlaying());
        dialogs.StartDialog("Bran", "next", 1, {.onDialogEnd = [] { story += "end "; }, .onSkipBt = [] { story += "skip "; }});
    }});
    EXPECT_TRUE(dialogs.IsDialogPlaying());
    ui.onNext();
    ui.onNext();
    EXPECT_EQ("nothing Aria:old " + std::to_string(first) + " " + std::to_string(second) + " Bran:next ", TakeStory());
    EXPECT_TRUE(ui.IsShown());
    ui.onSkip();
    ui.onNext();
    EXPECT_EQ("skip end ", TakeStory());
    EXPECT_FALSE(ui.IsShown());

    // This dialog is still open when the title takes over, and must not outlive the change.
    dialogs.StartDialog("Aria", "We shall meet ag…", 0);
    MainFrame::Get().MoveToTitleScene(SceneNames::LiveTitle);
    Frames(20);
    EXPECT_FALSE(dialogs.IsDialogPlaying());
}
