#pragma once
#include "Engine/Ui/UIInput.h"
#include "Net/NetProtocolGeneric.h"

#include <string>

// The line that the player has written. Empty when he may not send it; he is told why.
std::string TakeChatLine(UIInput& input);

// Sends the line of an input, which keeps only `rest`. A line that is refused comes back, unless the player has begun another one.
template<class Command>
void SendChatLine(UIInput& input, Command command, const std::string& rest = {}, IResponseErrorProcess onError = {})
{
    const auto giveBack = [input = Ref<UIInput>(&input), rest, line = input.GetValue()] {
        if (input && input->GetValue() == rest)
            input->SetValue(line);
    };
    input.SetValue(rest);
    const bool isSent = NetSend(std::move(command), {}, [giveBack, onError = std::move(onError)](const NetError& error) {
        if (!IsSentAgain(error))
            giveBack();
        return onError ? onError(error) : NetErrorResult::None;
    });
    if (!isSent)    // the same line is still on its way
        giveBack();
}
