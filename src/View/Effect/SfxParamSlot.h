#pragma once
#include "Engine/Base/Value.h"

#include <variant>

class Atlas;
class Component;
class Object;

// How a text of an effect looks. Only what was set counts; the rest stays as the effect has it.
class SfxLabelProperty {
public:
    enum Flags { FlagColor = 1, FlagColorTop = 2, FlagFontSize = 4, FlagColorEffect = 8 };

    int flags = 0;
    std::string text;

    SfxLabelProperty() = default;
    explicit SfxLabelProperty(std::string text) : text(std::move(text)) {}
    Color GetColor() const { return _color; }
    void SetColor(Color color) { _color = color, flags |= FlagColor; }    // the lower one of a gradient
    Color GetColorTop() const { return _colorTop; }
    void SetColorTop(Color color) { _colorTop = color, flags |= FlagColorTop; }
    Color GetColorEffect() const { return _colorEffect; }
    void SetColorEffect(Color color) { _colorEffect = color, flags |= FlagColorEffect; }
    int GetFontSize() const { return _fontSize; }
    void SetFontSize(int size) { _fontSize = size, flags |= FlagFontSize; }

private:
    Color _color{0, 0, 0, 0}, _colorTop{0, 0, 0, 0}, _colorEffect{0, 0, 0, 0};
    int _fontSize = 0;
};

// Where something inside an effect flies to.
struct SfxPositionParam {
    Vec3 pos;
};

// For nodes of an effect that ask for more than a plain text.
struct SfxTextObject {
    std::string text;
    explicit SfxTextObject(std::string text) : text(std::move(text)) {}
};

struct SfxSpriteObject {
    std::shared_ptr<Atlas> atlas;
    std::string spriteName;
    SfxSpriteObject(std::shared_ptr<Atlas> atlas, std::string spriteName)
        : atlas(std::move(atlas)),
          spriteName(std::move(spriteName))
    {
    }
};

using SfxGenericObjectCb = std::function<void(Component& obj)>;
struct SfxGenericObject {
    SfxGenericObjectCb _cb;
    explicit SfxGenericObject(SfxGenericObjectCb cb) : _cb(std::move(cb)) {}
};

// Fills a slot with nothing, so that it isn't empty.
struct SfxNullObject {
    static const SfxNullObject instance;
};
inline const SfxNullObject SfxNullObject::instance{};

// For whatever all effects share. No node asks for it.
struct SfxCommon {};

// What may be put into a slot: nothing, a text, the look of a text, a place, an object, or one of the above.
using SfxParam = std::variant<std::monostate, std::string, SfxLabelProperty, SfxPositionParam, Ref<Object>, SfxTextObject,
    SfxSpriteObject, SfxGenericObject, SfxNullObject, SfxCommon>;
using SfxParamSlotCallback = std::function<void(Ref<Object> targetObj)>;

ENUM(SfxParamType, int, General, Actor, Beacon)

// A named place in an effect that the caller fills: the number that rises, the actor that a beam must reach.
struct SfxParamSlot {
    std::string name;
    SfxParamType type{};
    Ref<Object> innerObj;    // of the effect; a callback gets it
    SfxParam outerObj;       // from outside
    SfxParamSlotCallback callback;
    FIELDS(SfxParamSlot, name, type, innerObj)

    template<class T> const T* Get() const { return std::get_if<T>(&outerObj); }
    bool IsEmpty() const { return outerObj.index() == 0; }
};

// What effects of an old format had in place of slots. Sfx::TryUpgradeVersion makes slots of them.
struct SfxResourceSlot {
    std::string name;
    Ref<Object> targetObj, obj;
    FIELDS(SfxResourceSlot, name, targetObj, obj)
};

// Hears whenever a slot of its effect was filled, whichever it was.
class SfxParamSlotListener {
public:
    virtual ~SfxParamSlotListener() = default;
    virtual void OnSfxParamSlotAssigned(int slotIdx, const SfxParamSlot& slot) = 0;
};
