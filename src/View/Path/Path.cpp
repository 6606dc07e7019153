/*
 * Holds the points of a path and turns them into a sampled curve for the line drawers on the same
 * object. DrawPath adds shaping points at both ends, lets RfPathPreview measure and sample the
 * result, and keeps it. OnModified hands those samples on, so DrawPath has to come first.
 */
#include "View/Path/Path.h"

#include "Engine/Draw/ILineDrawer.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"

using namespace RF;

COMPONENT(Path)

Vec3 Path::GetPoint(int index) const
{
    // Transforms may be shorter than Points or hold empty entries; both fall back to the stored
    // point.
    const bool hasAnchor = size_t(index) < Transforms.size() && Transforms[index];
    return hasAnchor ? Transforms[index]->GetPosition() : Points[index];
}

std::vector<Vec3> Path::GetPoints() const
{
    std::vector<Vec3> points;
    for (size_t i = 0; i < Points.size(); i++)
        points.push_back(GetPoint(int(i)));
    return points;
}

void Path::SetPoint(int index, Vec3 value)
{
    if (size_t(index) < Transforms.size() && Transforms[index])
        Transforms[index]->SetPosition(value);
    Points[index] = value;
}

void Path::AddPoint(int index)
{
    constexpr Vec3 aside{0.5f, 0.5f, 0};
    std::vector<Vec3> points = GetPoints();
    // Between (0, 0, 0) and (2, 0, 0) the new point is (1, 0, 0); at either end it lies half a
    // unit off in x and y.
    const Vec3 added = index == 0        ? points.front() - aside
        : size_t(index) == points.size() ? points.back() + aside
                                         : Lerp(points[index - 1], points[index], 0.5f);
    points.insert(points.begin() + index, added);
    // Must run while Points still has its old size, or the insert below would leave Transforms one
    // entry too long.
    CheckTransformsIntegrity();
    Points = std::move(points);
    Transforms.insert(Transforms.begin() + index, Ref<Object>());
}

void Path::RemovePoint(int deleteIndex)
{
    if (deleteIndex < 0 || size_t(deleteIndex) >= Points.size())
        return QvDebug::Error("Invalid deleteIndex");
    if (Points.size() <= 2)
        return QvDebug::Error("Can't delete path point, min 2 points required.");
    CheckTransformsIntegrity();
    Points = GetPoints();
    Points.erase(Points.begin() + deleteIndex);
    Transforms.erase(Transforms.begin() + deleteIndex);
}

void Path::CheckTransformsIntegrity()
{
    if (Transforms.size() != Points.size())
        Transforms.resize(Points.size());
}

// The points between two more that shape the ends.
std::vector<Vec3> Path::BuildControlPolygon()
{
    if (!RelativeTransform)
        RelativeTransform = GetObject();
    const std::vector<Vec3> points = GetPoints();
    const Vec3 origin = RelativeTransform->GetPosition(), off = origin - points.front();
    const bool isAtOrigin = std::abs(off.x) < EPSILON && std::abs(off.y) < EPSILON && std::abs(off.z) < EPSILON;

    std::vector<Vec3> polygon(1);
    // A path that is not relative gets the origin as an extra first point, unless it starts there
    // already.
    if (!IsRelative && !isAtOrigin)
        polygon.push_back(origin);
    polygon.insert(polygon.end(), points.begin(), points.end());
    if (IsClosed) {
        polygon.push_back(polygon[1]);
        polygon.push_back(polygon[2]);
        // Points A, B, C become C, A, B, C, A, B: the curve runs from A round to A again and is
        // smooth there.
        polygon[0] = polygon[polygon.size() - 3];
    } else {
        polygon[0] = polygon[1] + _capControlKnobs[0] * CapControlMag;
        polygon.push_back(polygon.back() + _capControlKnobs[1] * CapControlMag);
        _diffChangeVal = polygon[polygon.size() - 2] - polygon[1];
    }
    return polygon;
}

void Path::DrawPath()
{
    Require(Points.size() >= 2, "A path needs two points, not {0}", Points.size());
    _pathPreview = std::make_shared<RfPathPreview>(PathType, BuildControlPolygon());
    _pathPreview->StoreTimeToLenTables(SUBDIVISIONS_MULTIPLIER * int(_pathPreview->path.size()));
    // A division of zero would make DrawPreview divide zero by zero.
    _pathPreview->DrawPreview(std::max(1, ExportDivision));
}

void Path::OnModified()
{
    if (!_pathPreview || _pathPreview->drawPs.empty())
        return;
    for (Component* component : GetObject().GetComponents())
        if (auto* drawer = dynamic_cast<ILineDrawer*>(component))
            drawer->SetLinePoints(_pathPreview->drawPs);
}

void Path::SetIncremental(float p_diffIncr)
{
    if (IsClosed || !_pathPreview)
        return;
    for (Vec3& point : _pathPreview->path)
        point += _diffChangeVal * p_diffIncr;
    // The samples stay as they were until DrawPreview runs again.
    _pathPreview->changed = true;
}
