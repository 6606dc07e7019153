/*
 * Fills the screen that follows an attempt at combining: one panel shows the new piece with its
 * options, skill and doll, the other names the piece that failed to appear and offers another
 * attempt at a price. The caller passes its callbacks with each Show call, and the buttons only
 * answer through them, so the combining itself happens elsewhere. The failed item and the count of
 * failures are kept, because the retry button works out its price again from them.
 */
#include "View/GUI/Forge/ItemCombineResultUi.h"

#include "DB/CharacterImageDB.h"
#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "DB/SkillDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Common/SkillEffectTextFormatter.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Forge/CombineParams.h"
#include "View/GUI/PackageShop/DollOnPivot.h"
#include "View/Util/ItemOptLabels.h"

COMPONENT(ItemCombineResultUi)

void ItemCombineResultUi::OnTest()
{
    constexpr int staffOfYsolde = 119001;
    ShowSuccess(IItemManager::Get().CreateItem(ItemDB::Get().GetDef(staffOfYsolde), 0, true), {});
}

// What it changes of its owner's skill; a piece for everybody may have a skill of its own.
static std::string DescribeSkill(const GearItemDef& gear, IItem& item)
{
    // -1 marks gear that is tied to no character or job; other gear gets the text on how it
    // modifies a skill.
    if (gear.charIdOrJobType != -1)
        return SkillEffectTextFormatter::DoFormatSkillModEffectForItem(item, 0);
    const SkillDef* skill = SkillDB::Get().FindDef(gear.GetSkillAttrib().id);
    // A skill id without an entry gives an empty text.
    return skill ? SkillEffectTextFormatter::DoFormat(*skill, 0) : "";
}

void ItemCombineResultUi::ShowSuccess(const std::shared_ptr<IItem>& item, Answers answers)
{
    const GearItemDef& gear = GearItemDB::Get().GetDef(item->itemId);
    const CharacterImageDef* owner = CharacterImageDB::Get().FindDef(gear.charIdOrJobType);    // a job has no picture
    _answers = std::move(answers);
    _successUi->SetActive(true);
    _failUi->SetActive(false);
    SetActive(true);
    _successResultItemUi->UpdateWith(*item);
    _successItemNameLb->SetText(gear.Name());
    for (size_t i = 0; i < _opts.size(); i++)
        GameViewUtil::FillItemOptLabelsWithItem(_opts[i].name, _opts[i].value, {}, *item, int(i));
    _skillDesc->SetText(DescribeSkill(gear, *item));
    // Gear whose id finds no character, or one without an image, falls back to the guide's
    // picture.
    ShowDoll(*_dollPivot, owner && !owner->imageName.empty() ? owner->imageName : "NPC_Guide");
}

void ItemCombineResultUi::ShowFailure(const std::shared_ptr<IItem>& item, int retryCnt, Answers answers)
{
    const int limit = MiscDB::Get().maxRetryCombineCnt();
    _answers = std::move(answers);
    // Item and count must be stored before GetRetryPrice is called below, since it reads both
    // members.
    _resultItem = item;
    _retryCnt = retryCnt;
    _successUi->SetActive(false);
    _failUi->SetActive(true);
    SetActive(true);
    _failResultItemUi->UpdateWith(*item);
    _failItemNameLb->SetText(GearItemDB::Get().GetDef(item->itemId).Name());
    const bool canRetry = GetRetryPrice() >= 0;
    _failInfoLb->SetText(
        canRetry ? Tr("합성실패_재료장비_파괴_루비소모_최대{0}회까지_재합성가능", limit) : Tr("합성실패_재료장비_파괴"));
    _retryBt->SetActive(canRetry);
    // The attempt on offer counts as remaining: with a limit of 3, the first failure shows 3/3 and
    // the third 1/3.
    _retryBtLb->SetText(Tr("재합성({0}/{1})", limit - retryCnt + 1, limit));
}

EscapeKey ItemCombineResultUi::OnEscapeKey()
{
    // Escape does what the visible panel's own button does, so the caller gets its answer either
    // way.
    _successUi->IsActiveSelf() ? OnClickOkBt() : OnClickCloseBt();
    return EscapeKey::Taken;
}

// The table has a row for each rarity, starting at the lowest that can be combined, and a column
// for each failure. The count must be at least 1, as the first failure reads column 0. Past the
// limit, or outside the table, there is no price and ShowFailure hides the button.
int ItemCombineResultUi::GetRetryPrice() const
{
    if (_retryCnt > MiscDB::Get().maxRetryCombineCnt())
        return -1;
    const auto& prices = MiscDB::Get().retryCombineGems();
    const int row = GearItemDB::Get().GetDef(_resultItem->itemId).rarity - MiscDB::Get().combinableGearRarity();
    const bool isKnown = row >= 0 && row < int(prices.size()) && _retryCnt <= int(prices[size_t(row)].size());
    return isKnown ? prices[size_t(row)][size_t(_retryCnt - 1)] : -1;
}

void ItemCombineResultUi::OnClickCombineRetryBt()
{
    const int price = GetRetryPrice();
    if (price < 0)
        return talk::Toast(Tr("재시도_횟수를_초과하였습니다"));
    Open(ItemCombineRetryPopupUiParam{._retryCnt = _retryCnt, ._cash = price},
        [this, price](const ItemCombineRetryPopupUiResult& result) {
            if (!result._isRetry)
                return;
            // Gems are compared only after the player agrees, with the very price the popup
            // showed. If they fall short no callback runs, so the offer stays open during the
            // visit to the shop.
            if (IPlayerManager::Get().GetPlayerData().cash() < price)
                IScreens::Get().GotoRubyShop();
            else
                Answer(_answers.onRetry);
        });
}
