/*
 * Passes what the player sees and hears from trigger actions to the scenario view: talk lines,
 * balloons, screen texts, fades, sounds and effects. Actions look up their actors, translate and
 * fill their texts and then call the view. Talks also hold the battle and the triggers, and every
 * way out after the hold has to lift it again through OnEndTalk. Fades and effects can start
 * further triggers through callbacks, which are bound to the life of the scenario.
 */
#include "DB/CharacterDef.h"
#include "DB/I18N.h"
#include "Engine/Base/Json.h"
#include "Framework/Text/Format.h"
#include "Logic/TS/Elements/Elements.h"

#include <algorithm>

// Actions for what the player sees and hears.
namespace TS {

    static IScenarioView& View() { return *BattleSimulator::Get().ports.scenarioView; }

    // A text whose places do not fit is shown as it is: nobody shall wait for a line that cannot be said.
    static std::string Fill(const std::string& text, std::span<const FormatArg> arguments)
    {
        try {
            // The error is caught here and logged, so a bad placeholder in a text does not break
            // off the action that shows it.
            return FormatWith(text, arguments);
        } catch (const FormatError& failure) {
            QvDebug::Error(LogCat::Scenario, text + ": " + failure.what());
            return text;
        }
    }

    // ---- Words ----

    // The battle and all triggers wait until the line is over.
    struct TsaStartActorTalk : ActionOf<ActionType::StartActorTalk> {
        std::string actorName;    // empty: only the title tells who speaks
        std::string title, text;
        std::string soundId;    // stored only
        float time = 0, typingTime = 0.02f;
        int lookType = 0;
        FIELDS_ON(TsaStartActorTalk, Action, actorName, title, text, soundId, time, typingTime, lookType)

        void DoAction() override
        {
            // This return must stay ahead of the holds. Without a scene no dialog would start, and
            // nothing would call OnEndTalk.
            if (!View().HasBattleScene())
                return;
            View().TerminateDialog(true);
            // It is worked out once and captured by value, so the start and the end of the line go
            // by the same answer.
            const bool hasNextTalk = HasNextTalk();
            // Both holds are set before the dialog starts. If its callback came at once, it would
            // find them in place and could lift them.
            Simul().HoldBattle(BattleHoldFlags::Dialog);
            HoldAllTriggers();
            const auto start = [&](Actor* actor) {
                View().StartDialog(
                    {actor, GetTitle(actor), GetText(actor), time, typingTime, hasNextTalk, ActorTalkLookType(lookType)},
                    WhileAlive(Scenario(), [=, this] { OnEndTalk(hasNextTalk); }));
            };
            if (actorName.empty())
                return start(nullptr);
            const auto talk = [&](Actor& actor) { start(&actor); };
            // The first actor of that name speaks. If there is none, no dialog exists to call
            // back, so the end of the talk is run by hand; otherwise battle and triggers would
            // stay held.
            if (ForEachActor(ActorSelectType::SpecificName, actorName, talk, {.maxCnt = 1}) == 0) {
                View().TerminateDialog(false);
                OnEndTalk(hasNextTalk);
            }
        }

    private:
        // Lines that follow at once keep the battle held from the first to the last.
        bool HasNextTalk() const
        {
            const auto& actions = trigger->actions;
            const auto isThis = [&](const auto& action) { return action.get() == this; };
            // The search begins right behind this action, which must be in its trigger's list, or
            // the + 1 would step past the end. Talk, SetSwitch, Talk gives true for the first
            // line; with a HoldTrigger in between it gives false, as the battle must not stay held
            // through that pause.
            for (auto next = std::ranges::find_if(actions, isThis) + 1; next != actions.end(); ++next) {
                if ((*next)->actionType == ActionType::HoldTrigger)
                    return false;
                // A disabled talk does not count, because it would not be there to lift the hold
                // at its end.
                if ((*next)->enabled && (*next)->actionType == actionType)
                    return true;
            }
            return false;
        }

        void OnEndTalk(bool hasNextTalk) const
        {
            // Of three lines in a row, only the third resumes the battle. The trigger is resumed
            // after each one, since otherwise the next line would not begin.
            if (!hasNextTalk)
                Simul().ResumeBattle(BattleHoldFlags::Dialog);
            ResumeTrigger();
        }

        std::string GetTitle(const Actor* actor) const
        {
            // An empty title falls back on the speaker's own name, or on nothing if there is no
            // speaker.
            if (title.empty())
                return actor ? actor->_charDef->Name() : "";
            // A title such as "#Boss" is taken as the name of an actor in the battle, whose
            // display name is shown. If he is not found the title stays empty. A lone "#" is too
            // short for this and is treated as text.
            if (title.size() >= 2 && (title[0] == '#' || title[0] == '$')) {
                const Actor* const named = Simul().FindActorByName(title);
                return named ? named->_charDef->Name() : "";
            }
            // The title is looked up among the character names first, and the result goes through
            // FillNames, which looks it up again among the directions. Both allow the key as
            // value, so a title written out in plain words can pass.
            constexpr auto plain = I18N::TranslationOption::AllowKeyAsValue | I18N::TranslationOption::SupressTransMaker;
            return FillNames(I18N::Translate<CharNameLocalDB>(title, plain), actor);
        }

        std::string GetText(const Actor* actor) const
        {
            // A text like "12,15" is a list of numbers and goes on as "[12,15]", untranslated. "3
            // days left" also starts with a digit but does not parse, so it is treated as words.
            // Testing the digit first spares ordinary lines a parse that throws.
            const bool isDialogList = !text.empty() && text[0] >= '0' && text[0] <= '9' && IsNumberList("[" + text + "]");
            return isDialogList ? "[" + text + "]" : FillNames(text, actor);
        }

        static bool IsNumberList(const std::string& json)
        {
            // The exception is the answer here: anything that does not parse as a list of integers
            // is simply not a list.
            try {
                FromJson<std::vector<int>>(json);
                return true;
            } catch (const JsonError&) {
                return false;
            }
        }

        static std::string FillNames(const std::string& key, const Actor* actor)
        {
            // The player comes first and the speaker second. Without a speaker, "{1}" is put in
            // for itself, so the place stays visible instead of failing.
            const std::string player = View().GetPlayerName(), speaker = actor ? actor->_charDef->Name() : "{1}";
            const FormatArg names[] = {player, speaker};
            return Fill(I18N::Translate<DirectionLocalDB>(key, I18N::TranslationOption::AllowKeyAsValue), names);
        }
    };

    struct TsaShowTextBalloon : ActionOf<ActionType::ShowTextBalloon> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        bool selAll = false;    // stored only: the first one speaks
        int selCnt = 1;
        std::string text, soundId;
        float timeout = 5;
        FIELDS_ON(TsaShowTextBalloon, Action, selType, selName, selAll, selCnt, text, soundId, timeout)
        void DoAction() override
        {
            // The limit of 1 is fixed, so one balloon appears even if the selection fits several
            // actors.
            ForEachActor(selType, selName,
                [&](Actor& actor) { View().ShowActorBalloon(actor, I18N::Translate<DirectionLocalDB>(text), soundId, timeout); },
                {.maxCnt = 1});
        }
    };

    // A text on the screen, with numbers in it.
    struct ScreenMessage : Action {
        std::string msgForm;
        int xpos = 0, ypos = 0;
        std::vector<TsvGetGenericPnt> pntArray;

        // The form is translated first and then takes one number per entry of pntArray, in their
        // order. The numbers are read when the message is shown, and later changes do not reach a
        // text already on the screen.
        std::string GetMessage() const
        {
            const std::string form = I18N::Translate<DirectionLocalDB>(msgForm, I18N::TranslationOption::AllowKeyAsValue);
            std::vector<FormatArg> numbers;
            for (const TsvGetGenericPnt& pnt : pntArray)
                numbers.emplace_back(TSUtil::GetGenericPntValue(*trigger, pnt));
            // Without numbers the form skips the filling, so braces in it are shown as they are
            // and cause no error.
            return numbers.empty() ? form : Fill(form, numbers);
        }
    };

    // ScreenMessage builds on Action and not on ActionOf, so this constructor has to set the type.
    // FIELDS_ON has to name the inherited fields as well.
    struct TsaPopupMessage : ScreenMessage {
        std::string sfxId = "BasicPopupMsg";
        FIELDS_ON(TsaPopupMessage, Action, sfxId, msgForm, xpos, ypos, pntArray)

        TsaPopupMessage() { actionType = ActionType::PopupMessage; }
        void DoAction() override
        {
            if (sfxId.empty())
                return QvDebug::Log(LogCat::Scenario, "TsaPopupMessage - SfxId가 지정되지 않았습니다");
            View().ShowPopupMessage(xpos, ypos, sfxId, GetMessage());
        }
    };

    struct TsaScreenText : ScreenMessage {
        std::string sfxId = "BasicScreenText", name = "Default";
        FIELDS_ON(TsaScreenText, Action, sfxId, name, msgForm, xpos, ypos, pntArray)

        TsaScreenText() { actionType = ActionType::SetScreenText; }
        void DoAction() override
        {
            if (sfxId.empty())
                return QvDebug::Log(LogCat::Scenario, "TsaSetScreenText - SfxId가 지정되지 않았습니다");
            View().ShowScreenText(name, xpos, ypos, sfxId, GetMessage());
        }
    };

    // ---- Pictures and sounds ----

    struct TsaFadeScreen : ActionOf<ActionType::FadeScreen> {
        float r = 0, g = 0, b = 0;
        bool useColor = false;
        float a = 1, timeout = 1;    // how dark, and after how many seconds
        std::string nextTrigger;     // when that is reached
        FIELDS_ON(TsaFadeScreen, Action, r, g, b, useColor, a, timeout, nextTrigger)
        void DoAction() override
        {
            // Without useColor the view gets no colour at all, and r, g and b have no effect. The
            // colour's own alpha is fixed at 1 because the strength of the fade travels separately
            // in a.
            View().FadeScreen(useColor ? std::optional(Color{r, g, b, 1}) : std::nullopt, a, timeout,
                WhileAlive(Scenario(), [this] { Scenario().CallTrigger(nextTrigger); }));
        }
    };

    struct TsaSetCameraView : ActionOf<ActionType::SetCameraView> {
        std::string viewName = "Normal";
        FIELDS_ON(TsaSetCameraView, Action, viewName)
        void DoAction() override { View().SetCameraView(viewName); }
    };

    struct TsaShowHideUI : ActionOf<ActionType::ShowHideUI> {
        bool show = true;
        FIELDS_ON(TsaShowHideUI, Action, show)
        void DoAction() override { View().ShowHideUI(show); }
    };

    struct TsaShowMeshPart : ActionOf<ActionType::ShowMeshPart> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName, meshName;
        bool show = true;
        FIELDS_ON(TsaShowMeshPart, Action, selType, selName, meshName, show)
        void DoAction() override
        {
            // No limit is passed here, unlike for the balloon, so the part is switched on each
            // actor the selection yields.
            ForEachActor(selType, selName, [&](Actor& actor) { View().ShowMeshPart(actor, meshName, show); });
        }
    };

    struct TsaPlaySound : ActionOf<ActionType::PlaySound> {
        std::string soundId;
        // Divided by 100 as a float, so 50 reaches the view as 0.5. The value is not clamped.
        int volume = 100;    // percent
        float pitch = 1;
        FIELDS_ON(TsaPlaySound, Action, soundId, volume, pitch)
        void DoAction() override { View().PlaySoundId(soundId, float(volume) / 100, pitch); }
    };

    // An effect or a cut scene, and the triggers that run when it begins, ends or is skipped.
    struct TsaLoadSfx : ActionOf<ActionType::PlaySfx> {
        std::string sfxId = "SfxId";
        LocationType2 locType{};
        AttachmentSite attachSite{};
        SfxAttachType attachType{};
        std::string locName;
        std::string cutsceneStartTriggerName, nextTriggerName, skipTriggerName;
        std::vector<std::string> paramKeys, paramValues;
        bool showSkipBt = false;
        FIELDS_ON(TsaLoadSfx, Action, sfxId, locType, attachSite, attachType, locName, cutsceneStartTriggerName, nextTriggerName,
            skipTriggerName, paramKeys, paramValues, showSkipBt)

        void DoAction() override
        {
            const bool isOnActor = locType == LocationType2::SpecificActor || locType == LocationType2::CurrentActor;
            // What locName means depends on locType: for SpecificActor it names an actor, for
            // Beacon a beacon. CurrentActor does not read it.
            Actor* const actor = !isOnActor              ? nullptr
                : locType == LocationType2::CurrentActor ? GetCurrentActor()
                                                         : Simul().FindActorByName(locName);
            // If the wanted actor is missing, the effect is not loaded and none of its triggers
            // run. A scenario that waits for one of them needs another way on.
            if (isOnActor && !actor)
                return;
            ScenarioSfx sfx{sfxId, locType == LocationType2::Beacon ? locName : "", actor, attachSite, attachType, paramKeys,
                paramValues, showSkipBt, {}, {}};
            // The joined names are empty only if all three are. In that case no callbacks are set,
            // and the fade in OnDestroy does not take place either.
            if (!(cutsceneStartTriggerName + nextTriggerName + skipTriggerName).empty()) {
                sfx.onCutsceneStart = WhileAlive(Scenario(), [this] { RunNext(cutsceneStartTriggerName); });
                sfx.onDestroy = WhileAlive(Scenario(), [this](bool isSkipBtShown) { OnDestroy(isSkipBtShown); });
            }
            View().LoadSfx(sfx);
        }

    private:
        void OnDestroy(bool isSkipBtShown) const
        {
            // An effect can also end because the scenario is being taken down. Then nothing may
            // fade or run any more.
            if (Scenario()._willDestroy)
                return;
            constexpr float fadeTime = 0.2f;
            View().FadeScreen({}, 0, fadeTime, {});
            // One trigger runs, not both. A skip without a skip trigger falls back on the next
            // one, so the scenario still goes on.
            RunNext(isSkipBtShown && !skipTriggerName.empty() ? skipTriggerName : nextTriggerName);
        }
        void RunNext(const std::string& name) const
        {
            // The name is looked up in this action's own trigger system, whereas TsaFadeScreen
            // asks the whole scenario. A name that finds nothing is passed over.
            Trigger* const next = Scenario()._willDestroy ? nullptr : system->FindTrigger(name);
            if (next)
                next->Update();
        }
    };

    void AddPresentationActions(KindList& kinds)
    {
        kinds.Add<TsaStartActorTalk, TsaShowTextBalloon, TsaPopupMessage, TsaScreenText>();
        kinds.Add<TsaFadeScreen, TsaSetCameraView, TsaShowHideUI, TsaShowMeshPart, TsaPlaySound, TsaLoadSfx>();
    }

}
