/*
 * Checks curves read from JSON against values worked out by hand, inside their keys and beyond
 * them, and the ease functions against their start, their end and one another. Curves are built by
 * the helper below; eases are listed from the described enum, so a new one is tested without a
 * change here.
 */
#include "engine/motion/curve.h"

#include <gtest/gtest.h>

#include "engine/motion/ease.h"
#include "engine/object/record.h"

namespace Engine {
namespace {

Curve Read(const char* json) {
  Curve curve;
  ReadRecord(curve, json);
  return curve;
}

TEST(CurveTest, IsSmoothThroughItsKeysAndStraightBetweenTwo) {
  const Curve line = Read("[[0, 0], [2, 1]]");
  EXPECT_FLOAT_EQ(line.Evaluate(0.5f), 0.25f);
  EXPECT_FLOAT_EQ(line.Evaluate(1.5f), 0.75f);
  // The keys are given out of order: the duration is the latest time, not that of the last key
  // written.
  const Curve hill = Read("[[0, 0], [1.5, 0], [0.4, 1.2]]");
  EXPECT_FLOAT_EQ(hill.Duration(), 1.5f);
  EXPECT_FLOAT_EQ(hill.Evaluate(0.4f), 1.2f);
  for (float time = 0; time <= 1.5f; time += 0.01f) {
    EXPECT_LE(hill.Evaluate(time), 1.2f + 1e-5f) << "no higher than its peak";
    EXPECT_GE(hill.Evaluate(time), -1e-5f);
  }
  EXPECT_EQ(Read("3").Evaluate(17), 3);
  EXPECT_EQ(Curve().Evaluate(1), 0);
  // An infinite slope on leaving the first key makes a step, and the next value holds from exactly
  // its own time.
  const Curve steps = Read("[[0, 1, 0, Infinity], [1, 2]]");
  EXPECT_EQ(steps.Evaluate(0.99f), 1);
  EXPECT_EQ(steps.Evaluate(1), 2);
  const Curve flat = Read("{\"keys\": [[0, 0, 0, 0], [1, 1, 0, 0]]}");
  // With level slopes at both ends the curve is 3t² - 2t³: 0.1875 - 0.03125 = 0.15625.
  EXPECT_FLOAT_EQ(flat.Evaluate(0.25f), 0.15625f);
}

TEST(CurveTest, GoesOnOutsideItsKeysAsItsWrapSays) {
  const struct {
    const char* Wrap;
    float Before, After, Later;
  } cases[] = {{"Clamp", 0, 1, 1}, {"Loop", 0.75f, 0.25f, 0.25f}, {"PingPong", 0.25f, 0.75f, 0.25f}};
  // The keys span 1 to 2, so times are folded into one second. At 3.25 a loop is 0.25 into a
  // round; PingPong is back on a forward round, also at 0.25, while at 2.25 it was returning, at
  // 0.75.
  for (const auto& one : cases) {
    Curve curve = Read("[[1, 0], [2, 1]]");
    ReadRecord(curve.Wrap, '"' + std::string(one.Wrap) + '"');
    EXPECT_FLOAT_EQ(curve.Evaluate(0.75f), one.Before) << one.Wrap;
    EXPECT_FLOAT_EQ(curve.Evaluate(2.25f), one.After) << one.Wrap;
    EXPECT_FLOAT_EQ(curve.Evaluate(3.25f), one.Later) << one.Wrap;
  }
}

TEST(EaseTest, EveryEaseLeadsFromItsStartToItsEnd) {
  for (const Type::Enumerator& ease : Type::Of<Ease>().Enumerators) {
    const EaseFunction function = FunctionOf(static_cast<Ease>(ease.Value));
    ASSERT_TRUE(function);
    EXPECT_NEAR(function(0, 2, 3, 0.5f), 2, 2e-2) << ease.Name;
    // The third argument is the change, not the goal: 2 + 3 = 5.
    EXPECT_NEAR(function(0.5f, 2, 3, 0.5f), 5, 1e-5) << ease.Name;
    // In and out mirror each other, and the first half of the one that does both is the way in at half its size.
    const std::string name(ease.Name);
    if (!name.starts_with("InOut")) continue;
    // This relies on the enum listing In, Out and InOut of a family one after another.
    const EaseFunction in = FunctionOf(static_cast<Ease>(ease.Value - 2)),
                       out = FunctionOf(static_cast<Ease>(ease.Value - 1));
    EXPECT_NEAR(in(0.3f, 0, 1, 1), 1 - out(0.7f, 0, 1, 1), 1e-5) << name;
    if (name == "InOutBack" || name == "InOutElastic") continue;  // these go farther
    EXPECT_NEAR(function(0.15f, 0, 1, 1), in(0.3f, 0, 1, 1) / 2, 1e-5) << name;
  }
  // One past the last ease and -1 both yield an empty function.
  EXPECT_FALSE(FunctionOf(static_cast<Ease>(Type::Of<Ease>().Enumerators.size())));
  EXPECT_FALSE(FunctionOf(static_cast<Ease>(-1)));
}

}  // namespace
}  // namespace Engine
