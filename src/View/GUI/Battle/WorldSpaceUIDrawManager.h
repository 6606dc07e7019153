#pragma once
#include "Engine/Base/Vec.h"
#include "Framework/Fills.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "View/Battle/IBattleHud.h"
#include "View/GUI/Battle/NameplateUi.h"

class ActorBalloonUiCtrl;
class BattleMainUi;
class Camera;
class CharacterAgent;
struct CombatResult;

// Everything of the interface that follows the fighters: nameplates, speech balloons, and the numbers that rise when somebody is
// hit. The HUD has it while it is open.
class WorldSpaceUIDrawManager : public Component, public Fills<IBattleOverlays> {
public:
    static inline Ref<WorldSpaceUIDrawManager> Instance;
    static WorldSpaceUIDrawManager& Get() { return *Instance; }
    static void Load(BattleMainUi& hud);
    static void Unload();

    void Show(bool show);    // all at once
    void ShowNameplates(bool show) override;
    void ShowActorBalloon(IActor& actor, const std::string& text, const std::string& soundId, float seconds);
    void HideAllCastingBars();
    void UpdateUis();
    void UpdateAllFontMoveSfxPos() override;

    // From the world to the interface's own space. Points behind the camera are not seen.
    static Mat4 CalcWorldToUiSpaceMatrix(const Camera* camera);

    void OnLateFrame() override { UpdateUis(); }
    void OnDestroyed() override;

private:
    void Init(BattleMainUi& hud);
    void OnGameMsg(const GameMsg& msg);
    void CreateNameplate(IActor& actor);
    void RemoveNameplate(const IActor& actor);
    void RemoveBalloon(const IActor& actor);
    NameplateUi* FindNameplate(const IActor& actor) const;

    void UpdateNameplate(NameplateUi& ui);
    void PlaceNameplate(NameplateUi& ui, const CharacterAgent& agent);
    void UpdateBalloons();
    void Place(Object& object, Vec3 worldPosition, float raisedBy) const;

    void OnCreateFontMove(IActor& actor, const CombatResult& result);
    void ShowPoints(IActor& actor, const CombatResult& result);
    void ShowJudgement(IActor& actor, const CombatResult& result);
    void ShowEffect(IActor& actor, const CombatResult& result);
    static void ShakeForCriticalHit();
    using Look = BattleVisualSettings::CombatResult::Entry;
    void SpawnFontSfx(IActor& actor, const char* sfxId, std::string text, const Look& look, float heightShare, bool atNameplate);

    Ref<NameplateUi> _nameplateTemplate, _allyNameplateTemplate;

    Ref<BattleMainUi> _battleMainUi;
    Mat4 _worldToUiSpace;
    bool _worldToUiSpaceCalculated = false;
    struct Plate {
        Ref<IActor> actor;
        Ref<NameplateUi> ui;
    };
    std::vector<Plate> _plates;    // of all but a large boss, in the order in which the actors came
    Ref<NameplateUi> _bossNameplateUi;
    std::vector<Ref<ActorBalloonUiCtrl>> _balloons;
    Ref<Object> _nameplateRoot;
    float _uiScale = 1;
    FIELDS_ON(WorldSpaceUIDrawManager, Component, _nameplateTemplate, _allyNameplateTemplate)
};
