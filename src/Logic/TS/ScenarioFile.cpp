/*
 * Turns scenario records into object streams and back, led by the field descriptions of ClassInfo
 * and TypeInfo instead of code for each class. Storer builds objects from records, and Restorer
 * fills records from the objects of a Graph; both take the names from GetFileName, so the two
 * directions agree. A scenario file is five streams in a fixed order: magic number, version,
 * config, forces and trigger systems. Read takes them in that order and ends with BringUpToDate,
 * which adapts older files and links actor definitions to their forces.
 */
#include "Logic/TS/ScenarioFile.h"

#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/TS/Catalogue.h"
#include "Logic/TS/ObjectStream.h"

#include <algorithm>
#include <cstring>
#include <unordered_map>

namespace TS {

    using objectstream::Item;
    using objectstream::MemberKind;
    using objectstream::MemberType;
    using objectstream::Object;
    using objectstream::Primitive;
    using objectstream::Shape;

    // ---- Names ----

    // Enumerations are objects of their own, but for those that are mere numbers in the files.
    static MemberType TypeOfEnum(const EnumInfo& info)
    {
        // These names go into the file bare, the others with "TS." in front. Moving a name from
        // one group to the other changes the files that are written, though SetEnum does not look
        // at the class name.
        constexpr std::string_view outside[] = {"GMType", "TeamType", "RoomId", "BattleRoundId", "StatPntType", "AttachmentSite",
            "SfxAttachType", "RelTeamType", "CNBTTeamFilter"};
        if (info.name == "ActorSpawnMoment")
            return {MemberKind::Primitive, Primitive::Int32};
        // Flags are written as unsigned numbers; SetEnum brings the same 32 bits back.
        if (info.name == "ForceFlags" || info.name == "ActorDefFlags")
            return {MemberKind::Primitive, Primitive::UInt32};
        const bool isOutside = std::ranges::find(outside, info.name) != std::end(outside);
        return {MemberKind::Class, {}, (isOutside ? "" : "TS.") + std::string(info.name)};
    }

    static std::string GetFileName(const ClassInfo& info) { return "TS." + std::string(info.name); }

    static std::string_view GetFileName(const ClassInfo& info, const Field& field)
    {
        // An alias holds the name in the file first and the name in the code second. A field can
        // so be renamed in the code while the file keeps its old name.
        const auto alias = std::ranges::find(info.aliases, field.name, &std::pair<std::string_view, std::string_view>::second);
        return alias == info.aliases.end() ? field.name : alias->first;
    }

    static MemberType TypeOfMember(const TypeInfo& type)
    {
        switch (type.kind) {
        case Kind::Bool: return {MemberKind::Primitive, Primitive::Bool};
        case Kind::Int32: return {MemberKind::Primitive, Primitive::Int32};
        case Kind::UInt32: return {MemberKind::Primitive, Primitive::UInt32};
        case Kind::Int64: return {MemberKind::Primitive, Primitive::Int64};
        case Kind::Float: return {MemberKind::Primitive, Primitive::Single};
        case Kind::Text: return {MemberKind::Text};
        case Kind::Enum: return TypeOfEnum(*type.enumeration());
        // Whether there is something is told by an empty item, so the file sees just the type of
        // the element.
        case Kind::Optional:
        case Kind::Shared: return TypeOfMember(*type.element());
        case Kind::Record: return {MemberKind::Class, {}, GetFileName(*type.record())};
        case Kind::List: {
            // A list takes its type from its element: a record TS.Force gives "TS.Force[]", a text
            // gives TextList, and an int32_t gives PrimitiveList, which keeps Int32 as its
            // primitive.
            MemberType item = TypeOfMember(*type.element());
            if (item.kind == MemberKind::Class)
                item.className += "[]";
            else
                item.kind = item.kind == MemberKind::Text ? MemberKind::TextList : MemberKind::PrimitiveList;
            return item;
        }
        default: throw std::logic_error("a scenario file cannot hold such a member");
        }
    }

    // What a pointer to a condition or an action really points to.
    static const ClassInfo& GetRealClass(const ClassInfo& info, const void* object)
    {
        // The cast holds only for classes that have kinds, whose objects are TriggerElements. For
        // others KindsOf is empty, the loop does not run and the object is not touched.
        for (const ElementKind& kind : KindsOf(info))
            if (*kind.type == typeid(*static_cast<const TriggerElement*>(object)))
                return *kind.info;
        return info;
    }

    // ---- From records to a file ----

    namespace {
        // Owns the graph and the shapes, so the references it returns die with it. Equal texts and
        // shared objects are found again within one Storer only, hence a new one for each stream.
        class Storer {
        public:
            const Object& Store(const ClassInfo& info, const void* record)
            {
                // Storing the members adds more objects, but a deque leaves this one in its place.
                // Items follow the order of info.fields, as the names in GetShape do.
                Object& object = _graph.objects.emplace_back();
                object.shape = &GetShape(info);
                for (const Field& field : info.fields)
                    object.items.push_back(ToItem(*field.type(), field.In(record)));
                return object;
            }

            const Object& StoreNumber(int32_t number)
            {
                // Static, because the object keeps just a pointer to its shape. The member m_value
                // is what readNumber looks for when the file is read.
                static const Shape boxed{"System.Int32", {"m_value"}, {{MemberKind::Primitive, Primitive::Int32}}};
                return _graph.objects.emplace_back(Object{&boxed, {int64_t(number)}});
            }

            const Object& StoreList(const TypeInfo& type, const void* list)
            {
                Object& object = _graph.objects.emplace_back();
                // Taken from the description and not from the items, so an empty list still tells
                // what it would hold.
                object.listOf = TypeOfMember(*type.element());
                // The const_cast is there because type.at takes a pointer that is not const; the
                // list is only read.
                for (size_t i = 0; i < type.count(list); i++)
                    object.items.push_back(ToItem(*type.element(), type.at(const_cast<void*>(list), i)));
                return object;
            }

        private:
            const Shape& GetShape(const ClassInfo& info)
            {
                // One shape for each class, since Writer tells shapes apart by address. An empty
                // class name means that it was just made. References into an unordered_map outlast
                // later insertions, so objects may point to it.
                Shape& shape = _shapes[&info];
                if (!shape.className.empty())
                    return shape;
                shape.className = GetFileName(info);
                for (const Field& field : info.fields) {
                    shape.names.emplace_back(GetFileName(info, field));
                    shape.types.push_back(TypeOfMember(*field.type()));
                }
                return shape;
            }

            template<class T> static T Get(const void* place)
            {
                // Enumerations are read through here as int32_t, so one that is stored must be
                // four bytes wide.
                T value;
                std::memcpy(&value, place, sizeof value);
                return value;
            }

            Item ToItem(const TypeInfo& type, const void* place)
            {
                switch (type.kind) {
                case Kind::Bool: return int64_t(Get<bool>(place));
                case Kind::Int32: return int64_t(Get<int32_t>(place));
                case Kind::UInt32: return int64_t(Get<uint32_t>(place));
                case Kind::Int64: return Get<int64_t>(place);
                case Kind::Float: return Get<float>(place);
                case Kind::Text: return &StoreText(*static_cast<const std::string*>(place));
                case Kind::Enum: return StoreEnum(*type.enumeration(), Get<int32_t>(place));
                // A record held by value becomes an object of its own each time; only texts and
                // shared pointers are looked up for reuse.
                case Kind::Record: return &Store(*type.record(), place);
                case Kind::List: return &StoreList(type, place);
                case Kind::Optional:
                    // An empty Item becomes a Null record in the file.
                    return type.count(place) ? ToItem(*type.element(), type.at(const_cast<void*>(place), 0)) : Item();
                case Kind::Shared: return type.count(place) ? &StoreShared(type, type.at(const_cast<void*>(place), 0)) : Item();
                default: throw std::logic_error("a scenario file cannot hold such a member");
                }
            }

            // Equal texts, and what several point to, stand there once.
            const Object& StoreText(const std::string& text)
            {
                const Object*& object = _texts[text];
                if (!object)
                    object = &_graph.objects.emplace_back(Object{.isText = true, .text = text});
                return *object;
            }
            const Object& StoreShared(const TypeInfo& type, const void* target)
            {
                // The reference holds although storing the target may add more entries. The entry
                // is filled after Store is through with the target, so shared objects must not
                // lead back to themselves.
                const Object*& object = _shared[target];
                if (!object)
                    object = &Store(GetRealClass(*type.element()->record(), target), target);
                return *object;
            }

            Item StoreEnum(const EnumInfo& info, int32_t value)
            {
                const MemberType type = TypeOfEnum(info);
                if (type.kind == MemberKind::Primitive)
                    return int64_t(value);
                // The last value of the shape, isValue, makes Writer put the number within its
                // owner. Each use gets a new object, but they share this shape.
                Shape& shape = _enums[&info];
                if (shape.className.empty())
                    shape = {type.className, {"value__"}, {{MemberKind::Primitive, Primitive::Int32}}, true};
                return &_graph.objects.emplace_back(Object{&shape, {int64_t(value)}});
            }

            objectstream::Graph _graph;
            std::unordered_map<const ClassInfo*, Shape> _shapes;
            std::unordered_map<const EnumInfo*, Shape> _enums;
            std::unordered_map<std::string, const Object*> _texts;
            std::unordered_map<const void*, const Object*> _shared;
        };
    }

    std::string Store(const ClassInfo& info, const void* object)
    {
        std::string bytes;
        // The temporary Storer lives until the end of the statement, so the object is still there
        // while it is written. Keeping the reference for a later statement would leave it
        // dangling.
        objectstream::Write(bytes, Storer().Store(GetRealClass(info, object), object));
        return bytes;
    }

    std::string ScenarioFile::Write() const
    {
        std::string bytes;
        // The order here is the order in which Read takes the streams; nothing marks which is
        // which. The number written is the current version, not the one the file was read with.
        for (const int number : {FILE_MAGIC_NUMBER, CURRENT_FILE_VERSION})
            objectstream::Write(bytes, Storer().StoreNumber(number));
        bytes += Store(ClassOf<ScenarioConfig>(), &config);
        // Each list gets its own Storer, so an object that both lists point to would be stored
        // twice and come back as two.
        objectstream::Write(bytes, Storer().StoreList(*TypeOf<decltype(forces)>(), &forces));
        objectstream::Write(bytes, Storer().StoreList(*TypeOf<decltype(triggerSystems)>(), &triggerSystems));
        return bytes;
    }

    // ---- From a file to records ----

    namespace {
        // Uses the error of the stream reader, so that ScenarioFile::Read has one type to catch
        // for both.
        [[noreturn]] void Fail(const std::string& reason) { throw objectstream::Error(reason); }

        // Fills records that already exist and remembers shared objects by their address in the
        // graph, so the graph must outlive it.
        class Restorer {
        public:
            void Restore(const ClassInfo& info, const Object* object, void* record)
            {
                // The class name must match exactly, and this is tested before the record is
                // changed.
                if (!object || !object->shape || object->shape->className != GetFileName(info))
                    Fail("another object in place of a " + GetFileName(info));
                CheckMembers(info, *object);
                Fill(info, *object, record);
            }

            void RestoreList(const TypeInfo& type, const Object* list, void* place)
            {
                if (list && (list->shape || list->isText))
                    Fail("no list where one should be");
                // A null list counts as an empty one.
                const size_t count = list ? list->items.size() : 0;
                // Charged before the resize, so an oversized list fails before memory is taken for
                // it.
                Spend(count);
                type.resize(place, count);
                for (size_t i = 0; i < count; i++) {
                    // Other elements have an empty form, but a gap here would be a null pointer in
                    // the list, so it is refused.
                    if (list->items[i].index() == 0 && type.element()->kind == Kind::Shared)
                        Fail("a list with gaps");
                    FromItem(*type.element(), list->items[i], type.at(place, i));
                }
            }

            // What several point to is one object.
            void RestoreShared(const TypeInfo& type, const Object& object, void* place)
            {
                // Entered before the members are read, and the pointer is filled before Restore
                // runs. A reference from inside the object back to it therefore finds the same
                // object instead of reading it again without end.
                const auto [first, isNew] = _shared.try_emplace(&object, Pointer{&type, place});
                if (!isNew) {
                    // Pointers of another type cannot be assigned to each other, so the
                    // descriptions must be the very same one; they are compared by address.
                    if (first->second.type != &type)
                        Fail("an object in place of another one");
                    return type.assign(place, first->second.place);
                }
                const ClassInfo& info = *type.element()->record();
                const std::span<const ElementKind> kinds = KindsOf(info);
                // A class without kinds is just itself, so one object is made and filled.
                if (kinds.empty()) {
                    type.resize(place, 1);
                    return Restore(info, &object, type.at(place, 0));
                }
                const auto isOf = [&](const ElementKind& kind) {
                    return object.shape && object.shape->className == GetFileName(*kind.info);
                };
                // The name in the file is only compared with the known kinds; one that is not
                // among them is refused by name.
                const auto kind = std::ranges::find_if(kinds, isOf);
                if (kind == kinds.end())
                    Fail("an object of an unknown class" + (object.shape ? ": " + object.shape->className : ""));
                // Puts a new object of the found class into the pointer; its members are then read
                // by the description of that class, not of the base.
                kind->make(place);
                Restore(*kind->info, &object, type.at(place, 0));
            }

        private:
            // Many may refer to one long list or text: a small file shall not fill the memory.
            void Spend(size_t size)
            {
                // Tested before the subtraction, as an unsigned number would wrap. A size that
                // equals the rest still passes.
                if (size > _sizeLeft)
                    Fail("too much in it");
                _sizeLeft -= size;
            }

            // Other classes may lack any member.
            static void CheckMembers(const ClassInfo& info, const Object& object)
            {
                const auto require = [&](std::initializer_list<std::string_view> names) {
                    for (const std::string_view name : names)
                        if (!object.Find(name))
                            Fail("a " + GetFileName(info) + " without " + std::string(name));
                };
                // A member that is there but null passes; only a missing one fails. A Force
                // without actorDefs is not refused: it is logged, and RestoreList makes the list
                // empty.
                if (&info == &ClassOf<Trigger>())
                    require({"conditions", "actions", "name", "desc", "always", "passive", "enabled"});
                else if (&info == &ClassOf<TriggerSystem>())
                    require({"_triggers"});
                else if (&info == &ClassOf<Force>() && (!object.Find("actorDefs") || object.Find("actorDefs")->index() == 0))
                    QvDebug::Log(LogCat::Scenario, "Force.actorDefs is null. Fixed.");
            }

            // A missing member is 0 or none, whatever a new object begins with.
            void Fill(const ClassInfo& info, const Object& object, void* record)
            {
                for (const Field& field : info.fields) {
                    const std::string_view name = GetFileName(info, field);
                    // Looked up by name, so the order of members in the file does not matter, and
                    // members that the class does not know are passed over.
                    const Item* const item = object.Find(name);
                    try {
                        FromItem(*field.type(), item ? *item : Item(), field.In(record));
                    } catch (const std::bad_variant_access&) {
                        // Reached when a number stands where an object belongs, or the other way
                        // round. The innermost member is the one named, as its Error passes
                        // through the handlers further out.
                        Fail("the member " + std::string(name) + " of a " + GetFileName(info) + " is of another kind");
                    }
                }
                // Called when the fields have their values from the file, so the hook may rely on
                // them.
                if (info.onFieldsRead)
                    info.onFieldsRead(record);
                // Needs both members: if one is missing the system is enabled, even where the file
                // has _enabled as false. It must come after the loop, which sets a missing
                // _enabled to false.
                if (&info == &ClassOf<TriggerSystem>() && !(object.Find("_enabled") && object.Find("_runOnInit")))
                    static_cast<TriggerSystem*>(record)->_enabled = true;
            }

            void FromItem(const TypeInfo& type, const Item& item, void* place)
            {
                // Null for an empty item; the cases below turn that into 0, an empty text or list,
                // or no object.
                const Object* const object = item.index() == 0 ? nullptr : GetObject(type, item);
                switch (type.kind) {
                case Kind::Bool: return SetNumber<bool>(item, place);
                case Kind::Int32: return SetNumber<int32_t>(item, place);
                case Kind::UInt32: return SetNumber<uint32_t>(item, place);
                case Kind::Int64: return SetNumber<int64_t>(item, place);
                case Kind::Float: *static_cast<float*>(place) = item.index() == 0 ? 0 : std::get<float>(item); return;
                case Kind::Enum: return SetEnum(item, place);
                case Kind::Text: return SetText(object, *static_cast<std::string*>(place));
                // Without an object the record is filled from an empty one, which sets its fields
                // to 0 or none, nested records included. This way goes past CheckMembers.
                case Kind::Record: return object ? Restore(*type.record(), object, place) : Fill(*type.record(), {}, place);
                case Kind::List: return RestoreList(type, object, place);
                case Kind::Optional:
                    // The element has to be something that the file holds as an object, since
                    // GetObject refuses a bare number for an Optional.
                    type.resize(place, object ? 1 : 0);
                    return object ? FromItem(*type.element(), item, type.at(place, 0)) : void();
                // A null empties the pointer, even if the new record began with an object in it.
                case Kind::Shared: return object ? RestoreShared(type, *object, place) : type.resize(place, 0);
                default: Fail("a member of an unknown kind");
                }
            }

            // None for what is a number here.
            static const Object* GetObject(const TypeInfo& type, const Item& item)
            {
                // Enumerations are left to the default, because they may be objects or bare
                // numbers; SetEnum looks at the item itself.
                switch (type.kind) {
                case Kind::Text:
                case Kind::Record:
                case Kind::List:
                case Kind::Optional:
                case Kind::Shared: return std::get<const Object*>(item);
                default: return nullptr;
                }
            }

            template<class T> static void SetNumber(const Item& item, void* place)
            {
                const int64_t number = item.index() == 0 ? 0 : std::get<int64_t>(item);
                const T value = T(number);
                // Fails when the value does not survive the way there and back: 4294967295 as
                // int32_t becomes -1, and 2 as bool becomes 1.
                if (int64_t(value) != number)
                    Fail("a number that is too large");
                std::memcpy(place, &value, sizeof value);
            }

            void SetText(const Object* object, std::string& text)
            {
                if (object && !object->isText)
                    Fail("no text where one should be");
                // Charged for each copy: a text of 1,000,000 bytes can be used ten times in one
                // stream, and the eleventh use fails.
                Spend(object ? object->text.size() : 0);
                text = object ? object->text : "";
            }

            // Flags may use all bits.
            static void SetEnum(const Item& item, void* place)
            {
                const Object* const* const object = std::get_if<const Object*>(&item);
                // Takes both forms, the object with value__ and the bare number, so it need not
                // know which one TypeOfEnum would choose.
                const Item* const value = object ? (*object)->Find("value__") : &item;
                if (!value)
                    Fail("no value where one should be");
                // Cut to 32 bits without a range test, unlike SetNumber: flags with all bits set
                // are read as 4294967295 and become -1, the same bits. Whether the number has a
                // name is not tested here.
                const int32_t number = value->index() == 0 ? 0 : int32_t(std::get<int64_t>(*value));
                std::memcpy(place, &number, sizeof number);
            }

            struct Pointer {
                const TypeInfo* type;
                void* place;
            };
            std::unordered_map<const Object*, Pointer> _shared;    // where each one was read first
            // List items and bytes of text are counted alike.
            size_t _sizeLeft = 10'000'000;
        };
    }

    void Restore(std::string_view bytes, const TypeInfo& pointerType, void* pointer)
    {
        // Here bytes is this function's own copy of the view, so what stands behind the first
        // stream is ignored.
        const objectstream::Graph graph = objectstream::Read(bytes);
        if (!graph.root)
            Fail("there is nothing in it");
        Restorer().RestoreShared(pointerType, *graph.root, pointer);
    }

    ScenarioFile ScenarioFile::Read(std::string_view bytes, const std::string& path)
    {
        // Each call takes the next stream, because Read moves bytes on. A stream that holds no
        // whole number gives -1.
        const auto readNumber = [&] {
            const objectstream::Graph graph = objectstream::Read(bytes);
            const Item* const value = graph.root ? graph.root->Find("m_value") : nullptr;
            const int64_t* const number = value ? std::get_if<int64_t>(value) : nullptr;
            return number ? int(*number) : -1;
        };
        const auto readList = [&](auto& list) {
            // The graph lives only inside this call, which is enough because the records get
            // copies of their texts and numbers.
            const objectstream::Graph graph = objectstream::Read(bytes);
            Restorer().RestoreList(*TypeOf<std::decay_t<decltype(list)>>(), graph.root, &list);
        };
        ScenarioFile file;
        try {
            // The first stream has to hold the magic number before the rest is looked at.
            Require(readNumber() == FILE_MAGIC_NUMBER, "Invalid Scenario File: {0}", path);
            file.version = readNumber();
            const objectstream::Graph config = objectstream::Read(bytes);
            Restorer().Restore(ClassOf<ScenarioConfig>(), config.root, &file.config);
            readList(file.forces);
            readList(file.triggerSystems);
        } catch (const objectstream::Error& failure) {
            // Errors from taking the stream apart and from filling the records both end here and
            // get the path added.
            ExceptionUtil::Throw("Invalid Scenario File: {0} ({1})", path, failure.what());
        }
        // Has to follow the lists, since it goes through the forces that were read.
        file.BringUpToDate();
        return file;
    }

    void ScenarioFile::BringUpToDate()
    {
        constexpr int withoutRounds = 100, withoutOwnStats = 101;
        // Covers version 100 as well as 101, so the oldest files go through both changes below.
        isOutdated = version <= withoutOwnStats;
        for (const auto& force : forces) {
            // SetEnum lets numbers without a name through, so an unknown team is caught here. It
            // is logged and set to None, and loading goes on.
            if (EnumOf(force->team).NameOf(int(force->team)).empty()) {
                QvDebug::Error(LogCat::Scenario, "There is no such team: " + EnumName(force->team));
                force->team = TeamType::None;
            }
            // In version 100 the number of the room serves as the number of the round; later files
            // keep their own spawnRoundId.
            if (version == withoutRounds)
                force->spawnRoundId = BattleRoundId(force->spawnRoomId);
            for (const auto& actorDef : force->actorDefs) {
                // Done for files of each version, not just old ones. It is a plain pointer back to
                // the owner and is valid only while that Force lives.
                actorDef->force = force.get();
                // What an old file says about these three is replaced by 0.
                if (isOutdated)
                    actorDef->hp = actorDef->atk = actorDef->def = 0;
            }
        }
    }

}
