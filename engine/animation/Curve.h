#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"

namespace Com::Velquor {

class JsonValue;

ENUM(CurveWrap, Clamp, Loop, PingPong)

// A smooth function through keys. As a template field it is `[[time, value, slopeIn, slopeOut], …]` (a missing slope follows the
// neighbours), `{ "keys": […], "wrap": "loop" }`, or the name of an ease.
class Curve {
public:
    struct Key {
        float time = 0, value = 0, inTangent = 0, outTangent = 0;
    };

    Curve() = default;
    // `keys` must be sorted by time.
    explicit Curve(List<Key> keys, CurveWrap wrap = CurveWrap::Clamp);

    bool IsEmpty() const { return Keys().IsEmpty(); }
    const List<Key>& Keys() const;
    // Sets what the curve does outside its keys.
    void SetWrap(CurveWrap value) { wrap = value; }
    // The curve's value at that time; 0 if it has no keys.
    float Evaluate(float time) const;

    void ReadJson(const JsonValue& json);
    JsonValue ToJsonValue() const;

private:
    Ptr<List<Key>> keys;
    CurveWrap wrap = CurveWrap::Clamp;
};

}
