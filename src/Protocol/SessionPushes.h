#pragma once

struct NetResponseData;

// Takes in what the server tells of the player's guild and of the guild war.
class SessionPushes {
public:
    SessionPushes();
    SessionPushes(const SessionPushes&) = delete;
    ~SessionPushes();

private:
    void OnNoti(const NetResponseData& push);              // something happened in the guild or in the war
    void OnGuildJoin(const NetResponseData& push);         // the player's request was accepted
    void OnGuildTerminate(const NetResponseData& push);    // the player is no member any more
};
