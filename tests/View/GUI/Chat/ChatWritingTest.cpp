#include "View/GUI/Chat/ChatWriting.h"

#include "Net/NetProtocolJson.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

namespace {
    struct RefusedLine : NetProtocolGeneric<DefaultParam, DefaultResult> {
        explicit RefusedLine(std::function<void()> meanwhile) : NetProtocolGeneric("/refused"), meanwhile(std::move(meanwhile)) {}
        void DoRequestOffline() override
        {
            meanwhile();
            Refuse(ErrorCode::PlayerNotFound);
        }
        std::function<void()> meanwhile;
    };
    using ChatWritingTest = OfflineScreensTest;

    // "There is no such player": he corrects the name and need not write everything again.
    TEST_F(ChatWritingTest, ARefusedLineComesBackUnlessThereIsANewOne)
    {
        UIInput& input = MakeTouchable({}, 300, 40).GetObject().Add<UIInput>();
        const auto send = [&](const std::function<void()>& meanwhile) {
            input.SetValue("@Kya see you at nine");
            SendChatLine(input, RefusedLine(meanwhile), "@Kya ", [](const NetError&) { return NetErrorResult::Discard; });
            return input.GetValue();
        };
        EXPECT_EQ("@Kya see you at nine", send([&] { EXPECT_EQ("@Kya ", input.GetValue()); }));
        EXPECT_EQ("@Kay see", send([&] { input.SetValue("@Kay see"); }));
    }
}
