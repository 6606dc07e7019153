/*
 * Takes binary object streams apart into a Graph, and writes objects back as such streams. Reader
 * goes through the records front to back, puts objects and shapes into the deques of the Graph,
 * and notes references, which ReadStream resolves after the End record because a target may come
 * late. Writer starts at the root and keeps a queue: an object gets its number when something
 * first refers to it and is written after its owner. Both sides must agree on the order of the
 * parts of a record, so a change to one needs the same change in the other. Read and Write handle
 * one stream per call, so several can stand one behind the other.
 */
#include "Logic/TS/ObjectStream.h"

#include <algorithm>
#include <cstring>
#include <unordered_map>

namespace objectstream {

    // The first byte of a record. The numbers belong to the format and must stay as they are; a
    // kind not listed here ends in the throw at the bottom of ReadRecord.
    enum class Record : uint8_t {
        Header = 0,
        ClassWithId = 1,
        SystemClass = 4,
        Class = 5,
        Text = 6,
        List = 7,
        Reference = 9,
        Null = 10,
        End = 11,
        Library = 12,
        Nulls256 = 13,
        Nulls = 14,
        PrimitiveList = 15,
        TextList = 17
    };

    // The writer's numbers. All classes belong to one library.
    static constexpr int32_t rootId = 1, libraryId = 2;
    static constexpr std::string_view libraryName = "Embervale";

    const Item* Object::Find(std::string_view member) const
    {
        // The place of the name is the place of the item. An unknown name gives names.size(),
        // which the test below turns into null; so does an object without a shape, where the index
        // starts at items.size().
        const size_t i = shape ? size_t(std::ranges::find(shape->names, member) - shape->names.begin()) : items.size();
        return i < items.size() ? &items[i] : nullptr;
    }

    // ---- Reading ----

    namespace {
        // Good for one stream: the ids, the shapes and the budget are not reset, and ReadStream
        // moves the graph out.
        class Reader {
        public:
            explicit Reader(std::string_view bytes) : _bytes(bytes) {}

            Graph ReadStream()
            {
                Expect(Take<Record>() == Record::Header, "no header");
                // The id of the root is needed after the last record; the number behind it is
                // taken just to get past it.
                const int rootId = Take<int32_t>();
                Take<int32_t>();
                Expect(Take<int32_t>() == 1 && Take<int32_t>() == 0, "another version of the format");
                // Only the outermost records come through this loop. Objects that stand within
                // others are read by ReadItem.
                while (ReadRecord(Take<Record>()) != What::End)
                    ;
                for (const auto& [list, index, id] : _references) {
                    const auto target = _byId.find(id);
                    Expect(target != _byId.end(), "a reference to nothing");
                    // Owner and index are still right here, because items get their full size
                    // before they are read and are not resized afterwards.
                    list->items[index] = target->second;
                }
                // The root may be missing, so whoever calls Read has to test for null.
                const auto root = _byId.find(rootId);
                _graph.root = root == _byId.end() ? nullptr : root->second;
                // Moving a deque hands over its blocks, so the pointers between objects and shapes
                // stay valid in the returned graph.
                return std::move(_graph);
            }
            std::string_view GetRest() const { return _bytes; }

        private:
            enum class What { Object, Reference, Nulls, Library, End };

            static void Expect(bool isRight, const char* wrong)
            {
                if (!isRight)
                    throw Error(wrong);
            }
            // All reading passes through here, so this one test keeps Reader within the bytes. The
            // result is a view into the caller's memory, not a copy.
            std::string_view TakeBytes(size_t count)
            {
                Expect(count <= _bytes.size(), "it ends too early");
                const std::string_view taken = _bytes.substr(0, count);
                _bytes.remove_prefix(count);
                return taken;
            }
            template<class T> T Take()
            {
                // Copied with memcpy because the bytes need not be aligned. They are taken in the
                // machine's own order, which has to be little-endian like the format. An
                // enumeration can come out with a number that has no name.
                T value;
                std::memcpy(&value, TakeBytes(sizeof value).data(), sizeof value);
                return value;
            }
            std::string TakeText()
            {
                // The length comes first, seven bits to a byte, lowest first; the top bit says
                // that another byte follows. AC 02 gives 0x2C + (2 << 7) = 44 + 256 = 300. Five
                // bytes are the limit: the sixth would have shift 35.
                uint32_t size = 0;
                for (int shift = 0;; shift += 7) {
                    Expect(shift < 35, "a text without length");
                    const uint8_t part = Take<uint8_t>();
                    size |= uint32_t(part & 0x7f) << shift;
                    if (!(part & 0x80))
                        return std::string(TakeBytes(size));
                }
            }
            // A few bytes may promise any number of items.
            size_t TakeCount()
            {
                // The budget is one sum for the whole stream, shared with MakeObject and
                // ReadMembers, not a limit for one list. It has to be charged before the caller
                // resizes anything, and tested before the subtraction so that it cannot wrap.
                const int32_t count = Take<int32_t>();
                Expect(count >= 0 && size_t(count) <= _itemsLeft, "too much in it");
                _itemsLeft -= size_t(count);
                return size_t(count);
            }

            Item TakePrimitive(Primitive type)
            {
                // Whole numbers are widened to int64_t, so that an Item needs one type for them.
                // UInt32 keeps its value: FF FF FF FF becomes 4294967295, not -1.
                switch (type) {
                case Primitive::Bool: return int64_t(Take<uint8_t>() != 0);
                case Primitive::Int32: return int64_t(Take<int32_t>());
                case Primitive::Int64: return Take<int64_t>();
                case Primitive::UInt32: return int64_t(Take<uint32_t>());
                case Primitive::Single: return Take<float>();
                default: throw Error("a number of an unknown kind");
                }
            }

            MemberType TakeTypeInfo(MemberKind kind)
            {
                // What follows depends on the kind: a Primitive, a class name, or nothing. The
                // library number is unused but must be taken, or the next read would begin four
                // bytes early.
                MemberType type{kind};
                if (kind == MemberKind::Primitive || kind == MemberKind::PrimitiveList)
                    type.primitive = Take<Primitive>();
                else if (kind == MemberKind::SystemClass || kind == MemberKind::Class)
                    type.className = TakeText();
                if (kind == MemberKind::Class)
                    Take<int32_t>();    // its library
                return type;
            }

            const Shape& TakeShape(bool hasLibrary)
            {
                // Shapes stay where they are when the deque grows, so _shapes and the objects can
                // point to them.
                Shape& shape = _graph.shapes.emplace_back();
                shape.className = TakeText();
                shape.names.resize(TakeCount());
                for (std::string& name : shape.names)
                    name = TakeText();
                // The kinds stand together in front of the details, so they are taken as one run
                // first. The view stays valid while TakeTypeInfo moves on, since that only
                // shortens _bytes.
                const std::string_view kinds = TakeBytes(shape.names.size());
                for (const char kind : kinds)
                    shape.types.push_back(TakeTypeInfo(MemberKind(kind)));
                if (hasLibrary)
                    Take<int32_t>();
                return shape;
            }

            Object& MakeObject(int id)
            {
                Expect(_itemsLeft-- > 0, "too much in it");
                Object& object = _graph.objects.emplace_back();
                // If an id comes twice, references go to the first object; the second still
                // reaches its owner through _made.
                _byId.try_emplace(id, &object);
                return object;
            }

            // Reads one record; what it is about stands in the members below.
            What ReadRecord(Record record)
            {
                // These kinds make no object, and what they carry goes into _id or _nulls. The
                // remaining kinds begin with the id of an object, which is why there are two
                // switches.
                switch (record) {
                case Record::End: return What::End;
                case Record::Library:
                    Take<int32_t>();
                    TakeText();
                    return What::Library;
                case Record::Reference: _id = Take<int32_t>(); return What::Reference;
                case Record::Null: _nulls = 1; return What::Nulls;
                case Record::Nulls256: _nulls = Take<uint8_t>(); return What::Nulls;
                // A negative count becomes 0, which ReadItem refuses.
                case Record::Nulls: _nulls = size_t(std::max(0, Take<int32_t>())); return What::Nulls;
                default: break;
                }
                const int id = Take<int32_t>();
                // This reference holds while nested objects are added, because a deque does not
                // move its elements when it grows at the end.
                Object& object = MakeObject(id);
                switch (record) {
                case Record::Text:
                    object.isText = true;
                    object.text = TakeText();
                    break;
                case Record::SystemClass:
                // The shape is entered under this id before the members are read, so a member of
                // the same class can already name it with ClassWithId.
                case Record::Class: ReadMembers(object, *(_shapes[id] = &TakeShape(record == Record::Class))); break;
                case Record::ClassWithId: {
                    const auto shape = _shapes.find(Take<int32_t>());
                    Expect(shape != _shapes.end(), "an object of an unknown class");
                    ReadMembers(object, *shape->second);
                    break;
                }
                case Record::List:
                    Expect(Take<uint8_t>() == 0 && Take<int32_t>() == 1, "a list of several dimensions");
                    object.items.resize(TakeCount());
                    object.listOf = TakeTypeInfo(Take<MemberKind>());
                    ReadItems(object);
                    break;
                case Record::TextList:
                    object.items.resize(TakeCount());
                    object.listOf.kind = MemberKind::Text;
                    ReadItems(object);
                    break;
                case Record::PrimitiveList:
                    object.items.resize(TakeCount());
                    // The kind of listOf is left at its default, Primitive, which makes ReadItem
                    // take bare values with no record in front.
                    object.listOf.primitive = Take<Primitive>();
                    ReadItems(object);
                    break;
                default: throw Error("a record of an unknown kind");
                }
                // Set last, because reading the members sets _made to the objects within this one;
                // set earlier, the owner would get the wrong object.
                _made = &object;
                return What::Object;
            }

            void ReadMembers(Object& object, const Shape& shape)
            {
                object.shape = &shape;
                // A ClassWithId record is short but may stand for a shape with many members, so
                // members are charged for each object and not just once with the names.
                Expect(shape.names.size() <= _itemsLeft, "too much in it");
                _itemsLeft -= shape.names.size();
                object.items.resize(shape.names.size());
                // A run of nulls may cover several items of a list but must not cross from one
                // member to the next.
                for (size_t i = 0; i < object.items.size(); i++)
                    Expect(ReadItem(object, i, shape.types[i]) == 1, "a gap between members");
            }

            void ReadItems(Object& list)
            {
                // Skipped items stay empty from the resize: three nulls at index 2 go on at index
                // 5. ReadItem answers at least 1, so the loop ends.
                for (size_t i = 0; i < list.items.size();)
                    i += ReadItem(list, i, list.listOf);
            }

            // Answers how many items it was: a record may stand for several empty ones.
            size_t ReadItem(Object& owner, size_t index, const MemberType& type)
            {
                if (type.kind == MemberKind::Primitive) {
                    owner.items[index] = TakePrimitive(type.primitive);
                    return 1;
                }
                constexpr int maxDepth = 50;
                // ReadItem, ReadRecord and ReadMembers or ReadItems call each other, so without a
                // limit a small file of nested objects could use up the stack. The 51st level is
                // refused.
                Expect(++_depth <= maxDepth, "objects within objects without end");
                // Library records may stand in front of the real one; this first value gets the
                // loop going.
                What what = What::Library;
                while (what == What::Library)
                    what = ReadRecord(Take<Record>());
                _depth--;
                Expect(what != What::End, "it ends too early");
                if (what == What::Nulls) {
                    // Zero would keep ReadItems in place for ever, and a number beyond the end
                    // would lead past the list.
                    Expect(_nulls >= 1 && _nulls <= owner.items.size() - index, "more empty items than there are");
                    return _nulls;
                }
                if (what == What::Object)
                    owner.items[index] = _made;
                else
                    _references.push_back({&owner, index, _id});
                return 1;
            }

            std::string_view _bytes;
            Graph _graph;
            // Here list is whatever owns the item, an object with members as well as a list.
            struct Pending {
                Object* list;
                size_t index;
                int id;
            };
            std::vector<Pending> _references;    // may point to what comes later
            std::unordered_map<int, const Object*> _byId;
            std::unordered_map<int, const Shape*> _shapes;    // by the first object of the class
            const Object* _made = nullptr;
            int _id = 0, _depth = 0;
            size_t _nulls = 0, _itemsLeft = 1'000'000;
        };
    }

    Graph Read(std::string_view& bytes)
    {
        // The caller's view moves on after success only; when ReadStream throws, it still stands
        // at the start of the stream. Texts and names in the graph are copies, so the bytes need
        // not outlive it.
        Reader reader(bytes);
        Graph graph = reader.ReadStream();
        bytes = reader.GetRest();
        return graph;
    }

    // ---- Writing ----

    namespace {
        // Objects stand behind their owner, which refers to them; texts and values stand within it.
        class Writer {
        public:
            explicit Writer(std::string& out) : _out(out) {}

            void WriteStream(const Object& root)
            {
                Put(Record::Header);
                // The four numbers that ReadStream takes after the kind: the root's id, one that
                // it passes over, and the version as 1 and 0.
                for (const int32_t number : {rootId, -1, 1, 0})
                    Put(number);
                // The library has to stand in front of the classes that name its number. The test
                // looks at the root alone: a boxed number goes without a library.
                const bool isSystem = root.shape && root.shape->className.starts_with("System.");
                if (!isSystem) {
                    Put(Record::Library);
                    Put(libraryId);
                    PutText(libraryName);
                }
                _ids[&root] = rootId;
                _waiting.push_back(&root);
                // Goes by index because WriteObject adds to _waiting, which would make iterators
                // invalid.
                for (size_t i = 0; i < _waiting.size(); i++)
                    WriteObject(*_waiting[i]);
                Put(Record::End);
            }

        private:
            // The type of the argument decides how many bytes are written, so the casts of the
            // callers are part of the format.
            template<class T> void Put(T value) { _out.append(reinterpret_cast<const char*>(&value), sizeof value); }
            void PutText(std::string_view text)
            {
                // The reverse of TakeText: 300 is written as AC and then 02.
                size_t size = text.size();
                for (; size >= 0x80; size >>= 7)
                    Put(uint8_t(size | 0x80));
                Put(uint8_t(size));
                _out += text;
            }

            // Whoever gets a number is written later.
            int32_t GetId(const Object& object)
            {
                // A number is used up only when the object is new, so it is queued once however
                // many refer to it. Numbers begin at 3, behind those of the root and the library.
                const auto [place, isNew] = _ids.try_emplace(&object, _nextId);
                if (isNew) {
                    _waiting.push_back(&object);
                    _nextId++;
                }
                return place->second;
            }

            void PutTypeInfo(const MemberType& type)
            {
                if (type.kind == MemberKind::Primitive || type.kind == MemberKind::PrimitiveList)
                    Put(type.primitive);
                else if (type.kind == MemberKind::SystemClass || type.kind == MemberKind::Class)
                    PutText(type.className);
                if (type.kind == MemberKind::Class)
                    Put(libraryId);
            }

            void WriteObject(const Object& object)
            {
                const int32_t id = _ids.at(&object);
                if (object.shape)
                    return WriteClass(object, id);
                // Without a shape it is a list: WriteItem writes texts in place and does not queue
                // them.
                const MemberKind kind = object.listOf.kind;
                Put(kind == MemberKind::Primitive  ? Record::PrimitiveList
                        : kind == MemberKind::Text ? Record::TextList
                                                   : Record::List);
                Put(id);
                // A list of a class has more in front: a zero byte, the number of dimensions, the
                // count, the kind, and then the class. The others have their kind in the record
                // itself.
                if (kind == MemberKind::Class) {
                    Put(uint8_t(0));
                    Put(int32_t(1));
                }
                Put(int32_t(object.items.size()));
                if (kind == MemberKind::Class)
                    Put(kind);
                if (kind != MemberKind::Text)
                    PutTypeInfo(object.listOf);
                for (const Item& item : object.items)
                    WriteItem(item, object.listOf);
            }

            void WriteClass(const Object& object, int32_t id)
            {
                const Shape& shape = *object.shape;
                // The first object of a shape carries the description, and later ones give that
                // object's id instead. Shapes are told apart by address, so two equal ones would
                // both be described.
                const auto [described, isNew] = _describedBy.try_emplace(&shape, id);
                const bool isSystem = shape.className.starts_with("System.");
                Put(!isNew ? Record::ClassWithId : isSystem ? Record::SystemClass : Record::Class);
                Put(id);
                if (isNew) {
                    PutText(shape.className);
                    Put(int32_t(shape.names.size()));
                    for (const std::string& name : shape.names)
                        PutText(name);
                    for (const MemberType& type : shape.types)
                        Put(type.kind);
                    for (const MemberType& type : shape.types)
                        PutTypeInfo(type);
                    if (!isSystem)
                        Put(libraryId);
                } else {
                    Put(described->second);
                }
                // Types are taken by position, so items must stand in the order of the shape's
                // names.
                for (size_t i = 0; i < object.items.size(); i++)
                    WriteItem(object.items[i], shape.types[i]);
            }

            void WriteItem(const Item& item, const MemberType& type)
            {
                // Stands bare, without a record byte, just as ReadItem takes it.
                if (type.kind == MemberKind::Primitive)
                    return PutPrimitive(item, type.primitive);
                const Object* const* const found = std::get_if<const Object*>(&item);
                if (!found)
                    return Put(Record::Null);
                const Object& object = **found;
                // A value is written out in full where it stands and is not entered in _ids, so
                // nothing can refer to it. Its ids count down from -1 and cannot meet those of
                // other objects.
                if (object.shape && object.shape->isValue)
                    return WriteClass(object, _nextValueId--);
                // A new text is written here with its number, and later uses become references.
                // Anything that is not a text counts as not new, so it becomes a reference too,
                // and GetId queues it if needed.
                const auto [place, isNew] = object.isText ? _ids.try_emplace(&object, _nextId) : std::pair(_ids.end(), false);
                if (!isNew) {
                    Put(Record::Reference);
                    return Put(GetId(object));
                }
                // A text takes its number without GetId, so the counter has to move on here, or
                // the next object would get the same one.
                _nextId++;
                Put(Record::Text);
                Put(place->second);
                PutText(object.text);
            }

            void PutPrimitive(const Item& item, Primitive type)
            {
                if (type == Primitive::Single)
                    return Put(std::get<float>(item));
                // Throws std::bad_variant_access for an empty item: a member of a primitive type
                // must hold a number. Int32 and UInt32 share the last branch, as the cast keeps
                // the lower 32 bits: 4294967295 is written as FF FF FF FF.
                const int64_t number = std::get<int64_t>(item);
                if (type == Primitive::Bool)
                    Put(uint8_t(number));
                else if (type == Primitive::Int64)
                    Put(number);
                else
                    Put(int32_t(number));
            }

            std::string& _out;
            std::vector<const Object*> _waiting;
            std::unordered_map<const Object*, int32_t> _ids;
            std::unordered_map<const Shape*, int32_t> _describedBy;
            int32_t _nextId = libraryId + 1, _nextValueId = -1;
        };
    }

    // Adds to the end of out and leaves what is there, so streams can be strung together.
    void Write(std::string& out, const Object& root) { Writer(out).WriteStream(root); }

}
