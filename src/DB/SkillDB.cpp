/*
 * Serves skills and the visuals that go with them. OnLoadDef completes a table row and marks it
 * with userData; its visual is read from a resource at the first request and cached by name and
 * costume suffix. RegTempSkill builds a skill from a visual instead and leaves userData unset,
 * which sends GetSkillVisualDef to a separate map. Visuals that are replaced or cleared move to a
 * list that keeps them alive, because callers hold plain references to them.
 */
#include "DB/SkillDB.h"

#include "DB/CostumeItemDB.h"
#include "DB/FetchObject.h"
#include "DB/OpenTable.h"
#include "Framework/Compat/QvUtilData.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/CRC32.h"
#include "Logic/Battle/SkillVisualDef.h"

#include <algorithm>
#include <cmath>
#include <utility>

TABLE(SkillDB)

static constexpr int standInId = 2210100;

const SkillDef& SkillDB::GetDef(int id)
{
    if (const SkillDef* def = FindDef(id))
        return *def;
    QvDebug::Error("Invalid skillId: " + std::to_string(id));
    if (const SkillDef* def = FindDef(standInId))
        return *def;
    ExceptionUtil::Throw("SkillDB - Invalid id: {0}", id);
}

const SkillDef& SkillDB::GetDefByName(std::string_view name)
{
    // Index 1 leads from the hash of a name to the skill's id; a negative result means that no row
    // has it.
    const int id = FindDefIdByIndexMap(1, CRC32::GetHash(name));
    if (const SkillDef* def = id < 0 ? nullptr : FindDef(id))
        return *def;
    ExceptionUtil::Throw("No Found SkillDef by name: {0}", name);
}

// "Skills/Fireball" looks like "Skill_Fireball".
static std::string GetIconOfLook(const std::string& visualName)
{
    // Without a slash, rfind gives npos, and adding 1 wraps it to 0, so the whole name is used.
    return "Icon/Skill/Skill_" + (visualName.empty() ? "Passive" : visualName.substr(visualName.rfind('/') + 1));
}

void SkillDB::OnLoadDef(SkillDef& def, int recordIdx)
{
    if (def.icon.empty())
        def.icon = GetIconOfLook(def.skillVisualName);
    const int impactCnt = int(def.impactTimes.size());
    QvDebug::Assert(def.seImpactIdx < impactCnt, "'seImpactIdx' must be less than 'impactTimes' count.");
    // Lowers the index to the last impact: 3 with three impact times becomes 2. Without impact
    // times it ends at -1 or below.
    def.seImpactIdx = std::min(def.seImpactIdx, impactCnt - 1);
    def.userData = SkillDef::UserData{recordIdx};
}

const SkillVisualDef& SkillDB::GetSkillVisualDef(const SkillDef& def, const CostumeItemDef* costumeDef)
{
    // A skill without userData must have been registered through RegTempSkill, or at() throws.
    if (!def.userData)
        return *_visualDefMapForEditor.at(def.id);
    return LoadSkillVisual(def.skillVisualName, costumeDef ? costumeDef->varResSuffix : std::string());
}

const SkillVisualDef& SkillDB::LoadSkillVisual(const std::string& name, const std::string& suffix)
{
    // Without a suffix the name is already the key, so no joined string is needed.
    const auto known = suffix.empty() ? _visualDefCaches.find(name) : _visualDefCaches.find(name + suffix);
    if (known != _visualDefCaches.end())
        return *known->second;

    auto visual = std::make_shared<SkillVisualDef>();
    if (!name.empty()) {
        const std::string path = "Models/Character/" + name;
        // The costume's own file is tried first. When it has none, the plain visual is used but
        // still cached under the name with the suffix.
        assets::Bytes file = suffix.empty() ? nullptr : QvUtil::loadResource(path + suffix);
        if (!file)
            file = QvUtil::loadResource(path);
        // After a failed load the default visual goes on into the cache, so the error isn't logged
        // again for this key until the pool is cleared.
        if (file)
            *visual = FromJson<SkillVisualFile>(*file).SkillVisualData;
        else
            QvDebug::Error("Invalid SkillVisual Path: " + path);
        if (visual->castFlow == CastFlowType{}) {
            QvDebug::Error("A skill visual without a cast flow: " + path);
            visual->castFlow = CastFlowType::C;
        }
    }
    // The reference is to the object behind the shared pointer, not to the map's entry, so later
    // insertions don't move it.
    return *(_visualDefCaches[name + suffix] = std::move(visual));
}

void SkillDB::RemoveSkillVisualPool()
{
    // Moving the pointers keeps the visuals alive for those who still refer to them, while the
    // next request loads afresh.
    for (auto& [name, visual] : _visualDefCaches)
        _removedVisualDefs.push_back(std::move(visual));
    _visualDefCaches.clear();
}

const SkillDef& SkillDB::RegTempSkill(int skillId, const SkillVisualDef& v, float skillDistOverride, bool normalAttack)
{
    SkillDef def;
    def.id = skillId;
    // A distance of -1 means that the visual's own is taken.
    def.distance = skillDistOverride == -1 ? v.skillDistance : skillDistOverride;
    def.isSkill = !normalAttack;
    def.precastDT = v.precastDuration;
    def.castDT = v.castDuration;
    def.coolTime = v.coolTime;
    def.isProj = v.isProjectile;
    def.projSpeed = v.projSpeed;
    def.drag = v.dragType;

    // The list needs at least one entry, because a single castImpactTime is written over the
    // first. Times {0.2, 0.5} with a castImpactTime of 0.3 become {0.3, 0.5}.
    def.impactTimes = v.castImpactTimes.empty() ? std::vector<float>{0} : v.castImpactTimes;
    if (v.castImpactTime != 0)
        def.impactTimes[0] = v.castImpactTime;
    def.seImpactIdx = std::min(int(def.impactTimes.size()) - 1, v.seImpactIdx);

    if (v.ccType != CCType::None || !v.stateSfxes.empty()) {
        def.cc = v.ccType;
        def.buffTime = v.stateDT;
        def.buffRate = 10000;
    }

    def.gimLoc = v.location;
    // The character and its lifetime are set only along with a gimmick skill. The lifetime is
    // rounded up: 2.3 becomes 3.
    if (v.gimmickSkillId >= 1) {
        def.gimSkill = v.gimmickSkillId;
        if (v.gimmickCharId >= 1) {
            def.gimChar = v.gimmickCharId;
            def.gimTTL = int(std::ceil(v.gimmickCharTTL));
        }
    }

    def.areaFlags = int(v.targetArea);
    def.areaValue = v.areaValue;
    // One cannon among the projectiles is enough to replace the area that was just taken from the
    // visual.
    if (std::ranges::any_of(v.projectileSfxes, [](const SfxEntry& entry) { return entry.projType == ProjectileType::Cannon; })) {
        def.areaFlags = int(AreaType::OppyOnTargetCircle);
        def.areaFilter = -1;
        def.areaValue = 10;
    }

    // The new copy is made before the old visual is let go, so v may refer to the one being
    // replaced. At the first registration of an id, before is null.
    const auto before = std::exchange(_visualDefMapForEditor[skillId], std::make_shared<SkillVisualDef>(v));
    _removedVisualDefs.push_back(before);
    return SetDef(skillId, std::move(def));
}
