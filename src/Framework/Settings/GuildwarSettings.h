/*
 * Collects the scrolling feel, team colours and spot sprites of the guild-war map, with defaults
 * for scrolling and tile edges and blanks for most of the rest.
 */
#pragma once
#include "Framework/Math/SmallTypes.h"
#include "Framework/Settings/SettingsObject.h"

// The look of the guild-war map.
struct GuildwarSettings : SettingsObject<GuildwarSettings> {
    struct CameraScroll {
        // By default momentum is damped four times as strongly during a drag, 40 against 10 when
        // idle.
        float scrollDragScale = 2, scrollDragSoftnessStrength = 50, scrollMomentumIncreaseRate = 1,
              scrollMomentumDampingOnDrag = 40, scrollMomentumDampingOnIdle = 10;
        FIELDS(CameraScroll, scrollDragScale, scrollDragSoftnessStrength, scrollMomentumIncreaseRate, scrollMomentumDampingOnDrag,
            scrollMomentumDampingOnIdle)
    };
    struct TeamColor {
        Color tileEdge = noColor, flag = noColor, minimapTile = noColor;
        FIELDS(TeamColor, tileEdge, flag, minimapTile)
    };

    CameraScroll cameraScroll;
    // The position in the list is the team index, here 0 to 7. Each inner brace sets only the
    // first member, tileEdge; flag and minimapTile stay noColor until a file gives them.
    std::vector<TeamColor> teamColors{{{1, 0, 0}}, {{0, 0, 1}}, {{128, 256, 64}}, {{255, 128, 64}}, {{0, 1, 1}}, {{1, 0, 1}},
        {{1, 0.92f, 0.016f}}, {{0.5f, 0.5f, 0.5f}}};
    // Neither belongs to the list above. GetTeamFlagColorHexTag reaches nonTeamColor through -1
    // but never returns myTeamColor, so a caller has to pick that one itself.
    TeamColor nonTeamColor{{1, 1, 1}}, myTeamColor{{0, 1, 0}};
    Color titleWinColorTop = noColor, titleWinColorBottom = noColor, titleLoseColorTop = noColor, titleLoseColorBottom = noColor,
          titleDrawColorTop = noColor, titleDrawColorBottom = noColor;
    IntPoint2 normalSpotSpriteSize;
    Vec3 normalSpotSpritePos;
    IntPoint2 baseSpotSpriteSize;
    Vec3 baseSpotSpritePos;
    IntPoint2 exBaseSpotSpriteSize;
    Vec3 exBaseSpotSpritePos;
    IntPoint2 castleSpotSpriteSize;
    Vec3 castleSpotSpritePos;
    FIELDS(GuildwarSettings, cameraScroll, teamColors, nonTeamColor, myTeamColor, titleWinColorTop, titleWinColorBottom,
        titleLoseColorTop, titleLoseColorBottom, titleDrawColorTop, titleDrawColorBottom, normalSpotSpriteSize,
        normalSpotSpritePos, baseSpotSpriteSize, baseSpotSpritePos, exBaseSpotSpriteSize, exBaseSpotSpritePos,
        castleSpotSpriteSize, castleSpotSpritePos)

    // "[RRGGBB]" for labels; -1 for no team.
    std::string GetTeamFlagColorHexTag(int teamIdx) const;
};
