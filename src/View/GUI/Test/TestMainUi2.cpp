#include "View/GUI/Test/TestMainUi2.h"

#include "DB/I18N.h"

COMPONENT(TestMainUi2)

static constexpr std::pair<const char*, const char*> pages[] = {{"시험_조작", "GUI/Test/ControlsUi"},
    {"시험_모양", "GUI/Test/WidgetsUi"}, {"시험_목록", "GUI/Test/TestListUi"}, {"시험_부분", "GUI/TestChildUi"}};

void TestMainUi2::OnInit()
{
    for (int i = 0; i < int(std::size(pages)); i++)
        _tab->Setup(i, Tr(pages[i].first), TabState::Disable, [this](int idx, TabState state) {
            if (state != TabState::Enable)
                return;
            const char* path = pages[idx].second;
            const Ref<UiCtrl> page = _pages.LoadPanel(path, path, {}, {0, -34, 0});    // below the tabs
            page->GetObject().SetLocalScale({0.9f, 0.9f, 1});
            _pages.DisableAllExcept(path);
        });
    _tab->Show(0);
}

std::optional<DashboardModification> TestMainUi2::OnModifyDashboard() { return DashboardModification{.title = Tr("시험_위젯")}; }
