/*
 * Checks how command line arguments become options: well-formed ones land in their fields, and
 * wrong ones are refused with std::invalid_argument. Both tests pass their arguments through one
 * helper that shapes them like those of main.
 */
#include "game/program/options.h"

#include <gtest/gtest.h>

#include <vector>

namespace Zelkin {
namespace {

Options Read(std::vector<const char*> arguments) {
  // Fills the place of argv[0], so that the first real argument is not taken for the program's
  // name.
  arguments.insert(arguments.begin(), "zelkin");
  return Options::Read(static_cast<int>(arguments.size()), const_cast<char**>(arguments.data()));
}

TEST(ProgramOptions, AreReadOrRefused) {
  const Options options = Read({"--headless", "--frames", "30", "--size", "1080x2400", "--data", "x", "--seed", "7",
                                "--picture", "a@b.png@12", "--picture", "c.png@3", "--touches", "t"});
  EXPECT_TRUE(options.Headless);
  EXPECT_EQ(options.Frames, 30);
  EXPECT_EQ(options.Height, 2400);
  EXPECT_EQ(options.Data, "x");
  EXPECT_EQ(options.Seed, 7u);
  EXPECT_EQ(options.Touches, "t");
  ASSERT_EQ(options.Pictures.size(), 2u);
  EXPECT_EQ(options.Pictures[0].File, "a@b.png");
  EXPECT_EQ(options.Pictures[0].Frame, 12);
  // Covers missing values, numbers out of range or unreadable, half a size, a picture without its
  // frame, an unknown option and, last, two modes at once.
  for (const std::vector<const char*>& wrong : std::vector<std::vector<const char*>>{{"--frames"},
                                                                                     {"--frames", "-1"},
                                                                                     {"--frames", "0"},
                                                                                     {"--frames", "ten"},
                                                                                     {"--size", "0x5"},
                                                                                     {"--size", "99999x5"},
                                                                                     {"--size", "5"},
                                                                                     {"--picture", "x.png"},
                                                                                     {"--what"},
                                                                                     {"search", "stacks"}}) {
    EXPECT_THROW(Read(wrong), std::invalid_argument) << wrong[0];
  }
}

TEST(ProgramOptions, TheModeIsNamedInEitherCaseAndAnUnknownOneListsThemAll) {
  EXPECT_EQ(Read({}).Mode, "CROSSWORD_CROSSED");
  EXPECT_EQ(Read({"--seed", "7", "stacks_Crossed"}).Mode, "STACKS_CROSSED");
  try {
    Read({"chess"});
    // Reached if nothing was thrown, which would otherwise pass unnoticed.
    FAIL();
  } catch (const std::invalid_argument& error) {
    EXPECT_TRUE(std::string(error.what()).ends_with(Options::ModeHelp()));
  }
}

}  // namespace
}  // namespace Zelkin
