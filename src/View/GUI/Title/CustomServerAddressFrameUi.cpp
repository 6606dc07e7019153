#include "View/GUI/Title/CustomServerAddressFrameUi.h"

#include "DB/I18N.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Settings/ClientSettings.h"
#include "Framework/Text/QvUtilText.h"

#include <algorithm>

COMPONENT(CustomServerAddressFrameUi)

static void SetAddress(const std::string& address) { FrontInfo::gameServerAddress = FrontInfo::loginSeverAddress = address; }

static std::string Caption(std::string_view alias, std::string_view url) { return Format("[{0}] {1}", alias, url); }

std::vector<CustomServerAddressFrameUi::Entry> CustomServerAddressFrameUi::GetEntries() const
{
    std::vector<Entry> entries;
    if (!_formalAddress.empty())
        entries.push_back({Tr("기본주소"), _formalAddress});
    for (const ServerUrlEntry& server : ClientSettings::Get()._developerGameServerUrls)
        entries.push_back({QvUtil::Trim(server.name), QvUtil::Trim(server.url)});
    return entries;
}

void CustomServerAddressFrameUi::Setup(std::string formalAddress)
{
    SetActive(true);
    if (!formalAddress.empty())
        _formalAddress = std::move(formalAddress);
    _serverPopupListFilled = false;
    if (FrontInfo::gameServerAddress.empty()) {
        const auto& servers = ClientSettings::Get()._developerGameServerUrls;
        SetAddress(!_formalAddress.empty() ? _formalAddress : servers.empty() ? "" : servers.front().url);
    }
    _serverAddressInput->SetValue(FrontInfo::gameServerAddress);
}

void CustomServerAddressFrameUi::OnClickSelectServer()
{
    _serverPopupList->items.clear();
    for (const Entry& entry : GetEntries())
        _serverPopupList->items.push_back(Caption(entry.alias, entry.url));
    _serverPopupListFilled = true;
    _serverPopupList->OnClick();
}

void CustomServerAddressFrameUi::OnSelectServerPopupList()
{
    if (!_serverPopupListFilled)
        return;
    const std::vector<Entry> entries = GetEntries();
    const auto chosen = std::ranges::find_if(
        entries, [&](const Entry& entry) { return Caption(entry.alias, entry.url) == _serverPopupList->GetValue(); });
    if (chosen == entries.end())
        return;
    _serverAddressInput->SetValue(chosen->url);
    Apply(chosen->alias);
}

void CustomServerAddressFrameUi::OnSummitServerAddress()
{
    const std::string address = QvUtil::Trim(_serverAddressInput->GetValue());
    const auto& servers = ClientSettings::Get()._developerGameServerUrls;
    const auto known =
        std::ranges::find_if(servers, [&](const ServerUrlEntry& server) { return QvUtil::Trim(server.url) == address; });
    Apply(known != servers.end() ? known->name : address == _formalAddress ? Tr("기본주소") : Tr("직접입력"));
}

void CustomServerAddressFrameUi::Apply(std::string_view alias)
{
    SetAddress(QvUtil::Trim(_serverAddressInput->GetValue()));
    _serverAliasName->SetText(Format("[{0}]", alias));
}
