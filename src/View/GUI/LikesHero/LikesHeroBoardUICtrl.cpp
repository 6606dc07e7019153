/*
 * Shows a hero's rating and the comments on it, and has the popup in which the stars are given.
 * OnInit takes the hero, the best comments and the first page from ILikesHeroManager; after that
 * the board changes its own lists and rebuilds the rows from them. Filling the last row raises a
 * flag, OnUpdate turns the flag into a request for the next page, and the answer is appended.
 * Likes, new comments and votes change what is shown only once the server has answered.
 */
#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/SoulstoneDB.h"
#include "Engine/Ui/UIInput.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Text/QvUtilText.h"
#include "Logic/Chat/BannedWordsManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/ILikesHeroManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/BoardCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/LikesHero/LikesHeroBoardUiParam.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

// What a player says about a hero.
class LikesHeroBoardWritingListItem : public Component {
public:
    std::function<void()> onLike, onWriter;

    void Show(const Comment& comment, bool isBest)
    {
        _bestMark->SetActive(isBest);
        // The stored level counts from 0, so 29 shows as Lv.30.
        _charLevel->SetText("Lv." + std::to_string(comment.lv + 1));
        const std::string writer = PlayerText::ToPlain(comment.writer);
        // A charNo of 0 means that the writer did not show a hero: the name is then plain text,
        // and the button that leads to the hero is off.
        _charName->SetText(comment.charNo != 0 ? "[u]" + writer + "[/u]" : writer);
        _charNameBtn->SetActive(comment.charNo != 0);
        _guildName->SetText(PlayerText::ToPlain(comment.guildName));
        _content->SetText(
            PlayerText::ToPlain(BannedWordsManager::Get().MakeFilteredText_All(BannedWordsType::Chat, comment.body)));
        _likes->SetText(std::to_string(comment.recommendNum));
    }
    void OnClickLike() { onLike(); }
    void OnClickWriter() { onWriter(); }

private:
    Ref<UILabel> _charLevel, _charName, _guildName, _content, _likes;
    Ref<Object> _bestMark, _charNameBtn;
    FIELDS_ON(
        LikesHeroBoardWritingListItem, Component, _charLevel, _charName, _guildName, _content, _likes, _bestMark, _charNameBtn)
    METHODS(LikesHeroBoardWritingListItem, OnClickLike, OnClickWriter)
};
COMPONENT(LikesHeroBoardWritingListItem)

struct LikesHeroStarPointPopUpUiParam : UiParam {
    static constexpr UiId screen = UiId::LikesHeroStarPointPopUp;
    int _stoneId = 0;
};

// The board about a hero: what players think of it, the best comments first.
class LikesHeroBoardUICtrl : public UiCtrlT<LikesHeroBoardUiParam> {
public:
    void OnSendComment();
    void OnViewMyHero();
    void OnSortLatest() { ChooseOrder(true); }
    void OnSortLikest() { ChooseOrder(false); }
    void OnClickEstimationBt();

    void OnTest() override;
    void OnInit() override;
    void OnUpdate() override;
    void OnClose() override { ILikesHeroManager::Get().ResetAll(); }
    std::optional<DashboardModification> OnModifyDashboard() override
    {
        return DashboardModification{.title = Tr("용병_평가"), .layout = DashboardLayoutType::Inventory};
    }

private:
    void ShowRating(bool canRate, float average);
    void ShowOptions();
    void ChooseOrder(bool isLatest);
    void Sort();
    void ShowComments(int focus);
    void Like(const std::shared_ptr<Comment>& comment);
    void LookAtHeroOf(const Comment& comment);

    Ref<UIListView> _likesThisListView;
    Ref<UITexture> _heroFace;
    Ref<UILabel> _heroName, _point;
    Ref<Object> _viewMyHeroChk, _sortLatestChk, _sortLikestChk, _emptyMark;
    Ref<UIInput> _input;
    Ref<UIProgressBar> _slider;
    Ref<UISmartButton> _pointBt;

    // Kept apart because _top3 stays in front in either order and only _comments is sorted. The
    // same comment can stand in both, possibly as two objects, so they are matched by id.
    Comments _top3, _comments;
    // _nextFocus is the row to return to once the next page has been added.
    int _stoneId = 0, _nextFocus = 0;
    // The last id of the page that came last, from which the next one is asked for. It is not read
    // from the end of _comments later on, since sorting and the player's own comments change what
    // stands there.
    int64_t _lastId = 0;
    bool _wantsMore = false, _isComplete = false;    // the last row shows; there are no more
    FIELDS_ON(LikesHeroBoardUICtrl, UiCtrl, _likesThisListView, _heroFace, _heroName, _point, _viewMyHeroChk, _sortLatestChk,
        _sortLikestChk, _emptyMark, _input, _slider, _pointBt)
    METHODS(LikesHeroBoardUICtrl, OnSendComment, OnViewMyHero, OnSortLatest, OnSortLikest, OnClickEstimationBt)
};
COMPONENT(LikesHeroBoardUICtrl)

void LikesHeroBoardUICtrl::OnTest()
{
    // Fills the places that OnInit reads: the manager for the hero and the comments, the parameter
    // for the rating.
    ILikesHeroManager& board = ILikesHeroManager::Get();
    const auto comment = [](int64_t id, const char* writer, const char* body, int64_t likes) {
        return std::make_shared<Comment>(Comment{
            .id = id, .writer = writer, .guildName = "Dawnwatch", .lv = 30, .recommendNum = likes, .body = body, .charNo = id});
    };
    board.SetCharacterDefine(1, CharacterDB::Get().FindDef(110011));
    board.SetTop3({comment(3, "Seraphine", "Nothing gets past that shield.", 120)});
    board.SetComments({comment(2, "Otto", "Slow, but he never falls.", 12), comment(1, "Mira", "My first hero!", 4)});
    SetUiParam(LikesHeroBoardUiParam{.grademark = true, .everagePnt = 4.2f});
}

void LikesHeroBoardUICtrl::OnInit()
{
    const ILikesHeroManager& board = ILikesHeroManager::Get();
    if (const CharacterDef* hero = board.GetCharacterDefine()) {
        TextureLoader::Load(*_heroFace, ResourcesPath::portraitRootDir + hero->portrait);
        _heroName->SetText(hero->Name());
        _stoneId = SoulstoneDB::Get().FindDefIdByCharId(hero->id);
    }
    _top3 = board.GetTop3();
    _comments = board.GetComments();
    _lastId = _comments.empty() ? 0 : _comments.back()->id;
    // Cleared before ShowComments, which may fill the last row and raise _wantsMore again.
    _wantsMore = _isComplete = false;
    _input->SetValue("");
    ShowOptions();
    ShowRating(_uiParam->grademark, _uiParam->everagePnt);
    ShowComments(0);
}

void LikesHeroBoardUICtrl::ShowRating(bool canRate, float average)
{
    // The bar runs from 0 to 1 and the average from 0 to 5: 4.2 gives 0.84.
    _slider->SetValue(average / 5);
    _point->SetText(Format("{0:0.00}", average));
    _pointBt->SetButtonEnabled(canRate);
}

void LikesHeroBoardUICtrl::ShowOptions()
{
    const BoardInfo options = ILikesHeroManager::Get().GetBoard();
    _viewMyHeroChk->SetActive(options.publicMyHero);
    _sortLatestChk->SetActive(options.fromLatest);
    _sortLikestChk->SetActive(!options.fromLatest);
}

// ---- Comments ----

void LikesHeroBoardUICtrl::ShowComments(int focus)
{
    // The best come first whatever the order, so a row is one of them exactly when its index is
    // below the size of _top3.
    Comments shown = _top3;
    shown.insert(shown.end(), _comments.begin(), _comments.end());
    _emptyMark->SetActive(shown.empty());
    // The list calls back for rows long after this method has ended, so the callback shares
    // ownership of this copy. Additions to _comments cannot shift its indexes before the next
    // ShowComments. The comments themselves are shared, so a changed number of likes shows after a
    // mere Refresh.
    const auto kept = std::make_shared<const Comments>(std::move(shown));
    _likesThisListView->Init(int(kept->size()), focus, [this, kept](Object& entry, int index) {
        auto& row = *layouts::FindPart<LikesHeroBoardWritingListItem>(entry);
        const std::shared_ptr<Comment> comment = (*kept)[size_t(index)];
        row.Show(*comment, size_t(index) < _top3.size());
        row.onLike = [this, comment] { Like(comment); };
        row.onWriter = [this, comment] { LookAtHeroOf(*comment); };
        // Filling the last row means that the reader is near the end. The focus is set three rows
        // back, so that the longer list opens about where he was: with 20 rows the last index is
        // 19 and the focus 16.
        if (index + 1 == int(kept->size())) {
            _wantsMore = true;
            _nextFocus = std::max(0, index - 3);
        }
    });
}

// The list may not change while it fills a row: the next page is asked for here.
void LikesHeroBoardUICtrl::OnUpdate()
{
    // The flag is taken down as it is read, so filling the last row once leads to one request at
    // most, not one in each frame.
    if (!std::exchange(_wantsMore, false) || _isComplete || IsWaiting())
        return;
    talk::Send(*this, NetLHFindComment(_lastId), [this](const CharacterBoardResult& result) {
        // An empty page marks the end; from then on nothing more is asked for until OnInit runs
        // again.
        _isComplete = result.comments.empty();
        if (_isComplete)
            return;
        for (const auto& comment : result.comments)
            if (std::ranges::find(_comments, comment->id, &Comment::id) == _comments.end())    // his own may come again
                _comments.push_back(comment);
        _lastId = result.comments.back()->id;
        ShowComments(_nextFocus);
    });
}

void LikesHeroBoardUICtrl::ChooseOrder(bool isLatest)
{
    BoardInfo options = ILikesHeroManager::Get().GetBoard();
    // Touching the order that is already chosen must not sort again, as that would throw the
    // reader back to the top.
    if (options.fromLatest == isLatest)
        return;
    options.fromLatest = isLatest;
    ILikesHeroManager::Get().SetBoardInfo(options);
    ShowOptions();
    Sort();
}

void LikesHeroBoardUICtrl::Sort()
{
    const bool isLatest = ILikesHeroManager::Get().GetBoard().fromLatest;
    // Descending by id or by likes, where a higher id counts as later. The sort is stable:
    // comments with equally many likes keep the order they had before.
    std::ranges::stable_sort(_comments, std::ranges::greater(),
        [isLatest](const std::shared_ptr<Comment>& comment) { return isLatest ? comment->id : comment->recommendNum; });
    ShowComments(0);
}

void LikesHeroBoardUICtrl::Like(const std::shared_ptr<Comment>& comment)
{
    talk::Send(*this, NetLHRecommend(comment->id),
        [this, comment](const DefaultResult& result) {
            if (result.result != 0)
                return;
            // Worked out once before the loop, because the comment is itself in one of the lists.
            // Adding 1 in place for each match would count twice when both lists share one object:
            // 12 would become 14 instead of 13.
            const int64_t likes = comment->recommendNum + 1;
            int places = 0;
            for (const Comments* list : {&_top3, &_comments})    // one of the best stands in both
                for (const auto& other : *list)
                    if (other->id == comment->id) {
                        other->recommendNum = likes;
                        places++;
                    }
            // A comment found in both lists leads to a new sort, which also scrolls to the top.
            // Otherwise the rows are only drawn again and the order is left as it is, even if the
            // likes now differ.
            if (places > 1)
                Sort();
            else
                _likesThisListView->Refresh();    // the reader stays where he is
        },
        {{ErrorCode::ERROR_RECOMMEND_ALREADY, [] {}}});
}

void LikesHeroBoardUICtrl::OnSendComment()
{
    // Text of nothing but blanks is not sent, nor is a second comment while an answer is still
    // awaited.
    const std::string text = QvUtil::Trim(_input->GetValue());
    if (text.empty() || IsWaiting())
        return;
    const ILikesHeroManager& board = ILikesHeroManager::Get();
    // 0 tells the server to show no hero with the comment. The value is captured, so the row added
    // below matches what was sent even if the option is changed in the meantime.
    const int64_t charNo = board.GetBoard().publicMyHero ? board.GetCharNo() : 0;
    talk::Send(*this, NetLHComment(charNo, text), [this, text, charNo](const CommentResult& result) {
        const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
        // The new comment is put together here from the player's own data and the id in the
        // answer, without fetching the page again. OnUpdate compares ids, so it is not added twice
        // when a later page brings it.
        _comments.push_back(std::make_shared<Comment>(Comment{.id = result.id,
            .writer = player.name,
            .guildName = IGuildManager::Get().guildName(),
            .lv = player.lv,
            .body = text,
            .charNo = charNo}));
        _input->SetValue("");
        Sort();
    });
}

void LikesHeroBoardUICtrl::LookAtHeroOf(const Comment& comment)
{
    talk::Send(*this, NetLHGetHeroInfo(comment.id), [](const GetCommentCharacterResult& result) {
        if (!result.player)
            return;
        // The detail screen takes its player from ILikesHeroManager, so he has to be stored before
        // going there.
        ILikesHeroManager::Get().SetPlayerInfo(result.player);
        GoTo(UiId::LikesHeroUsrDetailViewUiCtrl);
    });
}

// ---- Options ----

void LikesHeroBoardUICtrl::OnViewMyHero()
{
    // Without a hero of his own to show, the player cannot turn the option on.
    if (ILikesHeroManager::Get().GetCharNo() == 0)
        return;
    BoardInfo options = ILikesHeroManager::Get().GetBoard();
    options.publicMyHero = !options.publicMyHero;
    ILikesHeroManager::Get().SetBoardInfo(options);
    ShowOptions();
}

void LikesHeroBoardUICtrl::OnClickEstimationBt()
{
    Open(LikesHeroStarPointPopUpUiParam{._stoneId = _stoneId}, [this](const UiResult& result) {
        // The popup closes with Ok after the vote was answered. The board is then asked for again,
        // since the new average and whether he may still rate are known only to the server.
        if (result.btId == ButtonId::Ok)
            talk::Send(*this, NetLHBoardInfo(_stoneId),
                [this](const CharacterBoardResult& board) { ShowRating(board.grademark, board.everagePnt); });
    });
}

// ---- The stars that the player gives ----

class LikesHeroStarPointPopUpUiCtrl : public UiCtrlT<LikesHeroStarPointPopUpUiParam> {
public:
    // The stars are numbered from 0: star 2 gives 3 points and lights the first three.
    void OnClickPointBt(int star) { Show(star + 1); }
    void OnClickOkBt()
    {
        // Closing waits for the answer, so that the board does not fetch the average before the
        // vote has been counted.
        talk::Send(*this, NetVoteCharacter(_uiParam->_stoneId, _points),
            [this](const DefaultResult&) { Close(UiResult{ButtonId::Ok}); });
    }
    void OnInit() override { Show(0); }

private:
    void Show(int points)
    {
        _points = points;
        for (size_t i = 0; i < _starPoints.size(); i++)
            _starPoints[i]->SetActive(int(i) < points);
        // Each number of points, 0 included, needs its own text: 3 points look up the key that
        // ends in 3.
        _score->SetText(Tr("별점_" + std::to_string(points)));
    }

    Ref<UILabel> _score;
    std::vector<Ref<Object>> _starPoints;
    int _points = 0;
    FIELDS_ON(LikesHeroStarPointPopUpUiCtrl, UiCtrl, _score, _starPoints)
    METHODS(LikesHeroStarPointPopUpUiCtrl, OnClickPointBt, OnClickOkBt)
};
COMPONENT(LikesHeroStarPointPopUpUiCtrl)
