#pragma once
#include <cstdint>
#include <vector>

// Scene objects and components derive from Tracked. Ref<T> points to one and reads as none once it is destroyed.

struct Life {
    uint32_t slot = 0, generation = 0;
    bool operator==(const Life&) const = default;
    bool IsAlive() const { return generation != 0 && generations[slot] == generation; }

    static Life Begin();
    void End() const;
    static std::vector<uint32_t> generations;
};

class Tracked {
public:
    Tracked() : _life(Life::Begin()) {}
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;
    virtual ~Tracked() { _life.End(); }
    Life GetLife() const { return _life; }

protected:
    void EndLife() const { _life.End(); }    // from here on every reference reads as none

private:
    Life _life;
};

[[noreturn]] void ThrowDeadReference(const char* type);

template<class T> class Ref {
public:
    using Target = T;

    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : _target(target), _life(target ? target->GetLife() : Life{}) {}
    Ref(T& target) : Ref(&target) {}
    Ref(T* target, Life life) : _target(target), _life(life) {}    // for interfaces, which have no life of their own
    template<class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : _target(other.Unchecked()), _life(other.GetLife()) {}

    explicit operator bool() const { return _life.IsAlive(); }
    T* Get() const { return _life.IsAlive() ? _target : nullptr; }
    T* operator->() const
    {
        if (!_life.IsAlive())
            ThrowDeadReference(__PRETTY_FUNCTION__);
        return _target;
    }
    T& operator*() const { return *operator->(); }

    // Two references are equal when they point to the same living thing, or both to none.
    template<class U> bool operator==(const Ref<U>& other) const
    {
        return static_cast<const void*>(Get()) == static_cast<const void*>(other.Get());
    }
    bool operator==(std::nullptr_t) const { return !_life.IsAlive(); }

    T* Unchecked() const { return _target; }
    Life GetLife() const { return _life; }

private:
    T* _target = nullptr;
    Life _life;
};

// A reference to any entity.
class AnyRef {
public:
    AnyRef() = default;
    AnyRef(Tracked* entity) : _entity(entity), _life(entity ? entity->GetLife() : Life{}) {}
    template<class T> AnyRef(const Ref<T>& ref) : _entity(ref.Get()), _life(ref.GetLife()) {}

    Tracked* Get() const { return _life.IsAlive() ? _entity : nullptr; }
    template<class T> Ref<T> To() const { return dynamic_cast<T*>(Get()); }
    bool IsGone() const { return _life.generation != 0 && !_life.IsAlive(); }    // it pointed to something once
    bool operator==(const AnyRef& other) const { return Get() == other.Get(); }

private:
    Tracked* _entity = nullptr;
    Life _life;
};
