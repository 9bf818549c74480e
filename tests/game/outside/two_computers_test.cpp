// Saved games that come from another computer, or from a backup, while the game runs.

#include "engine/files/file_writer.h"
#include "framework/core/services/services.h"
#include "framework/gamedata/game_data_loader.h"
#include "game/model/player/game_model.h"
#include "tests/support/game/bot_test.h"

namespace Zelkin {
namespace {

using TwoComputersTest = Testing::EveryModeTest;

TEST_P(TwoComputersTest, TheNewestPlayCountsAndNotTheLastOneToClose) {
  FrameTime = 0.05;
  for (const bool playsOn : {false, true}) {
    Load();
    EnterLevel();
    PlayATurn();
    Idle(5);
    Engine::FileWriter::Get().Wait();
    const std::string file = Veltrane::Services::Get().Resolve<Veltrane::GameDataLoader>()->ModelFilePath();
    const std::int64_t gold = Model().Currency["gold"];
    Model().Currency.Set("gold", 7777);
    const std::string others = Model().ToJson(false);
    Model().Currency.Set("gold", gold);
    Engine::WriteFile(file, others);

    Idle(60);
    Loop->Paused.Raise(true);
    Loop->Paused.Raise(false);
    Idle(60);
    if (playsOn) WinLevels(1);
    Quit();
    EXPECT_EQ(Engine::ReadFile(file) == others, !playsOn);
  }
}

INSTANTIATE_TEST_SUITE_P(Modes, TwoComputersTest, Testing::AllModes(), Testing::ModeName);

}  // namespace
}  // namespace Zelkin
