/*
 * Keeps the loaded options in one list, where a name and the account's hash find them, and reads
 * an option from the player's file when it isn't there. A change of account empties the list
 * without saving, so a reference from Get() must not be kept across it.
 */
#include "Logic/Option/GameOption.h"

#include "Engine/Base/AtStart.h"
#include "Framework/Files/PlayerFileManager.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Text/Format.h"

static std::vector<std::shared_ptr<GameOption>> loaded;
AT_START([] { FrontInfo::onAccountChanged.Add<GameOption::InvalidateAll>(); })

bool GameOption::HasAccount() { return !FrontInfo::accountName().empty(); }

// The mode is part of the account: what was asked for before it was chosen belongs to somebody else.
GameOption& GameOption::OfPresentAccount(std::string_view name, Maker make)
{
    for (const auto& option : loaded)
        if (option->GetName() == name && option->accountHash == FrontInfo::accountHash())
            return *option;
    // The list may move its pointers as it grows, but the options themselves stay where they are,
    // so references handed out before remain good.
    return *loaded.emplace_back(Load(make));
}

static std::string_view KeyFor(bool isEncrypted)
{
    return isEncrypted ? std::string_view(FrontInfo::playerFileEncKey()) : std::string_view();
}

// A file that is missing, broken or another account's gives the defaults.
std::shared_ptr<GameOption> GameOption::Load(Maker make)
{
    std::shared_ptr<GameOption> option = make();
    QvDebug::Log(Format(" Load GameOption: {0} ", option->GetName()), LogColorTag::yellow);
    try {
        const auto json = PlayerFileManager::LoadText(std::string(option->GetName()), KeyFor(option->IsEncrypted()));
        if (json && !json->empty())
            option->ReadText(*json);
    } catch (const std::exception& failure) {
        QvDebug::Error(failure.what());
    }
    // A new option has an empty hash, so a missing or unreadable file normally ends here too. It
    // takes on the present account's hash, without which Save would refuse it.
    if (option->accountHash != FrontInfo::accountHash()) {
        option = make();
        option->accountHash = FrontInfo::accountHash();
    }
    if (option->version != CURRENT_VERSION) {
        // Called before the stamp, so an override can still see which version was read.
        option->OnUpdateVersion();
        option->version = CURRENT_VERSION;
    }
    return option;
}

bool GameOption::Save()
{
    // The shared default stops here even after a login, as long as its hash is empty and the
    // account's isn't.
    if (!HasAccount() || accountHash != FrontInfo::accountHash())
        return false;
    try {
        PlayerFileManager::SaveText(std::string(GetName()), ToText(), KeyFor(IsEncrypted()));
        return true;
    } catch (const std::exception& failure) {
        QvDebug::Error(std::string(R"(Couldn't save the game option:\n\n)") + failure.what());
        return false;
    }
}

void GameOption::SaveAll()
{
    for (const auto& option : loaded)
        option->Save();
}

void GameOption::InvalidateAll()
{
    QvDebug::Log(" GameOption::InvalidateAll ", LogColorTag::red);
    loaded.clear();
}
