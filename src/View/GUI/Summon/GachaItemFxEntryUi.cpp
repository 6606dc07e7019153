/*
 * Drives one card from its place in the deal to its open face. Setup fills both sides and locks
 * touch, StartCardFetchAnim and StartCardOpenAnim start clips, and OnLateFrame notices when a clip
 * has stopped. _animState tells it which clip that was. DoCompleteOpeningAnim then shows the
 * texts, unlocks touch and reports to the owner through the handler given to Setup.
 */
#include "View/GUI/Summon/GachaItemFxEntryUi.h"

#include "DB/CharacterDB.h"
#include "Framework/Scene/AnimUtil.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Hero/CharacterUtil.h"

#include <algorithm>
#include <utility>

COMPONENT(GachaItemFxEntryUi)

static const CharacterDef* FindHero(const Reward& reward)
{
    // A soulstone stands for a hero as well, so its card gets that hero's colours; other rewards
    // give null and the plain look.
    if (reward.type == int(RewardType::Soul))
        return CharacterDB::Get().FindDef(CharacterUtil::SoulstoneIdToMinRarityCharId(reward.sheetId));
    return reward.type == int(RewardType::Character) ? CharacterDB::Get().FindDef(reward.sheetId) : nullptr;
}

void GachaItemFxEntryUi::Setup(int cardIdx, const Reward& reward, Handler onClickCard, Handler onTurnOverComplete)
{
    _cardIdx = cardIdx;
    _onClick = std::move(onClickCard);
    _onTurnComplete = std::move(onTurnOverComplete);
    _state = EntryState::None;
    _animState = AnimState::None;
    _rewardUi->Setup(reward, {.show1Count = true});
    _rewardUi->SetCustomClickHandler([this] { _onClick(*this); });
    // Touch stays off until the card is open.
    _rewardUi->EnableTouch(false);

    const CharacterDef* hero = FindHero(reward);
    const bool isHero = reward.type == int(RewardType::Character);
    _backShinyFx->SetActive(isHero);
    _newMark->SetActive(isHero && reward.changeSheetId == 0 && reward.changeQuantity == 0);
    ShowBack(hero);
    ShowFace(hero);
    SupressShowingTexts();
}

void GachaItemFxEntryUi::ShowBack(const CharacterDef* hero)
{
    const int grade = hero ? hero->birthGrade : 0;
    // Grade 3 gives the gold frame, purple jewel and glow, grade 2 silver and purple, and the
    // rest, also no hero, normal and blue.
    const FrameType frame = grade == 3 ? FrameType::Gold : grade == 2 ? FrameType::Silver : FrameType::Normal;
    const FrameJewelType jewel = frame == FrameType::Normal ? FrameJewelType::Blue : FrameJewelType::Purple;
    for (int i = 0; i < int(_backImgTex.size()); i++)
        _backImgTex[size_t(i)]->SetActive(i == int(frame));
    for (int i = 0; i < int(_backjewelAniGo.size()); i++)
        _backjewelAniGo[size_t(i)]->SetActive(i == int(jewel));
    _spawnGlowFx->SetActive(frame == FrameType::Gold);
}

void GachaItemFxEntryUi::ShowFace(const CharacterDef* hero)
{
    const ViewSettings::Inven& look = ViewSettings::Get().inven;
    _faceSp->SetColor(hero ? look.GetSoulItemColor(hero->birthGrade, false) : Color::Rgb(0x6d7fa3));
    _nameLb->SetText(GameViewUtil::GetRewardName(GetReward()));
}

void GachaItemFxEntryUi::SupressShowingTexts() { _textsGo->SetActive(false); }
void GachaItemFxEntryUi::RestoreShowingTexts() { _textsGo->SetActive(true); }

// ---- Its way ----

void GachaItemFxEntryUi::StartCardFetchAnim(std::string_view clipName)
{
    _animState = AnimState::PlayingFetchAnim;
    AnimUtil::PlayAnimForward(GetAnimation(), clipName);
    // This is the parent's origin in the card's own scaled units: at x 201.6 with scale 1.2 the
    // tween starts from -168.
    _transformTween->from = -GetObject().GetLocalPosition() / GetObject().GetLocalScale().x;
    _transformTween->ResetToBeginning();
    _transformTween->PlayForward();
}

void GachaItemFxEntryUi::StartCardOpenAnim(std::string_view clipName)
{
    _animState = AnimState::PlayingOpenAnim;
    AnimUtil::PlayAnimForward(GetAnimation(), clipName);
}

void GachaItemFxEntryUi::OnLateFrame()
{
    if (_animState == AnimState::None || IsPlaying())
        return;
    if (_animState == AnimState::PlayingOpenAnim)    // the clip has no event for it
        DoCompleteOpeningAnim();
    _animState = AnimState::None;
}

void GachaItemFxEntryUi::DoCompleteOpeningAnim()
{
    // Set first, so that OnLateFrame doesn't complete the card a second time when a clip has
    // already called this.
    _animState = AnimState::PlayingOpenAnim_GotEndEvent;
    RestoreShowingTexts();
    _rewardUi->EnableTouch(true);
    _rewardUi->PlayRewardChangeFx();
    _onTurnComplete(*this);
}
