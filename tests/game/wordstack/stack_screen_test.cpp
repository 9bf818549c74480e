/*
 * Plays the word heap through its screen, with touches and with frames stepped by hand. A test
 * loads the game, may change the row of a level before that level is opened, swipes from cell to
 * cell, and lets AwaitHeap bring the tiles to rest. The rules hold the heap and the tiles show it,
 * so many checks compare the two; others look at the currency, the saved record, the sounds or the
 * logged problems. The second fixture runs its tests in both modes, with and without a crossword.
 */
#include <set>

#include "engine/draw/render/view.h"
#include "engine/draw/sprite.h"
#include "engine/math/random.h"
#include "engine/sound/sounds.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "framework/core/services/services.h"
#include "framework/tutorial/contracts.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/config/tile_config.h"
#include "game/model/modes/game_mode.h"
#include "game/model/player/game_model.h"
#include "game/model/player/player_level_models.h"
#include "game/model/wordstack/ws_level_model.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/tutorial/hand/gui_tutorial_hand_controller.h"
#include "game/ui/tutorial/hand/tutorial_highlight_tile.h"
#include "game/wordstack/connecting/ws_connecting_word_view_model.h"
#include "game/wordstack/crossed/crossword_board_view_model.h"
#include "game/wordstack/heap/ws_letter_tile_view_model.h"
#include "game/wordstack/rules/word_stack_game_manager.h"
#include "game/wordstack/screen/ws_game_view_model_base.h"
#include "game/wordstack/screen/ws_screen_controller_base.h"
#include "tests/support/game/stack_player_test.h"

namespace Zelkin {
namespace {

using Engine::Vec2Int;

class StackScreenTest : public Testing::StackPlayerTest {
 protected:
  /// Plays a heap of the test's own, on a level at which all boosts are unlocked.
  void OpenOwnHeap(std::vector<std::string> words, std::string_view heap) {
    Load();
    // The row is changed before the jump and PlayHeap, so that level 7 opens with these words.
    SetHeap(*Row(7), std::move(words), heap);
    Mode().CheatJumpLevel(7);
    PlayHeap();
  }
  static std::int64_t Gold() { return Model().Currency["gold"]; }
  static std::string Traced() { return StackScreen()->ViewModel().GetConnectWordTextUI()->Text(); }
  void Boost(const std::string& name) {
    Tap("Boosts/" + name + "/Button");
    AwaitHeap();
  }
  /// The tiles show the rules' heap, and stand on one grid.
  void ExpectHeapInOrder() {
    AwaitHeap();
    EXPECT_EQ(HeapText(), HeapText(Rules().LetterBoardManager().LetterList()));
    // The first tile sets the shift that the others must share to within 0.1. A heap that is moved
    // as a whole passes, a tile that lags behind does not.
    std::optional<Engine::Vec2> shift;
    for (const Vec2Int cell : Heap().Letters().Occupied()) {
      const Engine::Vec2 place = Heap().GetWSLetterTileViewModelByPos(cell)->Transform().LocalPosition().Flat();
      if (!shift) shift = place - Heap().GetTileLocalPosition(cell);
      EXPECT_LT(Distance(place - Heap().GetTileLocalPosition(cell), *shift), 0.1f) << HeapText();
    }
  }
};

TEST_F(StackScreenTest, ADragSelectsAStraightRunWhateverOtherFingersDo) {
  OpenOwnHeap({"CAT", "DOG", "FISH"}, ".OG. DCAT FISH");
  // The step holds the pitch of the tiles on both axes, so root + step * {1, 0} is the tile to the
  // right of the C.
  const Engine::Vec2 root = PlaceOf({1, 1}), step = PlaceOf({2, 2}) - root;
  Press(PlaceOf({0, 0}), 1);  // a thumb that rests
  Press(root);
  // The axis on which the finger went further decides, and the run stops at the heap's edge. {2,
  // 1.7} stays in the row and gives CAT, {1.7, 2} goes up, where there is only the O, and {-2, 0}
  // meets the D and then nothing. From CAT to CA the selection also shrinks.
  for (const auto& [towards, letters] :
       {std::pair<Engine::Vec2, const char*>{{2, 1.7f}, "CAT"}, {{1, 0}, "CA"}, {{1.7f, 2}, "CO"}, {{-2, 0}, "CD"}}) {
    Move(root + step * towards);
    EXPECT_EQ(Traced(), letters);
  }
  Move(root + step * Engine::Vec2{2, 0});
  Pass(0.3);
  KeepAtAllSizes("stacks_drag");
  // Another finger comes down while the word is held. The lift of the tracing finger has to end
  // the word, though the other two are still down.
  Press({1, 1}, 2);
  Release(PlaceOf({3, 1}));
  EXPECT_EQ(Rules().FoundWords(), std::vector<std::string>{"CAT"});
  EXPECT_EQ(Engine::Sounds::Get().TakePlayed().back(), AudioIds::kSfxPositive);
  EXPECT_EQ(Engine::Sounds::Get().TakeFelt().back(), Engine::Haptic::Success);
  Release({1, 1}, 2);
  Release(PlaceOf({0, 0}), 1);

  // With CAT gone, DOG is the upper row. From right to left it reads GOD, which is not taken for
  // DOG.
  Swipe({2, 1}, {0, 1});
  EXPECT_EQ(Rules().FoundWords().size(), 1u) << "a word is read from the touched tile on";
  // Starts 0.7 of a pitch to the left of the F's middle, outside the heap, and must still read the
  // word from the F.
  Drag(PlaceOf({0, 0}) - step * Engine::Vec2{0.7f, 0}, PlaceOf({3, 0}), 8);
  EXPECT_EQ(Rules().FoundWords().back(), "FISH");
  Pass(0.2);
  KeepAtAllSizes("stacks_flight");

  AwaitHeap();
  Pass(0.1);
  // There is no move between press and lift, so the place of the lift has to count as one.
  Press(PlaceOf({0, 0}));
  Release(PlaceOf({2, 0}));
  EXPECT_EQ(Rules().FoundWords().back(), "DOG") << "a quick finger makes its last move as it is lifted";
}

TEST_F(StackScreenTest, AWordWhoseEndFallsIsNotJudgedByWhatIsLeft) {
  OpenOwnHeap({"OX", "BE", "CAT"}, ".CAT BEOX");
  std::vector<std::string> judged;
  Heap().OnUpdateSelectedLetters += [&](const std::string&, ConnectActionStatus, const std::string& word) {
    // Calls with an empty word are passed over, which leaves the words that were judged.
    if (!word.empty()) judged.push_back(word);
  };
  // Both places are taken before the swipe, since the cell of the T is empty after the fall.
  const Engine::Vec2 from = PlaceOf({1, 1}), to = PlaceOf({3, 1});
  // O and X lie under A and T, so solving OX breaks up the row of CAT during the next drag.
  Swipe({2, 0}, {3, 0});
  Drag(from, to, 2);  // before "AT" falls
  AwaitHeap();
  Pass(0.1);
  EXPECT_EQ(judged, std::vector<std::string>{"OX"});
  // BE can go next. The C then drops beside A and T, and CAT can be read again.
  WinHeap();
}

TEST_F(StackScreenTest, AllTilesWearTheEquippedSkin) {
  const auto faces = [&] {
    std::set<std::shared_ptr<Engine::Picture>> pictures;
    for (const Engine::Image* image : Find("Heap/Grid").GetComponentsInChildren<Engine::Image>(true)) {
      if (image->Sprite) pictures.insert(image->Sprite->Picture);
    }
    return pictures;
  };
  OpenHeap(7);
  const auto classic = faces();
  const auto& skins = *Veltrane::Services::Get().Resolve<GameDataProxy>()->Config()->TileRewardCollectionConfigTabular;
  Model().EquipTile.TileId = skins.TileRewardCollectionConfigTabular.Configs()[1]->Id;
  // The skin is changed while a heap is open and looked for after a new start. No picture of the
  // old skin may be left among the tiles.
  StackScreen()->StartGame();
  PlayHeap();
  EXPECT_EQ(faces().size(), 3u);
  for (const auto& face : faces()) EXPECT_FALSE(classic.contains(face));
}

TEST_F(StackScreenTest, TheCheatSolvesWordAfterWord) {
  OpenHeap(7);
  auto& game = *StackScreen()->Host().GetComponentInChildren<WSGameViewModelBase>();
  // The count is taken once at the start, so each call has to solve exactly one word for the level
  // to end.
  for (auto left = Rules().GetRemainWords().size(); left > 0; --left) {
    game.CheatSolveOneWord();
    AwaitHeap();
  }
  Await("the next level", [] { return Mode().CurrentLevel() == 8; });
}

TEST_F(StackScreenTest, TheHeapStaysInOnePieceAndLeavesADeadEndForFree) {
  OpenOwnHeap({"HEN", "COW", "PIG", "DOG", "ELK"}, "GWKGN OOLIE DCEPH");
  // HEN, PIG and DOG are whole columns at the edges, and an empty first column does not close up.
  // The tiles left standing are therefore moved by the shift alone, which a fall cannot hide.
  for (const int column : {4, 3, 0}) {  // the shift becomes 1, and 0 again without any letter falling
    Swipe({column, 0}, {column, 2});
    ExpectHeapInOrder();
  }

  LeaveHeap();
  SetHeap(*Row(8), {"OX", "CAT", "DOG"}, "TCAO ODGX");
  Mode().CheatJumpLevel(8);
  PlayHeap();
  const std::int64_t gold = Gold();
  // Leaves TCA above ODG, where neither word can be read. The rules shuffle such a heap by
  // themselves, and the gold must not change.
  Swipe({3, 1}, {3, 0});
  ExpectHeapInOrder();
  EXPECT_EQ(Gold(), gold);
  Boost("Hint");
  EXPECT_NE(HeapText(), Engine::ToUpper(HeapText()));
  const std::int64_t shuffles = Model().Currency["shuffle"];
  // This tap is not waited for, so the second comes right behind it, and only one shuffle may be
  // paid.
  Tap("Boosts/Shuffle/Button");
  Boost("Shuffle");
  EXPECT_EQ(Model().Currency["shuffle"], shuffles - 1);  // for a double tap
  ExpectHeapInOrder();
  EXPECT_EQ(HeapText(), Engine::ToUpper(HeapText()));
  WinHeap();
}

TEST_F(StackScreenTest, AHeapShrinksToFitWordsThatAreLaidInRows) {
  OpenOwnHeap({"OX", "STRAWBERRY", "WATERMELON"}, "ST... RAWBE RRYWA TERME OXLON");
  const auto pitch = [&] { return PlaceOf({1, 0}).X - PlaceOf({0, 0}).X; };
  const float before = pitch();
  // Twenty letters are left for two words of ten, so the rows need ten columns where five stood,
  // and the pitch has to shrink.
  Swipe({0, 0}, {1, 0});
  ExpectHeapInOrder();
  EXPECT_LT(pitch(), before);
  // Half a pitch is half a tile, so the whole of the first tile must lie to the right of zero.
  EXPECT_GT(PlaceOf({0, 0}).X, pitch() / 2);
  EXPECT_EQ(TakeProblems().size(), 1u);  // the shuffle that failed
  WinHeap();
}

TEST_F(StackScreenTest, AHeapThatWasHiddenDuringAFallGoesOnFromItsRecord) {
  OpenHeap(7);
  SwipeAWord();
  // The rules have already closed the heap while the tiles are still on their way. After 15
  // frames, a quarter of a second, the screen is hidden in the middle of the fall.
  const std::string heap = HeapText(Rules().LetterBoardManager().LetterList());
  Frames(15);
  auto& screens = *Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
  Veltrane::UIScreen& screen = StackScreen()->UIScreen();
  screens.Hide(&screen, true, false);
  Settle();
  screens.Show(&screen);
  Settle();
  PlayHeap();
  EXPECT_EQ(HeapText(), heap);
  WinHeap();
}

TEST_F(StackScreenTest, ALevelThatIsStartedAnewIsThereOnce) {
  OpenHeap(7);
  // Without a record, StartGame begins the level from its start. The second start comes one second
  // after the first, whose tiles must not remain.
  StackPlayer().OldStackLevelProgress.reset();
  StackScreen()->StartGame();
  Pass(1);  // the title flies in
  StackPlayer().OldStackLevelProgress.reset();
  StackScreen()->StartGame();
  AwaitHeap();
  const auto countTiles = [] {
    return std::ssize(StackScreen()->Host().GetComponentsInChildren<WSLetterTileViewModel>());
  };
  EXPECT_EQ(countTiles(), Heap().GetLetterCount());
  const std::int64_t time = StackScreen()->ViewModel().Save()->TimePlayed;
  // Five seconds must add exactly five. A clock left running from an earlier start would add more.
  Pass(5);
  EXPECT_EQ(StackScreen()->ViewModel().Save()->TimePlayed, time + 5);
  // Init on a view that is already filled has to replace the tiles and not add to them.
  Heap().Init(Rules(), {});
  AwaitHeap();
  EXPECT_EQ(countTiles(), Heap().GetLetterCount());
}

TEST_F(StackScreenTest, ATutorialHasOneHandWhoseLiftEndsWithIt) {
  OpenOwnHeap({"CAT", "DOG"}, "DOG CAT");
  const auto count = [&]<class T>() { return StackScreen()->Host().GetComponentsInChildren<T>().size(); };
  // Started twice, the tutorial must still show a single hand.
  for (int step = 0; step < 2; ++step) StackScreen()->OnStackGameplayTutorialStarted();
  Pass(0.6);
  KeepPicture("stacks_hand");
  EXPECT_EQ(count.operator()<GUITutorialHandController>(), 1u);
  EXPECT_EQ(count.operator()<TutorialHighlightTile>(), 4u);  // the hand has one too
  // Solves DOG in the upper row. Two frames later, without waiting for the heap to rest, no tile
  // may be lifted any more.
  Swipe({0, 1}, {2, 1});
  Frames(2);
  EXPECT_EQ(count.operator()<TutorialHighlightTile>(), 0u);
}

TEST_F(StackScreenTest, WhoHasFoundTwoWordsNeedsNoSecondLesson) {
  OpenOwnHeap({"CAT", "DOG"}, "DOG CAT");
  StackScreen()->OnStackGameplayTutorialStarted();
  // Both words are found, so the lesson on the second word must count as done.
  WinHeap();
  const auto* tutorials = Veltrane::Services::Get().Resolve<Veltrane::ITutorialManager>();
  EXPECT_TRUE(tutorials->HasCompletedTutorial("TutorialStackSecondWordGameplay"));
}

TEST_F(StackScreenTest, ARowThatFitsNoBoardLeadsHome) {
  Load();
  // An empty word and one of sixteen letters, neither of which can be laid.
  Row(1)->WordList = {"", "MISUNDERSTANDING"};
  Mode().Parse({});
  Settle();
  Tap("home/Column/Play");
  Await("the popup", [&] { return Stack().find("coming_soon") != std::string::npos; });
  Settle();
  Type("<Escape>");
  Settle();
  EXPECT_EQ(Stack(), "theme_background top_bar home");
  EXPECT_EQ(TakeProblems().size(), 2u);
}

TEST_F(StackScreenTest, TheHeapPlaysWithoutABrokenCrossword) {
  Options.Mode = "STACKS_CROSSED";
  Load();
  // The JSON breaks off after its opening brackets. The cast is to a reference, so a level of the
  // other kind would throw here and not go unnoticed.
  dynamic_cast<WSCrossedLevelModel&>(*Row(7)).CrossedLayout = R"({"board": [[)";
  Mode().CheatJumpLevel(7);
  PlayHeap();
  WinHeap();
  EXPECT_EQ(TakeProblems().size(), 1u);
}

class StackModeTest : public StackScreenTest, public testing::WithParamInterface<const char*> {
 protected:
  StackModeTest() { Options.Mode = GetParam(); }
  bool IsCrossed() const { return Options.Mode == "STACKS_CROSSED"; }
  static std::int64_t Earned() {
    std::int64_t gold = 0;
    // Stops before the current level: at level 7 it adds up the rewards of levels 1 to 6.
    for (int level = 1; level < Mode().CurrentLevel(); ++level) gold += Row(level)->Rewards->Currency["gold"];
    return gold;
  }
};

TEST_P(StackModeTest, ADragFromAnywhereOnTheFirstLetterToAnywhereOnTheLastSelectsTheWord) {
  constexpr int kDrags = 60;
  OpenHeap(9);
  // A generator of its own with a fixed seed: the drags repeat from run to run and take no numbers
  // from the game's.
  Engine::Random random(1);
  const WSSearchWordInfoModel word = Rules().LetterBoardManager().CheatSolveOneWord().value();
  for (const auto& [width, height] : {std::pair{270, 480}, {480, 270}}) {
    Engine::View::Get().Resize(width, height);
    Frames(3);
    const float tile = Distance(PlaceOf(word.Positions[0]), PlaceOf(word.Positions[1]));
    // Up to 0.49 of a tile from the middle is still on the tile. For a word of three letters the
    // two offsets can cut the way from 2 tiles to 1.02 and push it 0.98 sideways, so the direction
    // stays clear, while the distance alone would point to the wrong last letter.
    const auto somewhereOn = [&](Vec2Int cell) {
      return PlaceOf(cell) + Engine::Vec2{random.Range(-0.49f, 0.49f), random.Range(-0.49f, 0.49f)} * tile;
    };
    for (int drag = 0; drag < kDrags; ++drag) {
      Press(somewhereOn(word.Positions.front()));
      Move(somewhereOn(word.Positions.back()));
      EXPECT_EQ(Traced(), word.Word) << width;
      // Lifted on the first letter, the drag leaves no word selected, so the heap stays whole for
      // the next one.
      Release(PlaceOf(word.Positions.front()));
    }
  }
}

TEST_P(StackModeTest, ALevelGoesOnAfterARestartAndPaysOnceAfterAKill) {
  OpenHeap(10);
  // With no hints or bolts in stock the boosts below are paid in gold, which is why it must be
  // less afterwards.
  for (const char* stock : {"hint", "bolt"}) Model().Currency.Set(stock, 0);
  const std::int64_t start = Gold();
  const std::string wordsAtStart = TextOf("Column/Words");
  if (!IsCrossed()) {
    EXPECT_EQ(wordsAtStart, StackScreen()->ViewModel().GetGameTitle());
  }
  SwipeAWord();
  AwaitHeap();
  Boost("Hint");
  EXPECT_EQ(Find("Boosts/Bolt").IsActive(), !IsCrossed());
  if (!IsCrossed()) Boost("Bolt");
  Pass(1.2);
  KeepAtAllSizes(Options.Mode + "_half");
  const std::string heap = HeapText(), words = TextOf("Column/Words");
  EXPECT_NE(words, wordsAtStart);
  const std::int64_t gold = Gold();
  EXPECT_LT(gold, start);
  LeaveHeap();
  EXPECT_EQ(Stack(), "theme_background top_bar home");

  OpenHeap();
  // Hinted letters are small in this text, so the comparison covers the hint too.
  EXPECT_EQ(HeapText(), heap);
  EXPECT_EQ(TextOf("Column/Words"), words);
  while (!Rules().GetRemainWords().empty()) SwipeAWord();
  // Ten frames after the last word the game is killed. The record must hold all the words while
  // the level is not yet closed.
  Frames(10);
  KillAndLoad();
  EXPECT_EQ(StackPlayer().OldStackLevelProgress.value().SolvedWords.size(), Row(10)->WordList.size());
  // Going on from the finished record closes the level and pays. The second kill shows that this
  // was saved, and the sum of gold that it was paid once.
  PlayHeap();
  KillAndLoad();
  EXPECT_EQ(Mode().CurrentLevel(), 11);
  EXPECT_EQ(Gold(), gold + Row(10)->Rewards->Currency["gold"]);
}

TEST_P(StackModeTest, TheTimePlayedEndsWithTheLastWord) {
  OpenHeap(7);
  const auto timePlayed = [] { return StackScreen()->ViewModel().Save()->TimePlayed; };
  while (!Rules().GetRemainWords().empty()) SwipeAWord();
  // Taken right after the last word, so what follows until the next level must not count as play.
  const std::int64_t time = timePlayed();
  Await("the next level", [] { return Mode().CurrentLevel() == 8; });
  EXPECT_EQ(timePlayed(), time);
}

TEST_P(StackModeTest, DISABLED_SixLevelsByTouch) {
  Load();
  const std::int64_t gold = Gold();
  SetHeap(*Row(4), {"CART", "DOG", "HEN"}, "HEN. DOG. CART");
  for (int level = 1; level <= 6; ++level) {
    PlayHeap();
    if (level == 1) KeepAtAllSizes(Options.Mode + "_smallest");
    if (level == 4) {
      // Reads CAR, the start of CART in the bottom row, which counts as a bonus word.
      Swipe({0, 0}, {2, 0});
      EXPECT_EQ(StackPlayer().OldStackLevelProgress.value().BonusWords, std::vector<std::string>{"CAR"});
      Pass(0.8);
      KeepAtAllSizes(Options.Mode + "_bonus");
      Boost("Shuffle");
    }
    SwipeAWord();
    SwipeAWord();
    Pass(1.1);
    // Two words one after the other make a combo of 2, which still stands after 1.1 seconds. With
    // a crossword it is 0.
    EXPECT_EQ(StackScreen()->ViewModel().Save()->Combo, IsCrossed() ? 0 : 2);
    if (level == 6) KeepAtAllSizes(Options.Mode + "_combo");
    ExpectHeapInOrder();
    WinHeap();
  }
  EXPECT_EQ(Gold(), gold + Earned());

  Mode().CheatJumpLevel(Mode().MaxLevel() - 1);
  Await("the next level", [&] {
    // The comma runs the taps at each poll and drops their result. The wait ends when the new
    // level has its record.
    return TapAny({"Play", "Claim", "Ok"}), StackPlayer().OldStackLevelProgress.has_value();
  });
  KeepAtAllSizes(Options.Mode + "_title");
  PlayHeap();
  KeepAtAllSizes(Options.Mode + "_tallest");
  SwipeAWord();
  Pass(0.35);
  KeepAtAllSizes(Options.Mode + "_fall");
}

INSTANTIATE_TEST_SUITE_P(Modes, StackModeTest, testing::Values("STACKS", "STACKS_CROSSED"));

}  // namespace
}  // namespace Zelkin
