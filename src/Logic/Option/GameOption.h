#pragma once
#include "Engine/Base/Json.h"

// Small choices that the client keeps for each account: one file for each class, named after it. A class is loaded at the
// first question, shared until the account changes, and written when a screen saves it or the game ends.
//
//   GuildOption::Get().guildTier = tier;
//   GuildOption::Get().Save();
class GameOption {
public:
    static constexpr int CURRENT_VERSION = 1;
    int version = CURRENT_VERSION;
    std::string accountHash;    // whose choices these are

    virtual ~GameOption() = default;
    bool Save();    // false when nothing was written
    static void SaveAll();
    static void InvalidateAll();    // the next question loads again, for the account of then

protected:
    virtual std::string_view GetName() const = 0;
    virtual std::string ToText() const = 0;
    virtual void ReadText(std::string_view json) = 0;
    virtual bool IsEncrypted() const { return false; }
    virtual void OnUpdateVersion() {}    // called for a record of another version

    using Maker = std::shared_ptr<GameOption> (*)();
    static GameOption& OfPresentAccount(std::string_view name, Maker make);
    static std::shared_ptr<GameOption> Load(Maker make);
    static bool HasAccount();

    FIELDS(GameOption, version, accountHash)
};

template<class T> class GameOptionBase : public GameOption {
public:
    // The record of the present account; without one a shared default that is never written.
    static T& Get()
    {
        static T defaultValue;
        if (!HasAccount())
            return defaultValue;
        return static_cast<T&>(OfPresentAccount(TypeName<T>(), [] { return std::shared_ptr<GameOption>(new T); }));
    }
    static T& Instance() { return Get(); }

protected:
    std::string_view GetName() const override { return TypeName<T>(); }
    std::string ToText() const override { return ToJson(static_cast<const T&>(*this)); }
    void ReadText(std::string_view json) override { static_cast<T&>(*this) = FromJson<T>(json); }
};
