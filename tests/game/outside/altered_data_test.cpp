// The game is played on configurations and saved games that were altered at random, as a login brings them.

#include "engine/files/file.h"
#include "engine/math/random.h"
#include "engine/object/json.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/services/services.h"
#include "game/model/modes/game_mode.h"
#include "tests/game/outside/long_run.h"
#include "tests/support/game/bot_test.h"
#include "tests/support/game/online_game_test.h"

namespace Zelkin {
namespace {

using Engine::Json;

/// Puts something else in one place of a document. Each section is as likely as the others, however long it is.
void Alter(Json& document, Engine::Random& random) {
  Json* place = &document;
  while (random.Range(0, 12) > 0) {
    if (auto* members = place->Get<Json::Members>(); members && !members->empty()) {
      place = &(*members)[random.Range(0, std::ssize(*members))].second;
    } else if (auto* items = place->Get<Json::List>(); items && !items->empty()) {
      place = &(*items)[random.Range(0, std::ssize(*items))];
    } else {
      break;
    }
  }
  const Json others[] = {Json(),
                         Json(true),
                         Json(std::int64_t{0}),
                         Json(std::int64_t{-1}),
                         Json(std::int64_t{2'147'483'647}),
                         Json(1e300),
                         Json(std::string()),
                         Json(std::string("{0} é😀 \"")),
                         Json(std::string(10'000, 'A')),
                         Json(Json::List()),
                         Json(Json::Members())};
  *place = others[random.Range(0, std::ssize(others))];
}

std::string Altered(const std::string& text, Engine::Random& random) {
  Json document = Json::Parse(text);
  for (int count = random.Range(1, 30); count > 0; --count) Alter(document, random);
  return document.Write();
}

class AlteredDataTest : public Testing::OnlineGameTest<Testing::EveryModeTest> {
 protected:
  /// Whatever happens is fine, except for a crash or a start that does not end.
  void PlayOnIt() {
    Load();
    for (int turn = 0; turn < 40; ++turn) PlayATurn();
    Quit();
    TakeProblems();
  }
  std::uint64_t UserId() { return Veltrane::Services::Get().Resolve<Veltrane::IUserService>()->UserId(); }
};

TEST_P(AlteredDataTest, DISABLED_NothingThatALoginBringsCrashesTheGameOrCostsALevel) {
  const int rounds = Testing::FromEnvironment("ZELKIN_ROUNDS", 100);
  const std::string configuration = Engine::ReadFile(Engine::Paths::Made() / "game.json").value();
  Engine::Random random(Testing::SeedOfThisRun());
  FrameTime = 0.05;
  for (int round = 0; round < rounds; ++round) {
    SCOPED_TRACE(round);
    std::printf("round %d\n", round);
    std::fflush(stdout);  // a crash would take it along
    Load();
    if (Options.Mode != "TRIVIA" && Mode().CurrentLevel() >= Mode().MaxLevel() - 3) Mode().CheatJumpLevel(5);
    WinLevels(1);
    const int level = Mode().CurrentLevel();
    const std::uint64_t user = UserId();
    Quit();

    Server.SetConfiguration(Altered(configuration, random));
    PlayOnIt();
    Server.SetConfiguration(configuration);
    Load();
    EXPECT_GE(Mode().CurrentLevel(), level);
    Quit();

    const std::string saved = Server.Model(user);
    Server.SetModel(user, Altered(saved, random));
    PlayOnIt();
    std::filesystem::remove_all(Options.Data);  // the next player begins anew
  }
  Testing::ShowFigures(Engine::Format("{0} altered configurations and as many saved games", rounds));
}

INSTANTIATE_TEST_SUITE_P(Modes, AlteredDataTest, Testing::AllModes(), Testing::ModeName);

}  // namespace
}  // namespace Zelkin
