/*
 * Checks board rules on small levels written out here as JSON, which the tests put in place of a
 * shipped level. The fixture first opens an ordinary level, because the replacement works on a
 * running board: a provider holding one level is hung on its event handlers, and the scene then
 * loads again. Later reloads go through the same provider while the saved progress stays, which is
 * how the tests act out leaving and returning. Timers, hints, growing steps and messages are then
 * followed as time passes.
 */
#include <cstdlib>

#include "engine/sound/sounds.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/label.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/economy/currency/currency_set.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/feedback/text_feedback_controller.h"
#include "game/board/handlers/event_mode_handlers.h"
#include "game/board/hints/timed_hint_manager.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/extras/growing/growing_layout_manager.h"
#include "game/model/config/game_config.h"
#include "game/model/modes/game_mode.h"
#include "game/model/progress/saved_level_model.h"
#include "game/ui/hud/game_hud_controller.h"
#include "tests/support/game/player_test.h"

namespace Zelkin {
namespace {

// Three steps, from the bottom up
constexpr const char* kTower = R"({
  "data": { "letters": ["T", "E", "N", "S"],
            "board": [["S", "E", "T", ""], ["", "", "", ""], ["T", "E", "N", ""], ["", "", "", ""], ["N", "E", "S", "T"]] },
  "custom_data": { "mode": "growing", "data": [
    { "step": 0, "words": ["NEST"] }, { "step": 1, "words": ["TEN"] }, { "step": 2, "words": ["SET"] } ] } })";

// ON is too short for the mode
constexpr const char* kShortWord =
    R"({ "data": { "letters": ["N", "O", "T"], "board": [["N", "O", "T"], ["", "N", ""]] } })";

// The first column reads TEN, but that word stands in the last row
constexpr const char* kReadsDown =
    R"({ "data": { "letters": ["T", "E", "N", "O", "A"], "words": ["TOE", "EAT", "NET", "TEN"], "size": [4, 4],
         "board": ["T", "O", "E", "",  "E", "A", "T", "",  "N", "E", "T", "",  "", "T", "E", "N"] } })";

// The tower's JSON gives no time, so the clock is set by overriding Time(); a test can thus choose
// how soon it runs out.
struct TowerLevel : LevelModel {
  explicit TowerLevel(int seconds)
      : LevelModel(Veltrane::JsonAttrParser::SimpleParse(kTower).AsDic(), 0, 8, nullptr), Seconds(seconds) {}
  std::int64_t Time() const override { return Seconds; }
  int Seconds;
};

// Gives the same level whatever number is asked for, so a reload meets the level it left. Level
// must be set before the board loads.
struct OneLevel : LevelProvider {
  int NextLevel() const override { return 0; }
  std::shared_ptr<LevelModel> GetLevel(int, int) override { return Level; }
  int GetNextModelIndexToPlay(int, int) const override { return 0; }
  void GetFirstAndLastLevelInChapter(int, int&, int&) const override {}
  std::shared_ptr<LevelModel> Level;
};

struct GrowingFactory : IGameModeFactory {
  std::shared_ptr<WheelModeManager> CreateGameModeManager(const LevelModel&, BaseBoardController& board) override {
    return std::make_shared<GrowingLayoutManager>(board);
  }
};

/// Rules that none of the shipped levels has.
class BoardRulesTest : public Testing::PlayerTest {
 protected:
  void SetUp() override {
    Options.Mode = "CROSSED";
    if (std::getenv("ZELKIN_PICTURES")) Options.Width = 540, Options.Height = 1200;
    // LoadOne() needs a Board() to change, so an ordinary level is opened first.
    OpenLevel(8);
  }

  void LoadTower(int seconds) { LoadOne(std::make_shared<TowerLevel>(seconds)); }
  void LoadOne(const char* level) {
    LoadOne(std::make_shared<LevelModel>(Veltrane::JsonAttrParser::SimpleParse(level).AsDic(), 0, 8, nullptr));
  }
  void LoadOne(std::shared_ptr<LevelModel> level) {
    const auto provider = std::make_shared<OneLevel>();
    provider->Level = std::move(level);
    // The provider has to be in place before the reload, which is when the level is asked for.
    Board().EventModeHandlers->LevelProvider = provider;
    Reload();
  }
  void Reload() {
    Board().BoardSceneController.LoadLevel();
    AwaitBoard();
  }
  void AwaitOffer() {
    Await("the offer", [&] { return TryFind("Panel/Pay") != nullptr; });
    Settle();
  }
  // One character for each row that is not blank, from the top: '#' if it is visible, '-' if not.
  // The first tile speaks for its row. The tower has five rows, two of them blank, so "--#" means
  // that just the bottom word is visible.
  static std::string VisibleRows() {
    std::string rows;
    for (const auto& row : Board().TileBoard) rows += row[0]->IsBlank() ? "" : row[0]->Host().IsActive() ? "#" : "-";
    return rows;
  }
};

TEST_F(BoardRulesTest, TheClockWaitsUnderAPopupSellsMoreTimeOnceAndThenLosesTheLevel) {
  LoadTower(7);
  GameHudController::OpenShop();
  Settle();
  // Read with the shop already open: four seconds later it may differ by one at most, while a
  // running clock would have lost four of its seven.
  const std::int64_t left = Board().SavedLevelData()->RemainingTime;
  Pass(4);
  Type("<Escape>");
  Settle();
  EXPECT_NEAR(Board().SavedLevelData()->RemainingTime, left, 1);
  KeepPicture("timer");

  // Empties the list of played sounds, so the five counted below come from the countdown alone.
  Engine::Sounds::Get().TakePlayed();
  AwaitOffer();
  EXPECT_EQ(std::ranges::count(Engine::Sounds::Get().TakePlayed(), "sfx_board_timer_run_out_of_time"), 5);
  KeepPicture("replay_offer");
  EXPECT_NE(TextOf("Panel/Description").find("30"), std::string::npos);

  // Set after the offer has opened but before it is paid, so that the time bought is just 2
  // seconds and soon runs out again.
  Board().GameConfig().Globals.Set("replay_time_level_extra_time", 2);
  const std::int64_t gold = (*Veltrane::FindPlayerCurrency())["gold"];
  // The place is kept because the button may be gone by the second tap. Two quick taps must cost
  // 30 gold once, not 60.
  const Engine::Vec2 pay = Middle("Panel/Pay");
  Tap(pay);
  Tap(pay);
  Settle();
  EXPECT_EQ((*Veltrane::FindPlayerCurrency())["gold"], gold - 30);
  EXPECT_TRUE(Board().IsPlaying());

  AwaitOffer();
  Tap("Panel/No");
  EXPECT_FALSE(Board().IsPlaying());
  Await("the failure", [&] { return TryFind("level_failed"); });
  Settle();
  EXPECT_EQ(TextOf("level_failed/Panel/Description"), Localized("tries_mode_lose_description"));
  PlayOn();
  EXPECT_EQ(Mode().CurrentLevel(), 8);
  // More than the 2 seconds bought earlier, so the clock was set anew and not carried over.
  EXPECT_GT(Board().SavedLevelData()->RemainingTime, 2) << "the level starts afresh";
}

TEST_F(BoardRulesTest, NoTimeIsSoldForALevelWhoseLastWordIsBeingShown) {
  LoadTower(60);
  // The words are spelled without waiting, so the last one is still being shown when 61 seconds
  // use up the 60 of the level.
  for (const char* word : {"NEST", "TEN", "SET"}) Spell(word);
  Step(61);
  Await("the win", [] { return Board().WinAnimationPlaying; });
  EXPECT_EQ(TryFind("Panel/Pay"), nullptr);
}

TEST_F(BoardRulesTest, ALevelWhoseLastLetterFliesWhenItsTimeEndsIsWonAlsoAfterAReturn) {
  LoadTower(10);
  for (const char* word : {"NEST", "TEN"}) SolveWord(word);
  // Shows S and E of SET, which leaves T as the one hidden letter on the board.
  for (const int column : {0, 1}) EXPECT_TRUE(Board().TryRevealTile(*Board().TileBoard[0][column]));
  Tile& last = *Board().TileBoard[0][2];
  EXPECT_FALSE(Board().WinsByItself());
  last.AwaitsLetter = true;
  EXPECT_TRUE(Board().WinsByItself()) << "a free letter comes";
  // The mark was set by hand and is taken back, so that the hint below finds the tile free and
  // sends a real letter.
  last.AwaitsLetter = false;
  Await("the last second", [] { return Board().SavedLevelData()->RemainingTime == 0; });
  // Sent when no time remains. The next second would end the level, but the letter in flight
  // already decides it, so no offer may come, and the win must also follow a reload.
  EXPECT_TRUE(Board().HintPowerUp(Find("Controls/Wheel").Transform()));
  Step(1.1);
  Frames(3);
  EXPECT_EQ(TryFind("Panel/Pay"), nullptr);
  Reload();
  Await("the win", [] { return Board().WinAnimationPlaying; });
}

TEST_F(BoardRulesTest, AHintCompletesAWordOnceAllOfItsOwnLettersHaveArrived) {
  LoadOne(kReadsDown);
  const auto tile = [](int row, int column) -> Tile& { return *Board().TileBoard[row][column]; };
  // Shows T, E and N down the first column. They spell a word of the level, but its own tiles are
  // in the last row, so it must not count.
  for (int row = 0; row < 3; ++row) EXPECT_TRUE(Board().TryRevealTile(tile(row, 0)));
  EXPECT_TRUE(Board().WordsFound.empty()) << "TEN is still hidden";

  const Engine::Transform& wheel = Find("Controls/Wheel").Transform();
  // The O gets 1 and the E gets 2, so they arrive one after the other. TOE must wait for the E,
  // although its last letter is already on the way when the O lands.
  for (int column = 1; column < 3; ++column) {
    Board().HintTile(tile(0, column), wheel, static_cast<float>(column),
                     BaseBoardController::HintAction::HintAndReveal);
  }
  Await("a letter", [&] { return tile(0, 1).IsLetterRevealed(); });
  EXPECT_TRUE(Board().WordsFound.empty()) << "the other one is on its way";
  Await("the word", [] { return Board().IsWordAlreadyFound("TOE"); });
}

TEST_F(BoardRulesTest, AGrowingBoardShowsItsStepsInTurnAndResumesAtTheOpenOne) {
  // The factory must be set before the level loads, as the growing layout is created for that
  // level.
  Board().EventModeHandlers->GameModeFactory = std::make_shared<GrowingFactory>();
  const auto tower = std::make_shared<TowerLevel>(0);
  tower->IsUncross = true;  // its rows stand further apart
  LoadOne(tower);
  // Zero when the row stands one line height above the bottom of the board. The open step must be
  // there, so row 4 is first and row 2 takes that place after it.
  const auto height = [](int row) {
    const BoardGenerator& generator = Board().BoardGenerator;
    return Board().TileBoard[row][0]->RectTransform().AnchoredPosition().Y - generator.Bottom - generator.LineHeight();
  };
  EXPECT_EQ(VisibleRows(), "--#");
  EXPECT_NEAR(height(4), 0, 0.1);
  SolveWord("NEST");
  Pass(1.2);
  KeepPicture("growing_banner");
  EXPECT_EQ(TextOf("Column/Banner/Banner/Label"), Localized("growing_layout_base_complete"));
  // The finished step stays in view while the banner is up; the next one replaces it only
  // afterwards.
  EXPECT_EQ(VisibleRows(), "--#");
  Pass(3.5);
  EXPECT_EQ(VisibleRows(), "-#-");
  EXPECT_NEAR(height(2), 0, 0.1);

  Reload();
  EXPECT_EQ(VisibleRows(), "-#-");
  SolveWord("TEN");
  Pass(1);
  EXPECT_EQ(TextOf("Column/Banner/Banner/Label"), Localized("growing_layout_step_complete", {1}));

  // Adds the last word to the save without playing it, as if the game had closed before the win
  // was shown. The reload has to notice that nothing is left and play the win.
  Board().SavedLevelData()->WordsFound.push_back("SET");  // left in the moment of winning
  Reload();
  Await(
      "the win", [] { return Board().WinAnimationPlaying; }, 2);
}

TEST_F(BoardRulesTest, AWordThatTheValidationRefusesCountsOnceItsLettersAreShown) {
  LoadOne(kShortWord);
  SolveWord("NOT");
  // NOT has already shown the O, so only the N below it is hidden. Spelling ON is refused for its
  // length, but the hint that shows the N completes it and wins the level.
  Spell("ON");
  EXPECT_FALSE(Board().IsWordAlreadyFound("ON"));
  EXPECT_TRUE(Board().GiveHintTile());
  Await(
      "the win", [] { return Board().WinAnimationPlaying; }, 2);
}

TEST_F(BoardRulesTest, FreeHintsComeAtTheConfiguredInterval) {
  Board().GameConfig().Globals.Set("timed_hint_interval", Veltrane::AttrDic{{"normal", 2}});
  Reload();
  // A timer left over from the first load would give hints of its own, and more than two letters
  // would be shown.
  Reload();  // the first level's timer must not run on
  Pass(3.5);
  EXPECT_EQ(std::ranges::count_if(Board().LetterTiles(), &Tile::IsLetterRevealed), 2);

  int hints = 0;
  // The manager is run here without a board: the frame event is raised by hand and the callback
  // counts. One frame must give one hint, also after ScheduleUpdate() has been called on a timer
  // that was already set up.
  Engine::Event<> frame;
  const auto timer = std::make_shared<TimedHintManager>([&] { ++hints; }, frame, Veltrane::AttrDic{{"normal", 0.001}},
                                                        LevelType::NORMAL, true);
  timer->ScheduleUpdate();  // the player has paid for more time
  frame.Raise();
  EXPECT_EQ(hints, 1);
}

TEST_F(BoardRulesTest, AnOpenEndedMessageReturnsAfterAShortOne) {
  auto& line = *Find("Column/Feedback").GetComponentInChildren<TextFeedbackController>(true);
  const int id = line.ShowIndefinitely("select_a_tile");
  const Engine::Label& label = Find<Engine::Label>("Line/Label");
  // A copy, since the label's text changes with each message.
  const std::string lasting = label.Text();
  line.ShowForTime("word_blocked");
  EXPECT_NE(label.Text(), lasting);
  Pass(2.5);
  EXPECT_EQ(label.Text(), lasting);
  // The id returned for the open-ended message is what ends it; it would not go away by itself.
  line.Hide(id);
  Pass(0.4);
  EXPECT_EQ(line.Host().GetComponent<Engine::CanvasGroup>()->Alpha, 0);
}

}  // namespace
}  // namespace Zelkin
