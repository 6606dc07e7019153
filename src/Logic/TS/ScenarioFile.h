#pragma once
#include "Logic/TS/Trigger.h"
#include "Logic/TS/ScenarioRecords.h"

namespace TS {
    // What a scenario file holds: five objects, each in a stream of its own. The field lists of the classes are the file's.
    struct ScenarioFile {
        static constexpr int FILE_MAGIC_NUMBER = 10000, CURRENT_FILE_VERSION = 105;

        int version = CURRENT_FILE_VERSION;
        ScenarioConfig config;
        std::vector<std::shared_ptr<Force>> forces;
        std::vector<std::shared_ptr<TriggerSystem>> triggerSystems;
        FIELDS(ScenarioFile, config, forces, triggerSystems)

        bool isOutdated = false;        // written by an old tool: brought up to date while it was read

        static ScenarioFile Read(std::string_view bytes, const std::string& path);      // throws when it is no such file
        std::string Write() const;

    private:
        void BringUpToDate_();
    };

    // One object in the form that it has in a file.
    std::string Store(const ClassInfo& info, const void* object);
    void Restore(std::string_view bytes, const ClassInfo& info, void* object);

    template<class T> std::shared_ptr<T> CloneStored(const T& object)
    {
        const auto copy = std::make_shared<T>();
        Restore(Store(ClassOf<T>(), &object), ClassOf<T>(), copy.get());
        return copy;
    }
}
