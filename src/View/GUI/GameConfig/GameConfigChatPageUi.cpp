/*
 * Keeps the chat languages as a bit mask in the device config and shows each bit as a selected
 * button. Clicks change the mask at once, but it is saved only when the page closes, and only if
 * something was clicked.
 */
#include "View/GUI/GameConfig/GameConfigChatPageUi.h"

#include "Logic/Option/DeviceConfig.h"

COMPONENT(GameConfigChatPageUi)

static constexpr LangType languages[] = {LangType::KOR, LangType::ENG, LangType::JPN, LangType::SCN, LangType::TCN};
// `index` is a place in `languages`, but the shift uses the LangType value, so the buttons can be
// reordered without changing what a stored bit means.
static constexpr uint32_t Bit(size_t index) { return 1u << int(languages[index]); }

void GameConfigChatPageUi::OnInit()
{
    _deviceModified = false;
    for (size_t i = 0; i < std::size(languages); i++) {
        _langButtons.at(i)->SetText(LangTypeS::values[int(languages[i])]);
        _langButtons[i]->SetClickHandler([this, i] { OnClickLangBt(i); });
    }
    Refresh();
}

void GameConfigChatPageUi::OnRefresh(int)
{
    for (size_t i = 0; i < std::size(languages); i++)
        _langButtons.at(i)->Select(DeviceConfig::instance().chatLangBits & Bit(i));
    RefreshUiLabels();
}

void GameConfigChatPageUi::OnClickLangBt(size_t index)
{
    DeviceConfig::instance().chatLangBits ^= Bit(index);
    _langButtons.at(index)->Select(DeviceConfig::instance().chatLangBits & Bit(index));
    _deviceModified = true;
}

void GameConfigChatPageUi::SetAll(uint32_t bits)
{
    DeviceConfig::instance().chatLangBits = bits;
    _deviceModified = true;
    Refresh();
}

void GameConfigChatPageUi::OnClose()
{
    if (_deviceModified)
        DeviceConfig::Save();
}
