/*
 * Fills a scroll view with sections of portraits: the basic ones, the heroes owned, and those
 * missing if there are any. Each refresh destroys the old entries and builds all sections anew.
 * yBase goes through them by reference and sinks with each header and grid, so the order of the
 * calls is the order on the screen. A click ends in OnClickThumb, which either passes the id on to
 * cbClickedButton or tells the player that he can't use it yet.
 */
#include "View/GUI/GameConfig/PlayerIconChangePopupUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/SoulstoneDB.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UIDragRelay.h"
#include "Engine/Ui/UIScrollView.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/Talk.h"

#include <algorithm>
#include <numeric>
#include <set>

COMPONENT(PlayerIconChangePopupUi)

static std::vector<int> GetOwned()
{
    std::vector<int> owned;
    for (const auto& hero : ICharacterManager::Get().GetCharactersSorted())
        owned.push_back(hero->charId);
    return owned;
}

// Heroes of whom the player has none, at any rarity.
static std::vector<int> GetMissing(const std::vector<int>& ownedIds)
{
    // Each owned id is reduced to that of the hero's lowest rarity, since a soulstone names its
    // hero by baseCharId and not by the rarity owned.
    std::set<int> owned;
    for (const int id : ownedIds)
        owned.insert(CharacterUtil::GetMinRarityCharDef(id).id);
    std::vector<int> missing;
    for (const SoulstoneDef* soulstone : SoulstoneDB::Get().GetAllDefs()) {
        const CharacterDef& hero = CharacterUtil::GetMinRarityCharDef(soulstone->baseCharId);
        if (!owned.contains(soulstone->baseCharId) && FrontInfo::CanService(int(hero.serviceType)))
            missing.push_back(hero.id);
    }
    return missing;
}

void PlayerIconChangePopupUi::UpdateList()
{
    // The loop runs over a copy, so the view's own list of children may change while they are
    // destroyed.
    for (const Ref<Object> child : std::vector(_scrollView->GetObject().GetChildren()))
        world::Destroy(child);
    // The basic portraits are known by their index: a list of three gives 0, 1 and 2.
    std::vector<int> basic(MiscDB::Get().playerPortraitList().size());
    std::iota(basic.begin(), basic.end(), 0);
    const std::vector<int> owned = GetOwned(), missing = GetMissing(owned);
    float yBase = 0;
    AddSection(yBase, Tr("기본_초상화_목록"), basic, true);
    AddSection(yBase, Tr("보유_영웅_목록"), owned, true);
    if (!missing.empty())
        AddSection(yBase, Tr("미보유_영웅_목록"), missing, false);
    _scrollView->MarkBoundsStale();
    _scrollView->ResetPosition();
}

void PlayerIconChangePopupUi::AddHeader(float& yBase, const std::string& headerText)
{
    constexpr float gap = 5;
    const Ref<Object> header = world::Clone(_headerTemplate->GetObject(), &_scrollView->GetObject());
    header->SetActive(true);
    header->Get<UILabel>()->SetText(headerText);
    // The y is the middle of the header. One 40 high at yBase 0 sits at -20 and leaves yBase at
    // -45.
    header->SetLocalPosition({-float(_headerTemplate->GetWidth()) / 2, yBase - _headerTemplate->GetHeight() / 2, 0});
    yBase -= _headerTemplate->GetHeight() + gap;
}

void PlayerIconChangePopupUi::AddSection(
    float& yBase, const std::string& header, const std::vector<int>& portraits, bool canChoose)
{
    constexpr int columns = 5;
    constexpr float size = 130, gap = 10, distance = size + gap, sectionGap = 5;
    AddHeader(yBase, header);
    const int badge = IPlayerManager::Get().GetPlayerData().badge, nobility = IGuildManager::Get().GetMyNobility();
    for (int i = 0; i < int(portraits.size()); i++) {
        const Ref<Object> entry = world::Clone(_userThumbUiTemplate->GetObject(), &_scrollView->GetObject());
        entry->SetActive(true);
        UIDragRelay::AddToAll(*entry);
        // Columns are centred on x = 0, from -2 to 2. Entry 7 gets column 0 and row 1, so it lies
        // at x 0 and y yBase - 205.
        const float column = float(i % columns) - float(columns - 1) / 2, row = float(i / columns);
        entry->SetLocalPosition({column * distance, yBase - row * distance - size / 2, 0});
        const Ref<UserThumbUi> thumb = entry->Get<UserThumbUi>();
        thumb->Setup(portraits[size_t(i)], badge, nobility, UserThumbUi::hidden, true);
        thumb->OnClickAction = [this, portraitId = portraits[size_t(i)], canChoose] { OnClickThumb(portraitId, canChoose); };
    }
    // Rounded up, so that a part-filled row counts: 7 portraits take 2 rows and lower yBase by
    // 275. An empty section lowers it by sectionGap alone.
    const int rows = (int(portraits.size()) + columns - 1) / columns;
    yBase -= float(rows) * size + float(std::max(0, rows - 1)) * gap + sectionGap;
}

void PlayerIconChangePopupUi::OnClickThumb(int portraitId, bool canChoose) const
{
    if (!canChoose)
        talk::Toast(Tr("아직_사용할_수_없습니다."));
    else if (cbClickedButton)
        cbClickedButton(portraitId);
}
