/*
 * Computes a value for a time by cubic Hermite interpolation between neighbouring keys. Reading
 * from JSON fills in missing slopes once, so evaluation needs just the two keys around the time.
 * It relies on the keys being sorted by time.
 */
#include "engine/animation/Curve.h"
#include "engine/animation/Ease.h"
#include "engine/core/Json.h"
#include <cmath>

namespace Com::Velquor {
namespace {

constexpr int KeysOfAnEase = 48;

// At either end the index is held inside the list, so the slope spans one gap instead of two. For
// (0, 0), (1, 10), (2, 40) the slopes are 10, 20 and 30.
float SlopeAround(const List<Curve::Key>& keys, int index) {
    const Curve::Key &before = keys[std::max(index - 1, 0)], &after = keys[std::min(index + 1, keys.Count() - 1)];
    return after.time > before.time ? (after.value - before.value) / (after.time - before.time) : 0;
}

}

Curve::Curve(List<Key> keys, CurveWrap wrap) : keys(Create<List<Key>>(std::move(keys))), wrap(wrap) {}

const List<Curve::Key>& Curve::Keys() const {
    static const List<Key> none;
    return keys ? *keys : none;
}

float Curve::Evaluate(float time) const {
    const List<Key>& all = Keys();
    if (all.IsEmpty()) return 0;
    const float begin = all.First().time, span = all.Last().time - begin;
    if (wrap != CurveWrap::Clamp && span > 0 && (time < begin || time > begin + span)) {
        const float period = wrap == CurveWrap::Loop ? span : 2 * span;
        // Rounding down keeps `into` from being negative, also before the first key. With keys
        // from 0 to 2, PingPong at 3 has a period of 4, so `into` is 3 and the time becomes 1.
        const float into = time - begin - std::floor((time - begin) / period) * period;
        time = begin + (into > span ? period - into : into);
    }
    // The key sought is strictly later, so `width` below can't be 0, and two keys at one time make
    // a jump.
    const int next = all.FindIndex([&](const Key& key) { return key.time > time; });
    if (next <= 0) return next == 0 ? all.First().value : all.Last().value;

    const Key &a = all[next - 1], &b = all[next];
    const float width = b.time - a.time, t = (time - a.time) / width, rest = 1 - t;
    return a.value + (b.value - a.value) * t * t * (3 - 2 * t) + width * t * rest * (a.outTangent * rest - b.inTangent * t);
}

void Curve::ReadJson(const JsonValue& json) {
    const JsonValue& given = json.IsObject() ? json["keys"] : json;
    List<Key> read;
    if (given.IsText()) {
        Ease ease = Ease::Linear;
        ReadContent(given, ease);
        for (int i = 0; i <= KeysOfAnEase; ++i) read.Add({float(i) / KeysOfAnEase, Eased(ease, float(i) / KeysOfAnEase)});
    } else {
        for (const JsonValue& key : given.Items()) {
            if (key.Count() < 2 || key.Count() > 4) key.Fail("a key of a curve is [time, value, slopeIn, slopeOut]");
            if (!read.IsEmpty() && key[0].AsFloat() < read.Last().time) key.Fail("the keys of a curve go by time");
            read.Add({key[0].AsFloat(), key[1].AsFloat()});
        }
    }
    // A second pass, as a missing slope depends on the next key too.
    for (int i = 0; i < read.Count(); ++i) {
        const int numbers = given.IsText() ? 2 : given[i].Count();
        read[i].inTangent = numbers > 2 ? given[i][2].AsFloat() : SlopeAround(read, i);
        read[i].outTangent = numbers > 3 ? given[i][3].AsFloat() : read[i].inTangent;
    }
    *this = Curve(std::move(read));
    // Must come after the assignment above, which sets `wrap` back to Clamp.
    if (json.IsObject()) ReadContent(json["wrap"], wrap);
}

JsonValue Curve::ToJsonValue() const {
    JsonValue all = JsonValue::Array();
    for (const Key& key : Keys()) all.Add(JsonValue::Array({key.time, key.value, key.inTangent, key.outTangent}));
    return JsonValue::Object({{"keys", all}, {"wrap", NameOf(wrap)}});
}

}
