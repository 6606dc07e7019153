#include "Logic/Option/GameOption.h"

#include "Framework/Format.h"
#include "Framework/FrontInfo.h"
#include "Framework/PlayerFileManager.h"
#include "Framework/QvDebug.h"

#include <algorithm>

using Options = std::vector<std::shared_ptr<GameOption>>;

static Options& LoadedOptions()
{
    static Options options = [] {
        FrontInfo::onAccountChanged.Add<GameOption::InvalidateAll>();
        return Options();
    }();
    return options;
}

bool GameOption::HasAccount_() { return !FrontInfo::accountName().empty(); }
void GameOption::Register_(std::shared_ptr<GameOption> option) { LoadedOptions().push_back(std::move(option)); }
bool GameOption::IsRegistered_(const GameOption* option)
{
    return std::ranges::any_of(LoadedOptions(), [&](const auto& loaded) { return loaded.get() == option; });
}

static std::string_view KeyFor(bool isEncrypted)
{
    return isEncrypted ? std::string_view(FrontInfo::playerFileEncKey()) : std::string_view();
}

// A file that is missing, broken or another account's leaves the defaults.
void GameOption::Load_()
{
    QvDebug::Log(Format(" Load GameOption: {0} ", GetName()), LogColorTag::yellow);
    const std::string defaults = ToText();
    try {
        const auto json = PlayerFileManager::LoadText(std::string(GetName()), KeyFor(IsEncrypted()));
        if (json && !json->empty())
            ReadText(*json);
    } catch (const std::exception& failure) {
        QvDebug::Error(failure.what());
    }
    if (accountHash != FrontInfo::accountHash()) {
        ReadText(defaults);
        accountHash = FrontInfo::accountHash();
    }
    if (version != CURRENT_VERSION) {
        OnUpdateVersion();
        version = CURRENT_VERSION;
    }
}

bool GameOption::Save()
{
    if (!HasAccount_() || accountHash != FrontInfo::accountHash())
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
    std::ranges::for_each(LoadedOptions(), &GameOption::Save, [](auto& option) -> GameOption& { return *option; });
}

void GameOption::InvalidateAll()
{
    QvDebug::Log(" GameOption::InvalidateAll ", LogColorTag::red);
    LoadedOptions().clear();
}
