/*
 * Finds places on a path by t and samples curves for drawing. StoreTimeToLenTables measures the
 * path; straight lines need its times before GetPoint can be asked, curves do not. DrawPreview
 * fills drawPs from GetPoint and skips the work while nothing has changed.
 */
#include "View/Path/RfPathPreview.h"

#include <algorithm>

using namespace RF;

Vec3 RfPathPreview::GetPoint(float t, int* waypointIndex) const
{
    int unused;
    int& index = waypointIndex ? *waypointIndex : unused;
    return pathType == PathType::Curved ? GetCurvePoint(t, index) : GetLinePoint(t, index);
}

// Catmull-Rom.
Vec3 RfPathPreview::GetCurvePoint(float t, int& waypointIndex) const
{
    const int sections = int(path.size()) - 3;
    // Five points make two sections, and t 0.75 gives index 1 and u 0.5, between path[2] and
    // path[3]. The limit keeps t 1 at the end of the last section instead of one beyond it.
    waypointIndex = std::min(int(t * float(sections)), sections - 1);
    const float u = t * float(sections) - float(waypointIndex);
    const Vec3 a = path[waypointIndex], b = path[waypointIndex + 1], c = path[waypointIndex + 2], d = path[waypointIndex + 3];
    return ((b * 3 - a - c * 3 + d) * (u * u * u) + (a * 2 - b * 5 + c * 4 - d) * (u * u) + (c - a) * u + b * 2) * 0.5f;
}

Vec3 RfPathPreview::GetLinePoint(float t, int& waypointIndex) const
{
    waypointIndex = 1;
    if (t <= 0)
        return path[1];
    const auto end = std::find_if(timesTable.begin() + 1, timesTable.end(), [&](float time) { return t <= time; });
    waypointIndex = end == timesTable.end() ? 0 : int(end - timesTable.begin());
    const int start = std::max(0, waypointIndex - 1);
    const Vec3 way = path[waypointIndex] - path[start];
    const float reached = (t - timesTable[start]) * pathLength;
    return path[start] + (way.Length() > reached ? way.Normalized() * reached : way);
}

void RfPathPreview::StoreTimeToLenTables(int subdivisions)
{
    // Both ways of measuring add to it.
    pathLength = 0;
    if (pathType == PathType::Curved)
        StoreCurveTables(subdivisions);
    else
        StoreLineTables();
}

void RfPathPreview::StoreCurveTables(int subdivisions)
{
    timesTable.clear();
    lengthsTable.clear();
    Vec3 before = GetPoint(0);
    for (int i = 1; i <= subdivisions; i++) {
        const float t = 1.0f / float(subdivisions) * float(i);
        const Vec3 now = GetPoint(t);
        pathLength += (now - before).Length();
        timesTable.push_back(t);
        lengthsTable.push_back(pathLength);
        before = now;
    }
}

void RfPathPreview::StoreLineTables()
{
    const size_t count = path.size();
    waypointsLength.assign(count, 0);
    timesTable.assign(count, 0);
    for (size_t i = 2; i < count; i++)
        waypointsLength[i] = (path[i] - path[i - 1]).Length();
    // The last point only shapes the end, so its section does not count towards the length.
    // Sections of 3 and 1 give length 4 and times 0.75 and 1.
    for (size_t i = 2; i < count - 1; i++)
        pathLength += waypointsLength[i];
    float sum = 0;
    // A path without length keeps all times at 0, instead of dividing by it.
    for (size_t i = 2; i < count && pathLength > 0; i++)
        timesTable[i] = (sum += waypointsLength[i]) / pathLength;
}

void RfPathPreview::DrawPreview(int division)
{
    if (pathType != PathType::Curved || (!changed && !drawPs.empty()))
        return;
    changed = false;
    // Five points at division 5 give 25 steps and 26 samples, both ends included.
    const int count = division * int(path.size());
    drawPs.clear();
    for (int i = 0; i <= count; i++)
        drawPs.push_back(GetPoint(float(i) / float(count)));
}
