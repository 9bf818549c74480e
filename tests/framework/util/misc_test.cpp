/*
 * Checks digests, a XOR scrambler, identifiers, the game clock and the wording of durations
 * against fixed results. Much of what is tested lives in shared state: the random generator, the
 * device clock, the server offset, the time zone and the unit texts. The tests therefore set that
 * state first and read it afterwards, and the offset, the zone and the unit texts are put back at
 * the end of the test that changes them. Calendar results rest on known moments, such as second
 * 1'700'000'000.
 */
#include <algorithm>

#include "engine/frame/clock.h"
#include "engine/math/random.h"
#include "framework/extras/util/cryptographer.h"
#include "framework/util/crypto/cryptography_utils.h"
#include "framework/util/crypto/random_utils.h"
#include "framework/util/time/time_utils.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using namespace std::chrono_literals;

using MiscTest = Testing::EngineTest;

TEST(Hashing, GivesTheKnownDigestsAndWraps) {
  EXPECT_EQ(CryptographyUtils::GetHashSha256("abc"),
            "13e22856-7e8249fc-e53337f2-5d7970de-3bd68ab2-653424c7-b8f9fd05-e33caedf");
  EXPECT_EQ(CryptographyUtils::SHA256(""), "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855");
  // SHA-256 appends one marker byte and an eight-byte length to the text. 55 + 1 + 8 = 64 just
  // fills one block, 56 spills into a second, and 64 leaves the padding a block of its own.
  const std::pair<std::size_t, const char*> lengths[] = {
      // around the places where the padding takes another block
      {55, "9f4390f8d30c2dd92ec9f095b65e2b9ae9b0a925a5258e241c9f1e910f734318"},
      {56, "b35439a4ac6f0948b6d6f9e3c6af0f5f590ce20f1bde7090ef7970686ec6738a"},
      {64, "ffe054fe7ae0cb6dc65c3af9b61d5209f439851db43d0ba5997337df154668eb"},
      {1000, "41edece42d63e8d9bf515a9ba6932e1c20cbc9f5a5d134645adb5db1b9737ea3"}};
  for (const auto& [length, digest] : lengths) EXPECT_EQ(CryptographyUtils::SHA256(std::string(length, 'a')), digest);

  // With 0 as the second argument, the results fit a ^ (486187739 + (a << 6) + (a >> 2)). For 1
  // that is 486187803 ^ 1 = 486187802. For -1 the right shift keeps the sign: 486187739 - 64 - 1 =
  // 486187674, whose complement is -486187675.
  EXPECT_EQ(CryptographyUtils::HashCombine(0, 0), 486187739);
  EXPECT_EQ(CryptographyUtils::HashCombine(1, 0), 486187802);
  EXPECT_EQ(CryptographyUtils::HashCombine(-1, 0), -486187675);
  CryptographyUtils::HashCombine(INT32_MAX, INT32_MAX);  // no overflow for the sanitizer to find
}

TEST(Hashing, AScrambledTextComesBack) {
  // A letter outside ASCII becomes a single '?', although it takes two bytes in UTF-8, so the key
  // has two bytes and not three.
  XorCryptographer scrambler("kñ");
  EXPECT_EQ(scrambler.Keys, (std::vector<std::uint8_t>{'k', '?'}));
  // Zero bytes XORed with the key show the key itself, and the third byte shows that it starts
  // over. Both calls change the data in place.
  std::vector<std::uint8_t> data(3);
  scrambler.Encrypt(data);
  EXPECT_EQ(data, (std::vector<std::uint8_t>{'k', '?', 'k'}));
  scrambler.Decrypt(data);
  EXPECT_EQ(data, std::vector<std::uint8_t>(3));
}

TEST_F(MiscTest, IdentifiersHaveTheirForm) {
  const std::string one = RandomUtils::GetUuid(), other = RandomUtils::GenerateSecurityToken();
  EXPECT_NE(one, other);
  for (const std::string& uuid : {one, other}) {
    ASSERT_EQ(uuid.size(), 36u);
    EXPECT_EQ(uuid.find_first_not_of("0123456789abcdef-"), std::string::npos);
    EXPECT_EQ(uuid[8] == '-' && uuid[13] == '-' && uuid[18] == '-' && uuid[23] == '-', true) << uuid;
    // Position 14 holds the version of the UUID, 4 for random ones, and position 19 its variant,
    // which leaves the four digits tested below.
    EXPECT_EQ(uuid[14], '4');
    EXPECT_NE(std::string("89ab").find(uuid[19]), std::string::npos);
  }
  // The "N" form leaves out the four dashes: 36 - 4 = 32.
  EXPECT_EQ(RandomUtils::GetUuid("N").size(), 32u);

  RandomUtils::Init();
  Engine::Random& random = Engine::Random::Shared();
  random.Seed(1);
  const std::uint64_t id = RandomUtils::GenerateUserId();
  // The id holds the time in seconds above bit 31 and a random number in the 31 bits below, which
  // the mask 0x7FFFFFFF picks out. Seeding with 1 again repeats that number.
  EXPECT_EQ(static_cast<std::int64_t>(id >> 31), TimeUtils::Timestamp());
  random.Seed(1);  // the first use has seeded the generator already: it is not seeded again
  EXPECT_EQ(id & 0x7FFFFFFF, RandomUtils::GenerateUint() & 0x7FFFFFFF);
}

// ---------------------------------------------------------------- time

TEST_F(MiscTest, TheGameClockIsTheDevicesAndTheServersOffset) {
  struct Listener : Engine::Object {
    void Hear(TimeSpan change) { Changes.push_back(change); }
    std::vector<TimeSpan> Changes;
  };
  auto listener = std::make_shared<Listener>();
  TimeUtils::OffsetChanged() += Engine::Method<&Listener::Hear>(listener.get());
  Engine::Clock::SetUtc(std::chrono::system_clock::from_time_t(1'700'000'000) + 750ms);
  EXPECT_EQ(TimeUtils::Timestamp(), 1'700'000'000);
  // Setting the same offset twice raises one event, and listeners get the difference, not the new
  // offset: 20 - 30 = -10.
  TimeUtils::SetOffset(30s);
  TimeUtils::SetOffset(30s);
  TimeUtils::SetOffset(20s);
  EXPECT_EQ(listener->Changes, (std::vector<TimeSpan>{30s, -10s}));
  EXPECT_EQ(TimeUtils::SecondsOffset(), 20);
  EXPECT_EQ(TimeUtils::TimestampMilliseconds(), 1'700'000'020'750);
  EXPECT_EQ(TimeUtils::Now(), DateTime(2023, 11, 14, 22, 13, 40) + 750ms);

  Engine::Routine none = TimeUtils::WaitForRealSeconds(0), wait = TimeUtils::WaitForRealSeconds(1);
  EXPECT_FALSE(none.MoveNext());
  EXPECT_TRUE(wait.MoveNext());
  // The wait follows the game clock, so moving the offset from 20 to 21 seconds completes the
  // one-second wait without a frame passing.
  TimeUtils::SetOffset(21s);
  EXPECT_FALSE(wait.MoveNext());
  TimeUtils::SetOffset({});
}

TEST_F(MiscTest, TimestampsAreCutTowardZeroAndKeepToTheCalendar) {
  // This moment is 1.5 seconds before 1970. Cutting toward zero gives -1, where rounding down
  // would give -2; the milliseconds are exact.
  const DateTime before = DateTime(1969, 12, 31, 23, 59, 58, DateTimeKind::Utc) + 500ms;
  EXPECT_EQ(TimeUtils::GetTimestamp(before), -1);
  EXPECT_EQ(TimeUtils::GetTimestampMilliseconds(before), -1500);
  // A date marked as local is counted as it stands, with no shift for the zone.
  EXPECT_EQ(TimeUtils::GetTimestamp(DateTime(1970, 1, 2, 0, 0, 0, DateTimeKind::Local)), TimeUtils::SecondsInADay);
  // The target is the midnight that begins the day so many days ahead. From 18:00, tomorrow's is 6
  // hours away, and today's passed 18 hours ago, hence the negative result.
  EXPECT_EQ(TimeUtils::GetSecondsUntilDay(DateTime(2024, 2, 28, 18), 1), 21600);
  EXPECT_EQ(TimeUtils::GetSecondsUntilDay(DateTime(2024, 2, 28, 18), 0), -64800);
  const DateTime leap = DateTime(2024, 2, 28, 18) + TimeSpan::FromDays(1);
  EXPECT_EQ(leap.Month() * 100 + leap.Day(), 229);
  EXPECT_EQ(leap.DayOfWeek(), 4);
  // This is the last second of the year 9999; one more falls out of the range DateTime can hold.
  EXPECT_EQ(TimeUtils::GetDateTime(253'402'300'799).Year(), 9999);
  EXPECT_THROW(TimeUtils::GetDateTime(253'402'300'800), std::out_of_range);
  EXPECT_THROW(TimeUtils::GetDateTime(INT64_MIN), std::out_of_range);
  EXPECT_THROW(DateTime(2023, 2, 29), std::out_of_range);
  EXPECT_THROW(TimeUtils::GetTime(std::nan("")), std::invalid_argument);

  const char* zone = std::getenv("TZ");
  // The old value is copied because setenv may invalidate the pointer from getenv. Later the
  // pointer only tells whether the variable was set at all.
  const std::string old = zone ? zone : "";
  // POSIX counts the offset westward, so -5:30 means five and a half hours ahead of UTC. The C
  // library takes up the change with tzset.
  setenv("TZ", "XYZ-5:30", 1);
  tzset();
  EXPECT_EQ(TimeUtils::ToDateTime(0), DateTime(1970, 1, 1, 5, 30));
  EXPECT_EQ(TimeUtils::ToDateTime(0).ToLocalTime(), DateTime(1970, 1, 1, 5, 30));
  zone ? setenv("TZ", old.c_str(), 1) : unsetenv("TZ");
  tzset();
}

TEST_F(MiscTest, DurationsAreToldInWords) {
  // Two neighbouring units are shown at most, starting with the largest that is not zero: 3725
  // seconds are 1 hour, 2 minutes and 5 seconds, and the 5 is dropped. The second unit stays even
  // at zero, as in "1 day 0 hours".
  const struct {
    float Seconds;
    bool Separate, Short;
    const char* Text;
  } cases[] = {{0, true, false, "0 seconds"},           {0, false, true, "0s"},
               {3725, true, false, "1 hour 2 minutes"}, {3725, false, false, "1hour 2minutes"},
               {3725, true, true, "1 h 2 m"},           {86400, true, false, "1 day 0 hours"},
               {90061, true, false, "1 day 1 hour"},    {-30, true, false, "-30 seconds"}};
  for (const auto& one : cases) EXPECT_EQ(TimeUtils::FormatTime(one.Seconds, one.Separate, one.Short), one.Text);

  const auto text = [](TimeSpan time, const std::vector<TimeType>& units, RoundingMode mode) {
    return TimeUtils::GetLocalizedTimeWithTypes(time, units, 0, mode, true, false);
  };
  using enum TimeType;
  EXPECT_EQ(text(90061s, TimeUtils::StandardTimeType(), RoundingMode::FLOOR), "1 day 1 hour 1 minute 1 second");
  // 51 hours are 2 days and 3 hours. Days are not among the units asked for, and they are left out
  // rather than added to the hours.
  EXPECT_EQ(text(51h, {HOUR, MIN}, RoundingMode::FLOOR), "3 hours 0 minutes");
  EXPECT_EQ(text(59500ms, {MIN, SEC}, RoundingMode::CEIL), "0 seconds");
  EXPECT_EQ(text(150s, {MIN}, RoundingMode::ROUND), "2 minutes");
  EXPECT_EQ(text(1s, {}, RoundingMode::FLOOR), "");
  EXPECT_EQ(TimeUtils::FormatTime(93784s, "{0}:{1:00}:{2:00}:{3:00}"), "1:02:03:04");

  // The callback gets a key and the built-in text. Returning the latter for other keys keeps
  // "minutes" as it was while the hour changes.
  TimeUtils::SetUnitTexts([](const std::string& key, const std::string& otherwise) {
    return key == "timeUtils.Hour" ? "hora" : otherwise;
  });
  EXPECT_EQ(TimeUtils::FormatTime(std::int64_t{3600}, true), "1 hora 0 minutes");
  TimeUtils::SetUnitTexts({});
}

}  // namespace
}  // namespace Veltrane
