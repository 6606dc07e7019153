#include "Engine/Scene/World.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/UiPrefabPath.h"
#include "tests/Engine/Ui/Screen.h"

static std::string story;

struct StoryParam : UiParam { std::string name; };
struct StoryResult : UiResult { int count = 0; };

class TestMainUi1 : public UiCtrlT<StoryParam, StoryResult> {
public:
    void OnInit() override { story += "init:" + (_uiParam ? _uiParam->name : "") + " "; }
    void OnClose() override { story += "close "; }
    FIELDS_ON(TestMainUi1, UiCtrl)
};
COMPONENT(TestMainUi1)

class GuiManagerTest : public ScreenTest {
protected:
    void SetUp() override
    {
        ScreenTest::SetUp();
        gui = root->Add<GuiManager>();
        story.clear();
    }
    Ref<GuiManager> gui;
};

TEST_F(GuiManagerTest, OpensAndCloses)
{
    const Ref<UiCtrl> ui = gui->LoadMainUi(UiId::TestMainUi1, StoryParam{.name = "a"});
    EXPECT_EQ(story, "init:a ");
    int count = 0;
    ui->SetResultCb([&](const StoryResult& result) { count = result.count; });
    ui->Close(StoryResult{{.btId = "Ok"}, 3});
    EXPECT_EQ(count, 3);
    EXPECT_EQ(story, "init:a close ");
}
