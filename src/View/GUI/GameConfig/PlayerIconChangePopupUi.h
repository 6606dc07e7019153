#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Slots/UserThumbUi.h"

class UIScrollView;

// Lets the player choose his portrait: one of the basic ones, or a hero whom he has. Whoever opens it does something about it.
class PlayerIconChangePopupUi : public UiCtrl {
public:
    std::function<void(int portraitId)> cbClickedButton;

    void OnInit() override { SetNeedRefresh(); }
    void OnRefresh(int /*flags*/) override { UpdateList(); }

private:
    void UpdateList();
    void AddSection(float& yBase, const std::string& header, const std::vector<int>& portraits, bool canChoose);
    void AddHeader(float& yBase, const std::string& headerText);
    void OnClickThumb(int portraitId, bool canChoose) const;

    Ref<UIScrollView> _scrollView;
    Ref<UserThumbUi> _userThumbUiTemplate;
    Ref<UILabel> _headerTemplate;
    FIELDS_ON(PlayerIconChangePopupUi, UiCtrl, _scrollView, _userThumbUiTemplate, _headerTemplate)
};
