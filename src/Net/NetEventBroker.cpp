/*
 * Keeps a list of listeners for each protocol id in one shared map and calls them in order when
 * something arrives. An empty id is logged and ignored throughout. NetManager passes in pushes as
 * well as replies whose request has succeeded.
 */
#include "Net/NetEventBroker.h"

#include "Engine/Base/TextMap.h"
#include "Framework/Log/QvDebug.h"

namespace {
    TextMap<std::vector<IResponseProcess>> dic;

    bool HasId(std::string_view protocolId)
    {
        if (protocolId.empty())
            QvDebug::Log(LogCat::Net, "protocolId is empty");
        return !protocolId.empty();
    }
}

void NetEventBroker::Add(std::string_view protocolId, const IResponseProcess& processor)
{
    if (HasId(protocolId))
        dic[protocolId].push_back(processor);
}

void NetEventBroker::Remove(std::string_view protocolId, const IResponseProcess& processor)
{
    if (!HasId(protocolId))
        return;
    auto* processors = dic.Find(protocolId);
    if (!processors)
        return QvDebug::Log(LogCat::Net, "Not registered protocol : " + std::string(protocolId));
    // Takes out one equal entry, so a listener that was added twice is still called once. An
    // emptied list stays in the map.
    const auto found = std::find(processors->begin(), processors->end(), processor);
    if (found != processors->end())
        processors->erase(found);
}

const std::vector<IResponseProcess>* NetEventBroker::GetProcessorList(std::string_view protocolId)
{
    return HasId(protocolId) ? dic.Find(protocolId) : nullptr;
}
bool NetEventBroker::IsContain(std::string_view protocolId) { return GetProcessorList(protocolId); }

void NetEventBroker::Distribute(std::string_view protocolId, const NetResponseData& recvData)
{
    if (!HasId(protocolId))
        return;
    // The map may grow meanwhile, so nothing of it is held across a call.
    for (size_t i = 0; const auto* processors = dic.Find(protocolId); i++) {
        if (i >= processors->size())
            return;
        // A copy, since the listener may remove itself while it runs, which would destroy the
        // element.
        const IResponseProcess processor = (*processors)[i];
        processor(recvData);
    }
}
