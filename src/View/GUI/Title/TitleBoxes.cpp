/*
 * Forwards the title's message boxes to INetScreens, moving texts and callback into the request.
 * TellAndQuit builds on Show with an answer that quits whatever its value.
 */
#include "View/GUI/Title/TitleBoxes.h"

#include "Ports/IMainFrame.h"

void titleboxes::Show(std::string title, std::string text, MsgBoxType type, Answer answer, std::vector<std::string> labels)
{
    INetScreens::Get().ShowSystemMsgBox({.title = std::move(title),
        .text = std::move(text),
        .type = type,
        .onClosed = std::move(answer),
        .labels = std::move(labels)});
}

void titleboxes::TellAndQuit(std::string title, std::string text)
{
    Show(std::move(title), std::move(text), MsgBoxType::Ok, [](bool) { IMainFrame::Get().QuitApplication(); });
}
