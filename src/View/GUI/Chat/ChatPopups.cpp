/*
 * Two popups that ask for a chat channel and for a chat filter. Each shows the present values at
 * first and hands back an Ok result only if the choice differs from them; the caller does the
 * sending.
 */
#include "View/GUI/Chat/ChatPopups.h"

#include "Engine/Base/Numbers.h"
#include "Framework/Text/Format.h"
#include "Logic/Option/DeviceConfig.h"

COMPONENT(ChatChannelPopupUi)
COMPONENT(ChatFilterPopupUi)

// ---- Channel ----

void ChatChannelPopupUi::OnTest()
{
    SetUiParam(ChatChannelPopupUiParam{.beginChannel = 1, .endChannel = 100, .currentChannel = 7});
}

void ChatChannelPopupUi::OnInit()
{
    _channelRange->SetText(Format("{0}-{1}", _uiParam->beginChannel, _uiParam->endChannel));
    _channelInput->SetValue(std::to_string(_uiParam->currentChannel));
}

void ChatChannelPopupUi::OnChangedChannel()
{
    // Input that cannot be read counts as the present channel. With 1-100 and channel 7, both 7
    // and 250 close without a result, while 12 is handed back. The range is checked in 64 bits,
    // before the cast to int.
    const int64_t chosen = ParseInt(_channelInput->GetValue()).value_or(_uiParam->currentChannel);
    if (chosen == _uiParam->currentChannel || chosen < _uiParam->beginChannel || chosen > _uiParam->endChannel)
        return Close();
    Close(ChatChannelPopupUiResult{{ButtonId::Ok}, int(chosen)});
}

// ---- Filter ----

void ChatFilterPopupUi::OnInit()
{
    DeviceConfig& config = DeviceConfig::instance();
    // -1 means that no filter language is set yet; the game's own language takes its place.
    if (config.chatFilterLang == -1)
        config.chatFilterLang = int(config.Lang);
    std::vector<TabDef> languages;
    for (const std::string_view name : LangTypeS::values)
        languages.emplace_back(std::string(name));
    // The tab index doubles as the LangType value, so the tabs must keep the order of
    // LangTypeS::values.
    _languageRadio->Setup(config.chatFilterLang, std::move(languages), {}, false);
    _showAllChatBt->Select(config.isShowAllChat);
}

void ChatFilterPopupUi::OnClickAllViewBt() { _showAllChatBt->Select(!_showAllChatBt->IsSelected()); }

void ChatFilterPopupUi::OnClickOkBt()
{
    const DeviceConfig& config = DeviceConfig::instance();
    const int language = _languageRadio->GetTabIdx();
    const bool isShowAll = _showAllChatBt->IsSelected();
    if (language == config.chatFilterLang && isShowAll == config.isShowAllChat)
        return Close();
    Close(ChatFilterPopupUiResult{{ButtonId::Ok}, isShowAll, LangType(language)});
}
