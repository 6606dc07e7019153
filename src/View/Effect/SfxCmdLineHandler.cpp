/*
 * Splits a command line into words, looks the first up in a table and runs the function found
 * there with the effect and all the words, so that arguments begin at words[1]. A command that
 * can't go on throws, and so does words.at() where a word is lacking; Execute catches this and
 * logs it. Other cases, such as an object that isn't found, end quietly. The functions share no
 * state, so each line stands alone.
 */
#include "View/Effect/SfxCmdLineHandler.h"

#include "Engine/Base/Numbers.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Ui/UIWidget.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/ActorProxy.h"
#include "Logic/Battle/IActor.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SfxScreenFader.h"
#include "View/Effect/SfxUtil.h"
#include "View/Model/CharacterModel.h"

#include <strings.h>

namespace {
    using Words = std::vector<std::string>;

    // Each space begins a new word, so the result is never empty and Execute may read words[0]
    // unchecked. An empty line gives one empty word, and "show  Glow" with two spaces gives
    // "show", "" and "Glow", which moves the name to words[2].
    Words Split(const std::string& line)
    {
        Words words(1);
        for (const char c : line)
            if (c == ' ')
                words.emplace_back();
            else
                words.back() += c;
        return words;
    }

    // Throws on anything but a number, which ends the whole command, where ToMember falls back to
    // a default.
    int ToInt(const std::string& word)
    {
        if (const auto number = ParseInt(word))
            return int(*number);
        ExceptionUtil::Throw("{0} is not a number.", word);
    }

    // A number that a list does not have counts as none.
    template<class E> E ToMember(const std::string& word, E last)
    {
        // Text that is no number becomes 0, and so does what lies outside 0 to last. With a last
        // member of 4, "4" is kept, while "5", "-1" and "x" all give the member of value 0. The
        // caller must pass the highest member of the list, or those above it are lost.
        const int64_t number = ParseInt(word).value_or(0);
        return number < 0 || number > int(last) ? E{} : E(number);
    }

    // Throws without an effect or without a name in words[1], but gives null when no object has
    // that name; the callers take null as nothing to do.
    Ref<Object> FindInside(const Ref<Sfx>& sfx, const Words& words)
    {
        if (!sfx)
            ExceptionUtil::Throw("There is no effect to search in.");
        return sfx->GetObject().FindDeep(words.at(1));
    }

    void SetAlpha(const Ref<Sfx>& sfx, const Words& words, float alpha)
    {
        // A missing object is passed over, while an object that is there but is no widget counts
        // as a mistake in the line and throws.
        const Ref<Object> found = FindInside(sfx, words);
        if (!found)
            return;
        const Ref<UIWidget> widget = found->Get<UIWidget>();
        if (!widget)
            ExceptionUtil::Throw("{0} is no widget.", words[1]);
        widget->SetAlpha(alpha);
    }
    void Locate(const Ref<Sfx>&, const Words& words)
    {
        ExceptionUtil::Throw(words.size() < 3 ? "locate wants a source and a destination." : "Not Implemented.");
    }
    void Show(const Ref<Sfx>& sfx, const Words& words) { SetAlpha(sfx, words, 1); }
    void Hide(const Ref<Sfx>& sfx, const Words& words) { SetAlpha(sfx, words, 0); }

    void ParticleBurst(const Ref<Sfx>& sfx, const Words& words)
    {
        // The count is read inside the loop, so a line without one throws only when there is a
        // particle system to use it on.
        if (const Ref<Object> found = FindInside(sfx, words))
            for (const Ref<Particles>& system : found->FindAllDown<Particles>())
                system->Emit(ToInt(words.at(2)));
    }

    void ParticleRestart(const Ref<Sfx>& sfx, const Words& words)
    {
        const Ref<Object> found = FindInside(sfx, words);
        if (!found)
            return;
        for (const Ref<Particles>& system : found->FindAllDown<Particles>(true)) {
            system->Stop();
            // Switched on before Play, so that a system whose object was off can start.
            system->SetActive(true);
            system->Play();
        }
    }

    void ModelAnim(const Ref<Sfx>& sfx, const Words& words)
    {
        // The number of words picks the kind of animation: "modelAnim {hero} 2" has three and
        // plays an action by number, "modelAnim {hero} DoCast 1" has four and pulls a trigger.
        // With any other number of words nothing happens.
        const Ref<CharacterModel> model = SfxUtil::FindTargetCharacterModel(sfx, words.at(1));
        if (model && words.size() == 3)
            model->OnChangeActionState(ActorState::SpecialAction, ToInt(words[2]));
        else if (model && words.size() == 4)
            model->TriggerAnimatorState(words[2], ToInt(words[3]));
    }

    void FadeOut(const Ref<Sfx>&, const Words& words)
    {
        if (words.size() < 2)
            return;
        // White needs exactly three words, in large or small letters; any other third word leaves
        // the fade black.
        const bool isWhite = words.size() == 3 && strcasecmp(words[2].c_str(), "white") == 0;
        SfxScreenFader::Get(GuiLayer::PopupUiOverlay)
            .StartFade(isWhite ? Color{1, 1, 1, 1} : Color{0, 0, 0, 1}, 1, float(ToInt(words[1])));
    }

    void FadeIn(const Ref<Sfx>&, const Words& words)
    {
        if (words.size() >= 2)
            SfxScreenFader::Get(GuiLayer::PopupUiOverlay).StartFadeIn(float(ToInt(words[1])));
    }

    // Places the effect once and attaches it to nothing, so even with a following type it stays
    // where the beacon was. The type only decides whether it also takes the beacon's heading, a
    // turn about the y axis.
    void PlayAtBeacon(const std::string& sfxId, const Beacon& beacon, SfxAttachType attachType)
    {
        const Ref<Sfx> sfx = SfxManager::Get().LoadSfxById(sfxId);
        if (!sfx)
            return QvDebug::Assert(false, "Cannot load sfx: " + sfxId);
        sfx->GetObject().SetPosition(beacon.GetObject().GetPosition());
        if (attachType == SfxAttachType::FixedPosAndRot || attachType == SfxAttachType::FollowPosAndRot)
            sfx->GetObject().SetRotation(Quat::Euler({0, beacon._heading, 0}));
    }

    void LoadSfx(const Ref<Sfx>&, const Words& words)
    {
        IBattleSimulator* battle = IBattleSimulator_::Instance;
        // Without a battle nothing is loaded, not even for the camera, which needs none itself.
        if (words.size() < 5 || !battle)
            return;
        const std::string &sfxId = words[1], &target = words[2];
        const auto site = ToMember(words[3], AttachmentSite::Top);
        const auto attachType = ToMember(words[4], SfxAttachType::FollowPosAndRot);
        // Names are tried in a fixed order: the camera, then actors, then beacons. An actor thus
        // hides a beacon of the same name, and a name that fits none does nothing.
        if (strcasecmp(target.c_str(), "Camera") == 0) {
            const Ref<Camera> camera = Camera::Main();
            if (const Ref<Sfx> sfx = camera ? SfxManager::Get().LoadSfxById(sfxId) : nullptr)
                sfx->Attach(camera->GetObject(), camera->GetObject(), attachType);
        } else if (const IActor* actor = battle->FindIActorByName(target)) {
            // An actor without a proxy ends the search as well; the beacons are not tried after
            // it. Only this branch uses the attachment site.
            if (actor->GetProxy())
                actor->GetProxy()->PlaySfx(sfxId, site, attachType);
        } else if (const Beacon* beacon = battle->FindBeacon(target)) {
            PlayAtBeacon(sfxId, *beacon, attachType);
        }
    }

    struct Command {
        const char* word;
        void (*run)(const Ref<Sfx>& sfx, const Words& words);
        bool isExact = false;    // its letters must be small
    };
    // Exact words must match letter by letter, the others in any case: "FADEOUT" runs, "Show" does
    // not.
    constexpr Command commands[] = {{"locate", Locate, true}, {"show", Show, true}, {"hide", Hide, true},
        {"particleBurst", ParticleBurst}, {"particleRestart", ParticleRestart}, {"modelAnim", ModelAnim}, {"fadeout", FadeOut},
        {"fadein", FadeIn}, {"loadSfx", LoadSfx}};
}

void SfxCmdLineHandler::Execute(Ref<Sfx> sfx, const std::string& cmdLine)
{
    const Words words = Split(cmdLine);
    for (const Command& command : commands) {
        if (command.isExact ? words[0] != command.word : strcasecmp(words[0].c_str(), command.word) != 0)
            continue;
        // Keeps a bad line in a clip from breaking the frame that plays it: the failure goes to
        // the log and the caller sees nothing of it.
        try {
            command.run(sfx, words);
        } catch (const std::exception& failure) {
            QvDebug::Log(std::string("error: ") + failure.what());
        }
        // At most one command runs for a line, whether it succeeded or failed. A word that is not
        // in the table falls through the loop without a message.
        return;
    }
}
