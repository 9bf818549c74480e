#pragma once

#include <algorithm>
#include <cmath>
#include <string_view>
#include <type_traits>

namespace Engine {

template <class T>
class TypeBuilder;

struct Vec2 {
  float X = 0, Y = 0;

  Vec2 operator+(Vec2 other) const { return {X + other.X, Y + other.Y}; }
  Vec2 operator-(Vec2 other) const { return {X - other.X, Y - other.Y}; }
  Vec2 operator*(Vec2 other) const { return {X * other.X, Y * other.Y}; }
  Vec2 operator/(Vec2 other) const { return {X / other.X, Y / other.Y}; }
  Vec2 operator*(float factor) const { return {X * factor, Y * factor}; }
  Vec2 operator/(float divisor) const { return {X / divisor, Y / divisor}; }
  Vec2 operator-() const { return {-X, -Y}; }
  Vec2& operator+=(Vec2 other) { return *this = *this + other; }
  Vec2& operator-=(Vec2 other) { return *this = *this - other; }
  Vec2& operator*=(float factor) { return *this = *this * factor; }
  bool operator==(const Vec2&) const = default;
  float Length() const { return std::hypot(X, Y); }
};

struct Vec3 {
  float X = 0, Y = 0, Z = 0;

  Vec3() = default;
  constexpr Vec3(float x, float y, float z = 0) : X(x), Y(y), Z(z) {}
  constexpr Vec3(Vec2 flat, float z = 0) : X(flat.X), Y(flat.Y), Z(z) {}
  Vec2 Flat() const { return {X, Y}; }

  Vec3 operator+(Vec3 other) const { return {X + other.X, Y + other.Y, Z + other.Z}; }
  Vec3 operator-(Vec3 other) const { return {X - other.X, Y - other.Y, Z - other.Z}; }
  Vec3 operator*(Vec3 other) const { return {X * other.X, Y * other.Y, Z * other.Z}; }
  Vec3 operator*(float factor) const { return {X * factor, Y * factor, Z * factor}; }
  Vec3 operator/(float divisor) const { return {X / divisor, Y / divisor, Z / divisor}; }
  Vec3 operator-() const { return {-X, -Y, -Z}; }
  Vec3& operator+=(Vec3 other) { return *this = *this + other; }
  Vec3& operator-=(Vec3 other) { return *this = *this - other; }
  Vec3& operator*=(float factor) { return *this = *this * factor; }
  bool operator==(const Vec3&) const = default;
  float Length() const { return std::sqrt(X * X + Y * Y + Z * Z); }
};

inline float Dot(Vec2 a, Vec2 b) {
  return a.X * b.X + a.Y * b.Y;
}
inline float Dot(Vec3 a, Vec3 b) {
  return a.X * b.X + a.Y * b.Y + a.Z * b.Z;
}
inline Vec3 Cross(Vec3 a, Vec3 b) {
  return {a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X};
}
inline float Distance(Vec2 a, Vec2 b) {
  return (a - b).Length();
}
inline float Distance(Vec3 a, Vec3 b) {
  return (a - b).Length();
}

/// Linear interpolation, unclamped. Integers are rounded to the nearest.
template <class T>
T Lerp(T from, T to, float share) {
  if constexpr (std::is_integral_v<T>) {
    return from + static_cast<T>(std::llround(static_cast<double>(to - from) * static_cast<double>(share)));
  } else {
    return from + (to - from) * share;
  }
}

/// Y grows upwards, as everywhere in scenes; a picture's rows are flipped when it is drawn.
struct Rect {
  float X = 0, Y = 0, Width = 0, Height = 0;

  static Rect FromCorners(Vec2 low, Vec2 high) { return {low.X, low.Y, high.X - low.X, high.Y - low.Y}; }
  Vec2 Low() const { return {X, Y}; }
  Vec2 High() const { return {X + Width, Y + Height}; }
  Vec2 Size() const { return {Width, Height}; }
  Vec2 Center() const { return {X + Width / 2, Y + Height / 2}; }
  bool Contains(Vec2 point) const {
    return point.X >= X && point.Y >= Y && point.X < X + Width && point.Y < Y + Height;
  }
  bool operator==(const Rect&) const = default;
};

/// Red, green, blue and opacity from 0 to 1, not premultiplied.
struct Color {
  float R = 1, G = 1, B = 1, A = 1;

  Color WithAlpha(float alpha) const { return {R, G, B, alpha}; }
  Color operator*(Color other) const { return {R * other.R, G * other.G, B * other.B, A * other.A}; }
  Color operator+(Color other) const { return {R + other.R, G + other.G, B + other.B, A + other.A}; }
  Color operator-(Color other) const { return {R - other.R, G - other.G, B - other.B, A - other.A}; }
  Color operator*(float factor) const { return {R * factor, G * factor, B * factor, A * factor}; }
  bool operator==(const Color&) const = default;
};

/// A quaternion. Euler angles are in degrees, applied about z, then x, then y.
struct Rotation {
  float X = 0, Y = 0, Z = 0, W = 1;

  static Rotation FromAngles(Vec3 degrees);
  /// Points the z axis along `direction`, with the y axis as close to `up` as possible.
  static Rotation Looking(Vec3 direction, Vec3 up = {0, 1, 0});
  /// Each angle from 0 up to 360.
  Vec3 Angles() const;
  Rotation operator*(const Rotation& inner) const;
  Vec3 operator*(Vec3 point) const;
  Rotation Inverse() const { return {-X, -Y, -Z, W}; }
  bool operator==(const Rotation&) const = default;
};

/// Takes the shortest arc.
Rotation Lerp(Rotation from, Rotation to, float share);
/// The angle between two rotations, from 0 to 180 degrees.
float Distance(Rotation a, Rotation b);

/// An affine transform: three basis columns and an origin.
struct Matrix {
  Vec3 Right{1, 0, 0}, Up{0, 1, 0}, Forward{0, 0, 1}, Origin;

  static Matrix Of(Vec3 position, const Rotation& rotation, Vec3 scale);
  Vec3 Turn(Vec3 direction) const { return Right * direction.X + Up * direction.Y + Forward * direction.Z; }
  Vec3 operator*(Vec3 point) const { return Turn(point) + Origin; }
  Matrix operator*(const Matrix& inner) const {
    return {Turn(inner.Right), Turn(inner.Up), Turn(inner.Forward), *this * inner.Origin};
  }
  /// The zero matrix if it is singular, as with a scale of 0.
  Matrix Inverse() const;
};

void Describe(TypeBuilder<Vec2>& type);  // designers also write [x, y] or one number for both
void Describe(TypeBuilder<Vec3>& type);
void Describe(TypeBuilder<Rotation>& type);  // one number: degrees about z; three: about x, y and z
void Describe(TypeBuilder<Rect>& type);
void Describe(TypeBuilder<Color>& type);  // written as ParseColor reads it

/// Parses "#RGB", "#RRGGBB", "#RRGGBBAA" or a name of the palette or of HTML, with an optional opacity: "ink 40%".
/// False for anything else.
bool ParseColor(std::string_view text, Color& color);

}  // namespace Engine
