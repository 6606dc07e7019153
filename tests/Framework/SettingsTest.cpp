/*
 * Checks what the settings answer when asked for something they do not have: mostly a usable
 * default, sometimes null or an exception. The tests read the shared instances behind Get(), so
 * the expected colours and view names must agree with the settings' content.
 */
#include "Framework/Compat/QvUtilData.h"
#include "Framework/Settings/BattleLogicSettings.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Framework/Settings/ClientSettings.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Framework/Settings/ListSettings.h"
#include "Framework/Settings/LogSettings.h"
#include "Framework/Settings/ResolutionSettings.h"
#include "Framework/Settings/RoomCameraSettings.h"
#include "Framework/Settings/ViewSettings.h"

#include <gtest/gtest.h>

namespace {
    TEST(Settings, AMissingFileIsNone) { EXPECT_FALSE(QvUtil::LoadSettingsByName<ListSettings>("NoSuchSettings")); }

    TEST(Settings, UnknownIndexesTakeTheFirstEntry)
    {
        const BattleVisualSettings& battle = BattleVisualSettings::Get();
        // Addresses are compared because the result has to be the first entry itself, not an equal
        // copy.
        EXPECT_EQ(&battle.GetSkillFocusCamAttrib(99), &battle.skillFocusCamAttribs[0]);
        const ViewSettings& view = ViewSettings::Get();
        EXPECT_EQ(&view.GetModelCamAttrib(-1), &view.modelCamAttribs[0]);
        // Unlike the attributes above, an unknown position is the zero vector, not the first
        // entry's. Names fall back to empty text and colours to white.
        EXPECT_EQ(view.GetModelCamPos(-1), Vec3{});
        EXPECT_EQ(view.GetBadgeSpriteName(12345), "");
        EXPECT_EQ(view.systemColors.FindColor("NoSuchColour"), (Color{1, 1, 1, 1}));
        EXPECT_EQ(ListSettings().uiAttrib.listRowColorA, noColor);
    }

    TEST(Settings, ColoursOfGradesBeyondTheEndsAreTheNearest)
    {
        // The frame update needs nothing of a sprite but SetColor, so this small type is enough to
        // catch the colour.
        struct Sprite {
            Color color;
            void SetColor(Color value) { color = value; }
        } sprite;
        const ViewSettings::Inven& inven = ViewSettings::Get().inven;
        // Grades are clamped to the list: 99 takes the last colour, -1 the first.
        inven.updateRewardGoldFrame(99, &sprite);
        EXPECT_EQ(sprite.color, inven.rewardFourStepGradeColors.back());
        inven.updateRewardGoldFrame(-1, &sprite);
        EXPECT_EQ(sprite.color, inven.rewardFourStepGradeColors.front());
        // A missing sprite is accepted. The cast is needed because a bare nullptr would not tell
        // the sprite's type.
        inven.updateRewardGoldFrame(0, static_cast<Sprite*>(nullptr));
    }

    TEST(Settings, RoomViewsFallBackToTheNormalLayout)
    {
        const RoomCameraSettings& rooms = RoomCameraSettings::Get();
        // DemoBattle has no Tactic view of its own and shares the one of Normal, whereas its
        // Normal view is its own.
        EXPECT_EQ(rooms.GetView("DemoBattle", "Tactic"), rooms.GetView("Normal", "Tactic"));
        EXPECT_NE(rooms.GetView("DemoBattle", "Normal"), rooms.GetView("Normal", "Normal"));
        EXPECT_EQ(rooms.GetView("DemoBattle", "NoSuchView")->name, "dummy");
        // An unknown view still gives an entry, but an unknown room gives null, so callers have to
        // check. Asking for such a room's camera throws.
        EXPECT_EQ(rooms.GetView("NoSuchRoom", "Normal"), nullptr);
        EXPECT_THROW(rooms.GetCameraConfig("NoSuchRoom"), std::runtime_error);
    }

    TEST(Settings, TeamColoursAreMarksForLabels)
    {
        EXPECT_EQ(GuildwarSettings::Get().GetTeamFlagColorHexTag(1), "[E2544F]");
        // Team -1 gets a complete colour tag too.
        EXPECT_EQ(GuildwarSettings::Get().GetTeamFlagColorHexTag(-1), "[F4F0E4]");
    }
}
