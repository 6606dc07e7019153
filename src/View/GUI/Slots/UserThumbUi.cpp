/*
 * Fills a player's portrait from whichever widgets the prefab has; absent ones are skipped. Each
 * Setup begins with Prepare, which tints the parts and hides the level, and then fills in what its
 * arguments give. The shortest Setup therefore leaves the frame's sprite as it was and shows no
 * level.
 */
#include "View/GUI/Slots/UserThumbUi.h"

#include "Framework/Files/ResourcesPath.h"
#include "Framework/Settings/ViewSettings.h"
#include "Framework/Text/Format.h"
#include "Logic/Player/PlayerUtil.h"
#include "View/Util/PortraitFrame.h"
#include "View/Util/TextureLoader.h"

COMPONENT(UserThumbUi)

void UserThumbUi::Setup(int portrait, int badge, int nobility, int level, bool activated)
{
    Prepare(activated);
    SetupCharIcon(portrait);
    SetupFrame(badge, nobility);
    SetupLevel(level);
}

void UserThumbUi::Setup(int portrait, int level, bool activated) { Setup(portrait, 0, 0, level, activated); }

void UserThumbUi::Setup(int portrait, bool activated)
{
    Prepare(activated);
    SetupCharIcon(portrait);
}

// Has to run before SetupLevel, since it would hide the label again.
void UserThumbUi::Prepare(bool activated)
{
    const Color tint = activated ? Color() : ViewSettings::Get().inven.disabledIconColor;
    if (_lv) {
        _lv->SetActive(false);
        _lv->SetColor(tint);
    }
    if (_frameLeft && _frameRight) {
        _frameLeft->SetColor(tint);
        _frameRight->SetColor(tint);
    }
    if (_iconTx)
        _iconTx->SetColor(tint);
}

void UserThumbUi::SetupCharIcon(int playerPortraitId)
{
    // With -1 both the picture and portraitId stay as they are.
    if (playerPortraitId == unchanged || !_iconTx)
        return;
    TextureLoader::Load(*_iconTx, ResourcesPath::portraitRootDir + PlayerUtil::GetPlayerPortraitSpName(playerPortraitId));
    portraitId = playerPortraitId;
}

void UserThumbUi::SetupLevel(int level)
{
    // A negative level leaves the label hidden, as Prepare left it. Level 0 reads "Lv.1".
    if (level < 0 || !_lv)
        return;
    _lv->SetActive(true);
    _lv->SetText(Format("Lv.{0}", level + 1));
}

void UserThumbUi::SetupFrame(int badge, int nobility)
{
    // The two halves share one sprite name, so a frame with only one of them is left alone.
    if (!_frameLeft || !_frameRight)
        return;
    const std::string frame = GameViewUtil::GetPortraitFrameSpriteName(badge, nobility);
    _frameLeft->SetSpriteName(frame);
    _frameRight->SetSpriteName(frame);
}

void UserThumbUi::OnClicked()
{
    if (const auto action = OnClickAction)    // a copy: it may refresh the list, which sets another one here
        action();
}
