/*
 * Checks the text form of colours, the turning of vectors and matrices, and the seeded random
 * numbers. The three tests share no objects, but the palette is set through a static call, so the
 * colour test fills it first and empties it at its end.
 */
#include <gtest/gtest.h>

#include "engine/math/palette.h"
#include "engine/math/random.h"

namespace Engine {
namespace {

TEST(Colors, AreWrittenByNumberOrName) {
  Palette::Set({{"ink", {0.2f, 0, 0, 0.5f}}, {"teal", {0.1f, 0, 0, 1}}});
  Color color;
  EXPECT_TRUE(ParseColor("#F00", color));
  EXPECT_EQ(color, (Color{1, 0, 0, 1}));
  EXPECT_TRUE(ParseColor("#00FF0000", color));
  EXPECT_EQ(color, (Color{0, 1, 0, 0}));
  // A percentage multiplies the alpha the name already has: 0.5 * 40% gives 0.2.
  EXPECT_TRUE(ParseColor("ink 40%", color));
  EXPECT_EQ(color, (Color{0.2f, 0, 0, 0.2f}));
  const std::pair<const char*, Color> ofHtml[] = {
      {"black 50%", {0, 0, 0, 0.5f}}, {"Lime", {0, 1, 0, 1}}, {"teal", {0.1f, 0, 0, 1}}};
  // The palette goes before the HTML names: "teal" gives the entry set above. "Lime" shows that
  // capitals do not matter.
  for (const auto& [name, expected] : ofHtml) {
    EXPECT_TRUE(ParseColor(name, color)) << name;
    EXPECT_EQ(color, expected) << name;
  }
  for (const char* wrong : {"", "#12", "#GG0000", "blood", "ink 40", "ink x%"})
    EXPECT_FALSE(ParseColor(wrong, color)) << wrong;
  Palette::Set({});
}

TEST(Rotations, TurnAsTheirAnglesSay) {
  for (const Vec3 angles : {Vec3(0, 0, 30), Vec3(0, 0, 270), Vec3(20, 50, 70), Vec3(300, 0, 10)}) {
    const Vec3 read = Rotation::FromAngles(angles).Angles();
    EXPECT_NEAR(Distance(read, angles), 0, 1e-2) << read.X << " " << read.Y << " " << read.Z;
  }
  const Vec3 turned = Rotation::FromAngles({0, 0, 90}) * Vec3(1, 0, 0);
  EXPECT_NEAR(Distance(turned, Vec3(0, 1, 0)), 0, 1e-6);
  const Matrix place = Matrix::Of({1, 2, 3}, Rotation::FromAngles({10, 20, 30}), {2, 3, 4});
  EXPECT_NEAR(Distance(place.Inverse() * (place * Vec3(5, 6, 7)), Vec3(5, 6, 7)), 0, 1e-4);
}

TEST(RandomNumbers, RepeatWithTheirSeedAndStayInRange) {
  Random one(7), other(7);
  for (int i = 0; i < 1000; ++i) {
    EXPECT_EQ(one.Range(-3, 4), other.Range(-3, 4));
    const int number = one.Range(-3, 4);
    EXPECT_TRUE(number >= -3 && number < 4);
    // `one` has drawn twice in this round and `other` once, so the copy brings both back to the
    // same point.
    other = one;
  }
  EXPECT_EQ(one.Range(5, 5), 5);
  // Taken as whole numbers, the range would be 0 to 0 and give 0.
  EXPECT_NE(one.Range(0, 0.5), 0) << "a fraction at one end";
}

}  // namespace
}  // namespace Engine
