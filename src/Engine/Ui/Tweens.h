#pragma once
#include "Engine/Ui/UITweener.h"
#include "Engine/Ui/UIWidget.h"

// What layouts can move without code.

// The opacity of the widget or panel on the object, or of the first one below it.
class TweenAlpha : public UITweener {
public:
    float from = 1, to = 1;
    float GetValue() const;

private:
    void Show(float share) override;
    FIELDS_ON(TweenAlpha, UITweener, from, to)
};

class TweenColor : public UITweener {
public:
    Color from, to;
    Color GetValue() const;

private:
    void Show(float share) override;
    FIELDS_ON(TweenColor, UITweener, from, to)
};

class TweenPosition : public UITweener {
public:
    Vec3 from, to;
    Vec3 GetValue() const { return GetObject().GetLocalPosition(); }

private:
    void Show(float share) override { GetObject().SetLocalPosition(Lerp(from, to, share)); }
    FIELDS_ON(TweenPosition, UITweener, from, to)
};

class TweenScale : public UITweener {
public:
    Vec3 from{1, 1, 1}, to{1, 1, 1};
    Vec3 GetValue() const { return GetObject().GetLocalScale(); }

private:
    void Show(float share) override { GetObject().SetLocalScale(Lerp(from, to, share)); }
    FIELDS_ON(TweenScale, UITweener, from, to)
};

// Degrees about the three axes.
class TweenRotation : public UITweener {
public:
    Vec3 from, to;
    Quat GetValue() const { return GetObject().GetLocalRotation(); }

private:
    void Show(float share) override { GetObject().SetLocalRotation(Quat::Euler(Lerp(from, to, share))); }
    FIELDS_ON(TweenRotation, UITweener, from, to)
};

// From the place of one object to that of another, with rotation and scale.
class TweenTransform : public UITweener {
public:
    Ref<Object> from, to;    // without a start, from where it stands

private:
    void Show(float share) override;
    struct Pose {
        Vec3 position;
        Quat rotation;
        Vec3 scale;
    };
    std::optional<Pose> _start;
    FIELDS_ON(TweenTransform, UITweener)
    MAYBE(TweenTransform, from, to)
};
