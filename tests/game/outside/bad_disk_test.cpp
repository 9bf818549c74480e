// Damaged files in the data folder, and a full disk.

#include <linux/capability.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <regex>

#include "engine/files/file_writer.h"
#include "engine/files/preferences.h"
#include "engine/math/random.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/restarter.h"
#include "framework/core/services/services.h"
#include "framework/gamedata/game_data_loader.h"
#include "game/model/modes/game_mode.h"
#include "game/model/player/game_model.h"
#include "tests/game/outside/long_run.h"
#include "tests/support/full_disk.h"
#include "tests/support/game/bot_test.h"
#include "tests/support/game/online_game_test.h"

namespace Zelkin {
namespace {

namespace fs = std::filesystem;
using Engine::Path;
using Testing::FullDisk;
using Veltrane::Services;

/// While it lives, the files below that folder can only be read, also by root.
class ReadOnlyFolder {
 public:
  // Clearing the write bit is not enough for root, whose CAP_DAC_OVERRIDE passes over permission
  // bits, so that capability is dropped as well.
  explicit ReadOnlyFolder(Path folder) : _folder(std::move(folder)) {
    SetWritable(false);
    SetPrivileges(~(1u << CAP_DAC_OVERRIDE));
  }
  ~ReadOnlyFolder() {
    SetPrivileges(~0u);
    SetWritable(true);
  }

 private:
  void SetWritable(bool isWritable) const {
    const auto how = isWritable ? fs::perm_options::add : fs::perm_options::remove;
    fs::permissions(_folder, fs::perms::owner_write, how);
    // Only folders lose the bit, since in Linux it is the folder's bit that decides whether
    // entries can be made, renamed or deleted. Reading and searching stay allowed, so the walk
    // also works when the bit is put back.
    for (const auto& entry : fs::recursive_directory_iterator(_folder)) {
      if (entry.is_directory()) fs::permissions(entry, fs::perms::owner_write, how);
    }
  }
  /// Of this thread and those that it starts.
  static void SetPrivileges(std::uint32_t mask) {
    // Process 0 stands for the calling thread. Version 3 of the interface fills two structures, of
    // which the first holds capabilities 0 to 31 and the second goes back as it was read.
    __user_cap_header_struct header{_LINUX_CAPABILITY_VERSION_3, 0};
    __user_cap_data_struct sets[2];
    EXPECT_EQ(::syscall(SYS_capget, &header, sets), 0);
    // The permitted set stays whole, which is what lets the destructor raise the effective set
    // again with a mask of all ones.
    sets[0].effective = sets[0].permitted & mask;
    EXPECT_EQ(::syscall(SYS_capset, &header, sets), 0);
  }

  const Path _folder;
};

// DamageInTurn carries the full, the quick and the online run alike; the full disk tests go by
// Progress, which puts level and currencies into one text to compare.
class BadDiskTest : public Testing::EveryModeTest {
 protected:
  BadDiskTest() { FrameTime = 0.05; }

  static std::uint64_t UserId() { return Services::Get().Resolve<Veltrane::IUserService>()->UserId(); }
  static std::string Progress() {
    return Engine::Format("level {0} with {1}", Mode().CurrentLevel(), Model().Currency.ToString());
  }

  /// Wins two levels and takes one more step, then starts on copies of that data folder, each with one damaged file.
  void DamageInTurn(bool everyFile, Testing::BackendServer* server = nullptr) {
    Load();
    WinLevels(everyFile ? 2 : 1);
    Load();
    const std::uint64_t userId = UserId();
    const std::string beforeTheLastStep = Progress();
    Model().Currency.Set("gold", 777);
    const std::string progress = Progress();
    Quit();
    const Path good = Folder / "good";
    // Copied after Quit, so that it holds the last step too. Every damaged start begins from this
    // copy and not from what the start before it left.
    fs::copy(Options.Data, good, fs::copy_options::recursive);
    const std::string synced = server ? server->Model(userId) : "";
    Options.Seed = 2;  // a new user id would differ

    int starts = 0, reports = 0;
    for (const Path& file : FilesOf(good, everyFile)) {
      const std::string text = Engine::ReadFile(good / file).value();
      // The third damage needs its length of 5, as the zero byte would otherwise end the string
      // after one character. The last two are valid JSON of the wrong shape or without content.
      std::vector<std::string> damages{text.substr(0, text.size() / 2), "", std::string("\xFF\0{\"a", 5), "[7]", "{}"};
      // Drops the two valid JSON texts and keeps the half, the empty and the binary one.
      if (everyFile && IsLikeAnother(file)) damages.resize(3);
      // The configuration is much the same in all modes, so only the default one tries each damage on all of it.
      const bool triesOne = !everyFile || (IsLikeAnother(file) && Options.Mode != Zelkin::Options().Mode);
      // The count of starts picks the damage, so successive files get different ones: with three
      // damages and 7 starts so far, 7 % 3 = 1 picks the empty file.
      if (triesOne) damages = {damages[starts % damages.size()]};
      for (const std::string& damage : damages) {
        // Valid, and a login's token cannot be guessed: so does a new player start.
        if (server && file.filename() == "preferences.json" && damage == "{}") continue;
        // An earlier start may have changed the server's model, which would then hide or fake a
        // loss in this one.
        if (server) server->SetModel(userId, synced);
        SCOPED_TRACE(file.string() + " holds " + damage.substr(0, 20));
        // The folder has to go first: the copy fails on files that exist, and files added by the
        // last start would stay.
        fs::remove_all(Options.Data);
        fs::copy(good, Options.Data, fs::copy_options::recursive);
        Engine::WriteFile(Options.Data / file, damage);
        Load();
        Settle();
        EXPECT_TRUE(TryFind("home") && !TryFind("alert"));
        EXPECT_EQ(UserId(), userId);
        const bool isModel = file.filename() == "model.json";
        // Damage to model.json may cost the gold that was set last, so both states pass there.
        // With any other file the progress must be complete.
        EXPECT_EQ(Progress(), isModel && Progress() != progress ? beforeTheLastStep : progress);

        const std::vector<std::string> problems = TakeProblems();
        EXPECT_LE(problems.size(), 2u);
        // Up to two problems are allowed, but the first has to name the file, unless one of the
        // exceptions below applies.
        const bool isNamed = !problems.empty() && problems[0].find(file.filename()) != std::string::npos;
        const bool isJson = damage == "[7]" || damage == "{}";
        const bool mayBeUnread = file.extension() == ".before" || server;  // whose answer replaces some files
        EXPECT_TRUE(isNamed || isJson || mayBeUnread) << testing::PrintToString(problems);
        ++starts;
        reports += isNamed;
        Quit();
        EXPECT_TRUE(TakeProblems().empty());
      }
    }
    if (everyFile) Testing::ShowFigures(Engine::Format("{0} starts, {1} named the damaged file", starts, reports));
  }

 private:
  /// A spare copy, or one of the many objects of the configuration, which one piece of code reads.
  static bool IsLikeAnother(const Path& file) {
    return file.extension() == ".before" || (file.parent_path().filename() == "Config" && file.stem() != "economy");
  }

  /// All, or one of each kind.
  static std::vector<Path> FilesOf(const Path& folder, bool all) {
    std::vector<Path> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
      // Relative, so that the same path fits both the good copy and the data folder.
      const Path file = entry.path().lexically_relative(folder);
      if (entry.is_regular_file() && (all || !IsLikeAnother(file))) files.push_back(file);
    }
    // A folder is walked in no set order, and the choice of damages by count depends on the order
    // of the files.
    std::ranges::sort(files);
    // Keeps the test from passing because it found next to nothing to damage.
    EXPECT_GE(files.size(), 4u);
    return files;
  }
};

TEST_P(BadDiskTest, DISABLED_EveryFileWithEveryDamageCostsAtMostTheLastStep) {
  DamageInTurn(true);
}

TEST_P(BadDiskTest, DISABLED_OnAFullDiskTheGamePlaysOnAndSavesOnceThereIsRoom) {
  Load();
  WinLevels(2);
  // The first pass quits while the disk is still full, the second plays on after there is room.
  // Either way the levels won on the full disk must be there after the kill.
  for (const bool getsRoom : {false, true}) {
    EnterLevel();
    PlayATurn();
    Loop->Paused.Raise(true);  // saves
    Loop->Paused.Raise(false);
    std::string saved;
    {
      const FullDisk fullDisk;
      WinLevels(2);
      saved = Progress();
      if (!getsRoom) Quit();  // there is room again before the program is gone
    }
    if (getsRoom) {
      // One more level with room on the disk gives the game occasion to save all that it holds, so
      // the progress to expect is taken anew.
      WinLevels(1);
      saved = Progress();
    }
    // Several saves may fail in a pass, but they are reported once.
    EXPECT_EQ(TakeProblems().size(), 1u);
    KillAndLoad();
    EXPECT_EQ(Progress(), saved);
  }

  Quit();
  const FullDisk fromTheStart;
  Load();
  WinLevels(1);
  Quit();
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_P(BadDiskTest, DISABLED_NonsenseNumbersInASavedGameNeverCrashIt) {
  Load();
  WinLevels(2);
  EnterLevel();
  PlayATurn();
  const Path file = Services::Get().Resolve<Veltrane::GameDataLoader>()->ModelFilePath();
  Quit();
  const std::string saved = Engine::ReadFile(file).value();
  // Takes whole numbers of one to six digits; longer ones and fractions stay. The lookahead leaves
  // the separator for the next match, so all three numbers in [1,2,3] are found.
  const std::regex number(R"([:,\[](-?\d{1,6})(?=[,\]}]))");
  Engine::Random random(Testing::SeedOfThisRun());
  for (int round = 0; round < 16; ++round) {
    std::string text;
    std::size_t copied = 0;
    for (std::sregex_iterator match(saved.begin(), saved.end(), number), end; match != end; ++match) {
      // About one number in eight is replaced, each round starting from the same saved text.
      if (random.Range(0, 8) != 0) continue;
      const auto at = static_cast<std::size_t>(match->position(1));
      // Adds the untouched text since the last replacement, then the new number. In {"a":5,"b":12}
      // the 5 is at 5, so five characters are copied and the next piece begins at 6.
      text += saved.substr(copied, at - copied) + std::array{"-1", "0", "77", "2147483647"}[random.Range(0, 4)];
      copied = at + static_cast<std::size_t>(match->length(1));
    }
    text += saved.substr(copied);
    std::printf("round %d: %s\n", round, text.c_str());
    std::fflush(stdout);  // a crash would take it along
    Engine::WriteFile(file, text);
    Load();
    for (int turn = 0; turn < 40; ++turn) PlayATurn();
    Quit();
    // Reports are welcome here and are dropped; only a crash or a failure to play on counts.
    TakeProblems();
  }
}

INSTANTIATE_TEST_SUITE_P(Modes, BadDiskTest, Testing::AllModes(), Testing::ModeName);

using QuickBadDiskTest = BadDiskTest;

TEST_P(QuickBadDiskTest, ADamagedFileCostsAtMostTheLastStep) {
  DamageInTurn(false);
}

TEST_P(QuickBadDiskTest, OnAFullDiskTheGamePlaysOnAndTheLastSavedStateStays) {
  ShowsTutorials = false;
  OpenLevel(20);
  PlayATurn();
  Pass(3);
  // The last check compares with this board, so it must have reached the disk before the disk is
  // full.
  const std::string saved = BoardText();
  {
    const FullDisk fullDisk;
    PlayATurn();
    ASSERT_TRUE(PassUntil([&] { return TryFind("alert"); })) << "the player must hear of it";
    Settle();
    WinLevels(1);
    EXPECT_FALSE(TryFind("alert")) << "once";
    Engine::Preferences::Get().SetInteger("volume", 3);
    Quit();
    // The game is gone before there is room again, so no late save can slip in and change what the
    // next start finds.
    Loop = nullptr;
  }
  EXPECT_EQ(TakeProblems().size(), 1u);
  OpenLevel();
  EXPECT_EQ(Mode().CurrentLevel(), 20);
  EXPECT_EQ(BoardText(), saved);
}

TEST_P(QuickBadDiskTest, WhenTheLastSaveFindsTheDiskFullTheNextScreenSaysSoAndAQuitEndsWell) {
  for (const bool restarts : {true, false}) {
    Load();
    // The amounts differ so that each pass has a change to save.
    Model().Currency.Set("gold", restarts ? 777 : 888);
    const FullDisk fullDisk;
    if (restarts) {
      Services::Get().Resolve<Veltrane::IRestarter>()->RestartGame();
      FinishLoading();
      EXPECT_TRUE(PassUntil([&] { return TryFind("alert"); }, 1));
    }
    EXPECT_NO_THROW(Quit());
    Loop = nullptr;
    EXPECT_EQ(TakeProblems().size(), 1u);
  }
}

TEST_P(QuickBadDiskTest, AFolderThatCanOnlyBeReadIsPlayedFromAndTheFirstSaveReportsIt) {
  Load();
  Model().Currency.Set("gold", 777);
  Quit();
  {
    // Made before Load, since threads inherit their privileges when they start.
    const ReadOnlyFolder folder(Options.Data);
    Load();
    EXPECT_EQ(Model().Currency["gold"], 777);
    Model().Currency.Set("gold", 778);
    EXPECT_TRUE(PassUntil([&] { return TryFind("alert"); }, 25));
    Quit();
    Loop = nullptr;
  }
  EXPECT_GE(TakeProblems().size(), 1u);
}

// The second name for the fixture makes a suite of its own, which runs in one mode while
// BadDiskTest runs in all.
INSTANTIATE_TEST_SUITE_P(Modes, QuickBadDiskTest, testing::Values("CROSSWORD_CROSSED"), Testing::ModeName);

using OnlineBadDiskTest = Testing::OnlineGameTest<BadDiskTest>;

TEST_P(OnlineBadDiskTest, DISABLED_EveryFileWithEveryDamageCostsAtMostTheLastStep) {
  // The server's answer may replace a damaged file, so a missing report is accepted, but user and
  // progress are checked as strictly as offline.
  DamageInTurn(true, &Server);
}

INSTANTIATE_TEST_SUITE_P(Modes, OnlineBadDiskTest, testing::Values("CROSSWORD_CROSSED"), Testing::ModeName);

}  // namespace
}  // namespace Zelkin
