/*
 * Checks how a chat line becomes the marked text of a label. Where players could type marks
 * themselves, Print runs the text through the real TextMarks and compares what is seen. The other
 * tests compare the raw strings, in which the colours are visible.
 */
#include "View/Util/ChatTexts.h"

#include "DB/GearItemDB.h"
#include "Engine/Ui/TextMarks.h"

#include <gtest/gtest.h>

namespace {
    // The letters that a label prints.
    std::string Print(std::string_view text)
    {
        // Read gives the length of a mark at this place, or 0 for an ordinary letter. The step is
        // at least 1 so that the loop moves on. The cast to uint8_t keeps the bytes of UTF-8
        // letters above 127 from counting as control characters.
        std::string printed;
        TextMarks marks;
        for (size_t i = 0; i < text.size();) {
            const size_t length = marks.Read(text, i);
            if (length == 0 && uint8_t(text[i]) >= ' ')
                printed += text[i];
            i += std::max<size_t>(length, 1);
        }
        return printed;
    }

    Chat MakeChat(ChatType type, std::string text)
    {
        return {.type = int(type), .writer = "Ann", .receiver = "Kay", .chat = std::move(text)};
    }

    TEST(ChatTextsTest, WhatPlayersWriteIsNeverAMark)
    {
        for (const ChatType type : {ChatType::Channel, ChatType::Group, ChatType::Event}) {
            // Marks in the name and in the text must be printed as they were typed. The line break
            // and the other control characters do not appear in the printed result.
            Chat chat = MakeChat(type, "[ff0000]red[-] [b]bold[/b]\n\x07key\x0b");
            chat.writer = "[00ff00]GM";
            const auto [user, context] = UiUtil::GetChatColoredString(chat, false);
            EXPECT_EQ(Print(user), "[00ff00]GM");
            EXPECT_EQ(Print(context), "[ff0000]red[-] [b]bold[/b]key");
        }
    }

    TEST(ChatTextsTest, ColoursTellWhoSpeaksToWhom)
    {
        EXPECT_EQ(UiUtil::GetChatColoredString(MakeChat(ChatType::Channel, "hi"), false).user, "[FFFF88]Ann[-]");
        EXPECT_EQ(UiUtil::GetChatColoredString(MakeChat(ChatType::Group, "hi"), false).context, "[00FF00]hi[-]");
        // With true the receiver and the text have separate colours, with false one colour spans
        // the whole line.
        EXPECT_EQ(
            UiUtil::GetChatColoredString(MakeChat(ChatType::Whisper, "hi"), true).context, "[FF88FF](Kay)[-] @[FFFFFF]hi[-]");
        EXPECT_EQ(UiUtil::GetChatColoredString(MakeChat(ChatType::Whisper, "hi"), false).context, "[FF88FF](Kay) @hi[-]");
    }

    TEST(ChatTextsTest, ItemsAreToldWithThePlaceIfItIsKnown)
    {
        const ItemDef& item = *GearItemDB::Get().GetAllDefs().front();
        Chat chat = MakeChat(ChatType::Ticker, "");
        chat.tickerType = TickerType::GetTool;
        chat.tickerTargetId = item.id;
        // The text without a place is the measure: 5 is a known place and changes it, 11001 is not
        // and must give the same text again.
        const std::string without = UiUtil::GetChatColoredString(chat, false).context;
        chat.acq = 5;
        EXPECT_NE(UiUtil::GetChatColoredString(chat, false).context, without);
        chat.acq = 11001;
        EXPECT_EQ(UiUtil::GetChatColoredString(chat, false).context, without);
        chat.tickerTargetId = -1;    // newer than this client
        chat.chat = "a find";
        EXPECT_EQ(UiUtil::GetChatColoredString(chat, false).context, "[FFFFFF]a find[-]");
    }
}
