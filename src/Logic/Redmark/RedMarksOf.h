/*
 * Maps each red mark index to a node that holds its state and its listeners. A derived manager has
 * to add its nodes before anybody can listen to them or light them through GetNode.
 */
#pragma once
#include "Framework/Fills.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Logic/DataManager.h"
#include "Logic/Redmark/RedMarkNode.h"

#include <map>

// What managers of red marks have in common: their reasons, and who shows them. The manager itself says when one is lit.
template<class IPort> class RedMarksOf : public DataManager, public Fills<IPort> {
public:
    bool HasRedMark(RedMarkIndex index) const final
    {
        const auto found = _nodes.find(index);
        // An index without a node is simply not lit, whereas listening to it fails in GetNode.
        return found != _nodes.end() && found->second.IsLit();
    }
    void AddRedMarkListener(RedMarkIndex index, IRedmarkable& listener) final
    {
        GetNode(index, "AddRedMarkListener").Add(listener);
    }
    void RemoveRedMarkListener(RedMarkIndex index, IRedmarkable& listener) final
    {
        GetNode(index, "RemoveRedMarkListener").Remove(listener);
    }

protected:
    // The view does not copy the text, so the name has to outlive the manager, as a literal does.
    explicit RedMarksOf(std::string_view name) : _name(name) {}

    // Adding an index twice keeps the first node with its listeners.
    void AddNode(RedMarkIndex index) { _nodes.emplace(index, index); }
    RedMarkNode& GetNode(RedMarkIndex index, std::string_view asker)
    {
        const auto found = _nodes.find(index);
        Require(found != _nodes.end(), "Failed {0} {1}, index: {2}", _name, asker, index);
        return found->second;
    }

private:
    std::string_view _name;
    std::map<RedMarkIndex, RedMarkNode> _nodes;
};
