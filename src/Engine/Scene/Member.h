#pragma once
#include "Engine/Base/Value.h"

class Object;

// A value that a text names on a scene object. Tweens, clips and templates reach everything this way:
//   "pos", "pos.y", "rot", "scale", "active"        of the object
//   "Label.alpha", "SfxScreenFaderNode.color.a"     of its components; "Label" also means UILabel
//   "Camera.enabled", "MeshRenderer.materialColor"  all components have the first, all that is drawn has the second
//   "panel/title/Label.alpha"                       of an object below
// A registered method SetAlpha serves "alpha" before the field does, so that the class notices; GetAlpha likewise.
struct Member {
    AnyRef owner;    // get and set only while it lives
    std::function<Value()> get;
    std::function<void(const Value&)> set;

    static std::optional<Member> Find(Object& object, std::string_view path);
    // "alpha" of a component, "pos" of an object or of a component's object.
    static std::optional<Member> Find(const AnyRef& owner, std::string_view path);
};

// A field as designers write it: "alpha" finds alpha, _alpha or m_alpha.
const Field* FindFieldLoosely(const ClassInfo& info, std::string_view name);
// "Label" names UILabel and everything derived from it.
bool IsCalled(const ClassInfo& info, std::string_view name);
