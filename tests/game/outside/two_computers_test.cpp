// Saved games that come from another computer, or from a backup, while the game runs.

#include "engine/files/file_writer.h"
#include "framework/core/services/services.h"
#include "framework/gamedata/game_data_loader.h"
#include "game/model/player/game_model.h"
#include "tests/support/game/bot_test.h"

namespace Zelkin {
namespace {

using TwoComputersTest = Testing::EveryModeTest;

// Three contents are written over the saved game while the program runs: an older state, the first
// half of a newer one, and that newer one whole. The file is read back after a pause, and the
// whole newer one must still be there untouched.
TEST_P(TwoComputersTest, TheFurthestGameCountsAndNotTheLastOneToClose) {
  FrameTime = 0.05;
  Load();
  EnterLevel();
  const std::string older = Model().ToJson(false);
  GameModel before;
  before.LoadFromJson(older);
  PlayUntil("progress", [&] { return Model().IsBetterThan(before); });
  Idle(5);
  const std::int64_t gold = Model().Currency["gold"];
  // The odd amount of gold marks this text, so that it cannot be mistaken for a save of the
  // running game, whose own gold is put back below.
  Model().Currency.Set("gold", 7777);
  const std::string asFar = Model().ToJson(false);
  Model().Currency.Set("gold", gold);

  const std::string file = Veltrane::Services::Get().Resolve<Veltrane::GameDataLoader>()->ModelFilePath();
  const auto leaveOpen = [&](const std::string& others) {
    // A write that is still queued would otherwise land on top of the foreign game.
    Engine::FileWriter::Get().Wait();
    Engine::WriteFile(file, others);
    Idle(30);
    Loop->Paused.Raise(true);
    Loop->Paused.Raise(false);
    Engine::FileWriter::Get().Wait();
    return Engine::ReadFile(file) == others;
  };
  EXPECT_FALSE(leaveOpen(older));
  EXPECT_FALSE(leaveOpen(asFar.substr(0, asFar.size() / 2)));
  EXPECT_TRUE(leaveOpen(asFar));
  // Progress beyond the foreign game gives this run the right to overwrite it.
  WinLevels(1);
  Quit();
  EXPECT_NE(Engine::ReadFile(file), asFar) << "who plays on has the furthest game";
}

INSTANTIATE_TEST_SUITE_P(Modes, TwoComputersTest, Testing::AllModes(), Testing::ModeName);

}  // namespace
}  // namespace Zelkin
