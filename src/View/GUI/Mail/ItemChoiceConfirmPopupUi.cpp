/*
 * Serves both confirm screens, for heroes and for gear, and accepts the mail on Ok. The item id
 * alone tells the kind: it is looked up as a hero first and as gear only if that fails, and
 * ShowHero or ShowGear fills the labels. After the server's answer the popup closes with Ok, and
 * ShowGift presents the rewards.
 */
#include "View/GUI/Mail/ItemChoiceConfirmPopupUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Entity/Mail.h"
#include "Framework/Settings/ViewSettings.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Mail/MailReadPageUi.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/Util/ItemOptLabels.h"

COMPONENT(ItemChoiceConfirmPopupUi)

void ItemChoiceConfirmPopupUi::OnTest()
{
    SetUiParam(ItemChoiceConfirmPopupUiParam{.itemId = uiId == UiId::HeroChoiceConfirmPopupUi ? 110011 : 110203});
}

void ItemChoiceConfirmPopupUi::OnInit()
{
    const CharacterDef* hero = CharacterDB::Get().FindDef(_uiParam->itemId);
    const ItemDef* gear = hero ? nullptr : ItemDB::Get().FindDef(_uiParam->itemId);
    _confirmMsg->SetText(Tr(hero ? "용병_선택_1" : "아이템_선택_1"));
    // The pointers serve as switches: the gear part is on only for gear, the description only for
    // a hero. An id found in neither table turns both off.
    _infosGearItem->SetActive(gear);
    _desc->SetActive(hero);
    if (hero)
        ShowHero(*hero);
    else if (gear)
        ShowGear(*gear);
}

void ItemChoiceConfirmPopupUi::ShowGear(const ItemDef& gear)
{
    _product->Setup(Reward(RewardType::Gear, 1, gear.id));
    _name->SetText(gear.Name());
    _name->SetColor(EntryOrFirst(ViewSettings::Get().inven.rarityNameColors, gear.rarity));
    _have->SetText(Format("{0} {1}", Tr("보유_수량"), IItemManager::Get().GetItemQuantity(gear.id)));
    for (int i = 0; i < int(_opts.size()); i++) {
        const auto& [name, value] = _opts[size_t(i)];
        GameViewUtil::FillItemOptLabelsWithItemDef(name, value, {}, gear, i);
        // One row more than subOptNum is shown: with 2, rows 0, 1 and 2 stay on and the rest are
        // hidden.
        name->SetActive(i <= gear.subOptNum);
        value->SetActive(i <= gear.subOptNum);
    }
}

void ItemChoiceConfirmPopupUi::ShowHero(const CharacterDef& hero)
{
    _product->Setup(Reward(RewardType::Character, 1, hero.id));
    _name->SetText(hero.Name());
    _name->SetColor(EntryOrFirst(ViewSettings::Get().inven.promoteCharNameColor, hero.rarity));
    _desc->SetText(hero.Desc());
    _have->SetText(ICharacterManager::Get().FindCharacterRegardlessRarity(hero.id) ? Tr("보유_중") : "");
}

// The open letter has done its work once the player has seen what he got.
static void ShowGift(const std::vector<Reward>& rewards)
{
    // Looks the letter up when it runs instead of holding on to it, so a letter that has closed
    // meanwhile is simply not found.
    const auto closeLetter = [] {
        if (const Ref<UiCtrl> letter = GuiManager::Get().FindUi(UiId::MailContextPopupUi))
            letter->Close();
    };
    // Without a popup there would be no result to wait for, so the letter is closed at once.
    if (const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(RewardPopupUiParam{.rewardArray = rewards}))
        popup->SetResultCb(closeLetter);
    else
        closeLetter();
}

void ItemChoiceConfirmPopupUi::OnClickOk()
{
    // Without a mail, as in OnTest, there is nothing to accept.
    if (!_uiParam->mail)
        return;
    MailReadPageUi::SendMailAccept(
        *_uiParam->mail, _uiParam->itemId, [this, life = Opening().GetLife()](const std::vector<Reward>& rewards) {
            // The popup may be gone when the answer comes. The gift is shown all the same, because
            // the mail is accepted by then. The Ok result is what HeroChoicePopupUi waits for
            // before it closes too.
            if (life.IsAlive())
                Close(UiResult{ButtonId::Ok});
            ShowGift(rewards);
        });
}
