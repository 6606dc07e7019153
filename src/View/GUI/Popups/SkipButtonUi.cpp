/*
 * Serves requests for a skip button. Show loads the screen of the wanted UiId if it is not held
 * yet and hands it the callback, and the button is visible while it is being served and no
 * tutorial is active. A click or Hide ends the service but leaves the screen loaded, so the next
 * request can use it again, unless that one names another UiId.
 */
#include "Engine/Base/Value.h"
#include "Framework/Fills.h"
#include "Logic/LogicEvents.h"
#include "Ports/ISkipButton.h"
#include "Ports/ITutorialManager.h"
#include "View/GUI/Base/GuiManager.h"

#include <utility>

// The button that cuts short what runs. While a tutorial speaks, nobody can skip anything.
class SkipButtonUi : public UiCtrl {
public:
    void Serve(std::function<void()> onClick)
    {
        _onClick = std::move(onClick);
        _isRunning = true;
        Show(!ITutorialManager::Get().HasActiveTutorial());
    }
    void End()
    {
        _onClick = nullptr;
        _isRunning = false;
        Show(false);
    }
    void OnClickSkipButton()
    {
        // The callback is taken out before End clears it and runs last, so it may ask for the
        // button again without End wiping the new request.
        const auto onClick = std::exchange(_onClick, nullptr);
        End();
        if (onClick)
            onClick();
    }
    bool IsRunning() const { return _isRunning; }

    void OnInit() override
    {
        // _isRunning stays set while a tutorial hides the button, so a button still being served
        // comes back when the tutorial stops.
        Listen(LogicEvents::onTutorialStartStop, [this](bool isStarted) { Show(!isStarted); });
    }

private:
    void Show(bool isAllowed) { SetActive(_isRunning && isAllowed); }

    std::function<void()> _onClick;
    bool _isRunning = false;    // somebody has shown it
    FIELDS_ON(SkipButtonUi, UiCtrl)
    METHODS(SkipButtonUi, OnClickSkipButton)
};
COMPONENT(SkipButtonUi)

// There is one for the whole interface. It serves whoever showed it last.
class SkipButton : public Fills<ISkipButton> {
public:
    void Show(std::function<void()> onClick) override { Show(UiId::SkipButtonUi, std::move(onClick)); }
    void Show(UiId uiId, std::function<void()> onClick) override
    {
        if (_ui && _ui->uiId != uiId)
            std::exchange(_ui, nullptr)->Close();
        if (!_ui && GuiManager::Instance)
            _ui = dynamic_cast<SkipButtonUi*>(GuiManager::Get().LoadStaticUi(uiId).Get());
        if (_ui)
            _ui->Serve(std::move(onClick));
    }
    void Hide() override
    {
        if (_ui)
            _ui->End();
    }
    bool IsRunning() const override { return _ui && _ui->IsRunning(); }

private:
    Ref<SkipButtonUi> _ui;
};
static SkipButton skipButton;
