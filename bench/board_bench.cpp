#include <benchmark/benchmark.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <fstream>

#include "bench/allocations.h"
#include "bench/running_game.h"
#include "engine/draw/render/painter.h"
#include "engine/draw/render/view.h"
#include "engine/frame/loop.h"
#include "engine/input/input.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/widgets/button.h"
#include "framework/core/services/services.h"
#include "framework/tutorial/manager/tutorial_manager.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/board/wheel/letter_selector.h"
#include "game/features/prizewheel/popup/spinning_wheel_popup_controller.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/levels/level_model_collection.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/game_model.h"
#include "game/model/providers/level_table.h"
#include "game/model/wordsearch/wsr_level_model.h"
#include "game/model/wordstack/ws_level_model.h"
#include "game/modes/list_modes.h"
#include "game/screens/home/home_screen_controller.h"
#include "game/wordsearch/board/board_view_model.h"
#include "game/wordsearch/screen/word_search_screen_controller.h"
#include "game/wordstack/screen/game_screen_controller.h"
#include "game/wordstack/screen/ws_game_view_model_base.h"

namespace Zelkin {
namespace {

using Veltrane::AttrDic;
using Veltrane::AttrList;

double ResidentMegabytes() {
  long size = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> size >> resident;
  return static_cast<double>(resident * sysconf(_SC_PAGESIZE)) / (1 << 20);
}

/// Twelve levels of 12 by 12 letters without a gap: the heaviest board that could be shown. Each row and column has all
/// letters of the wheel in another order, since a level whose wheel does not spell its words is skipped.
AttrDic FullBoards() {
  const std::string letters = "ABCDEFGHIJKL";
  AttrList wheel, rows;
  for (const char letter : letters) wheel.Add(std::string(1, letter));
  for (int row = 0; row < 12; ++row) {
    AttrList cells;
    for (int column = 0; column < 12; ++column) cells.Add(wheel[(column + 12 - row) % 12]);
    rows.Add(cells);
  }
  AttrDic levels;
  for (int id = 1; id <= 12; ++id) {
    levels.Set(Engine::ToText(id), AttrDic{{"level_id", id}, {"data", AttrDic{{"letters", wheel}, {"board", rows}}}});
  }
  return levels;
}

/// Times frames up to their pixels in the window. `play` acts before each, given its number within the second. What
/// `prepare` does before that is not counted.
void MeasureFrames(benchmark::State& state, RunningGame& game, const std::function<void(int)>& play,
                   const Engine::Action& prepare = {}) {
  std::vector<double> times;
  times.reserve(1000);
  std::size_t allocations = 0;
  for (auto _ : state) {
    prepare();
    const std::size_t before = CountAllocations();
    const auto start = std::chrono::steady_clock::now();
    play(static_cast<int>(times.size() % 60));
    game.Step();
    times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    allocations += CountAllocations() - before;
  }
  state.counters["allocations"] = static_cast<double>(allocations) / static_cast<double>(times.size());
  std::ranges::sort(times);
  state.counters["median ms"] = times[times.size() / 2];
  state.counters["worst ms"] = times.back();
  state.counters["resident MB"] = ResidentMegabytes();
}

/// A finger circles the wheel, and a word is found every second, up to the twelfth, which wins the level.
void PlayFullBoard(benchmark::State& state) {
  RunningGame game;
  game.Await<HomeScreenController>();
  auto& services = Veltrane::Services::Get();
  const auto levels = std::make_shared<LevelModelCollection>(FullBoards());
  for (auto& [text, word] : levels->GetLevel(9, 0)->Words) word.Question = "clue_other_word";
  services.Resolve<GameDataProxy>()->Config()->LevelModelCollection = levels;
  services.Resolve<GameModeManager>()->GameMode()->CheatJumpLevel(9);
  services.Resolve<GameModeManager>()->GameMode()->StartMode();
  BoardSceneController& scene = game.Await<BoardSceneController>();
  for (int frame = 0; frame < 90; ++frame) game.Step();
  const auto& wheel = dynamic_cast<LetterSelector&>(scene.LetterSelector());
  const auto placeOf = [&](int letter) {
    const Engine::SceneObject& box = wheel.LetterBoxes()[letter]->Host();
    return Engine::ViewOf(box).ToScreen(box.Transform().Position()).Flat();
  };

  MeasureFrames(state, game, [&](int beat) {
    if (beat == 0) Engine::Input::Get().FingerDown(0, placeOf(0));
    if (beat > 0 && beat < 50) {
      Engine::Input::Get().FingerMove(
          0, Lerp(placeOf(beat / 10), placeOf(beat / 10 + 1), static_cast<float>(beat % 10) / 10));
    }
    if (beat == 50) Engine::Input::Get().FingerUp(0, placeOf(5));
    if (beat == 55) scene.CheatSolveOneWord();
  });
}
BENCHMARK(PlayFullBoard)->Name("12 x 12 board at play")->Iterations(720);

/// The level that the next two fill with words of their own: designers may change or move any.
constexpr int kListLevel = 20;

/// A finger sweeps across a large word search, where all words but one are found. The aim is a median of at most
/// 1.2 times that of the board above.
void DragOnWordSearch(benchmark::State& state) {
  RunningGame game("SEARCH");
  game.Await<HomeScreenController>();
  const auto& modes = *Veltrane::Services::Get().Resolve<GameModeManager>();
  const auto level = LevelTable::Search(modes.Config()).Get<WSRLevelModel>(kListLevel);
  level->WordList = {"stage",    "actor", "curtain", "costume", "script",    "balcony",
                     "applause", "scene", "comedy",  "ballet",  "spotlight", "encore"};
  level->BoardWidth = 10;
  level->BoardHeight = 12;
  IGameMode& mode = *modes.GameMode();
  mode.CheatJumpLevel(kListLevel);
  mode.StartMode();
  WordSearchScreenController& screen = game.Await<WordSearchScreenController>();
  for (int frame = 0; frame < 180; ++frame) {
    if (frame >= 90 && frame < 101) screen.CheatSolveOneWord();
    game.Step();
  }
  const auto placeOf = [&](Engine::Vec2Int cell) {
    const Engine::SceneObject& tile = screen.GameViewModel()->Board().GetBoardTileViewModelByPos(cell)->Host();
    return Engine::ViewOf(tile).ToScreen(tile.Transform().Position()).Flat();
  };
  MeasureFrames(state, game, [&](int beat) {
    const Engine::Vec2 finger = Lerp(placeOf({9, 0}), placeOf({0, 11}), static_cast<float>(beat) / 59);
    if (beat == 0) Engine::Input::Get().FingerDown(0, placeOf({0, 0}));
    if (beat > 0 && beat < 59) Engine::Input::Get().FingerMove(0, finger);
    if (beat == 59) Engine::Input::Get().FingerUp(0, finger);
  });
}
BENCHMARK(DragOnWordSearch)->Name("10 x 12 word search with 11 bars, in a drag")->Iterations(1000);

/// Only frames in which letters fall and a word flies, for the first three words of ten. The aim is the same.
void FallInWordStack(benchmark::State& state) {
  RunningGame game("STACKS");
  game.Await<HomeScreenController>();
  const auto& modes = *Veltrane::Services::Get().Resolve<GameModeManager>();
  const auto level = LevelTable::Stacks(modes.Config()).Get<WSLevelModel>(kListLevel);
  level->WordList = {"PUG", "PAW", "TAIL", "BONE", "LEASH", "BOXER", "POODLE", "BEAGLE", "COLLIE", "TERRIER"};
  level->PrefixLayout = {};
  auto& mode = dynamic_cast<StackMode&>(*modes.GameMode());
  mode.CheatJumpLevel(kListLevel);
  mode.StartMode();
  GameScreenController& screen = game.Await<GameScreenController>();
  WSGameViewModelBase& stack = screen.ViewModel();
  const auto fresh = stack.Save();
  const auto awaitFall = [&] {
    using enum WSLetterBoardViewModel::PuzzleBoardState;
    for (; stack.GetPuzzleBoardState() != GEM_DROP_DOWN; game.Step()) {
      if (stack.GetPuzzleBoardState() != SWAPPABLE) continue;
      if (stack.GetWordsFoundOnCurrentLevel() < 3) {
        stack.CheatSolveOneWord();
      } else {
        mode.Player().OldStackLevelProgress = fresh;
        screen.StartGame();
      }
    }
  };
  MeasureFrames(
      state, game, [](int) {}, awaitFall);
}
BENCHMARK(FallInWordStack)->Name("word stack of ten words, in a fall")->Iterations(1000);

BoardSceneController& OpenFirstBoard(RunningGame& game) {
  game.Await<HomeScreenController>();
  Veltrane::Services::Get().Resolve<GameModeManager>()->GameMode()->StartMode();
  BoardSceneController& scene = game.Await<BoardSceneController>();
  for (int frame = 0; frame < 120; ++frame) game.Step();
  return scene;
}

/// The first board under the overlay, with two highlights and the hand. The aim is a median of some 1.3 times that of
/// the veil below, which is 0.04 ms more.
void BoardUnderTutorial(benchmark::State& state) {
  RunningGame game(Options().Mode, true);
  OpenFirstBoard(game);
  MeasureFrames(state, game, [](int) {});
}
BENCHMARK(BoardUnderTutorial)->Name("first board under its tutorial")->Iterations(600);

void BoardUnderVeil(benchmark::State& state) {
  RunningGame game;
  Engine::Transform& screen = OpenFirstBoard(game).Transform();
  Engine::SceneObject::New("Veil", screen.Parent()).AddComponent<Engine::Image>().Color = {0.1f, 0.14f, 0.25f, 0.65f};
  auto& mover = Engine::SceneObject::New("Mover", screen.Parent()).AddComponent<Engine::Image>();
  mover.RectTransform().Place("center 168x210");
  MeasureFrames(state, game, [&](int beat) {
    mover.RectTransform().SetAnchoredPosition({static_cast<float>(beat) * 8 - 240, -780});
  });
}
BENCHMARK(BoardUnderVeil)->Name("first board under a plain veil with one moving image")->Iterations(600);

/// The aim is no allocation.
void WaitingTutorials(benchmark::State& state) {
  RunningGame game(Options().Mode, true);
  game.Await<HomeScreenController>();
  for (int frame = 0; frame < 30; ++frame) game.Step();
  auto& manager = *Veltrane::Services::Get().Resolve<Veltrane::TutorialManager>();
  std::size_t allocations = 0;
  for (auto _ : state) {
    const std::size_t before = CountAllocations();
    manager.Update(1.0f / 60);
    allocations += CountAllocations() - before;
  }
  state.counters["allocations"] = static_cast<double>(allocations);
}
BENCHMARK(WaitingTutorials)->Name("a frame of all the game's tutorials, waiting");

/// The wheel of prizes through one spin, or at rest under a faint veil that changes, so that every pixel is drawn anew.
void WheelOfPrizes(benchmark::State& state, bool isTurning) {
  RunningGame game("TRIVIA");
  game.Await<HomeScreenController>();
  Veltrane::Services::Get().Resolve<GameDataProxy>()->Model()->PlayerTutorialModel.AddCompletedTutorial(
      SpinningWheelManager::FREE_WHEEL_TUTORIAL_ID);
  SpinningWheelPopupController::Open(SpinningWheelTrackingOpenSource::DailyTicket);
  auto& popup = game.Await<SpinningWheelPopupController>();
  for (int frame = 0; frame < 30; ++frame) game.Step();

  if (isTurning) {
    popup.SpinButtonOnClick();
  } else {
    Engine::View::Get().Painting += [&](Engine::Painter& painter) {
      painter.SetPlace({});
      painter.Draw({0, 0, 1080, 1920}, {Engine::Color{0, 0, 0, Engine::Time::FrameCount() % 2 ? 0.01f : 0.02f}});
    };
  }
  MeasureFrames(state, game, [](int) {});
}
BENCHMARK_CAPTURE(WheelOfPrizes, turning, true)->Name("wheel of prizes/turning")->Iterations(380);
BENCHMARK_CAPTURE(WheelOfPrizes, resting, false)->Name("wheel of prizes/at rest, every pixel anew")->Iterations(380);

}  // namespace
}  // namespace Zelkin
