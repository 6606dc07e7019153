/*
 * Looks beacons up by name, through the flow of a manager or without one. With a manager, a round
 * number leads to a room code and layer, these to a beacon set, and the set to the beacon. Without
 * one, the lookup uses a map shared by the whole process, which leaves out beacons that belong to
 * a set.
 */
#include "Logic/Battle/Actor/Beacon.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class BeaconTest : public SceneTest {
    protected:
        static Beacon& AddBeacon(BeaconSet& set, const char* name)
        {
            Beacon& beacon = world::Create(name)->Add<Beacon>();
            set._beacons.emplace_back(&beacon);
            return beacon;
        }
    };

    // -1 stands for no room, and then the whole text is the name. A single digit before the dot is
    // read as a room; two digits, as in Room12.X, are not. The empty and one-letter names check
    // that the parser copes with text shorter than the prefix.
    TEST_F(BeaconTest, FullNamesMaySayTheRoom)
    {
        const struct {
            const char* fullName;
            int room;
            const char* name;
        } cases[] = {{"Room7.MainStand2", 7, "MainStand2"}, {"7.MainStand2", 7, "MainStand2"}, {"MainStand2", -1, "MainStand2"},
            {"Room12.X", -1, "Room12.X"}, {"", -1, ""}, {"R", -1, "R"}};
        for (const auto& [fullName, room, expected] : cases) {
            std::string name;
            EXPECT_EQ(BeaconUtil::ParseBeaconFullName(fullName, name), room);
            EXPECT_EQ(name, expected);
        }
    }

    TEST_F(BeaconTest, ARoundHasTheBeaconsOfItsRoomAndLayer)
    {
        BeaconManager& manager = world::Create("Beacons")->Add<BeaconManager>();
        BeaconSet &first = world::Create("A0")->Add<BeaconSet>(), &second = world::Create("A1")->Add<BeaconSet>();
        // Both sets share the room code and have a beacon of the same name, so the layer alone
        // decides which is right.
        first._roomCode = second._roomCode = RoomCode::A;
        second._roomLayer = RoomLayer::Layer1;
        manager._beaconSets = {&first, &second};
        manager._roomFlows = {{"Demo", false, {{RoomCode::A, RoomLayer::Layer1}, {RoomCode::B, RoomLayer::Layer0}}}};
        AddBeacon(first, "Center");
        const Beacon& center = AddBeacon(second, "Center");

        EXPECT_THROW(Beacon::FindBeacon(0, "Center"), std::exception) << "no flow yet";
        EXPECT_FALSE(manager.ActivateRoomFlow("Other"));
        ASSERT_TRUE(manager.ActivateRoomFlow("Demo"));
        EXPECT_EQ(Beacon::FindBeacon(0, "Center"), &center);
        // Round 1 is in the flow but its room B has no set; -1 and 2 lie outside the flow. With a
        // flow active these answer null and do not throw.
        for (const int room : {-1, 1, 2})
            EXPECT_EQ(Beacon::FindBeacon(room, "Center"), nullptr);
    }

    TEST_F(BeaconTest, WithoutAManagerOnlyLooseBeaconsAreFound)
    {
        // The map outlives a test, so it is emptied before and after.
        Beacon::ClearBeaconMap();
        const auto make = [](const char* label) -> Beacon& {
            const Ref<Object> object = world::Create("Beacon");
            object->SetActive(false);    // created once its label stands
            Beacon& beacon = object->Add<Beacon>();
            beacon._label = label;
            object->SetActive(true);
            return beacon;
        };
        Beacon &loose = make("Gate"), &ofSet = make("Gate");
        const Ref<Object> room = world::Create("Room");
        // Inactive until its list is filled, so that the set comes up already owning its beacon.
        room->SetActive(false);
        room->Add<BeaconSet>()._beacons.emplace_back(&ofSet);
        room->SetActive(true);
        EXPECT_EQ(Beacon::FindAllBeacons(0, "Gate"), std::vector<Beacon*>{&loose});
        Beacon::ClearBeaconMap();
    }
}
