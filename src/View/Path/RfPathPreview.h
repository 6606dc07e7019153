#pragma once
#include "Engine/Base/Vec.h"

#include <vector>

namespace RF {
    ENUM(PathType, int, Linear, Curved)

    // A path as it was worked out: through all points but the first and the last, which only shape the ends. A place on it is
    // named by t from 0 to 1.
    class RfPathPreview {
    public:
        float pathLength = 0;
        std::vector<float> waypointsLength, timesTable, lengthsTable;
        std::vector<Vec3> path, drawPs;    // drawPs: the sampled curve, empty until it is drawn
        bool changed = false;
        PathType pathType;

        RfPathPreview(PathType type, std::vector<Vec3> points) : path(std::move(points)), pathType(type) {}

        Vec3 GetPoint(float t, int* waypointIndex = nullptr) const;
        void StoreTimeToLenTables(int subdivisions);
        void DrawPreview(int division);    // so many samples for each point; only curves are sampled

    private:
        Vec3 GetCurvePoint(float t, int& waypointIndex) const;
        Vec3 GetLinePoint(float t, int& waypointIndex) const;
        void StoreCurveTables(int subdivisions);
        void StoreLineTables();
    };
}
