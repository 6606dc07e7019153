#pragma once

// What binders show on the thumbnail of a player.
class IUserThumbUi {
public:
    virtual ~IUserThumbUi() = default;
    // A portrait of -1 stays as it is, a level of -1 is not shown.
    virtual void Setup(int portraitId, int badge, int nobility, int level, bool activated) = 0;
    virtual void Prepare(bool activated) = 0;
    virtual void SetupCharIcon(int playerPortraitId) = 0;
};
