#pragma once
#include "Engine/Base/Json.h"

// Takes empty entries out of all lists in which they mean nothing, so that nobody meets one.
void DropHoles(const TypeInfo& type, void* value);

template<class T> T FromReply(std::string_view text)
{
    T value = FromJson<T>(text);
    DropHoles(*TypeOf<T>(), &value);
    return value;
}

// The part of a reply that a command reads.
void ReadResponse(std::string_view text, const TypeInfo& type, void* result);

// A reply or a push as it came from the server.
struct NetResponseData {
    int reqNo = 0;             // the request's number; 0 for a push
    std::string protocolId;    // path of the command, or name of the push
    int result = 0;            // an ErrorCode
    std::string desc;          // text of the error
    std::string data;          // all of it, as JSON

    // Reads the head of a text from the server. One that is not the protocol's is logged and gives none.
    static std::optional<NetResponseData> Parse(std::string text);

    template<class T> T ToObj() const { return FromReply<T>(data); }
};

// The part of a reply that a command reads.
template<class ResultT> struct NetResponse {
    ResultT resp;
    FIELDS(NetResponse, resp)
};
