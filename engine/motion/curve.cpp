/*
 * Evaluates a value over time by cubic interpolation between keys kept in order of time. The
 * constructor and reading from a file both end in SortKeys, because Evaluate finds its place by
 * binary search. Evaluate first folds the time into the key range if the curve wraps, then blends
 * the two keys around it, taking from SlopeAt each tangent that a key leaves out.
 */
#include "engine/motion/curve.h"

#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

// A list becomes the keys and a number a single key at time 0, so 5 reads as {"keys": [[0, 5]]}.
std::optional<Json> ExpandKeys(const Json& json) {
  if (json.Get<Json::List>()) return Json(Json::Members{{"keys", json}});
  if (json.IsNumber())
    return Json(Json::Members{{"keys", Json(Json::List{Json(Json::List{Json(std::int64_t(0)), json})})}});
  return std::nullopt;
}

float Slope(const CurveKey& from, const CurveKey& to) {
  return to.Time > from.Time ? (to.Value - from.Value) / (to.Time - from.Time) : 0;
}

}  // namespace

void Describe(TypeBuilder<CurveKey>& type) {
  type.Field("time", &CurveKey::Time)
      .Field("value", &CurveKey::Value)
      .Field("in", &CurveKey::In)
      .Field("out", &CurveKey::Out);
}

void Describe(EnumBuilder<CurveWrap>& values) {
  using enum CurveWrap;
  values.Values<Clamp, Loop, PingPong>();
}

void Curve::Describe(TypeBuilder<Curve>& type) {
  type.Field("keys", &Curve::_keys).Field("wrap", &Curve::Wrap).Short(&ExpandKeys).AfterRead(&Curve::SortKeys);
}

Curve::Curve(std::vector<CurveKey> keys) : _keys(std::move(keys)) {
  SortKeys();
}

Curve Curve::Linear(float fromTime, float fromValue, float toTime, float toValue) {
  return Curve({{fromTime, fromValue}, {toTime, toValue}});
}

void Curve::SortKeys() {
  // Stable, so of two keys at one time the one written later stays last, and its value holds from
  // there on: a step.
  std::stable_sort(_keys.begin(), _keys.end(), [](const CurveKey& a, const CurveKey& b) { return a.Time < b.Time; });
}

float Curve::SlopeAt(std::size_t key) const {
  if (key == 0) return Slope(_keys[0], _keys[1]);
  if (key == _keys.size() - 1) return Slope(_keys[key - 1], _keys[key]);
  const float before = Slope(_keys[key - 1], _keys[key]), after = Slope(_keys[key], _keys[key + 1]);
  if (before * after <= 0) return 0;  // flat at a peak or valley, to avoid overshoot
  // With equal spans, slopes of 1 before and 10 after average 5.5, which is cut to 3 * 1 = 3.
  const float steepest = 3 * std::min(std::abs(before), std::abs(after));
  return std::clamp(Slope(_keys[key - 1], _keys[key + 1]), -steepest, steepest);
}

float Curve::Evaluate(float time) const {
  if (_keys.empty()) return 0;
  const float first = _keys.front().Time, length = _keys.back().Time - first;
  // With keys from 0 to 2, time 2.5 is 1.25 rounds: Loop continues at 0.5, PingPong at 1.5. A
  // length of 0 is left out because it would divide by zero.
  if (length > 0 && Wrap != CurveWrap::Clamp && (time < first || time > first + length)) {
    const float rounds = (time - first) / length, whole = std::floor(rounds);
    const bool back = Wrap == CurveWrap::PingPong && std::fmod(whole, 2.0f) != 0;
    time = first + length * (back ? 1 - (rounds - whole) : rounds - whole);
  }
  // Finds the first key strictly later than the time, so the span below is above zero even where
  // keys share a time.
  const auto next =
      std::upper_bound(_keys.begin(), _keys.end(), time, [](float at, const CurveKey& key) { return at < key.Time; });
  if (next == _keys.begin()) return next->Value;
  const CurveKey& from = *(next - 1);
  if (next == _keys.end()) return from.Value;
  const auto index = static_cast<std::size_t>(next - _keys.begin());
  const float out = from.Out.value_or(0), in = next->In.value_or(0);
  if (std::isinf(out) || std::isinf(in)) return from.Value;
  const float span = next->Time - from.Time, t = (time - from.Time) / span, t2 = t * t, t3 = t2 * t;
  const float leaving = from.Out ? out : SlopeAt(index - 1), arriving = next->In ? in : SlopeAt(index);
  // Tangents are slopes per unit of time while t runs from 0 to 1, hence the factor span.
  return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * span * leaving + (3 * t2 - 2 * t3) * next->Value +
         (t3 - t2) * span * arriving;
}

}  // namespace Engine
