#pragma once
#include "Logic/TS/ScenarioRecords.h"
#include "Logic/TS/Trigger.h"

namespace TS {
    // What a scenario file holds: five objects, each in a stream of its own. The field lists of the classes are the file's.
    struct ScenarioFile {
        static constexpr int FILE_MAGIC_NUMBER = 10000, CURRENT_FILE_VERSION = 105;

        int version = CURRENT_FILE_VERSION;
        ScenarioConfig config;
        std::vector<std::shared_ptr<Force>> forces;
        std::vector<std::shared_ptr<TriggerSystem>> triggerSystems;
        FIELDS(ScenarioFile, config, forces, triggerSystems)

        bool isOutdated = false;    // written by an old tool: brought up to date while it was read

        static ScenarioFile Read(std::string_view bytes, const std::string& path);    // throws when it is no such file
        std::string Write() const;

    private:
        void BringUpToDate();
    };

    // One object in the form that it has in a file. `info` may be that of a base class.
    std::string Store(const ClassInfo& info, const void* object);
    void Restore(std::string_view bytes, const TypeInfo& pointerType, void* pointer);

    // Holds a trigger, a condition or an action; every Get gives a new one.
    template<class T> class Clipboard {
    public:
        void Put(const T& object) { _buff = Store(ClassOf<T>(), &object); }
        std::shared_ptr<T> Get() const
        {
            std::shared_ptr<T> copy;
            if (!_buff.empty())
                Restore(_buff, *TypeOf<std::shared_ptr<T>>(), &copy);
            return copy;
        }

    private:
        std::string _buff;
    };
}
