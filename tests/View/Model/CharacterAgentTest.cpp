/*
 * Runs battles with and without bodies for their actors, and checks what agents and models show.
 * SeenBattle gives each new actor an agent as its proxy and lets a frame pass after each step of
 * the battle, so the view follows the simulation. The agent tests play past the first second
 * before they ask for an agent, since the proxy comes only with the message of the actor's
 * creation. The model tests need no battle: they load a model, drive it by hand and destroy it at
 * the end.
 */
#include "View/Model/CharacterAgent.h"

#include "DB/SkillDB.h"
#include "Engine/Scene/Clocks.h"
#include "Logic/Battle/SkillVisualDef.h"
#include "Logic/LogicEvents.h"
#include "View/Effect/SkillVisualSfxPool.h"
#include "View/Model/CharacterModel.h"
#include "View/Model/ModelLoader.h"
#include "tests/Logic/Battle/DemoBattle.h"

#include <gtest/gtest.h>

namespace {
    // A battle whose actors have bodies, and a world that goes on around it.
    class SeenBattle : public DemoBattle {
    public:
        using DemoBattle::DemoBattle;
        // This body runs before the base class is torn down, so the characters go while the battle
        // they belong to still exists.
        ~SeenBattle() override { world::DestroyNow(_root); }

        void OnGameMsg(const GameMsg& msg) override
        {
            DemoBattle::OnGameMsg(msg);
            // Other messages give null here and are passed by. An actor that already has a proxy
            // keeps it, so a repeated message makes no second body.
            if (const auto* created = msg.As<GMActorCreated>(); created && !created->actor->GetProxy())
                created->actor->SetProxy(GameViewUtil::CreateCharacterAgent(*_root, *created->actor).Get());
        }
        void Step() override
        {
            // The battle moves first and the frame follows, so the frame draws the state of this
            // step.
            DemoBattle::Step();
            loop::RunFrame(0.05);
        }
        CharacterAgent& GetAgentOf(TeamType team)
        {
            // Takes the first actor of the team, which must exist. The cast holds because
            // OnGameMsg put a CharacterAgent there as the proxy.
            return *static_cast<CharacterAgent*>(simul->GetAllIActorsForTeam(team).front()->GetProxy());
        }

    private:
        Ref<Object> _root = world::Create("Characters");
    };

    TEST(CharacterAgents, DontChangeTheirBattle)
    {
        for (const int stageId : {10401, 3000101}) {
            // The same stage is fought twice, and equal hashes mean that the agents left the
            // course of the battle alone.
            DemoBattle unseen(stageId);
            unseen.Fight();
            SeenBattle seen(stageId);
            seen.Fight();
            EXPECT_EQ(seen.hash, unseen.hash) << stageId;
            EXPECT_EQ(seen.GetErrors(), std::vector<std::string>()) << stageId;
        }
    }

    TEST(CharacterAgents, LetTextsRiseOneAfterTheOther)
    {
        SeenBattle battle;
        battle.PlayUntil([&] { return battle.simul->GetTime() > 1; });
        CharacterAgent& agent = battle.GetAgentOf(TeamType::Ally);
        std::vector<std::pair<FontMoveLayer, int64_t>> shown;
        // The listener writes to a local list but hangs on a global event, so it has to be removed
        // before the test returns. The checks in between are EXPECTs, which don't leave early.
        const auto listener = LogicEvents::onCreateFontMove.Add(
            [&](IActor&, const CombatResult& result) { shown.emplace_back(result.fontMoveLayer, result.giveDealPnt); });

        using enum FontMoveLayer;
        // The damage serves as a label: 1, 2 and 3 tell in the list which hit a text came from.
        CombatResult hit{
            .category = CombatResultCategory::DamageOrHealOrMp, .judgeType = CombatJudgeType::Critical, .giveDealPnt = 1};
        agent.CreateFontMove(hit);    // a number and the word "critical", at once
        hit.judgeType = CombatJudgeType::Normal;
        hit.giveDealPnt = 2;
        agent.CreateFontMove(hit);
        hit.judgeType = CombatJudgeType::Miss;
        hit.giveDealPnt = 3;
        agent.CreateFontMove(hit);
        EXPECT_EQ(shown, (decltype(shown){{Dmg, 1}, {JudgeText, 1}}));
        loop::RunFrame(0.1);
        EXPECT_EQ(shown.size(), 2);
        // Now 0.25 seconds have passed, and both waiting hits appear in one frame. The normal hit
        // gives only its number, the miss only its word.
        loop::RunFrame(0.15);
        EXPECT_EQ(shown, (decltype(shown){{Dmg, 1}, {JudgeText, 1}, {Dmg, 2}, {JudgeText, 3}}));

        for (int i = 0; i < 12; i++)
            agent.CreateFontMove(hit);
        // Cleared after the twelve calls, so a text shown during a call would be missing from the
        // counts: 2 come in the frame and the flush brings the other 10.
        shown.clear();
        loop::RunFrame(0.01);
        EXPECT_EQ(shown.size(), 2);    // never more than ten wait
        agent.FlushFontMoveQueue();
        EXPECT_EQ(shown.size(), 12);

        shown.clear();
        // Of 60 texts no more than ten may wait, and the 45 frames give these 4.5 seconds to
        // appear.
        for (int i = 0; i < 60; i++)
            agent.CreateFontMove(hit);
        for (int i = 0; i < 45; i++)
            loop::RunFrame(0.1);
        EXPECT_EQ(shown.size(), 60);    // the last ones aren't late
        LogicEvents::onCreateFontMove.Remove(listener);
    }

    // It hangs on a bone and goes back to its pool while the actor is hidden.
    TEST(CharacterAgents, AnEffectThatEndsUnseenIsSeenInItsNextUse)
    {
        const Ref<Object> root = world::Create("SFX Root");
        SeenBattle battle;
        battle.PlayUntil([&] { return battle.simul->GetTime() > 1; });
        CharacterAgent& agent = battle.GetAgentOf(TeamType::Ally);
        const SfxEntry entry{
            .sfx = "Effects/Sfx/ShieldDome", .attachSite = AttachmentSite::Center, .attachType = SfxAttachType::AsChild};
        // A play that is already over gives null and counts as unseen. Otherwise the renderer's
        // own switch decides.
        const auto isSeen = [](const SfxRef& played) {
            const Ref<SfxPlay> play = played.To<SfxPlay>();
            return play && play->sfx.GetObject().FindDown<Renderer>()->IsEnabled();
        };
        const SfxRef first = agent.PlaySfx(entry, false);
        EXPECT_TRUE(isSeen(first));
        agent.SetVisible(false);
        EXPECT_FALSE(isSeen(first));
        // The effect ends while its renderer is off. The agent becomes visible only afterwards, so
        // it can't switch this effect on again; the next use has to do that itself.
        first.To<SfxPlay>()->sfx.Unload();
        agent.SetVisible(true);
        EXPECT_TRUE(isSeen(agent.PlaySfx(entry, false)));
        // The pool is shared by the whole program, so it is emptied before the root goes.
        SkillVisualSfxPool::Get().RemoveAll();
        world::DestroyNow(root);
    }

    TEST(CharacterModels, GetTheirOwnLookBackAfterAnyOther)
    {
        const Ref<CharacterModel> model = GameViewUtil::LoadModel("Bram");
        const Ref<Renderer> body = model->GetObject().FindDown<MeshRenderer>();
        // Holding the material keeps it alive while the body wears another, so the comparisons
        // below are with the real first one.
        const MaterialRef own = body->GetMaterial();
        const Shader* shader = own->shader;
        using enum SEShaderFxType;
        // Golden comes twice to show that a repeated look isn't mistaken for the model's own. None
        // comes last and has to bring that one back.
        for (const SEShaderFxType look : {Sandified, Petrified, Golden, Golden, Hidding, None}) {
            model->ChangeBuffShaderFx(look);
            EXPECT_EQ(body->GetMaterial() == own, look == None) << EnumName(look);
            EXPECT_EQ(own->shader, shader);
        }
        // Hiding changes the shader inside the own material instead of swapping the material. The
        // second call must not remember the hiding shader as the one to restore, since a single
        // false has to undo both.
        model->SetHiding(true);
        model->SetHiding(true);
        EXPECT_NE(own->shader, shader);
        model->SetHiding(false);
        EXPECT_EQ(own->shader, shader);
        world::DestroyNow(model->GetObject());
    }

    TEST(CharacterModels, ShowTheSelectionThroughTheirHits)
    {
        const Ref<CharacterModel> model = GameViewUtil::LoadModel("Bram", 1.5f);
        EXPECT_EQ(model->originalScale, 1);
        EXPECT_FLOAT_EQ(model->GetObject().GetLocalScale().x, 1.5f);
        const Ref<Renderer> body = model->GetObject().FindDown<MeshRenderer>();
        loop::RunFrame(0.01);
        EXPECT_EQ(body->GetMaterialColor(), Color(1, 1, 1, 1));
        model->StartFlash(ModelFlashType::Selection);
        loop::RunFrame(0.01);
        EXPECT_GT(body->GetMaterialColor().r, 1.1f);    // brighter, not darker
        // These 2.5 seconds outlast the flash, after which the colour must be exactly white again.
        for (int i = 0; i < 50; i++)
            loop::RunFrame(0.05);
        EXPECT_EQ(body->GetMaterialColor(), Color(1, 1, 1, 1));
        // Floating lifts the pivot to a height of 2 within 0.8 seconds, and Idle brings it down to
        // 0 in the same time.
        model->OnChangeActionState(ActorState::Float, 0);
        loop::RunFrame(0.4);
        loop::RunFrame(0.4);
        EXPECT_FLOAT_EQ(model->GetPivot().y, 2);
        model->OnChangeActionState(ActorState::Idle, 0);
        loop::RunFrame(0.4);
        loop::RunFrame(0.4);
        EXPECT_FLOAT_EQ(model->GetPivot().y, 0);
        world::DestroyNow(model->GetObject());
    }
}
