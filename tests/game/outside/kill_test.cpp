// Real kills: child processes play on one data folder until SIGKILL ends them, and report their books through a pipe.

#include <fcntl.h>
#include <sys/inotify.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <ctime>

#include "engine/files/file_writer.h"
#include "engine/math/random.h"
#include "framework/backend/sync/server/command_queue.h"
#include "framework/core/services/services.h"
#include "framework/economy/models/reward.h"
#include "game/features/milestones/feature_milestone_data.h"
#include "game/model/modes/game_mode.h"
#include "game/model/player/game_model.h"
#include "game/trivia/config/trivia_config.h"
#include "game/trivia/progress/trivia_bucket_manager.h"
#include "tests/game/outside/long_run.h"
#include "tests/support/framework/backend_server.h"
#include "tests/support/game/bot_test.h"

namespace {
std::atomic<unsigned> syncMicroseconds = 0;
}

// In place of the system's, so that a disk can be slow.
extern "C" int fsync(int file) {
  if (syncMicroseconds) ::usleep(syncMicroseconds);
  return static_cast<int>(::syscall(SYS_fsync, file));
}

namespace Zelkin {
namespace {

namespace fs = std::filesystem;

/// What the player holds beyond the rewards of the levels and milestones behind them.
struct Ledger {
  std::int64_t Level = 0;
  std::int64_t Spins = 0;  // tickets spent on the trivia wheel, whose prizes are drawn at random
  std::int64_t Gold = 0;
  std::int64_t Others = 0;  // boosts and tickets; tutorials use some up
  bool operator==(const Ledger&) const = default;
};

std::ostream& operator<<(std::ostream& out, const Ledger& ledger) {
  return out << Engine::Format("level {0}, {1} spins, {2} gold and {3} others", ledger.Level, ledger.Spins, ledger.Gold,
                               ledger.Others);
}

/// A kill may hide one step that was saved but not yet reported.
bool MayFollow(const Ledger& last, const Ledger& next) {
  if (next.Level != last.Level && next.Level != last.Level + 1) return false;
  if (next.Spins == last.Spins + 1) return next.Gold + next.Others > last.Gold + last.Others;
  return next.Spins == last.Spins && next.Gold == last.Gold && next.Others <= last.Others;
}

/// By default counted in this process's own time, so that a busy machine gets as far as an idle one.
void DieAfter(double seconds, clockid_t clock = CLOCK_PROCESS_CPUTIME_ID) {
  sigevent event{};
  event.sigev_notify = SIGEV_SIGNAL;
  event.sigev_signo = SIGKILL;
  const auto nanoseconds = static_cast<long>(seconds * 1e9) + 1;
  const itimerspec when{{}, {nanoseconds / 1'000'000'000, nanoseconds % 1'000'000'000}};
  timer_t timer;
  if (::timer_create(clock, &event, &timer) != 0 || ::timer_settime(timer, 0, &when, nullptr) != 0) {
    throw std::system_error(errno, std::generic_category(), "no timer");
  }
}

/// Right after the system call that makes, writes, renames or deletes a file for the nth time: in the middle of a save.
void DieAtFileChange(const fs::path& folder, int count) {
  static volatile std::sig_atomic_t left;
  left = count;
  std::signal(SIGIO, [](int) {
    left = left - 1;
    if (left <= 0) ::kill(::getpid(), SIGKILL);
  });
  const int watch = ::inotify_init();
  if (watch < 0) throw std::system_error(errno, std::generic_category(), "no inotify");
  constexpr unsigned kChanges = IN_CREATE | IN_MODIFY | IN_MOVED_TO | IN_DELETE;
  ::inotify_add_watch(watch, folder.c_str(), kChanges);
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.is_directory()) ::inotify_add_watch(watch, entry.path().c_str(), kChanges);
  }
  ::fcntl(watch, F_SETOWN, ::getpid());
  ::fcntl(watch, F_SETFL, O_ASYNC);
}

bool HoldsAHalfDoneSave(const fs::path& folder) {
  return std::ranges::any_of(fs::recursive_directory_iterator(folder), [](const fs::directory_entry& entry) {
    return Engine::IsTemporaryName(entry.path().filename().string());
  });
}

class KillTest : public Testing::EveryModeTest {
 protected:
  enum class Moment { InLaunch, InLaunchSave, InPlay, InSave, Never };

  /// Players in turn are killed so many times in all; each then has to win a level in peace.
  void KillRepeatedly(int kills) {
    constexpr int kLevelsOfAPlayer = 15;
    constexpr Moment kMoments[] = {Moment::InLaunch, Moment::InLaunchSave, Moment::InPlay, Moment::InPlay,
                                   Moment::InPlay,   Moment::InSave,       Moment::InSave, Moment::InSave};
    FrameTime = 0.05;
    int beforeHome = 0, inSaves = 0;
    std::int64_t levels = 0;
    for (int kill = 0; kill < kills && !HasFailure();) {
      Options.Data = Folder / Engine::Format("player{0}", kill);
      fs::create_directories(Options.Data);
      _last.reset();
      for (; kill < kills && !HasFailure() && (!_last || _last->Level < kLevelsOfAPlayer); ++kill) {
        SCOPED_TRACE(Engine::Format("kill {0}", kill));
        beforeHome += Live(kMoments[_random.Range(0, std::ssize(kMoments))]) == 0;
        inSaves += HoldsAHalfDoneSave(Options.Data);
      }
      ASSERT_GT(Live(Moment::Never), 1);
      levels += _last->Level - 1;
    }
    Testing::ShowFigures(Engine::Format("{0} kills, {1} during the launch, {2} left a save half done; {3} levels won",
                                        kills, beforeHome, inSaves, levels));
  }

  /// Runs a child to its end, and passes on what it writes. Returns how it ended.
  template <class Report>
  int RunChild(const std::function<int(int line)>& play, const std::function<void(const Report&)>& hear) {
    int line[2];
    if (::pipe(line) != 0) throw std::runtime_error("no pipe");
    Options.Seed = _random.Next();
    std::fflush(nullptr);
    const pid_t child = ::fork();
    if (child == 0) ::_exit(play(line[1]));
    ::close(line[1]);
    for (Report report; ::read(line[0], &report, sizeof report) == sizeof report;) hear(report);
    ::close(line[0]);
    int status = -1;
    ::waitpid(child, &status, 0);
    return status;
  }
  static bool WasKilled(int status) { return WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL; }

 private:
  /// Runs one child to its end and checks its reports. Returns their number.
  int Live(Moment end) {
    int reports = 0;
    const auto hear = [&](const Ledger& now) {
      EXPECT_TRUE(!_last || MayFollow(*_last, now)) << "report " << reports << ": " << now << " after " << *_last;
      _last = now;
      ++reports;
    };
    const int status = RunChild<Ledger>([&](int line) { return PlayAsChild(end, line); }, hear);
    EXPECT_TRUE(end == Moment::Never ? status == 0 : WasKilled(status)) << status;
    return reports;
  }

  int PlayAsChild(Moment end, int line) try {
    constexpr double kLaunchSeconds = 0.5;  // of the processor, about
    Engine::Random random(*Options.Seed);
    Engine::Console::Received() += [](const std::string&, const std::string&, Engine::LogType type) {
      if (type != Engine::LogType::Log) ::_exit(1);
    };
    if (end == Moment::InLaunch) DieAfter(random.Share() * kLaunchSeconds);
    if (end == Moment::InLaunchSave) {
      DieAtFileChange(Options.Data, random.Range(1, 12));
      DieAfter(4 * kLaunchSeconds);  // a new player's launch changes fewer
    }
    Load();

    std::optional<Ledger> reported;
    const auto report = [&] {
      const Ledger now = Audit();
      Engine::FileWriter::Get().Wait();  // what was not saved yet may be lost
      if (std::exchange(reported, now) != now && ::write(line, &now, sizeof now) < 0) ::_exit(1);
    };
    report();
    Loop->During(Engine::Phase::Send) += report;
    if (end == Moment::Never) return WinLevels(1), 0;

    // A round of trivia is not resumed, so it needs longer lives to be won at all.
    const double armed = Engine::Time::UnscaledNow() + random.Share() * (Options.Mode == "TRIVIA" ? 30 : 12);
    PlayUntil("the kill", [&] { return Engine::Time::UnscaledNow() >= armed; });
    if (end == Moment::InPlay) DieAfter(random.Share() * 0.05);
    if (end == Moment::InSave) DieAtFileChange(Options.Data, random.Range(1, 11));
    WinLevels(100);
    return 1;
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
  }

 protected:
  Ledger Audit() const {
    const Veltrane::CurrencySet extra = Model().Currency - (Options.Mode == "TRIVIA" ? MilestonesPaid() : LevelsPaid());
    Ledger ledger{.Level = Mode().CurrentLevel(), .Spins = -extra["trivia_ticket"], .Gold = extra["gold"]};
    for (const Veltrane::CurrencyValue& value : extra) ledger.Others += value.Amount;
    ledger.Others += ledger.Spins - ledger.Gold;
    return ledger;
  }

  static Veltrane::CurrencySet LevelsPaid() {
    Veltrane::CurrencySet paid;
    for (int level = 1; level < Mode().CurrentLevel(); ++level) {
      if (const auto reward = Mode().RewardOf(level)) paid = paid + reward->Currency;
    }
    return paid;
  }

  static Veltrane::CurrencySet MilestonesPaid() {
    const TriviaBucketManager& event = *Veltrane::Services::Get().Resolve<TriviaBucketManager>();
    const FeatureMilestoneStorageData& progress = event.Player().MilestoneStorageData;
    const int cycles = (progress.Level - progress.MilestonePoints) / Mode().MaxLevel();
    Veltrane::CurrencySet paid;
    for (const Milestone& milestone : event.Config().Milestones) {
      const int claims = cycles + (milestone->Goal <= progress.MilestoneGoalClaimed);
      for (int claim = 0; claim < claims; ++claim) paid = paid + milestone->Reward()->Currency;
    }
    return paid;
  }

  Engine::Random _random{Testing::SeedOfThisRun()};

 private:
  std::optional<Ledger> _last;
};

TEST_P(KillTest, DISABLED_TheGameAlwaysStartsLosesNoLevelAndPaysOnce) {
  KillRepeatedly(Testing::FromEnvironment("ZELKIN_KILLS", 100));
}

INSTANTIATE_TEST_SUITE_P(Modes, KillTest, Testing::AllModes(), Testing::ModeName);

/// A backend in a process of its own, since no process that runs gRPC may fork.
class ServerProcess {
 public:
  ServerProcess(const fs::path& folder, bool keepsNumbersAsDoubles) {
    int orders[2], answers[2];
    if (::pipe(orders) != 0 || ::pipe(answers) != 0) throw std::runtime_error("no pipe");
    std::fflush(nullptr);
    _process = ::fork();
    if (_process == 0) {
      ::close(orders[1]);
      Testing::BackendServer server;
      server.KeepsNumbersAsDoubles = keepsNumbersAsDoubles;
      server.SetConfiguration(Engine::ReadFile(Engine::Paths::Made() / "game.json").value());
      fs::rename(server.WriteSettings(folder), folder / kSettings);
      for (char order; ::read(orders[0], &order, 1) == 1;) {
        order == 'u' ? server.Start() : server.Stop();
        if (::write(answers[1], &order, 1) != 1) break;
      }
      ::_exit(0);
    }
    ::close(orders[0]);
    ::close(answers[1]);
    _orders = orders[1];
    _answers = answers[0];
    SetUp(true);
  }
  ~ServerProcess() {
    ::kill(_process, SIGKILL);
    ::waitpid(_process, nullptr, 0);
    ::close(_orders);
    ::close(_answers);
  }

  void SetUp(bool isUp) {
    if (std::exchange(_isUp, isUp) == isUp) return;
    char order = isUp ? 'u' : 'd';
    if (::write(_orders, &order, 1) != 1 || ::read(_answers, &order, 1) != 1) throw std::runtime_error("no server");
  }

  static constexpr const char* kSettings = "kill_test_backend.json";

 private:
  pid_t _process = 0;
  int _orders = -1, _answers = -1;
  bool _isUp = false;
};

/// Players who are killed right after a packet has left, then play on without the server, and come back to it.
class OnlineKillTest : public KillTest {
 protected:
  struct Report {
    Ledger Now;
    double Seconds = 0;
    double Kill = 0;  // when it will be, once that is known
  };
  static double Seconds() {
    timespec now{};
    ::clock_gettime(CLOCK_MONOTONIC, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
  }

  void KillRepeatedly(int kills, bool keepsNumbersAsDoubles) {
    constexpr int kLevelsOfAPlayer = 15;
    FrameTime = 0.05;
    syncMicroseconds = 50'000;
    ServerProcess server(Folder, keepsNumbersAsDoubles);
    Options.Backend = (Folder / ServerProcess::kSettings).string();
    std::int64_t levels = 0;
    for (int kill = 0; kill < kills && !HasFailure();) {
      Options.Data = Folder / Engine::Format("player{0}", kill);
      _reports.clear();
      bool isOnline = false;  // a new player's first start needs the server
      for (; kill < kills && !HasFailure() && (_reports.empty() || _reports.back().Now.Level < kLevelsOfAPlayer);
           ++kill) {
        SCOPED_TRACE(Engine::Format("kill {0}", kill));
        isOnline = !isOnline;
        server.SetUp(isOnline);
        Live(isOnline);
      }
      if (!_reports.empty()) levels += _reports.back().Now.Level - 1;
    }
    Testing::ShowFigures(Engine::Format("{0} kills, {1} levels won", kills, levels));
  }

 private:
  void Live(bool isOnline) {
    const std::vector<Report> before = std::exchange(_reports, {});
    const int status = RunChild<Report>([&](int line) { return PlayAsChild(isOnline, line); },
                                        [&](const Report& report) { _reports.push_back(report); });
    EXPECT_TRUE(WasKilled(status)) << status;
    if (_reports.empty()) {  // it died in the launch
      _reports = before;
      return;
    }
    if (!before.empty()) {
      const Ledger& found = _reports.front().Now;
      EXPECT_TRUE(std::ranges::any_of(before, [&](const Report& old) { return MayFollow(old.Now, found); }))
          << (isOnline ? "online: " : "offline: ") << found << " after " << before.front().Now << " to "
          << before.back().Now;
    }
    // What was there half a second before the kill must have survived it.
    const auto isLate = [kill = _reports.back().Kill](const Report& report) { return report.Seconds > kill - 0.5; };
    const auto firstLate = std::ranges::find_if(_reports, isLate);
    if (firstLate != _reports.begin()) _reports.erase(_reports.begin(), firstLate - 1);
  }

  int PlayAsChild(bool isOnline, int line) try {
    Engine::Random random(*Options.Seed);
    Engine::Console::Received() += [](const std::string&, const std::string&, Engine::LogType type) {
      if (type != Engine::LogType::Log && type != Engine::LogType::Warning) ::_exit(1);
    };
    Load();
    std::optional<Ledger> reported;
    double kill = 0;
    const auto report = [&] {
      const Report now{Audit(), Seconds(), kill};
      if (std::exchange(reported, now.Now) != now.Now && ::write(line, &now, sizeof now) < 0) ::_exit(1);
    };
    const auto dieAfter = [&](double seconds) {
      kill = Seconds() + seconds;
      reported.reset();
      report();
      DieAfter(seconds, CLOCK_MONOTONIC);
    };
    report();
    Loop->During(Engine::Phase::Send) += report;
    WinLevels(random.Range(1, 3));
    // Held clocks let the player outrun the disk. From here on a frame takes its time.
    Engine::FileWriter::Get().Wait();
    Loop->During(Engine::Phase::Send) += [this] { ::usleep(static_cast<useconds_t>(FrameTime * 1e6)); };
    if (isOnline && random.Share() < 0.8) {
      const auto* queue = Veltrane::Services::Get().Resolve<Veltrane::CommandQueue>();
      Loop->During(Engine::Phase::Send) += [&, queue] {
        if (queue->Sending() && kill == 0) dieAfter(random.Share() * 0.3);
      };
    } else {
      dieAfter(random.Share() * 3);
    }
    WinLevels(100);
    return 1;
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
  }

  std::vector<Report> _reports;  // the last that must have survived, and those after it
};

TEST_P(OnlineKillTest, DISABLED_NothingIsLostBetweenAPacketAndTheDisk) {
  KillRepeatedly(Testing::FromEnvironment("ZELKIN_KILLS", 20), false);
}

TEST_P(OnlineKillTest, DISABLED_NothingIsLostWithABackendThatRoundsNumbers) {
  KillRepeatedly(Testing::FromEnvironment("ZELKIN_KILLS", 20), true);
}

INSTANTIATE_TEST_SUITE_P(Modes, OnlineKillTest, Testing::AllModes(), Testing::ModeName);

}  // namespace
}  // namespace Zelkin
