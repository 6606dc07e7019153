/*
 * Connects names with labels: each StateView enters its label on its first frame, and the
 * IStateView below reads and writes through that table. A name without a label is ignored on
 * writing and reads as empty text.
 */
#include "View/Util/StateView.h"

#include "Engine/Ui/UILabel.h"
#include "Framework/Fills.h"
#include "Ports/IStateView.h"

#include <map>

COMPONENT(StateView)

static std::map<std::string, Ref<UILabel>, std::less<>> labels;    // by name; the last one counts

static Ref<UILabel> FindLabel(std::string_view name)
{
    // The map's std::less<> allows this lookup without making a std::string.
    const auto found = labels.find(name);
    return found == labels.end() ? nullptr : found->second;
}

static class StateViews : public Fills<IStateView> {
    void Set(std::string_view name, const std::string& text) override
    {
        if (const Ref<UILabel> label = FindLabel(name))
            label->SetText(text);
    }
    std::string Get(std::string_view name) const override
    {
        const Ref<UILabel> label = FindLabel(name);
        return label ? label->GetText() : std::string();
    }
} stateViews;

void StateView::OnFirstFrame() { labels[_name] = GetObject().Get<UILabel>(); }
