/*
 * Builds the tweens that act on a Transform. Plain moves, scales and rotations hand Tween::To a
 * getter and a setter; punches, shakes and paths are TweenChange classes of their own. For these,
 * Begin captures the starting value and Apply computes the result from the share of the tween
 * done, not from the previous step. The share is already eased and can leave the range 0 to 1, so
 * each class handles values outside it.
 */
#include "engine/motion/transform_tweens.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/math/random.h"

namespace Engine {

namespace {

// The setters below read the other axes at the moment of writing, so an x tween and a y tween can
// run on one transform together.
float X(Transform& transform) {
  return transform.Position().X;
}
float Y(Transform& transform) {
  return transform.Position().Y;
}
void SetX(Transform& transform, float x) {
  transform.SetPosition({x, transform.Position().Y, transform.Position().Z});
}
void SetY(Transform& transform, float y) {
  transform.SetPosition({transform.Position().X, y, transform.Position().Z});
}
float LocalY(Transform& transform) {
  return transform.LocalPosition().Y;
}
void SetLocalY(Transform& transform, float y) {
  transform.SetLocalPosition({transform.LocalPosition().X, y, transform.LocalPosition().Z});
}

/// A change that offsets a value and returns to it.
class Excursion : public TweenChange {
 public:
  Excursion(Callback<Vec3()> get, Callback<void(Vec3)> set) : _get(std::move(get)), _set(std::move(set)) {}
  void Begin(bool, bool) override { _base = _get(); }
  // Written from _base, so steps do not add up and a zero offset restores the start exactly.
  // Whatever else changes the value meanwhile is overwritten, including a second excursion on the
  // same property.
  void Apply(float share) override { _set(_base + Offset(share)); }
  const Life& Target() const override { return _set.Alive(); }

 protected:
  virtual Vec3 Offset(float share) const = 0;

 private:
  Callback<Vec3()> _get;
  Callback<void(Vec3)> _set;
  Vec3 _base;
};

class Punch : public Excursion {
 public:
  template <auto Get, auto Set>
  static Tween Make(Transform& transform, Vec3 strength, float duration, PunchStyle style) {
    auto punch = std::make_unique<Punch>(Method<Get>(&transform), Method<Set>(&transform));
    punch->_strength = strength;
    // A whole number of swings, so that the last one ends at zero: 10 per second for 0.5 s gives
    // 5.
    punch->_swings = std::max(1.0f, std::round(style.Vibrato * duration));
    punch->_elasticity = std::clamp(style.Elasticity, 0.0f, 1.0f);
    return Tween(std::move(punch), duration);
  }
  using Excursion::Excursion;

 private:
  Vec3 Offset(float share) const override {
    // Exactly zero at both ends, where the sine would leave a rounding error, and beyond them if
    // the easing overshoots.
    if (share <= 0 || share >= 1) return {};
    // A backswing is shortened in proportion to its height, so that the speed is continuous.
    const float pair = 1 + _elasticity, out = std::ceil(_swings / 2);
    // Counted in outward swings, each 1 long; a backswing is as long as the elasticity. With 5
    // swings and elasticity 0.5, out is 3 and the total 3 + 2 * 0.5 = 4. A share of 0.3125 gives
    // 1.25, the middle of the first backswing: height -0.5, faded by 1 - 1/5, so -0.4 of the
    // strength.
    const float at = share * (out + (_swings - out) * _elasticity);
    const float pairs = std::floor(at / pair), rest = at - pairs * pair;
    // Without elasticity a pair is a single outward swing; the second test then also prevents a
    // division by zero.
    const bool isBack = rest >= 1 && _elasticity > 0;
    const float height = isBack ? -_elasticity * std::sin(std::numbers::pi_v<float> * (rest - 1) / _elasticity)
                                : std::sin(std::numbers::pi_v<float> * rest);
    // The fade drops by one step per swing, at a zero crossing, so the offset does not jump.
    return _strength * (height * (1 - (2 * pairs + (isBack ? 1 : 0)) / _swings));
  }

  Vec3 _strength;
  float _swings = 1, _elasticity = 1;
};

class Shake : public Excursion {
 public:
  Shake(Transform& transform, Vec3 strength, float duration, ShakeStyle style)
      : Excursion(Method<&Transform::LocalPosition>(&transform), Method<&Transform::SetLocalPosition>(&transform)) {
    const int jerks = std::max(2, static_cast<int>(std::lround(style.Vibrato * duration)));
    const float randomness = std::clamp(style.Randomness, 0.0f, 180.0f) / 180;
    Random& random = Random::ForShow();
    const auto side = [&] { return random.Range(0, 2) ? 1.0f : -1.0f; };
    Vec3 sides{side(), side(), side()};
    // The corners are chosen once, here, so replaying or looping the tween repeats the same shake.
    // A zero corner at each end makes it start and finish at the base.
    _corners.emplace_back();
    for (int jerk = 0; jerk < jerks; ++jerk) {
      const float fade = style.FadesOut ? 1 - static_cast<float>(jerk) / static_cast<float>(jerks) : 1;
      const auto jitter = [&](float& one) {
        // The flip stays in `sides` for the next jerk, while the fade and shortening do not.
        // Randomness 0 flips every time, to and fro at full length; 90 flips three times in four
        // and shortens by up to a quarter; 180 flips half the time.
        if (random.Range(0.0f, 1.0f) >= randomness / 2) one = -one;
        return one * fade * (1 - random.Range(0.0f, randomness / 2));
      };
      const float x = jitter(sides.X), y = jitter(sides.Y), z = jitter(sides.Z);
      _corners.push_back(strength * Vec3(x, y, z));
    }
    _corners.emplace_back();
  }

 private:
  Vec3 Offset(float share) const override {
    const float at = std::clamp(share, 0.0f, 1.0f) * static_cast<float>(_corners.size() - 1);
    // At share 1 the index would be the last corner, which has no successor; the cap selects the
    // last segment with a rest of 1 instead.
    const auto corner = std::min(static_cast<std::size_t>(at), _corners.size() - 2);
    const float rest = at - static_cast<float>(corner);
    // Smoothstep: the speed is zero at each corner, so the direction changes without a jolt.
    return Lerp(_corners[corner], _corners[corner + 1], rest * rest * (3 - 2 * rest));
  }
  std::vector<Vec3> _corners;
};

class PathChange : public TweenChange {
 public:
  PathChange(Transform& transform, std::vector<Vec3> points, PathStyle style)
      : _transform(transform), _life(transform.Alive()), _points(std::move(points)), _style(std::move(style)) {
    // A placeholder for the starting position, which is known only in Begin. It shifts the
    // caller's points up by one.
    _points.insert(_points.begin(), Vec3());
  }

  void Begin(bool, bool) override {
    _points[0] = _transform.Position();
    if (_style.IsFlat) {
      for (Vec3& point : _points) point.Z = _points[0].Z;
    }
    _lengths.assign(1, 0);
    Vec3 last = _points[0];
    for (std::size_t piece = 1; piece <= Pieces(); ++piece) {
      // Converts a piece number to a fractional point index: at 10 pieces each, piece 15 is 1.5,
      // halfway between points 1 and 2.
      const Vec3 next = PointAt(static_cast<float>(piece) / static_cast<float>(PiecesEach()));
      _lengths.push_back(_lengths.back() + Distance(last, next));
      last = next;
    }
  }

  void Apply(float share) override {
    const Vec3 place = PlaceAt(share);
    _transform.SetPosition(place);
    if (_style.LookAhead) Look(share, place);
    const float way = share * _lengths.back();
    if (share <= 0) _reached = 0;
    // One large step can reach several points, reported in order after the object has moved.
    // _reached is raised before the callback runs, so a callback that moves the tween does not get
    // the same point again. The count lags the index in _points by one, so 0 means the caller's
    // first point.
    while (_reached + 1 < _points.size() && way >= _lengths[(_reached + 1) * PiecesEach()] * 0.99999f) {
      _style.OnPoint(static_cast<int>(_reached++));
    }
  }

  // Needs Begin first, which fills the table.
  float Length() const override { return _lengths.back(); }
  const Life& Target() const override { return _life; }

 private:
  std::size_t PiecesEach() const {
    // A straight segment is measured exactly by one piece; a curve is approximated by chords.
    return _style.Type == PathType::Linear ? 1 : static_cast<std::size_t>(std::max(1, _style.Resolution));
  }
  std::size_t Pieces() const { return (_points.size() - 1) * PiecesEach(); }

  /// The position at a fractional point index.
  Vec3 PointAt(float passed) const {
    const std::size_t last = _points.size() - 1;
    // No points were given, so the object stays where it began.
    if (last == 0) return _points[0];
    const auto from = std::min(static_cast<std::size_t>(std::max(passed, 0.0f)), last - 1);
    const float t = passed - static_cast<float>(from);
    const Vec3 a = _points[from], b = _points[from + 1];
    if (_style.Type == PathType::Linear) return Lerp(a, b, t);
    // The ends lack a neighbour, so one is mirrored from the other side. With only two points the
    // curve thus becomes an even straight line.
    const Vec3 before = from > 0 ? _points[from - 1] : a * 2 - b,
               after = from + 2 <= last ? _points[from + 2] : b * 2 - a;
    return (a * 2 + (b - before) * t + (before * 2 - a * 5 + b * 4 - after) * (t * t) +
            (a * 3 - before - b * 3 + after) * (t * t * t)) *
           0.5f;
  }

  /// The position at a fraction of the total length.
  Vec3 PlaceAt(float share) const {
    const float way = share * _lengths.back();
    // Finds the first length beyond `way`, so the piece found is never empty and the division
    // below is never by zero, even where points coincide. With lengths 0, 3, 4 and share 0.875,
    // `way` is 3.5: piece 1, rest 0.5. Shares outside 0 to 1 stop at the ends.
    const auto next = std::upper_bound(_lengths.begin(), _lengths.end(), way);
    if (next == _lengths.end()) return _points.back();
    if (next == _lengths.begin()) return _points.front();
    const auto piece = static_cast<float>(next - _lengths.begin() - 1);
    const float from = *(next - 1), rest = (way - from) / (*next - from);
    return PointAt((piece + rest) / static_cast<float>(PiecesEach()));
  }

  void Look(float share, Vec3 place) {
    const float ahead = std::max(*_style.LookAhead, 0.001f);
    // Near the end there is no point far enough ahead, so the heading of the final stretch is
    // held.
    const Vec3 direction = share + ahead <= 1 ? PlaceAt(share + ahead) - place : _points.back() - PlaceAt(1 - ahead);
    // Too short to have a direction: the rotation is kept.
    if (direction.Length() < 1e-6f) return;
    if (_style.IsFlat) {
      _transform.SetAngles({0, 0, std::atan2(direction.Y, direction.X) * 180 / std::numbers::pi_v<float>});
    } else {
      _transform.SetWorldRotation(Rotation::Looking(direction));
    }
  }

  // Not owned; _life tells whether it still exists.
  Transform& _transform;
  Life _life;
  std::vector<Vec3> _points;    // the first one is where it began
  std::vector<float> _lengths;  // cumulative, at the end of each segment
  std::size_t _reached = 0;     // points already reported to OnPoint
  PathStyle _style;
};

}  // namespace

Tween MoveTo(Transform& transform, Vec3 position, float duration) {
  return Tween::To<&Transform::Position, &Transform::SetPosition>(transform, position, duration);
}
Tween MoveXTo(Transform& transform, float x, float duration) {
  return Tween::To<&X, &SetX>(transform, x, duration);
}
Tween MoveYTo(Transform& transform, float y, float duration) {
  return Tween::To<&Y, &SetY>(transform, y, duration);
}
Tween LocalMoveTo(Transform& transform, Vec3 position, float duration) {
  return Tween::To<&Transform::LocalPosition, &Transform::SetLocalPosition>(transform, position, duration);
}
Tween LocalMoveYTo(Transform& transform, float y, float duration) {
  return Tween::To<&LocalY, &SetLocalY>(transform, y, duration);
}
Tween ScaleTo(Transform& transform, Vec3 scale, float duration) {
  return Tween::To<&Transform::LocalScale, &Transform::SetLocalScale>(transform, scale, duration);
}
Tween ScaleTo(Transform& transform, float scale, float duration) {
  return ScaleTo(transform, Vec3(scale, scale, scale), duration);
}
Tween RotateTo(Transform& transform, Rotation rotation, float duration) {
  return Tween::To<&Transform::LocalRotation, &Transform::SetLocalRotation>(transform, rotation, duration);
}
Tween WorldRotateTo(Transform& transform, Rotation rotation, float duration) {
  return Tween::To<&Transform::WorldRotation, &Transform::SetWorldRotation>(transform, rotation, duration);
}

Tween PunchScale(Transform& transform, Vec3 strength, float duration, PunchStyle style) {
  return Punch::Make<&Transform::LocalScale, &Transform::SetLocalScale>(transform, strength, duration, style);
}
Tween PunchPosition(Transform& transform, Vec3 strength, float duration, PunchStyle style) {
  return Punch::Make<&Transform::LocalPosition, &Transform::SetLocalPosition>(transform, strength, duration, style);
}
// Offsets the angles axis by axis in degrees rather than composing rotations.
Tween PunchRotation(Transform& transform, Vec3 degrees, float duration, PunchStyle style) {
  return Punch::Make<&Transform::LocalAngles, &Transform::SetLocalAngles>(transform, degrees, duration, style);
}
Tween ShakePosition(Transform& transform, Vec3 strength, float duration, ShakeStyle style) {
  // The default easing would crowd the jerks towards the beginning; linear spaces them evenly.
  return Tween(std::make_unique<Shake>(transform, strength, duration, style), duration).SetEase(Ease::Linear);
}
Tween MoveAlong(Transform& transform, std::vector<Vec3> points, float duration, PathStyle style) {
  return Tween(std::make_unique<PathChange>(transform, std::move(points), std::move(style)), duration);
}

}  // namespace Engine
