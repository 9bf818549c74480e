/*
 * Fills small ring buffers of floats, ints and vectors past or up to their size and checks sums
 * and averages worked out by hand.
 */
#include "framework/extras/collections/circular_buffer.h"

#include <gtest/gtest.h>

namespace Veltrane {
namespace {

TEST(CircularBuffers, KeepTheLatestSamples) {
  FloatCircularBuffer buffer(3);
  EXPECT_EQ(buffer.GetAverage() + buffer.GetAverageMagnitude() + buffer.GetItemAt(1), 0);
  // The fourth sample overwrites the first, so the slots hold 4, 2, -3. Index 6 wraps to slot 0,
  // and the latest two average (4 - 3) / 2 = 0.5.
  for (const float sample : {1.0f, 2.0f, -3.0f, 4.0f}) buffer.Add(sample);
  EXPECT_EQ(buffer.Count(), 3);
  EXPECT_EQ(buffer.GetItemAt(0) + buffer.GetItemAt(6), 8);
  EXPECT_EQ(buffer.GetAverage(2), 0.5f);
  EXPECT_EQ(buffer.GetMagnitude(10), 9);
  EXPECT_EQ(buffer.GetAverage(-1), 0);
  buffer.Reset();
  EXPECT_EQ(buffer.GetMagnitude(), 0);
  // Reset forgets the count but leaves the slots.
  EXPECT_EQ(buffer.GetItemAt(1), 2);
  EXPECT_THROW(buffer.GetItemAt(-1), std::out_of_range);
  EXPECT_THROW(FloatCircularBuffer(0), std::invalid_argument);

  IntCircularBuffer whole(2);
  whole.Add(-1);
  whole.Add(-2);
  // Integer division drops the half of -1.5.
  EXPECT_EQ(whole.GetAverage(), -1);
  EXPECT_EQ(whole.GetAverageMagnitude(), 1.5f);

  Vector2CircularBuffer moves(2);
  moves.Add({3, 4});
  moves.Add({});
  EXPECT_EQ(moves.GetAverageMagnitude(), 2.5f);
  EXPECT_EQ(moves.GetAverage(), (Engine::Vec2{1.5f, 2}));
}

}  // namespace
}  // namespace Veltrane
