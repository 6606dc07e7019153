#pragma once
#include <algorithm>
#include <memory>
#include <vector>

template<class T> struct IObjectFactory {
    virtual ~IObjectFactory() = default;
    virtual T CreateObject() = 0;
};

template<class T> struct DefaultClassFactory : IObjectFactory<std::shared_ptr<T>> {
    std::shared_ptr<T> CreateObject() override { return std::make_shared<T>(); }
};

// Objects that are handed out, given back and used again; the last one back goes out first. It makes new ones when none is
// left and never shrinks. Give each one back exactly once.
template<class T> class QvObjectPool {
public:
    QvObjectPool(std::shared_ptr<IObjectFactory<T>> factory, int initialSize)
        : _factory(std::move(factory)),
          _defaultSize(initialSize)
    {
        for (int i = 0; i < initialSize; i++)
            _freeList.push_back(_factory->CreateObject());
    }
    virtual ~QvObjectPool() = default;

    virtual T AcquireObject()
    {
        if (_freeList.empty())
            _freeList.push_back(_factory->CreateObject());
        _activeList.push_back(std::move(_freeList.back()));
        _freeList.pop_back();
        return _activeList.back();
    }
    virtual void ReleaseObject(const T& inst)
    {
        const T released = inst;    // it may stand in the list itself
        const auto found = std::find(_activeList.begin(), _activeList.end(), released);
        if (found != _activeList.end())
            _activeList.erase(found);
        _freeList.push_back(released);
    }
    virtual void Destroy() { _freeList.clear(); }

    int GetInitialPoolSize() const { return _defaultSize; }
    int GetCurrrentPoolSize() const { return int(_freeList.size() + _activeList.size()); }

protected:
    std::vector<T> _freeList, _activeList;

private:
    std::shared_ptr<IObjectFactory<T>> _factory;
    int _defaultSize;
};
