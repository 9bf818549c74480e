// The program as a newcomer gets it. The bot plays in this process and its touches are recorded; the program, given the
// same seed, replays them. $ZELKIN_PROGRAM names another program than the one beside the tests.

#include "engine/draw/render/view.h"
#include "engine/files/file.h"
#include "engine/frame/clock.h"
#include "engine/input/input.h"
#include "game/model/modes/game_mode.h"
#include "game/model/player/game_model.h"
#include "tests/support/game/bot_test.h"
#include "tests/support/game/online_game_test.h"
#include "tests/support/game/program.h"

namespace Zelkin {
namespace {

using Engine::Format;
using Engine::Path;

template <class Bot>
class Newcomer : public Bot {
 protected:
  Newcomer() {
    this->Hesitation = 0.5;  // room for a replay in which a file or an answer comes some frames later
    this->BeforeStart = [this] {
      Engine::Clock::Hold();
      this->Loop->During(Engine::Phase::EndOfFrame) += [this] { RecordFrame(); };
    };
  }

  /// Two starts of the program with a level in each. It idles for so many seconds before and after the level.
  void PlayTwoLevels(double before, double after) {
    const std::string backend = std::exchange(this->Options.Backend, "");  // a server hears of the program alone
    const Path programData = this->Folder / "program";
    Veltrane::CurrencySet wallet;
    for (int start = 1; start <= 2; ++start) {
      SCOPED_TRACE(Format("start {0}", start));
      _script.clear();
      this->Load();
      this->Idle(before);
      this->WinLevels(1);
      this->Idle(after);
      wallet = this->Model().Currency;
      const int frames = Engine::Time::FrameCount();
      this->Quit();
      EXPECT_EQ(Replay(programData, backend, frames), "");
    }
    this->Options.Backend = backend;
    this->Options.Data = programData / Engine::ToLower(this->Options.Mode);
    this->Load();
    EXPECT_EQ(this->Mode().CurrentLevel(), 3);
    const Veltrane::CurrencySet& kept = this->Model().Currency;
    // With a server, gamedata/new_player.json may have given more.
    EXPECT_TRUE(backend.empty() ? kept == wallet : kept.CanSubstract(wallet)) << kept.ToString() << wallet.ToString();
  }

 private:
  void RecordFrame() {
    const int frame = Engine::Time::FrameCount();
    for (const Engine::Touch& touch : Engine::Input::Get().Touches()) {
      using enum Engine::TouchPhase;
      if (touch.Phase == Stationary) continue;
      const char* what = touch.Phase == Began ? "down" : touch.Phase == Moved ? "move" : "up";
      const float fromTop = Engine::View::Get().Size().Y - touch.Position.Y;
      _script += Format("{0} {1} {2:0.00} {3:0.00}\n", frame, what, touch.Position.X, fromTop);
    }
  }

  /// Returns all that the program printed.
  std::string Replay(const Path& data, const std::string& backend, int frames) {
    const char* named = std::getenv("ZELKIN_PROGRAM");
    const std::string program = named ? Testing::ShellWord(named) : Testing::Program();
    const Options& options = this->Options;
    Engine::WriteFile(this->Folder / "touches", _script);
    const std::string command = Format(
        "{0} {1} --headless --seed {2} --size {3}x{4} --frames {5} --data '{6}' --touches '{7}/touches' "
        "--picture '{7}/half.png@{8}' {9} >'{7}/log' 2>&1",
        program, options.Mode, *options.Seed, options.Width, options.Height, frames, data.string(),
        this->Folder.string(), frames / 2, backend.empty() ? "" : "--backend '" + backend + "'");
    EXPECT_EQ(std::system(command.c_str()), 0) << command;
    return Engine::ReadFile(this->Folder / "log").value();
  }

  std::string _script;
};

using NewcomerTest = Newcomer<Testing::EveryModeTest>;

TEST_P(NewcomerTest, TheProgramPlaysTheFirstLevelAndGoesOnAtItsNextStart) {
  PlayTwoLevels(1, 1);
}

INSTANTIATE_TEST_SUITE_P(Modes, NewcomerTest, Testing::AllModes(), Testing::ModeName);

using OnlineNewcomerTest = Testing::OnlineGameTest<Newcomer<Testing::BotTest>>;

TEST_F(OnlineNewcomerTest, TheProgramPlaysWithAServer) {
  // A frame waits a tenth of a second for an answer, so the login may take half a minute. Packets leave every 20 s.
  PlayTwoLevels(5, 21);
  EXPECT_EQ(Server.TakeRequests("Login").size(), 3u);
  const auto isLevelEnd = [](const auto& event) { return event.Name == "game.level_end"; };
  EXPECT_EQ(std::ranges::count_if(Server.TakeEvents(), isLevelEnd), 2);
}

}  // namespace
}  // namespace Zelkin
