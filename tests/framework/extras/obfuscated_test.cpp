#include <bit>
#include <limits>

#include "framework/extras/obfuscation/obfuscated.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

template <class T>
void ExpectExtremesToSurvive() {
  for (const T value : {std::numeric_limits<T>::lowest(), std::numeric_limits<T>::max(), T(0)}) {
    EXPECT_TRUE(Obfuscated<T>(value).Value() == value);
    EXPECT_TRUE((Obfuscated<T>(value) * 1 / 1 + 0 - 0).Value() == value);
  }
}

TEST(ObfuscatedTest, ValuesComeBackBitForBitAndNeverLieInPlain) {
  []<class... T>(T...) { (ExpectExtremesToSurvive<T>(), ...); }(std::uint8_t(), std::int8_t(), char16_t(),
                                                                std::int16_t(), std::uint16_t(), 0, 0u, std::int64_t(),
                                                                std::uint64_t(), 0.0f, 0.0);
  EXPECT_EQ(std::bit_cast<std::uint32_t>(ObfuscatedFloat(std::bit_cast<float>(0x7FC01234u)).Value()), 0x7FC01234u);
  // The mask is what 0 turns into, since XOR with 0 changes nothing; the last check uses it to
  // uncover the bits of -1.
  const std::uint64_t mask = ObfuscatedULong(0).ObfuscatedValue();
  EXPECT_NE(mask, 0u);
  EXPECT_EQ(ObfuscatedInt(-1).ObfuscatedValue() ^ mask, 0xFFFFFFFFu) << "no sign extension";
}

TEST(ObfuscatedTest, ArithmeticWrapsAndCopiesShareTheirValue) {
  constexpr int lowest = std::numeric_limits<int>::min();
  // The sum 300 is cut to eight bits: 300 - 256 = 44.
  EXPECT_EQ((ObfuscatedByte(200) + 100).Value(), 44);
  EXPECT_EQ((ObfuscatedInt(lowest) / ObfuscatedInt(-1)).Value(), lowest);
  EXPECT_EQ((ObfuscatedUShort(65535) * 65535).Value(), 1);
  EXPECT_EQ((1000 / ObfuscatedByte(4)).Value(), 250) << "the quotient is cut, not the dividend";
  // The division has to happen in the wider type: 65536 cut to 16 bits would be a divisor of 0.
  EXPECT_EQ((ObfuscatedShort(1000) / 65536).Value(), 0);
  EXPECT_EQ((10 - ObfuscatedInt(3)).ToString(), "7");
  EXPECT_EQ((1 / ObfuscatedDouble(0)).Value(), std::numeric_limits<double>::infinity());
  EXPECT_THROW(1 / ObfuscatedInt(0), std::domain_error);

  const ObfuscatedInt coins = 3;  // what is wider than it makes the result wider too
  EXPECT_EQ(coins * 1.5, 4.5);
  EXPECT_EQ(1.5f / coins, 0.5f);
  EXPECT_EQ(coins + 5'000'000'000, 5'000'000'003);
  EXPECT_EQ((coins - 4u).Value(), -1);

  ObfuscatedInt x = 1;
  // The post-increment returns a sharer of x and makes it 2; adding 0 creates a separate 2, so the
  // next ++ lifts only x and same to 3.
  const ObfuscatedInt same = x++, other = x + 0;
  ++x;
  EXPECT_EQ(same.Value(), 3);
  EXPECT_EQ(other.Value(), 2);
  EXPECT_TRUE(same == x && !(x == ObfuscatedInt(3)));
  x += 7;
  x *= 1.5;
  EXPECT_EQ(x.Value(), 15);
  EXPECT_EQ(same.Value(), 3);
}

}  // namespace
}  // namespace Veltrane
