/*
 * Converts rotations between Euler angles, directions and quaternions, blends and compares them,
 * and builds and inverts affine matrices. The formulas expect quaternions of unit length, which
 * FromAngles, Looking and Lerp return. In a product the right factor acts first, and the order of
 * axes in FromAngles is the one that Angles takes apart again.
 */
#include "engine/math/vector.h"

#include <numbers>

namespace Engine {

namespace {
constexpr float Radians = std::numbers::pi_v<float> / 180;

float FullTurn(float radians) {
  // The remainder keeps its sign, so -90 stays -90 and the next line makes it 270. A tiny negative
  // angle would end up just below 360 or at it, hence the snap to 0.
  float degrees = std::fmod(radians / Radians, 360.0f);
  if (degrees < 0) degrees += 360;
  return std::abs(degrees - 360) < 1e-4f ? 0 : degrees;
}
}  // namespace

Rotation Rotation::FromAngles(Vec3 degrees) {
  // A quaternion holds the sine and cosine of half the angle.
  const Vec3 half = degrees * (Radians / 2);
  const Rotation x{std::sin(half.X), 0, 0, std::cos(half.X)};
  const Rotation y{0, std::sin(half.Y), 0, std::cos(half.Y)};
  const Rotation z{0, 0, std::sin(half.Z), std::cos(half.Z)};
  return y * x * z;
}

Rotation Rotation::Looking(Vec3 direction, Vec3 up) {
  const float length = direction.Length();
  // Too short to have a direction: the result is the identity.
  if (length < 1e-6f) return {};
  const Vec3 forward = direction / length;
  Vec3 right = Cross(up, forward);
  // With `up` along the direction the cross product vanishes, so another axis stands in: y, or z
  // if the direction itself is close to y.
  if (right.Length() < 1e-6f) right = Cross(std::abs(forward.Y) < 0.9f ? Vec3(0, 1, 0) : Vec3(0, 0, 1), forward);
  right = right / right.Length();
  const Vec3 above = Cross(forward, right);
  // Rotation matrix to quaternion, via its largest component.
  const float parts[] = {1 + right.X - above.Y - forward.Z, 1 - right.X + above.Y - forward.Z,
                         1 - right.X - above.Y + forward.Z, 1 + right.X + above.Y + forward.Z};
  // Each part is four times the square of one component, in the order x, y, z, w. They add up to
  // 4, so the largest is at least about 1 and the division by its root is well away from zero.
  const auto largest = std::max_element(std::begin(parts), std::end(parts)) - parts;
  const float twice = std::sqrt(parts[largest]), half = 0.5f / twice;
  const float x = above.Z - forward.Y, y = forward.X - right.Z, z = right.Y - above.X;
  const float xy = right.Y + above.X, xz = forward.X + right.Z, yz = above.Z + forward.Y;
  switch (largest) {
    case 0:
      return {twice / 2, xy * half, xz * half, x * half};
    case 1:
      return {xy * half, twice / 2, yz * half, y * half};
    case 2:
      return {xz * half, yz * half, twice / 2, z * half};
    default:
      return {x * half, y * half, z * half, twice / 2};
  }
}

Rotation Lerp(Rotation from, Rotation to, float share) {
  float cosine = from.X * to.X + from.Y * to.Y + from.Z * to.Z + from.W * to.W;
  // A quaternion and its negative are the same rotation; flipping one takes the shorter way round.
  if (cosine < 0) to = {-to.X, -to.Y, -to.Z, -to.W};
  cosine = std::min(std::abs(cosine), 1.0f);
  float a = 1 - share, b = share;
  // For nearly equal rotations the sine in the divisor gets close to 0, so the plain linear
  // weights stay. Their mix is slightly too short, which the normalization below corrects.
  if (const float angle = std::acos(cosine); angle > 1e-3f) {
    a = std::sin((1 - share) * angle) / std::sin(angle);
    b = std::sin(share * angle) / std::sin(angle);
  }
  const Rotation mixed{from.X * a + to.X * b, from.Y * a + to.Y * b, from.Z * a + to.Z * b, from.W * a + to.W * b};
  const float length = std::sqrt(mixed.X * mixed.X + mixed.Y * mixed.Y + mixed.Z * mixed.Z + mixed.W * mixed.W);
  return {mixed.X / length, mixed.Y / length, mixed.Z / length, mixed.W / length};
}

float Distance(Rotation a, Rotation b) {
  const float cosine = std::abs(a.X * b.X + a.Y * b.Y + a.Z * b.Z + a.W * b.W);
  // Rounding can lift the cosine above 1, where acos gives NaN. The factor 2 is there because the
  // cosine is that of half the angle.
  return 2 * std::acos(std::min(cosine, 1.0f)) / Radians;
}

Vec3 Rotation::Angles() const {
  const float sine = std::clamp(2 * (W * X - Y * Z), -1.0f, 1.0f);
  if (std::abs(sine) > 0.99999f) {  // gimbal lock: y and z share an axis, so all of it goes to y
    return {FullTurn(std::asin(sine)), FullTurn(2 * std::atan2(Y, W)), 0};
  }
  // The arcsine covers only -90 to 90, so angles may come back as another triple for the same
  // rotation: 120, 0, 0 returns as 60, 180, 180.
  return {FullTurn(std::asin(sine)), FullTurn(std::atan2(2 * (W * Y + X * Z), 1 - 2 * (X * X + Y * Y))),
          FullTurn(std::atan2(2 * (W * Z + X * Y), 1 - 2 * (X * X + Z * Z)))};
}

Rotation Rotation::operator*(const Rotation& inner) const {
  return {W * inner.X + X * inner.W + Y * inner.Z - Z * inner.Y, W * inner.Y + Y * inner.W + Z * inner.X - X * inner.Z,
          W * inner.Z + Z * inner.W + X * inner.Y - Y * inner.X, W * inner.W - X * inner.X - Y * inner.Y - Z * inner.Z};
}

Vec3 Rotation::operator*(Vec3 point) const {
  const Vec3 axis{X, Y, Z};
  // Equals the product of the quaternion, the point and the inverse, with fewer multiplications,
  // but only at unit length.
  const Vec3 twice = Cross(axis, point) * 2;
  return point + twice * W + Cross(axis, twice);
}

Matrix Matrix::Of(Vec3 position, const Rotation& rotation, Vec3 scale) {
  // Each column is where a scaled axis ends up, so a point is scaled first, then turned, then
  // moved.
  return {rotation * Vec3(scale.X, 0, 0), rotation * Vec3(0, scale.Y, 0), rotation * Vec3(0, 0, scale.Z), position};
}

Matrix Matrix::Inverse() const {
  const float determinant = Dot(Right, Cross(Up, Forward));
  if (std::abs(determinant) < 1e-30f) return {{0, 0, 0}, {0, 0, 0}, {0, 0, 0}, {0, 0, 0}};
  // These are the rows of the inverse. The matrix stores columns, so they are transposed below.
  const Vec3 x = Cross(Up, Forward) / determinant, y = Cross(Forward, Right) / determinant,
             z = Cross(Right, Up) / determinant;
  Matrix inverse{{x.X, y.X, z.X}, {x.Y, y.Y, z.Y}, {x.Z, y.Z, z.Z}, {}};
  // Needs the inverted columns to be in place. With a scale of 2 and an origin at x 5, the
  // inverse's origin is at -2.5, which takes 5 back to 0.
  inverse.Origin = -inverse.Turn(Origin);
  return inverse;
}

}  // namespace Engine
