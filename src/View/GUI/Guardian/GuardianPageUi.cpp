/*
 * Lists the guardians as cards in two columns and lets the player call a missing one. OnRefresh
 * sorts them into two groups, destroys what it made before and builds headings and cards anew from
 * templates, so a card does not outlive the next rebuild. A click on a card opens the guardian's
 * own screen; its summon button leads through a question and a request to ShowSummoned. Tutorials
 * reach in by two tricks, which loosen the checks on summoning, and by FindButtonForTutorial,
 * which points them to a card or its button.
 */
#include "View/GUI/Guardian/GuardianPageUi.h"

#include "DB/GuardianDB.h"
#include "DB/I18N.h"
#include "DB/TutorialTaskDB.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UIDragRelay.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Common/NameTables.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/ITutorialManager.h"
#include "Protocol/HeroCommands.h"
#include "View/GUI/Barrack/HeroParams.h"
#include "View/GUI/Base/ButtonFindParam.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Rewards/SceneChange.h"
#include "View/Util/GuiUtil.h"
#include "View/Util/TextureLoader.h"

COMPONENT(GuardianWideListEntryUiCtrl)
COMPONENT(GuardianPageUi)

static bool HasSummonTrick()
{
    using enum TutorialTrickType;
    return ITutorialManager::Get().HasTrick(ShowSummonBt) || ITutorialManager::Get().HasTrick(ShowSummonBt_FixChar);
}

// ---- A card ----

void GuardianWideListEntryUiCtrl::UpdateWith(const GuardianDef& def, const std::shared_ptr<ICharacter>& owned)
{
    hero = owned;
    charDef = &def;
    // A missing guardian counts as level 0, so the same lookups below give the cost of calling it.
    const int lv = owned ? owned->lv : 0;
    TextureLoader::Load(*_portrait, ResourcesPath::portraitRootDir + def.portrait);
    _portrait->SetColor(owned ? Color() : Color{0.4f, 0.4f, 0.4f, 1});
    _name->SetText(def.Name());
    _rarityStars->SetSpriteName(SpriteNames::rarityStars[std::clamp(def.rarity, 0, 5)]);
    _rarityStars->MakePixelPerfect();
    _level->SetText(std::to_string(lv + 1));
    _Desc->SetText(Tr(owned ? "강화_재료" : "소환_재료"));

    const IGuardianManager::LevelUp next = IGuardianManager::Get().IsPossibleLevelUp(def.id, lv);
    _summonBt->SetActive(!owned && next.isPossible);
    // Slots beyond the guardian's materials are hidden. For the others heldMaterials must have an
    // entry even if none is held, since at() throws on an unknown id.
    for (size_t i = 0; i < _materials.size(); i++)
        if (i < def.materials.size())
            _materials[i].Show(
                def.materials[i], CharacterUtil::GetGuardianSkillUpRequiredMtrlCnt(lv), next.heldMaterials.at(def.materials[i]));
        else
            _materials[i].Hide();
    _redMark->SetActive(ICharRedMarkManager::Get().HasRedMark_Guardian(def.id));
}

// ---- The page ----

static constexpr float entryHeight = 168;    // from card to card

void GuardianPageUi::OnInit()
{
    for (Event<>* event : {&LogicEvents::onGuardianModified, &LogicEvents::onItemsModified})
        Listen(*event, [this] { SetNeedRefresh(); });
    Listen(LogicEvents::onTutorialSkip, [this](int) { SetNeedRefresh(); });
    Refresh();
}

void GuardianPageUi::OnClose() { IGuardianManager::Get().ClearAllNewState(); }

void GuardianPageUi::OnRefresh(int)
{
    // Asks for another refresh instead, so the rebuild is put off until the finger is lifted.
    if (scrollView->IsPressed())
        return SetNeedRefresh();    // the card under the finger would go
    const IGuardianManager& guardians = IGuardianManager::Get();
    std::vector<Entry> first, missing;
    // Only ids that end in 0 stand for a guardian that can be called; evolution raises the last
    // digit. The search ignores rarity, so owning 610012 keeps 610010 from being listed as
    // missing.
    for (const GuardianDef* def : GuardianDB::Get().GetAllDefs())
        if (def->id % 10 == 0 && FrontInfo::CanService(int(def->serviceType))
            && !guardians.FindCharacterRegardlessRarity(def->id))
            (guardians.IsPossibleLevelUp(def->id, 0).isPossible ? first : missing).push_back({def});
    for (const auto& guardian : guardians.GetGuardianList())
        if (const GuardianDef* def = GuardianDB::Get().FindDef(guardian->charId))
            first.push_back({def, guardian});

    // _made is emptied before the objects are destroyed, and the new cards are then added to a
    // fresh list.
    for (const Ref<Object>& made : std::exchange(_made, {}))
        world::DestroyNow(made);
    _entries.clear();
    float y = 0;
    AddSection("보유_수호신", first, y);
    if (!missing.empty())
        AddSection("미보유_수호신", missing, y);
    scrollView->MarkBoundsStale();
    scrollView->ResetPosition();
}

void GuardianPageUi::AddSection(std::string_view title, const std::vector<Entry>& entries, float& y)
{
    // y is the running lower edge and goes down from 0. Three entries in the first section put the
    // heading at -22, the first two cards at -128 and the third at -296, and leave y at -380 for
    // the next section.
    constexpr float entryWidth = 519, headingHeight = 44;
    const auto add = [this](const Ref<Object>& templ, float atY) {
        const Ref<Object> made = world::Clone(*templ, &scrollView->GetObject());
        made->SetLocalPosition({templ->GetLocalPosition().x, atY, 0});
        made->SetActive(true);
        _made.push_back(made);
        return made;
    };
    // Only a section that has another above it gets a dividing line.
    if (y < 0)
        add(templateLine, y - 4);
    add(templateLabel, y - headingHeight / 2)->FindDown<UILabel>(true)->SetText(Tr(title));
    y -= headingHeight;
    for (size_t i = 0; i < entries.size(); i++)
        AddEntry(entries[i], {(i % 2 ? 0.5f : -0.5f) * entryWidth, y - entryHeight * (float(i / 2) + 0.5f), 0});
    // Rounds up, so a last row with a single card takes its full height.
    y -= entryHeight * float((entries.size() + 1) / 2);
}

void GuardianPageUi::AddEntry(const Entry& entry, Vec3 place)
{
    const Ref<Object> object = world::Clone(templateListEntry->GetObject(), &scrollView->GetObject());
    object->SetLocalPosition(place);
    object->SetActive(true);
    UIDragRelay::AddToAll(*object);
    const Ref<GuardianWideListEntryUiCtrl> card = object->Get<GuardianWideListEntryUiCtrl>();
    card->UpdateWith(*entry.def, entry.owned);
    // The handlers below hold copies, because entry belongs to lists that are gone once OnRefresh
    // returns.
    const int charId = entry.def->id;
    card->onClick = [charId, owned = entry.owned] { GoTo(GuardianInfoUiParam{.guardian = owned, .charId = charId}); };
    card->onClickSummon = [this, charId] { OnClickSummonBt(charId); };
    _made.push_back(object);
    _entries.push_back(card);
}

// ---- Calling one ----

void GuardianPageUi::OnClickSummonBt(int charId)
{
    constexpr int maxGuardians = 100;
    // A summon trick lifts the limit, so a full inventory cannot block the tutorial.
    if (!HasSummonTrick() && IGuardianManager::Get().GetGuardianCnt() >= maxGuardians)
        return talk::Toast(Tr("인벤토리가_가득_찼습니다"));
    talk::Ask(*this, Tr("수호신_소환"), [this, charId] {
        // With this trick no request is sent; ShowSummoned goes straight on, provided the guardian
        // is already owned.
        if (ITutorialManager::Get().HasTrick(TutorialTrickType::ShowSummonBt_FixChar))
            return ShowSummoned(charId);
        std::vector<talk::OnError> errors;
        // While a tutorial is active, this error gets a handler that does nothing.
        if (ITutorialManager::Get().HasActiveTutorial())    // it was called before the tutorial was broken off
            errors.emplace_back(ErrorCode::PlayerNameAlreadyExist, std::function<void()>([] {}));
        talk::Send(
            *this, NetSummonGuardian(charId), [this, charId](const DefaultResult&) { ShowSummoned(charId); }, errors);
    });
}

void GuardianPageUi::ShowSummoned(int charId)
{
    // Leaves before the tricks are cleared, so they stay in force if the guardian is not there.
    if (!IGuardianManager::Get().FindGuardianByCharId(charId))
        return;
    ITutorialManager::Get().ClearTrick(TutorialTrickType::ShowSummonBt);
    ITutorialManager::Get().ClearTrick(TutorialTrickType::ShowSummonBt_FixChar);
    ICharRedMarkManager::Get().ExecuteCommandAll(charId);
    GameViewUtil::ShowSceneChangeSfx([charId] {
        GuiManager::Get().LoadMainUi(UiId::GuardianEvolutionProgressUi,
            EvolutionProgressUiParam{
                .usage = EvolutionProgressUiParam::Usage::Summon, .beforeDef = &GuardianDB::Get().GetDef(charId)},
            UiPush::PushAll);
    });
}

// ---- Tutorials ----

bool GuardianPageUi::FindButtonForTutorial(ButtonFindParam& param)
{
    if (param.findType != ButtonFindType::CharNameKey)
        return false;
    // Searches the cards of the last refresh, so a guardian that is not listed gives false.
    const auto found = std::ranges::find_if(_entries, [&](const auto& card) { return card->charDef->nameKey == param.id; });
    if (found == _entries.end())
        return false;
    GuardianWideListEntryUiCtrl& card = **found;
    if (param.doFocus)
        GuiUtil::CenterOn(card.GetObject(), *scrollView, entryHeight / 2, GuiUtil::CenterAlign::Top);
    const Object& summonButton = card.GetSummonButton()->GetObject();
    // A hidden summon button cannot be pointed at, so the card itself is the target then.
    param.SetResult(summonButton.IsActiveSelf() ? summonButton : card.GetObject());
    // The tutorial wants to show a summoning even if the guardian is owned, so the card is redrawn
    // as a missing one. That also sets its hero to null, which keeps a repeated search from doing
    // it again; the next rebuild restores the card.
    if (HasSummonTrick() && card.hero) {
        card.UpdateWith(*card.charDef, nullptr);
        card.ShowSummonButtonForTutorialTest();
    }
    return true;
}
