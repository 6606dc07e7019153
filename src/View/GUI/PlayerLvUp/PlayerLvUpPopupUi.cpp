/*
 * Shows what a rise in level brings: the old and new level, their stamina, the stamina gained and
 * the contents that open. OnInit gathers these from the level table and hands two definitions to
 * ShowContents: the level reached, and the last one on the way that has a description. The close
 * button comes only after a wait.
 */
#include "View/GUI/PlayerLvUp/PlayerLvUpPopupUi.h"

#include "DB/I18N.h"
#include "DB/PlayerLevelDB.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/ExceptionUtil.h"
#include "View/Sound/SoundManager.h"

COMPONENT(PlayerLvUpPopupUi)

static constexpr float secondsBeforeClosing = 1;    // so that nobody closes it without having seen it

void PlayerLvUpPopupUi::OnTest() { SetUiParam(PlayerLvUpPopupUiParam(3, 4)); }

void PlayerLvUpPopupUi::OnInit()
{
    _touchCloseBt->SetActive(false);
    QvUtil::WaitForSeconds(this, secondsBeforeClosing, [this] { _touchCloseBt->SetActive(true); });
    SoundManager::Get().PlaySoundId("sfx_acc_levelup");

    PlayerLevelDB& levels = PlayerLevelDB::Get();
    // The param counts one below the table: 3 and 4 show as levels 4 and 5.
    const int before = _uiParam->currLv + 1, after = _uiParam->nextLv + 1;
    const PlayerLevelDef *beforeDef = levels.FindDef(before), *afterDef = levels.FindDef(after);
    Require(beforeDef && afterDef, "Undefined level : PlayerLevelDB");

    _tlSrc->SetText(std::to_string(before));
    _tlDest->SetText(std::to_string(after));
    _mslSrc->SetText(std::to_string(beforeDef->Stamina));
    _mslDest->SetText(std::to_string(afterDef->Stamina));
    int gained = 0;
    const PlayerLevelDef* news = afterDef;    // of several levels at once, the last that opens something
    // The old level is left out: from 4 to 6 the gains of 5 and 6 are added.
    for (int level = before + 1; level <= after; level++)
        if (const PlayerLevelDef* def = levels.FindDef(level)) {
            gained += def->StaminaUp;
            if (!def->Desc().empty())
                news = def;
        }
    _slAmount->SetText(std::to_string(gained));
    ShowContents(*afterDef, *news);
}

void PlayerLvUpPopupUi::ShowContents(const PlayerLevelDef& reached, const PlayerLevelDef& news)
{
    const std::string heading = news.Desc();
    for (size_t i = 0; i < _cocBar.size(); i++) {
        // From 4 to 6, with a description only at 5, bar 0 shows Desc2 of 6 and the others Desc3
        // of 5, under the heading of 5. Without a heading every bar hides.
        const std::string text = heading.empty() ? "" : i == 0 ? reached.Desc2() : news.Desc3();
        _cocBar[i]->SetActive(!text.empty());
        if (text.empty())
            continue;
        _coChapter0.at(i)->SetText(heading);
        _coChapter1.at(i)->SetText(text);
        _cocTeamLv.at(i)->SetText(Tr("군단레벨_" + std::to_string(i == 0 ? reached.id : news.id)));
    }
}
