#pragma once
#include "Engine/Ui/Layout/LayoutNode.h"
#include "Engine/Ui/Layout/LayoutWriter.h"

// Makes the object template of one layout. A line with a mistake is noted and left out; the rest is built.
class LayoutBuilder {
public:
    explicit LayoutBuilder(LayoutProblems& problems) : _problems(problems), _writer(problems) {}

    Ref<Object> Build(const LayoutLine& first);
    const LayoutElement& GetTop() const { return _top; }

private:
    struct Context {
        LayoutElement* parent;
        LayoutScope* scope;
        LayoutElement* frame;    // for what belongs to the control itself: outside of a moving content
    };
    struct List {    // whose row is made once its width is known
        LayoutElement* element;
        LayoutLine row;
        std::string cell;
    };

    Ref<Object> BuildTree(LayoutNode node, const std::string& name, Vec2 size);
    void Fill(LayoutElement& element, LayoutNode& node, LayoutScope* scope, const LayoutTarget* target, const std::string& name);
    void BuildLine(const LayoutLine& line, const Context& context);
    void BuildNamed(const LayoutLine& line, const Context& context);
    void BuildElement(const LayoutLine& line, const LayoutTarget* target, const Context& context);
    void TakeOverText(LayoutNode& node, LayoutScope* scope) const;
    void WriteCaptionAndHandlers(Object& object, const LayoutNode& node);
    LayoutElement& MakeWindow(LayoutElement& frame, LayoutNode& node, const std::string& name);
    LayoutScope* MakeComponents(LayoutElement& element, const LayoutNode& node, LayoutScope* scope);
    void AddWidget(LayoutElement& element, const LayoutNode& node);
    void MakeRow(const List& list);
    void MakeStandIns();
    void AddScreenPanel(const std::string& depth);
    void Shift(const std::string& distance);
    void DockEdges();

    LayoutProblems& _problems;
    LayoutWriter _writer;
    LayoutElement _top;
    std::vector<List> _lists;
    int _panelCount = 0;
    bool _isInScroll = false, _fillsScreen = false;
};
