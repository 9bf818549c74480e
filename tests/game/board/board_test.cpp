#include <cstdlib>

#include "engine/draw/view.h"
#include "engine/input/input.h"
#include "engine/ui/canvas/canvas.h"
#include "framework/economy/models/reward.h"
#include "game/board/collectibles/collectible.h"
#include "game/board/collectibles/collectible_spawner.h"
#include "game/board/crossword/crossword_board_controller.h"
#include "game/board/crossword/crossword_word_controller.h"
#include "game/board/input/letter_selector_base.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/board/wheel/letter_selector.h"
#include "game/model/levels/level_model_collection.h"
#include "game/model/player/game_model.h"
#include "game/modes/entries/board_modes.h"
#include "tests/support/game/player_test.h"

namespace Zelkin {
namespace {

class BoardTest : public Testing::PlayerTest {
 protected:
  static std::string OpenWord(int index = 0) { return Board().GetRemainingWordsToFind().at(index)->Word; }
  static CrosswordBoardController& Crossword() { return dynamic_cast<CrosswordBoardController&>(Board()); }
  static const LevelModel& Level(int id) { return *dynamic_cast<BoardMode&>(Mode()).Levels()->GetLevel(id, 0); }
  static std::int64_t Gold() { return Model().Currency["gold"]; }

  /// What the levels before the player's have paid.
  static std::int64_t Earned() {
    std::int64_t gold = 0;
    for (int id = 1; id < Mode().CurrentLevel(); ++id)
      gold += Level(id).Reward ? Level(id).Reward->Currency["gold"] : 0;
    return gold;
  }

  static std::string PreviewText() {
    std::string text;
    const CrosswordWordController& clue = *Board().Config.CrosswordWordController;
    for (int cell = 0; clue.GetPreviewTileByIndex(cell); ++cell) {
      text += clue.GetPreviewTileByIndex(cell)->IsLetterRevealed() ? clue.GetPreviewTileByIndex(cell)->Letter() : "_";
    }
    return text;
  }

  /// Only when pictures are wanted: three resizes cost more than the rest of a test.
  void Look(const std::string& name) {
    if (std::getenv("ZELKIN_PICTURES")) KeepAtAllSizes(name);
  }
};

TEST_F(BoardTest, AHalfSolvedBoardIsBackAfterARestartUnlessItsLevelChanged) {
  OpenLevel(30);
  SolveWord(OpenWord());
  Pass(3);
  const std::string before = BoardText();
  GoHome();

  OpenLevel();
  EXPECT_EQ(BoardText(), before);
  EXPECT_EQ(Crossword().SelectedWord(), OpenWord());

  ++Board().SavedLevelData()->LevelHash;
  Board().BoardSceneController.LoadLevel();
  EXPECT_TRUE(Board().WordsFound.empty());
  EXPECT_EQ(BoardText().find_first_not_of("._ "), std::string::npos);
}

TEST_F(BoardTest, OnlyTheSelectedWordCountsAndATappedWordStaysSelected) {
  OpenLevel(30);
  const std::string first = OpenWord(), last = OpenWord(Board().RemainingWords() - 1);
  Spell(last);
  EXPECT_TRUE(Board().WordsFound.empty());
  EXPECT_EQ(PreviewText(), std::string(first.size(), '_'));
  Tap("Clue/Panel/Previous");
  EXPECT_EQ(Crossword().SelectedWord(), last);
  Tap("Clue/Panel/Next");

  // Going back over a letter takes the last one off; a second finger changes nothing
  const Engine::Vec2 second = Trace(first.substr(0, 2));
  Release(second);
  Trace(first.substr(0, 3));
  Tap(second, 1);
  Move(second);
  EXPECT_EQ(PreviewText(), first.substr(0, 2) + std::string(first.size() - 2, '_'));
  Release(second);

  Spell(first);
  EXPECT_EQ(PreviewText(), first);  // though the finger is lifted
  Pass(0.2);
  SelectWord(last);
  Pass(3);
  EXPECT_EQ(Crossword().SelectedWord(), last);
}

TEST_F(BoardTest, TheMouseSpellsTooAndAnInterruptedDragSubmitsNothing) {
  OpenLevel(30);
  const std::string word = OpenWord();
  Engine::Input& input = Engine::Input::Get();
  for (const LetterBox* box : dynamic_cast<LetterSelector&>(*Board().Config.LetterSelector).BoxesFor(word)) {
    input.MouseMove(Middle(box->Host()));
    if (!input.MouseHeld()) input.MouseDown(0);
    Frames();
  }
  input.MouseUp(0);
  Pass(3);
  EXPECT_EQ(Board().WordsFound, std::vector{word});

  Trace(OpenWord());
  OpenLevel();
  EXPECT_EQ(Board().WordsFound, std::vector{word});
}

TEST_F(BoardTest, AWinPaysAndIsSavedAtOnceAndAFailureDoesNeither) {
  OpenLevel(10);
  const std::int64_t gold = Gold();
  SolveWord(OpenWord());
  Board().FailLevel();
  PlayOn();
  EXPECT_EQ(Board().LevelModel->Level, 10);
  EXPECT_TRUE(Board().WordsFound.empty());
  EXPECT_EQ(Gold(), gold);

  WinLevel();
  std::filesystem::copy(Options.Data, Folder / "killed", std::filesystem::copy_options::recursive);
  Options.Data = Folder / "killed";
  Load();
  EXPECT_EQ(Mode().CurrentLevel(), 11);
  EXPECT_EQ(Gold(), gold + Level(10).Reward->Currency["gold"]);
}

TEST_F(BoardTest, HintsAloneWinALevel) {
  for (const char* mode : {"CROSSWORD_CROSSED", "CROSSED", "UNCROSSED"}) {
    Options.Mode = mode;
    OpenLevel(8);
    Await(
        mode, [] { return !Board().GiveHintTile() && Board().WinAnimationPlaying; }, 8);
  }
}

TEST_F(BoardTest, AfterTheLastLevelTheWayLeadsHome) {
  Load();
  Mode().CheatJumpLevel(Mode().MaxLevel() - 1);
  Play();
  Board().BoardSceneController.CheatWinLevel();
  Await("the win", [] { return Board().WinAnimationPlaying; });
  PlayOn();
  EXPECT_TRUE(Mode().NoMoreLevels());
  EXPECT_TRUE(TryFind("home")) << Stack();
}

class Coin final : public ICollectible {
 public:
  static void Describe(Engine::TypeBuilder<Coin>& type) { type.Base<ICollectible>(); }
  CollectibleType Type() const override { return CollectibleType::RESOURCE; }
  void OnCollecting() override { OnCollectingFinished(); }
};

TEST_F(BoardTest, StrewnResourcesLieOnLettersAndComeBackWithTheLevel) {
  OpenLevel(30);
  const auto coin = Engine::SceneObject::NewTemplate("Coin");
  Board().Config.CollectibleSpawner->CollectiblePrefabs = {&coin->AddComponent<Coin>()};
  const auto coins = [] { return Board().Collectibles.GetAllCollectibles(CollectibleType::RESOURCE); };
  const std::size_t letters = Board().LetterTiles().size();
  Board().Collectibles.SpawnResourcesOnRandomTiles(999, {{"type", "gold"}, {"amount", 3}});
  ASSERT_EQ(coins().size(), letters);

  coins().back()->SetRemainingTries(1);
  Board().ValidateWord("XQ");
  EXPECT_EQ(coins().size(), letters - 1);

  Board().SaveProgress();
  Board().BoardSceneController.LoadLevel();
  ASSERT_EQ(coins().size(), letters - 1);
  EXPECT_EQ(dynamic_cast<const ResourceCollectibleModel*>(coins()[0]->Model())->Amount, 3);
}

TEST_F(BoardTest, TilesStayOnTheirPlateWhenTheWindowChanges) {
  OpenLevel(100);
  for (const auto& [width, height] : {std::pair(200, 480), {480, 270}}) {
    Engine::View::Get().Resize(width, height);
    Frames(3);
    for (const Tile* tile : Board().LetterTiles()) {
      const Engine::RectTransform& area = *Board().Config.TilesBackLayer;
      const Engine::Vec3 corner = area.ToLocal(tile->RectTransform().WorldCorners().LowerRight);
      EXPECT_TRUE(corner.X <= area.Width() + 1 && corner.Y >= -area.Height() - 1) << width;
    }
  }
}

// Long runs: --gtest_also_run_disabled_tests

TEST_F(BoardTest, DISABLED_TenLevelsByTouchesAlone) {
  Load();
  const std::int64_t gold = Gold();
  Pass(1);
  Look("run_home");
  Play();
  Look("run_first_board");
  for (int level = 1; level <= 10; ++level) {
    ASSERT_EQ(Board().LevelModel->Level, level);
    WinLevel();
    Pass(5);
    if (level % 5 == 0) Look("run_level_end_" + Engine::ToText(level));
    PlayOn();
  }
  SolveWord(OpenWord());
  Pass(3);
  const std::string half = BoardText();
  GoHome();
  OpenLevel();
  Look("run_resumed");
  EXPECT_EQ(BoardText(), half);
  EXPECT_EQ(Gold(), gold + Earned());
}

class BoardModeTest : public BoardTest, public testing::WithParamInterface<const char*> {
 protected:
  BoardModeTest() { Options.Mode = GetParam(); }
};

TEST_P(BoardModeTest, TheFirstAndTheLargestLevelAreWonByTouches) {
  OpenLevel();
  Look(Options.Mode + "_first");
  WinLevel();
  PlayOn();
  EXPECT_EQ(Board().LevelModel->Level, 2);

  int largest = 1;
  for (int id = 2; id < Mode().MaxLevel(); ++id) {
    if (Level(id).Rows * Level(id).Columns > Level(largest).Rows * Level(largest).Columns) largest = id;
  }
  OpenLevel(largest);
  SolveWord(OpenWord());
  Pass(2.5);
  Look(Options.Mode + "_largest");
  WinLevel();
  EXPECT_EQ(Mode().CurrentLevel(), largest + 1);
}

INSTANTIATE_TEST_SUITE_P(Modes, BoardModeTest,
                         testing::Values("CROSSWORD_CROSSED", "VESSEN_THEME_WHEEL", "VESSEN_THEME_HINT_WHEEL",
                                         "CROSSED", "UNCROSSED", "QUARRICK"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
}  // namespace Zelkin
