/*
 * Keeps the player's record and the server's settings and folds what replies bring into them. A
 * full status replaces the record as a whole; a change overwrites just the fields it carries and
 * merges entrance fees, statue slots and buildings by their keys. The building buffs are rebuilt
 * whenever the building list is replaced or merged. Money and experience only set a flag, and the
 * portal is told later through TrySendPlayerInfo, which the constructor hangs on onReplyApplied.
 * Without a server the record comes from InitForOffline or a saved game, and CompleteForOffline
 * fills its gaps.
 */
#include "Logic/Player/PlayerManager.h"

#include "DB/BuildingDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Entity/ServerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Text/Format.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/NetLogic.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Logic/Player/PlayerUtil.h"
#include "Net/NetProtocolBase.h"
#include "Net/RestUri2.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IPortal.h"
#include "Ports/IRedMarkManagers.h"
#include "Protocol/UnifiedChangedUtil.h"
#include "View/GUI/PlayerLvUp/PlayerLvUpPopupUiParam.h"

#include <algorithm>
#include <utility>

DATA_MANAGER(PlayerManager)

static std::shared_ptr<EntranceFeeListStatus> MakeEntranceFees()
{
    auto fees = std::make_shared<EntranceFeeListStatus>();
    for (const int type : {EntranceFeeType::Food, EntranceFeeType::BloodCrystal, EntranceFeeType::EvilCrystal,
             EntranceFeeType::Arena, EntranceFeeType::GuildRaid})
        fees->storages.emplace_back(type);
    return fees;
}

// Gives the record a stage list and fee storages at once: TakeEntranceFees dereferences the fee
// list unchecked and would fail on a change that came before the first status.
PlayerManager::PlayerManager()
    : EntityDataManager(DataKeeper::PlayerManager),
      _player(std::make_shared<PlayerStatus>()),
      _serverStatus(std::make_shared<ServerStatus>())
{
    _player->stageListStatus = std::make_shared<StageListStatus>();
    _player->entranceFeeListStatus = MakeEntranceFees();
    NetProtocolBase::onReplyApplied.Add<&PlayerManager::TrySendPlayerInfo>(this);
}

// The hook was registered with this object's address, so it has to go before the object does.
PlayerManager::~PlayerManager() { NetProtocolBase::onReplyApplied.Remove<&PlayerManager::TrySendPlayerInfo>(this); }

// Shares the given record instead of copying it. A reference that somebody kept from
// GetPlayerData() does not follow to the new record.
void PlayerManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    _player = status;
    // Later changes and the rebuild below dereference these two lists without a check, so a status
    // that lacks them gets empty ones.
    if (!_player->entranceFeeListStatus)
        _player->entranceFeeListStatus = std::make_shared<EntranceFeeListStatus>();
    if (!_player->buildingListStatus)
        _player->buildingListStatus = std::make_shared<BuildingListStatus>();
    _buildingBuffCache.RebuildBuffs(*_player->buildingListStatus);
    // The push takes its maximum from the level in GetPlayerData(), so _player must be the new
    // record by now.
    if (const auto* stamina = _player->entranceFeeListStatus->GetIntTimed(EntranceFeeType::Food))
        PlayerUtil::CheckSteminaLocalPush(*stamina);
    LogicEvents::onPlayerModified();
}

// ---- Changes ----

void PlayerManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    // The level goes first: when Food comes in the same change, the push for full stamina computes
    // its maximum from the new level.
    const bool hasPlayerChanged = TakeLevelAndMoney(changed), haveFeesChanged = TakeEntranceFees(changed);
    TakeHome(changed);
    if (changed.push)
        _player->push = changed.push;
    if (changed.savedTutorials)
        _player->savedTutorials = *changed.savedTutorials;
    if (changed.dailyQuestDayNo)
        _player->dailyQuestDayNo = changed.dailyQuestDayNo->now;
    if (changed.gwarDailyQuestDayNo)
        _player->gwarDailyQuestDayNo = changed.gwarDailyQuestDayNo->now;
    if (hasPlayerChanged)
        LogicEvents::onCharactersModified();
    if (haveFeesChanged)
        LogicEvents::onRaidStatusModified();
    LogicEvents::onArenaDataModified();
    if (changed.chargingPnt)
        _player->chargingPnt = changed.chargingPnt->now;
}

// The portal hears of everything but the level, of which it has an event.
bool PlayerManager::TakeLevelAndMoney(const UnifiedChanged& changed)
{
    bool hasMoney = false;
    // Stores the new total, not a difference. An absent field means unchanged, while a present one
    // counts as news even if its value is 0.
    const auto take = [&](int& value, const auto& change) {
        if (!change)
            return;
        value = int(change->now);
        hasMoney = true;
    };
    UnifiedChangedUtil::CountPayments(changed);
    take(_player->ruby, changed.cash);
    take(_player->mileage, changed.mileage);
    if (changed.lv)
        RaiseLevel(changed.lv->now);
    take(_player->exp, changed.exp);
    take(_player->gold, changed.gold);
    take(_player->guildCoin, changed.guildCoin);
    take(_player->arenaCoin, changed.arenaCoin);
    take(_player->ancientCoin, changed.ancientCoin);
    // Or-ing keeps a request that SetNeedSendPlayerInfo or an earlier change left waiting; only
    // TrySendPlayerInfo clears it.
    _needSendPlayerInfo |= hasMoney;
    return hasMoney || changed.lv;
}

void PlayerManager::RaiseLevel(int lv)
{
    // The popup takes the old level and the new one, so it is built before lv is overwritten.
    const PlayerLvUpPopupUiParam popup(_player->lv, lv);
    IHomeEventBroker::Get().ReserveEvent(HomeEventId::Levelup, popup.screen, popup);
    _player->lv = lv;
    // Comes after the assignment, so that whoever reads the player from here on finds the new
    // level.
    IContentsLockManager::Get().KnockLockerRoom();
    ICharRedMarkManager::Get().ExecuteCommandAllToAllReceivers();
    // The reported number is one higher than lv and has at least two digits: an lv of 8 is sent as
    // Level_09.
    IPortal::Get().SendCustomTracking(Format("Level_{0:00}", lv + 1));
}

bool PlayerManager::TakeEntranceFees(const UnifiedChanged& changed)
{
    // Refers to the list and not to one of its storages, because StoreEntranceFee may append to
    // them.
    EntranceFeeListStatus& fees = *_player->entranceFeeListStatus;
    if (changed.entranceFeeStorage) {
        StoreEntranceFee(*changed.entranceFeeStorage);
        if (changed.entranceFeeStorage->entranceFeeType == EntranceFeeType::Food)
            PlayerUtil::CheckSteminaLocalPush(*changed.entranceFeeStorage);
        if (NetLogic::currCmd == RestUri2::DailyResetArena)
            RefillWithArena(changed.entranceFeeStorage->entranceFeeType);
    }
    if (changed.entranceFeeDayNo)
        fees.dayNo = changed.entranceFeeDayNo->now;
    if (changed.staminaChargeCnt)
        fees.staminaChargeCnt = *changed.staminaChargeCnt;
    if (changed.arenaChargeCnt)
        fees.arenaChargeCnt = *changed.arenaChargeCnt;
    if (changed.raidChargeCnt)
        fees.raidChargeCnt = *changed.raidChargeCnt;
    return changed.entranceFeeStorage || changed.entranceFeeDayNo || changed.staminaChargeCnt || changed.raidChargeCnt;
}

// Keeps one storage for each fee type: a held one is overwritten as a whole, a type not held yet
// is appended.
void PlayerManager::StoreEntranceFee(const EntranceFeeStorageStatus& storage)
{
    EntranceFeeListStatus& fees = *_player->entranceFeeListStatus;
    if (auto* const held = fees.GetIntTimed(storage.entranceFeeType))
        *held = storage;
    else
        fees.storages.push_back(storage);
}

// Arena and raid begin their day together, but the reply brings only one of their storages. The other is full as well.
void PlayerManager::RefillWithArena(int changedType)
{
    const auto refill = [this](int type, int max) {
        const auto* const held = _player->entranceFeeListStatus->GetIntTimed(type);
        // Works on a copy that keeps the other fields of the held storage. A type that is not held
        // starts from a fresh one.
        EntranceFeeStorageStatus storage = held ? *held : EntranceFeeStorageStatus(type);
        // Fills up but never takes away: with a maximum of 5, a storage of 2 becomes 5 and one of
        // 7 stays 7.
        storage.now = std::max(storage.now, max);
        StoreEntranceFee(storage);
    };
    if (changedType == EntranceFeeType::Arena)
        refill(EntranceFeeType::GuildRaid, MiscDB::Get().guildraidEnergyChargyMax());
    if (changedType == EntranceFeeType::GuildRaid)
        refill(EntranceFeeType::Arena, MiscDB::Get().maxArenaEnergy());
}

void PlayerManager::TakeHome(const UnifiedChanged& changed)
{
    // Without slots in the change the list may stay null, since the loop then runs over an empty
    // vector and never touches it.
    if (changed.statueSlots && !_player->statueListStatus)
        _player->statueListStatus = std::make_shared<StatueListStatus>();
    for (const StatueSlotStatus& slot : changed.statueSlots.value_or(std::vector<StatueSlotStatus>{})) {
        auto& slots = _player->statueListStatus->statueSlots;
        // A slot is known by its type and index together; the index alone may occur under several
        // types.
        const auto held = std::ranges::find_if(
            slots, [&](const StatueSlotStatus& other) { return other.slotType == slot.slotType && other.idx == slot.idx; });
        if (held == slots.end())
            slots.push_back(slot);
        else
            *held = slot;
    }
    if (!changed.buildings)
        return;
    if (!_player->buildingListStatus)
        _player->buildingListStatus = std::make_shared<BuildingListStatus>();
    auto& buildings = _player->buildingListStatus->buildings;
    for (const BuildingStatus& building : *changed.buildings) {
        const auto held = std::ranges::find(buildings, building.buildingType, &BuildingStatus::buildingType);
        if (held == buildings.end())
            buildings.push_back({.buildingType = building.buildingType, .level = building.level});
        else
            *held = building;
    }
    // Waits until all buildings are merged, because the buffs are computed from the whole list and
    // not from the changed entries.
    _buildingBuffCache.RebuildBuffs(*_player->buildingListStatus);
}

// ---- What the player says of himself, and what the portal hears ----

void PlayerManager::ChangePlayerName(const std::string& newName) { _player->name = newName; }

void PlayerManager::OnChangePortraitIcon(int charId)
{
    _player->portrait = charId;
    LogicEvents::onPlayerModified();
}

// The flag is cleared before the portal is called, so several changes lead to one message, and a
// request made during the call is kept for the next time.
void PlayerManager::TrySendPlayerInfo()
{
    if (std::exchange(_needSendPlayerInfo, false))
        IPortal::Get().SendPlayerInfos();
}

// ---- Without a server ----

void PlayerManager::InitForOffline()
{
    // Starts from a fresh record, so nothing of an earlier game remains. CompleteForOffline has to
    // follow, as it adds the missing lists, the server's settings and the buffs.
    _player = std::make_shared<PlayerStatus>();
    _player->name = Tr("테스터");
    _player->gold = _player->guildCoin = _player->ruby = 100'000;
    _player->showAllChat = true;
    _player->chatLangFilter = -1;    // not chosen yet
    CompleteForOffline();
}

// Hands out the live record, not a copy: later changes to the player show in data.player as well.
void PlayerManager::SaveForOffline(GameStatusData& data) const { data.player = _player; }

void PlayerManager::LoadForOffline(GameStatusData& data)
{
    // The saved game must hold a player, since CompleteForOffline dereferences it at once.
    _player = data.player;
    CompleteForOffline();
}

// Adds what a new player has, or one from an older file lacks.
void PlayerManager::CompleteForOffline()
{
    // Makes an empty record of whatever type the pointer has, but only where it is null, so that
    // saved data survives.
    const auto complete = [](auto& record) {
        if (!record)
            record = std::make_shared<typename std::remove_reference_t<decltype(record)>::element_type>();
    };
    // Building types run from 1 to NumOfTypes_ - 1, and a new list gets one entry for each. A list
    // that exists is left alone, even if it is empty.
    if (!_player->buildingListStatus) {
        complete(_player->buildingListStatus);
        for (int type = 1; type < int(BuildingType::NumOfTypes_); type++)
            _player->buildingListStatus->buildings.push_back({.buildingType = type});
    }
    complete(_player->statueListStatus);
    complete(_player->stageListStatus);
    complete(_player->characterInventoryStatus);
    if (!_player->characterInventoryStatus->parties)
        _player->characterInventoryStatus->parties.emplace();
    // Here an empty list counts as missing too, and is replaced by one with all the storages of
    // MakeEntranceFees.
    if (!_player->entranceFeeListStatus || _player->entranceFeeListStatus->storages.empty())
        _player->entranceFeeListStatus = MakeEntranceFees();
    ContentResetUtil::BeginDaysForOffline(*_player);
    _player->chatChannel = std::max(1, _player->chatChannel);    // older saved games have none

    constexpr int64_t entryStepTime = 3'600'000;    // of arena and raids
    // These settings are not saved with the player, so they are made anew at each start and each
    // load.
    _serverStatus = std::make_shared<ServerStatus>();
    _serverStatus->gwarTimeZoneSeconds = int(GuildwarUtil::warZoneMsec / 1000);
    _serverStatus->stamina1IncTime = GameConst::Stamina1StepTime;
    _serverStatus->stamina2IncTime = GameConst::Stamina2StepTime;
    _serverStatus->stamina3IncTime = GameConst::Stamina3StepTime;
    _serverStatus->stamina4IncTime = _serverStatus->stamina5IncTime = entryStepTime;
    _serverStatus->guildShopRenewTime = {0};
    _buildingBuffCache.RebuildBuffs(*_player->buildingListStatus);
}
