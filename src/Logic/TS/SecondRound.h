#pragma once

namespace TS {
    class ScenarioSystem;

    // The enemies of the second round come so many seconds later, and the fight does not wait for them.
    void DelaySpawn2REnemy(ScenarioSystem& scenario, float delay);
    int CountDelayedEnemies(const ScenarioSystem& scenario);    // who are still to come into the present room
}
