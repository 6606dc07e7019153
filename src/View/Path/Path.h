#pragma once
#include "Engine/Scene/Object.h"
#include "View/Path/RfPathPreview.h"

#include <memory>

namespace RF {
    // Points that make a smooth curve, or straight lines, drawn by whoever listens on the same object. A point may hang on a
    // scene object and then follows it. The war map shows a march with one.
    class Path : public Component {
    public:
        static constexpr int SUBDIVISIONS_MULTIPLIER = 16;
        static constexpr float EPSILON = 0.001f;

        std::vector<Vec3> Points = std::vector<Vec3>(2);
        std::vector<Ref<Object>> Transforms = std::vector<Ref<Object>>(2);
        RF::PathType PathType = RF::PathType::Curved;
        bool IsClosed = false;
        bool IsRelative = true;    // otherwise the path starts at RelativeTransform
        int ExportDivision = 5;
        float CapControlMag = 5;
        Ref<Object> RelativeTransform;    // the path's own object unless somebody sets another

        const std::shared_ptr<RfPathPreview>& GetPathPreview() const { return _pathPreview; }
        Vec3 GetPoint(int index) const;
        std::vector<Vec3> GetPoints() const;
        void SetPoint(int index, Vec3 value);
        void SetControlKnob(int index, Vec3 value) { _capControlKnobs[index] = value; }    // 0 start, 1 end
        void AddPoint(int index);
        void RemovePoint(int deleteIndex);    // two points always stay
        void CheckTransformsIntegrity();

        void DrawPath();                          // works the path out and samples it
        void OnModified();                        // hands the samples to what draws them on this object
        void SetIncremental(float p_diffIncr);    // shifts an open path along its own length

    private:
        std::vector<Vec3> BuildControlPolygon();

        Vec3 _capControlKnobs[2], _diffChangeVal;
        std::shared_ptr<RfPathPreview> _pathPreview;
        FIELDS(Path, Points, Transforms, PathType, IsClosed, IsRelative, ExportDivision, CapControlMag, RelativeTransform,
            _capControlKnobs)
    };
}
