#pragma once
#include "Engine/Base/Json.h"
#include "Engine/Data/Assets.h"

// Records as JSON, text resources, settings by name, and paths.
namespace QvUtil {
    // ---- JSON ----

    template<class T> std::string ObjToJson(const T& obj, bool prettyPrint = false)
    {
        return ToJson(obj, {.indented = prettyPrint});
    }
    template<class T> T JsonToObj(std::string_view json) { return FromJson<T>(json); }
    template<class T> std::string ObjToBytes(const T& obj) { return ObjToJson(obj); }
    template<class T> T BytesToObj(std::string_view bytes) { return JsonToObj<T>(bytes); }

    // ---- Resources ----

    // Where resources come from. Tests may put their own here.
    inline std::function<assets::Bytes(std::string_view path)> loadResource = assets::LoadBytes;

    bool HasBomUTF8(std::string_view bytes);
    // Without the mark that some editors put in front of UTF-8. None when there is no such text.
    std::optional<std::string> FindTextFile(std::string_view path, bool forceNonBundle = false);
    std::string LoadTextFile(std::string_view path, bool forceNonBundle = false);    // throws when there is none
    template<class T> T LoadJsonFile(std::string_view path, bool forceNonBundle = false)
    {
        return JsonToObj<T>(LoadTextFile(path, forceNonBundle));
    }
    std::string GetSettingsPath(std::string_view name);    // "Settings/" + name
    template<class T> T LoadJsonSettings(std::string_view name) { return LoadJsonFile<T>(GetSettingsPath(name)); }

    // None when the file is missing.
    bool ReadSettings(std::string_view name, const TypeInfo& type, void* settings);
    template<class T> std::shared_ptr<T> LoadSettingsByName(std::string_view name)
    {
        auto settings = std::make_shared<T>();
        return ReadSettings(name, *TypeOf<T>(), settings.get()) ? settings : nullptr;
    }

    // ---- Hashes, files and paths ----

    std::string GetMD5HashString(std::string_view bytes);    // upper-case hex
    std::vector<std::string> FindAllFiles(const std::string& fileNamePattern, const std::vector<std::string>& rootDirs);
    void FindAllFilesRecursively(
        const std::string& fileNamePattern, std::vector<std::string>& fileInfoes, const std::string& dirInfo);
    std::string ExtractResPath(std::string_view assetPath);             // "Assets/UI/Icon.png" is "UI/Icon"
    std::string GetAssetPathFromFullPath(std::string_view fullPath);    // from "Assets/" on; empty when it is not there
    std::string GetLastSegmentFromPath(std::string_view path);          // "a/b/" is "b"
}
