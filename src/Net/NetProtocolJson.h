/*
 * Defines how a command's parameters become JSON and how its result is read, written and emptied.
 */
#pragma once
#include "Engine/Base/Json.h"
#include "Entity/UnifiedChanged.h"
#include "Net/NetProtocolGeneric.h"
#include "Net/NetResponseData.h"

template<class ParamT, class ResultT> std::string NetProtocolGeneric<ParamT, ResultT>::ParamToJson(bool ascii) const
{
    return ToJson(param, {.ascii = ascii});
}

template<class ParamT, class ResultT> void NetProtocolGeneric<ParamT, ResultT>::ReadReply(std::string_view text)
{
    // Read aside first: if the text is bad, the exception leaves the old result untouched.
    ResultT reply;
    ReadResponse(text, *TypeOf<ResultT>(), &reply);
    result = std::move(reply);
}

template<class ParamT, class ResultT> std::string NetProtocolGeneric<ParamT, ResultT>::WriteReply() const
{
    // Wrapped as a server's reply is, because ReadResponse takes only the part named resp.
    return "{\"resp\":" + ToJson(result) + "}";
}

// The record of changes stands ready for an answer of the client's own.
template<class ParamT, class ResultT> void NetProtocolGeneric<ParamT, ResultT>::ClearResult()
{
    result = {};
    if constexpr (std::is_base_of_v<DefaultResult, ResultT>)
        result.changed = std::make_shared<UnifiedChanged>();
}
