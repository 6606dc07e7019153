#pragma once
#include "Engine/Base/Delegate.h"

#include <string_view>
#include <vector>

struct NetResponseData;
using IResponseProcess = Delegate<const NetResponseData&>;

// Tells listeners of what the server sends: pushes by their name ("chat", "noti"), successful replies by their path.
//   NetEventBroker::Add("chat", IResponseProcess::Bind<&ChatUi::OnChat>(this));
namespace NetEventBroker {
    void Add(std::string_view protocolId, const IResponseProcess& processor);
    void Remove(std::string_view protocolId, const IResponseProcess& processor);
    bool IsContain(std::string_view protocolId);
    const std::vector<IResponseProcess>* GetProcessorList(std::string_view protocolId);    // none when nobody ever listened

    // In order of adding. Listeners may come and go meanwhile; one that is added is called at once.
    void Distribute(std::string_view protocolId, const NetResponseData& recvData);
}
