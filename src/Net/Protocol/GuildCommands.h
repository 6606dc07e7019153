/*
 * Requests the status of the own guild and passes the answer, with the protocol id, to NetLogic
 * for processing.
 */
#pragma once
#include "Logic/NetLogic.h"
#include "Net/Entity/GetGuildStatusResult.h"
#include "Net/NetProtocolGeneric.h"

// Fetches the own guild.
struct NetGuildGetInfo : NetProtocolGeneric<GetStatusParam, GetGuildStatusResult> {
    NetGuildGetInfo() : NetProtocolGeneric(RestUri2::GetGuildStatus) {}
    void HandleResult() override { NetLogic::DoProcessGetGuildStatusResult(protocolId, result); }
};
