/*
 * Plays the word search through its screens as a player would, with fingers, mouse and keys, and
 * compares what is shown, heard, paid and stored. A test loads the game, may change a level's row
 * or the stored record, and then enters with PlaySearch or OpenSearch. Changes to a row have to
 * come before its board is made, and again after a Load. Search gives the rules behind the board,
 * Grid and Lines what is drawn of them, and Record the progress that a later visit resumes.
 */
#include <set>

#include "engine/draw/render/view.h"
#include "engine/files/resources.h"
#include "engine/input/input.h"
#include "engine/math/random.h"
#include "engine/sound/sounds.h"
#include "framework/core/services/services.h"
#include "framework/economy/models/reward.h"
#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "game/features/progress/player_model_providers.h"
#include "game/model/modes/game_mode.h"
#include "game/model/player/game_model.h"
#include "game/model/wordsearch/wsr_level_model.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/tutorial/hand/gui_tutorial_hand_controller.h"
#include "game/wordsearch/board/connect_line_view_model.h"
#include "game/wordsearch/rules/puzzle_generator_manager.h"
#include "tests/support/game/search_player_test.h"

namespace Zelkin::WordSearch {
namespace {

class SearchTest : public Testing::SearchPlayerTest {
 protected:
  // Refers to the stored progress itself, so a test can replace or damage it by assignment. It is
  // empty when no level is under way.
  static std::optional<WSRLevelProgressDataModel>& Record() {
    return Veltrane::Services::Get()
        .Resolve<PlayerWordSearchModelProvider>()
        ->WordSearchModel()
        ->OldSearchLevelProgress;
  }
  /// Gives a level eight words of the test's own, which are not in alphabetical order.
  static void SetWords(int level, int boardSize = 8) {
    // This is the row the game itself reads, not a copy, so the words count for boards generated
    // afterwards. A board already in play keeps its own.
    WSRLevelModel& row = *PuzzleGeneratorManager::GenerateLevelDataModel(level);
    row.WordList = {"hen", "ant", "bee", "cow", "dog", "elk", "fox", "gnu"};
    row.BoardWidth = row.BoardHeight = boardSize;
  }
  static std::vector<ConnectLine*> Lines() { return Grid().Host().GetComponentsInChildren<ConnectLine>(); }
  static std::string Bubble() { return SearchScreen()->GameViewModel()->GetConnectWordTextUI()->Text(); }

  /// Letters, words and bars as the player sees them.
  static std::string Sight() {
    std::string sight;
    const auto add = [&](const std::string& what, Engine::Color color) {
      // Rounded colours and places keep tiny float differences from failing a comparison of two
      // sights.
      sight += Engine::Format("{0} {1:0.00} {2:0.00} {3:0.00} {4:0.00}\n", what, color.R, color.G, color.B, color.A);
    };
    for (const char* part : {"Board", "Words"}) {
      const Engine::SceneObject& view = SearchScreen()->GameViewModel()->Transform().Find(part)->Host();
      for (const auto* label : view.GetComponentsInChildren<Engine::Label>()) add(label->Text(), label->Color);
    }
    for (const ConnectLine* line : Lines()) {
      // The middle of the bar's first child is taken, so a bar has to have one.
      const Engine::Vec2 middle = Middle(line->Transform().Child(0).Host());
      add(Engine::Format("{0:0.0},{1:0.0}", middle.X, middle.Y), line->LineColor());
    }
    return sight;
  }

  void AwaitTop(const std::string& screen) {
    Await(screen, [&] { return TryFind(screen) != nullptr; });
    Settle();
  }
  void TapOnTo(const std::string& screen) {
    Await(screen, [&] {
      // Looking for the screen before tapping keeps a button on that screen itself from being
      // pressed.
      if (TryFind(screen)) return true;
      TapAny({"Play", "Claim", "Ok"});
      return false;
    });
  }
  void ExpectHome() {
    AwaitTop("home");
    // The whole stack is compared, so a popup left open above home would fail too.
    EXPECT_EQ(Stack(), "theme_background top_bar home");
  }
};

TEST_F(SearchTest, FiveLevelsAreWonAndTheSixthWaitsAsItWasLeft) {
  OpenSearch();
  // Level 6 is changed before the first five are played, because winning the fifth leads straight
  // on to it.
  SetWords(6);
  for (int level = 1; level <= 5; ++level) {
    ASSERT_EQ(Mode().CurrentLevel(), level);
    const std::int64_t gold = Model().Currency["gold"];
    // Sounds heard so far are thrown away, so the count below covers this level alone.
    Engine::Sounds::Get().TakePlayed();
    EXPECT_EQ(TryFind("Boosts/Hint")->IsActive(), level >= 2);
    EXPECT_EQ(TryFind("Boosts/Bolt")->IsActive(), level >= 4);
    const WordModel& first = *Search()->GetRandomUnsolvedWord();
    // From the last letter, -1, to the first: the right tiles in the wrong order count as one
    // invalid try and leave no bar.
    Drag(PlaceOf(first, -1), PlaceOf(first, 0), 3);
    EXPECT_EQ(Search()->TotalInvalidCombinations(), 1) << "backwards";
    EXPECT_TRUE(Lines().empty());
    FindAllWords();
    // A finished level leaves no record, so the next visit starts a new board.
    EXPECT_FALSE(Record());
    Tap(PlaceOf({0, 0}));
    EXPECT_TRUE(Bubble().empty());
    PlaySearch();
    const auto landings = std::ranges::count(Engine::Sounds::Get().TakePlayed(), "sfx_daily_reward_collect");
    // The count is compared with a bool, so exactly one landing is expected where gold was gained
    // and none elsewhere.
    EXPECT_EQ(landings, Model().Currency["gold"] > gold) << "coins fly only where the level pays";
  }

  FindWord();
  FindWord();
  Tap("Boosts/Hint");
  Tap("Boosts/Bolt");
  // The first two words have been found, so the hint falls on the third, at index 2.
  EXPECT_TRUE(Record()->Words[2].hinted) << "stored as soon as it is paid";
  EXPECT_FALSE(Grid().GetBoardTileViewModelsByDisplayType(TileDisplayType::CLEARED).empty());
  // Fades and moving bars come to rest first, or the sight taken now could not match the one after
  // loading.
  Pass(1);
  const std::string left = Sight();
  Type("<Escape>");
  ExpectHome();
  Load();
  // Load reads the rows anew. Without the same words the stored record would not fit its level and
  // would be dropped.
  SetWords(6);
  PlaySearch();
  Pass(0.5);
  EXPECT_EQ(Sight(), left);
  EXPECT_EQ(Lines().size(), 2u);
}

TEST_F(SearchTest, ABoostIsNotPaidBeforeItCanBeSeen) {
  LoadLevel(5);
  // A single bolt makes a payment visible: the purse is empty as soon as one is taken.
  Model().Currency.Assign({{"bolt", 1}});
  Await("the first boost", [&] {
    TapAny({"Play"});
    // Stops at the first moment the boosts begin to show, so the tap below comes while they are
    // still fading in.
    return TryFind("Boosts/Hint") && Visibility(Find("Boosts/Hint")) > 0;
  });
  Tap("Boosts/Bolt");
  EXPECT_FALSE(Model().Currency.IsEmpty());
  Pass(0.5);
  Tap("Boosts/Bolt");
  EXPECT_TRUE(Model().Currency.IsEmpty());
}

TEST_F(SearchTest, TheLastLevelsRunInAllDirectionsAndTheirEndLeadsHome) {
  std::set<WordDirection> directions;
  Load();
  // The highest level that can be played is one below MaxLevel.
  const int last = Mode().MaxLevel() - 1;
  for (const bool byBackKey : {false, true}) {
    LoadLevel(last - 1);
    SetWords(last);
    PlaySearch();
    // Winning the level before by cheat lets the last one open the way a player reaches it.
    SearchScreen()->CheatWinLevel();
    PlaySearch();
    for (const auto& word : Search()->Board().Words) directions.insert(word->Position().Direction);
    FindAllWords();
    Type("<Escape>");  // refused while the board leaves
    AwaitTop("level_end");
    Pass(1);
    // The level end lists the words in the order of the row, which is not alphabetical.
    EXPECT_EQ(TextOf("level_end/Column/Card/Words"), "HEN ANT BEE COW DOG ELK FOX GNU");
    byBackKey ? Type("<Escape>") : TapOnTo("home");
    ExpectHome();
    EXPECT_TRUE(Mode().NoMoreLevels());
  }
  // Two boards of eight words are gathered in the set, and between them they must use all eight
  // directions.
  EXPECT_EQ(directions.size(), 8u);
}

TEST_F(SearchTest, ADragFromAnywhereOnTheFirstLetterToAnywhereOnTheLastSelectsTheWord) {
  constexpr int kDrags = 60;
  OpenSearch(20);
  Engine::Random random(1);
  const auto& words = Search()->Board().Words;
  for (const auto& [width, height] : {std::pair{270, 480}, {480, 270}}) {
    Engine::View::Get().Resize(width, height);
    // The layout needs some frames to follow the new size, and the places below are measured from
    // it.
    Frames(3);
    // The step to the diagonal neighbour holds the width and height of a tile, with their signs on
    // the screen.
    const Engine::Vec2 cell = PlaceOf({1, 1}) - PlaceOf({0, 0});
    const auto somewhereOn = [&](const WordModel& word, int letter) {
      // Half a tile is the border to the next one, so 0.49 reaches nearly to the edge but stays on
      // the letter.
      return PlaceOf(word, letter) + cell * Engine::Vec2{random.Range(-0.49f, 0.49f), random.Range(-0.49f, 0.49f)};
    };
    for (int drag = 0; drag < kDrags; ++drag) {
      const WordModel& word = *words[drag % words.size()];
      Press(somewhereOn(word, 0));
      Move(somewhereOn(word, -1));
      EXPECT_EQ(Bubble(), Engine::ToUpper(word.Word())) << width;
      // Going back to the first letter drops the selection, so the word stays unsolved and can be
      // dragged again.
      Release(PlaceOf(word, 0));
    }
  }
  EXPECT_TRUE(Search()->FoundWords().empty());
}

TEST_F(SearchTest, ALargeBoardFillsTheWidthOfATallPhone) {
  // The size is set before Load, so the first layout is already made for it.
  Options.Width = 270;
  Options.Height = 600;
  Load();
  SetWords(1, 10);
  PlaySearch();
  // Ten tiles of 104 span 1040 across.
  EXPECT_EQ(Grid().GetTileWidth(), 104);
  EXPECT_EQ(Grid().GetFontSize(), 72);
}

TEST_F(SearchTest, ADragSnapsAndShrinksWhateverOtherFingersDo) {
  Load();
  SetWords(1);
  PlaySearch();
  const auto letters = [](Placement line, int count) {
    std::u16string text;
    for (int step = 0; step < count; ++step) text += Search()->Board().At(line.Cell(step)).GetCharacter(true);
    return Engine::ToUpper(Engine::ToUtf8(text));
  };
  const Engine::Vec2 root = PlaceOf({1, 1}), cell = PlaceOf({2, 2}) - root;
  Press(root);
  // 2.2 across and 0.6 down is about 15 degrees, below the border of 22.5, so the line snaps to
  // the right. Two whole steps give three letters.
  Move(root + cell * Engine::Vec2{2.2f, 0.6f});
  EXPECT_EQ(Bubble(), letters({{1, 1}, WordDirection::RIGHT}, 3));
  // 1.4 tiles along the diagonal round to one step, so the selection shrinks to two letters.
  Move(root + cell * 1.4f);
  EXPECT_EQ(Bubble(), letters({{1, 1}, WordDirection::BOTTOM_RIGHT}, 2));
  // Nearly two steps up from row 1 would end in row -1, so the line stops at row 0 after one step.
  Move(root + cell * Engine::Vec2{0, -1.9f});
  EXPECT_EQ(Bubble(), letters({{1, 1}, WordDirection::TOP}, 2)) << "beyond the grid";

  // A finger lifted on the letter it started from selects nothing and leaves no bar.
  Release(root);
  EXPECT_EQ(Bubble(), "");
  EXPECT_TRUE(Lines().empty());

  // Finger 1 is down before the drag begins, and further below it comes down in the middle of one.
  // Neither may start, move or end the drag of the first finger.
  Press(PlaceOf({4, 4}), 1);
  FindWord();
  Release(PlaceOf({4, 4}), 1);
  const WordModel& word = *Search()->GetRandomUnsolvedWord();
  Press(PlaceOf(word, 0));
  Press(PlaceOf({4, 4}), 1);
  Release(PlaceOf(word, -1));
  EXPECT_TRUE(Search()->IsFoundThisWord(word.Word()));
  Release(PlaceOf({4, 4}), 1);
  EXPECT_EQ(Lines().size(), 2u);
}

TEST_F(SearchTest, AMouseTracesAWord) {
  OpenSearch();
  const WordModel& word = *Search()->GetRandomUnsolvedWord();
  Engine::Input& input = Engine::Input::Get();
  input.MouseMove(PlaceOf(word, 0));
  input.MouseDown(0);
  Frames(2);
  input.MouseMove(PlaceOf(word, -1));
  // No frame passes between the last move and the release, so the release has to use the newest
  // position.
  input.MouseUp(0);
  Frames(2);
  EXPECT_TRUE(Search()->IsFoundThisWord(word.Word()));
  EXPECT_EQ(Engine::Sounds::Get().TakePlayed().back(), AudioIds::kSfxPositive);
  EXPECT_EQ(Engine::Sounds::Get().TakeFelt().back(), Engine::Haptic::Success);
}

TEST_F(SearchTest, RecordsBringHiddenLettersWinsAndDamage) {
  Load();
  // The record is made from a board that was never shown, then changed and stored before the
  // screen opens.
  WSRLevelProgressDataModel record = PuzzleGeneratorManager::GenerateGamePlayBaseOnLevel(1)->Save();
  record.Words[0].wordType = static_cast<int>(WordType::HIDDEN_FIRST_LETTER);
  record.Words[1].wordType = static_cast<int>(WordType::BUTTERFLY);
  // Finds the tile of the word's first letter: the record lists tiles by column, at X * height +
  // Y.
  record.BoardTileData[record.Words[0].startPosX * record.BoardHeight + record.Words[0].startPosY].displayType = 2;
  Record() = record;
  PlaySearch();
  // The test relies on getting the word at index 0 here, whose first letter was changed above.
  const WordModel& first = *Search()->GetRandomUnsolvedWord();
  Press(PlaceOf(first, 0));
  Move(PlaceOf(first, -1));
  // The hidden letter shows as "?" in the bubble, while the rest of the word is read as usual.
  EXPECT_EQ(Bubble(), "?" + Engine::ToUpper(first.Word().substr(1)));
  KeepPicture("search_special_words");
  Release(PlaceOf(first, -1));
  EXPECT_TRUE(Grid().GetBoardTileViewModelsByDisplayType(TileDisplayType::HIDDEN).empty());

  // As an error in the frame of the last word leaves it
  BaseGamePlayModel& level = *Search();
  while (const WordModel* word = level.GetRandomUnsolvedWord()) level.CheckThisWord(word->Word(), word->Position());
  Type("<Escape>");
  OpenSearch();
  // A record in which no word is left is taken as a win on entering, so the player moves on
  // instead of being stuck on a solved board.
  EXPECT_EQ(Mode().CurrentLevel(), 2);

  // The record is spoiled in two ways: first a word starts at row 99, outside the board, then the
  // level has other words than the record.
  for (const bool isLevelReplaced : {false, true}) {
    Type("<Escape>");
    Settle();
    if (isLevelReplaced) {
      SetWords(2);
    } else {
      Record()->Words[0].startPosY = 99;
    }
    PlaySearch();
    EXPECT_EQ(TakeProblems().size(), 1u);
    // One problem is reported and a new board is made for the same level, so damage costs the
    // progress but not the level.
    EXPECT_FALSE(Search()->IsOldLevel());
    EXPECT_EQ(Mode().CurrentLevel(), 2);
  }
}

TEST_F(SearchTest, BadWordsAreDroppedAndARowWithoutAnyLeadsHome) {
  Load();
  PuzzleGeneratorManager::GenerateLevelDataModel(1)->WordList = {"cat", "", "cat"};
  PuzzleGeneratorManager::GenerateLevelDataModel(2)->WordList = {""};
  Mode().Parse({});
  // Parsing again checks the changed rows and reports each dropped word. The second "cat" is among
  // them.
  EXPECT_EQ(TakeProblems().size(), 3u);
  PlaySearch();
  // One word is left in the first row, so finding it wins the level. The second row has none left,
  // which leads to the notice.
  FindWord();
  TapOnTo("coming_soon");
  Settle();
  Tap("coming_soon/Panel/Ok");
  ExpectHome();
}

TEST_F(SearchTest, ARewardInAServersRowIsPaidWithItsLevel) {
  Load();
  PuzzleGeneratorManager::GenerateLevelDataModel(1)->Rewards =
      std::make_shared<Veltrane::CurrencySetReward>(Veltrane::CurrencySet{{"gold", 7}});
  const std::int64_t gold = Model().Currency["gold"];
  PlaySearch();
  FindAllWords();
  // Killing the game right after the last word shows that the level and its reward were stored by
  // then, and that loading does not pay a second time.
  KillAndLoad();
  EXPECT_EQ(Mode().CurrentLevel(), 2);
  EXPECT_EQ(Model().Currency["gold"], gold + 7);

  PlaySearch();
  FindWord();
  KillAndLoad();
  EXPECT_EQ(Record().value().FoundWords.size(), 1u);
}

TEST_F(SearchTest, TheTutorialShowsOneHintUntilAWordIsFound) {
  OpenSearch();
  const auto hands = [] { return Grid().Host().GetComponentsInChildren<GUITutorialHandController>().size(); };
  SearchScreen()->OnSearchGameplayTutorialStarted();
  // Started twice on purpose: the second call must not add another hand or bar.
  SearchScreen()->OnSearchGameplayTutorialStarted();
  Pass(0.5);
  KeepPicture("search_tutorial");
  // One hand and the one bar it traces.
  EXPECT_EQ(hands() + Lines().size(), 2u);
  FindWord();
  Pass(0.5);
  EXPECT_EQ(hands(), 0u);
  // The bar that remains belongs to the word just found.
  EXPECT_EQ(Lines().size(), 1u);
}

TEST_F(SearchTest, ALineRendererCanStandInForTheBar) {
  OpenSearch();
  const auto prefab = Engine::Resources::Get().Load<Engine::SceneObject>("search/line_renderer");
  ConnectLine& line = Instantiate(*prefab->GetComponent<ConnectLine>(), &Find("Wrapper/Lines").Transform());
  // A solved bar from 0,0 to 3,3. The number 8 must give the same colour as number 2, as checked
  // below.
  line.InitSolvedWord(*Grid().GetBoardTileViewModelByPos({0, 0}), *Grid().GetBoardTileViewModelByPos({3, 3}), 8);
  Frames();
  KeepPicture("search_line_renderer");
  EXPECT_EQ(line.LineColor(), ConnectLine::GetConnectingLineColor(2).WithAlpha(0.6f));
  // The line runs down to the right, which is a turn of -45 degrees, or 315.
  EXPECT_NEAR(line.Transform().LocalAngles().Z, 315, 0.01);
}

TEST_F(SearchTest, AJumpToAnotherLevelReplacesTheBoard) {
  OpenSearch();
  // The unusual size of 14 tells the new board from the one on the screen.
  SetWords(5, 14);
  Mode().CheatJumpLevel(5);
  SearchScreen()->StartGame();
  EXPECT_EQ(Search()->Board().Size.X, 14);
}

TEST_F(SearchTest, ASearchThatWasHiddenEntersAgainAsItWas) {
  OpenSearch();
  FindWord();
  const auto letters = [] {
    std::string text;
    // Filler letters are compared too, so a newly generated board would show even with the same
    // words.
    for (const auto& tile : Search()->Board().Tiles) text += Engine::ToUtf8(tile->GetCharacter(false));
    return text;
  };
  const std::string before = letters();
  auto& screens = *Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
  for (const double pause : {0.0, 0.5}) {  // shown again at once, and in the middle of its entrance
    Pass(pause);
    screens.Hide(&SearchScreen()->UIScreen(), true, false);
    screens.Show(&SearchScreen()->UIScreen(), true);
    Settle();
    // After being shown again, the screen waits to be started, which PlaySearch does below.
    EXPECT_FALSE(SearchScreen()->IsScreenReady);
  }
  PlaySearch();
  EXPECT_EQ(letters(), before);
  EXPECT_EQ(Search()->FoundWords().size(), 1u);
  EXPECT_EQ(Lines().size(), 1u);
  FindAllWords();
}

TEST_F(SearchTest, TheCheatSolvesWordAfterWord) {
  OpenSearch(7);
  // The comma solves one more word at each look and then asks whether level 7 has been left.
  Await("the win", [] { return SearchScreen()->CheatSolveOneWord(), Mode().CurrentLevel() == 8; });
}

// The prefix keeps GoogleTest from running this unless disabled tests are asked for.
TEST_F(SearchTest, DISABLED_Pictures) {
  for (const bool isLast : {false, true}) {
    Load();
    const int level = isLast ? Mode().MaxLevel() - 1 : 1;
    // The loop below stops when half the words are left, rounded up: 4 of 7, or 4 of 8.
    OpenSearch(level);
    while (Search()->GetUnsolvedWordCount() > (Search()->GetMaxWordCount() + 1) / 2) FindWord();
    if (level > 1) {
      Tap("Boosts/Hint");
      Tap("Boosts/Bolt");
    }
    Pass(1);
    KeepAtAllSizes(Engine::Format("search_{0}_half", level));
    for (const auto& [width, height] : {std::pair{1080, 1920}, {1080, 2400}, {1920, 1080}}) {
      Engine::View::Get().Resize(width, height);
      Frames(2);
      const WordModel& word = *Search()->GetRandomUnsolvedWord();
      Press(PlaceOf(word, 0));
      // Stopping at 0.8 of the way shows a selection still being dragged.
      Move(Lerp(PlaceOf(word, 0), PlaceOf(word, -1), 0.8f));
      KeepPicture(Engine::Format("search_{0}_drag_{1}x{2}", level, width, height));
      // Released on the first letter, so the word is not solved and the board stays the same for
      // the next size.
      Release(PlaceOf(word, 0));
    }
  }
}

}  // namespace
}  // namespace Zelkin::WordSearch
