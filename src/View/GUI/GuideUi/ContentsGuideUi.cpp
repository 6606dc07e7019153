/*
 * Fills the screens that guide the player to content. The goal list takes its rows from
 * IContentsGoalGuideManager, and each row shows rewards, a count and whether its shortcut is open.
 * The advice button walks through the guides of IContentsGuideManager by their order, opening one
 * per click. The two detail screens only show the param they were opened with, so it must be set
 * before their OnInit.
 */
#include "View/GUI/GuideUi/ContentsGuideUi.h"

#include "DB/ContentsGoalGuideDB.h"
#include "DB/RewardGroupDB.h"
#include "DB/ShortcutDB.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Ports/IShortcutManager.h"
#include "View/GUI/GuideUi/ContentCounts.h"
#include "View/Util/TextureLoader.h"

#include <utility>

COMPONENT(ContentsGoalGuideListItem)
COMPONENT(ContentsGoalGuideViewPopUpUiCtrl)
COMPONENT(GuideDetailViewPopUpUi)
COMPONENT(ContentsOpenGuideDetailViewPopUpUiCtrl)

// ---- A row ----

void ContentsGoalGuideListItem::UpdateData(const ContentsGoalGuideDef& def)
{
    shortCut = def.shortCut;
    // Forgets the time shown for the row's previous def, so that OnFrame writes the countdown
    // anew.
    _shownSeconds = -1;
    _icon->SetSpriteName(def.icon);
    _content->SetText(def.title());
    _thema->SetText(def.subtitle());
    _rewardsDesc->SetText(Tr<GuideLocalDB>("콘텐츠목표가이드_획득가능"));
    const std::vector<Reward> rewards = def.rewards();
    for (size_t i = 0; i < _entries.size(); i++) {
        _entries[i]->SetActive(i < rewards.size());
        if (i >= rewards.size())
            continue;
        // A reward's sheetId may be that of a reward group. The group is looked up first and wins;
        // anything else is shown as a single reward without its count.
        if (const RewardGroupDef* group = RewardGroupDB::Get().FindDef(rewards[i].sheetId))
            _entries[i]->Setup(*group);
        else
            _entries[i]->Setup(rewards[i], {.showCount = false});
    }
    // An empty answer from CheckConstraint means that nothing bars the way. It only chooses
    // between the blue and the gray object here; OnClickShortCut goes to GotoShortcut in both
    // cases.
    const bool isOpen = IShortcutManager::Get().CheckConstraint(ShortcutDB::Get().FindDef(shortCut)).empty();
    _shortCutBlue->SetActive(isOpen);
    _shortCutGray->SetActive(!isOpen);
    _state->SetActive(true);
    _state->SetText(contentGuide::GetCountText(shortCut));
}

void ContentsGoalGuideListItem::OnFrame()
{
    UIListEntry::OnFrame();
    if (shortCut != ShortcutIndexer::conquestBattle)
        return;
    const TimeSpan left = GuildwarUtil::GetGuildWarRemainTime().time;
    const int64_t seconds = left.GetTotalMilliseconds() / 1000;
    // Runs every frame, but the label is touched only when the whole second changes: 5900 ms and
    // 5100 ms both give 5. At 0 the label is hidden.
    if (std::exchange(_shownSeconds, seconds) == seconds)
        return;
    _state->SetActive(seconds > 0);
    _state->SetText(Format("{0:00}:{1:00}:{2:00}", left.GetTotalHours(), left.GetMinutes(), left.GetSeconds()));
}

void ContentsGoalGuideListItem::OnClickShortCut() { IShortcutManager::Get().GotoShortcut(shortCut); }

// ---- All of them ----

void ContentsGoalGuideViewPopUpUiCtrl::OnInit()
{
    _title->SetText(Tr<GuideLocalDB>("콘텐츠목표가이드_제목"));
    _desc->SetText(Tr<GuideLocalDB>("콘텐츠목표가이드_설명"));
    _lastAdvice = 0;
    _adviceBt->SetActive(IContentsGuideManager::Get().FindGuideBehind(_lastAdvice));
    const IContentsGoalGuideManager& goals = IContentsGoalGuideManager::Get();
    // The callback gets a place in the list, not an id. It refers to the manager itself and not to
    // a local of OnInit, so it can run after OnInit has returned.
    _listView->Init(goals.GetContentsCount(), 0, [&goals](Object& entry, int index) {
        layouts::FindPart<ContentsGoalGuideListItem>(entry)->UpdateData(*goals.GetContent(index));
    });
}

void ContentsGoalGuideViewPopUpUiCtrl::OnClickAdvice()
{
    const GuideInfo* info = IContentsGuideManager::Get().FindGuideBehind(_lastAdvice);
    _adviceBt->SetActive(info);
    if (!info)    // he has just followed the last one
        return;
    // Remembers the guide by its order, so that the next click asks for the one behind it. OnInit
    // sets this back to 0, which starts the round again.
    _lastAdvice = info->order;
    Open(UiId::GuideUi, GuideInfo(*info));
}

// ---- How to grow ----

void GuideDetailViewPopUpUi::OnTest()
{
    GuideInfo info;
    info.title = Tr("진화");
    info.desc = Tr<GuideLocalDB>("도움말_본문_201");
    info.titleIcon = "Icon_Hero";
    SetUiParam(std::move(info));
}

void GuideDetailViewPopUpUi::OnInit()
{
    _desc->SetText(_uiParam->desc);
    _title->SetText(_uiParam->title);
    _titleIcon->SetSpriteName(_uiParam->titleIcon);
}

void GuideDetailViewPopUpUi::OnClickIcon()
{
    // Read before Close, so that the param isn't needed once the screen has begun to close. Close
    // comes before the jump, so the new screen isn't opened under this one.
    const int shortCut = _uiParam->shortCut;
    Close();
    IShortcutManager::Get().GotoShortcut(shortCut);
}

// ---- What opens soon ----

void ContentsOpenGuideDetailViewPopUpUiCtrl::OnTest()
{
    OpenInfo info;
    info.title = Tr<GuideLocalDB>("컨텐츠_가이드_이름_1");
    info.desc = Tr<GuideLocalDB>("컨텐츠_설명_1");
    info.image = "Guide_1";
    SetUiParam(std::move(info));
}

void ContentsOpenGuideDetailViewPopUpUiCtrl::OnInit()
{
    _name->SetText(_uiParam->title);
    _desc->SetText(_uiParam->desc);
    // The param holds the bare name of the image: Guide_1 loads Images/Icon/Guide/Guide_1.
    TextureLoader::Load(*_icon, "Images/Icon/Guide/" + _uiParam->image);
}
