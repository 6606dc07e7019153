#pragma once

// An interface whose owner may come later, or never. Until somebody fills it in, its own methods answer.
//   class ITutorialManager : public Port<ITutorialManager> { … virtual bool HasActiveTutorial() const { return false; } };
//   ITutorialManager::Get().HasActiveTutorial()
template<class Interface> class Port {
public:
    static Interface& Get()
    {
        static Interface none;
        return _owner ? *_owner : none;
    }
    static void Fill(Interface* owner) { _owner = owner; }    // none: its own methods again
    static bool IsFilled() { return _owner; }

private:
    static inline Interface* _owner = nullptr;
};
