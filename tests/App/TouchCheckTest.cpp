/*
 * Lays out a small screen with one free button, one covered button and one button whose child
 * takes its touches, then compares the whole report of FindDeadTouches with the expected text.
 */
#include "App/TouchCheck.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "tests/Engine/Ui/Screen.h"

class TouchCheckTest : public ScreenTest {};

TEST_F(TouchCheckTest, NamesWhatCoversAButtonAndAreasThatKeepTouches)
{
    Object& screen = Make({}, 800, 600).GetObject();
    const auto addArea = [&](const char* name, Object& parent, float x) -> Object& {
        Object& area = MakeTouchable({x, 0}, 60, 60, &parent).GetObject();
        area.name = name;
        return area;
    };
    addArea("Free", screen, -300).Add<UISmartButton>();
    addArea("Covered", screen, 0).Add<UISmartButton>();
    // Lies 20 beside Covered at a width of 60, so they overlap by 40. Free is 300 away and must
    // not be reported.
    addArea("Lid", screen, 20);
    Object& map = *world::Create("Map", &screen);
    map.Add<UISmartButton>();
    addArea("Ground", map, 300);
    Frame();

    std::string mistakes;
    for (const std::string& mistake : FindDeadTouches(screen))
        mistakes += mistake + "\n";
    EXPECT_EQ(mistakes,
        "Panel/Widget/Lid lies above Panel/Widget/Covered\n"
        "Panel/Widget/Map/Ground keeps touches from Panel/Widget/Map\n");
}
