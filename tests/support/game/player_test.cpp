/*
 * Plays the board modes by touch, from opening a level to winning it and moving on. Each action
 * waits through Await for the state it needs and throws with the open screens when that does not
 * come. Board and its helpers look up the board scene on the screen stack each time, so no pointer
 * is kept from one level to the next. SolveWord joins the steps: it waits for input, selects the
 * word, spells it and waits until it counts.
 */
#include "tests/support/game/player_test.h"

#include "engine/scene/scene.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/widgets/button.h"
#include "framework/core/services/services.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/board/controller/crossword_board_controller.h"
#include "game/board/crossword/crossword_word_controller.h"
#include "game/board/keyboard/key_button.h"
#include "game/board/keyboard/text_keyboard.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/board/wheel/letter_selector.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/levels/level_model_collection.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/modes/board_modes.h"
#include "game/ui/tutorial/overlay/gui_tutorial_controller.h"

namespace Testing {

using namespace Zelkin;
using Veltrane::Services;
using Veltrane::UIScreenManagerHandler;

namespace {

// Looks through the stacked screens and not just the front one, so a board under a popup is still
// found.
BoardSceneController* BoardScene() {
  return Veltrane::UIScreenManagerExtension::GetStackedComponent<BoardSceneController>(
      UIScreenManagerHandler::TryResolveUIScreenManager());
}

}  // namespace

void PlayerTest::Await(const std::string& what, const std::function<bool()>& condition, double limit) {
  if (!PassUntil(condition, limit)) throw std::runtime_error("Waited in vain for " + what + "; screens: " + Stack());
}

// Model and mode are dereferenced without a test, so the game must have been started and loaded.
IGameMode& PlayerTest::Mode() {
  return *Services::Get().Resolve<GameModeManager>()->GameMode();
}

GameModel& PlayerTest::Model() {
  return *Services::Get().Resolve<GameDataProxy>()->Model();
}

void PlayerTest::LoadLevel(int level) {
  Load();
  // Level 0 leaves the player at the level that was loaded.
  if (level == 0) return;
  // MaxLevel is one past the last level: with 41, level 40 can be played and 41 is refused.
  if (level >= Mode().MaxLevel()) {
    throw std::runtime_error(Engine::Format("{0} has only {1} levels in content/levels/, and this test plays level {2}",
                                            Options.Mode, Mode().MaxLevel() - 1, level));
  }
  Mode().CheatJumpLevel(level);
}

void PlayerTest::OpenLevel(int level) {
  LoadLevel(level);
  Play();
}

void PlayerTest::OpenLevelOfManyWords() {
  Load();
  // The cast to a reference throws in a mode that is not a BoardMode.
  const LevelModelCollection& levels = *dynamic_cast<BoardMode&>(Mode()).Levels();
  int richest = 1;
  std::size_t most = 0;
  for (int id = 1; id < Mode().MaxLevel(); ++id) {
    const auto& words = levels.GetLevel(id, 0)->Words;
    const bool hasShortWord = std::ranges::any_of(words, [](const auto& word) { return word.first.size() < 3; });
    // Levels with a word under three letters are left out. Of equals the earliest stays: word
    // counts of 7, 9 and 9 choose the second level. If none qualifies, level 1 is played.
    if (hasShortWord || words.size() <= most) continue;
    richest = id;
    most = words.size();
  }
  Mode().CheatJumpLevel(richest);
  Play();
}

void PlayerTest::Play() {
  Settle();
  // TapAny is the condition and the action in one: it is tried each frame until it has tapped
  // once.
  Await("the play button", [&] { return TapAny({"Play"}); });
  Await("the board", [] { return HasBoard() && Board().IsPlaying(); });
  AwaitBoard();
}

bool PlayerTest::HasBoard() {
  return BoardScene() != nullptr;
}

BaseBoardController& PlayerTest::Board() {
  if (!HasBoard()) throw std::runtime_error("There is no board; screens: " + Stack());
  return BoardScene()->BaseBoardController();
}

void PlayerTest::AwaitBoard() {
  // A board that is no longer playing ends the wait too, as it may never take input again.
  Await("the board to take input", [] { return !Board().IsPlaying() || Board().TakesInput(); });
}

std::vector<Engine::Vec2> PlayerTest::PlacesOf(const std::string& word) {
  std::vector<Engine::Vec2> places;
  // Needs a letter wheel: on a keyboard the cast throws, which is why Spell tests for a keyboard
  // first.
  for (const LetterBox* box : dynamic_cast<LetterSelector&>(BoardScene()->LetterSelector()).BoxesFor(word)) {
    places.push_back(Middle(box->Host()));
  }
  // Fewer boxes than letters means that the wheel lacks some. The size counts bytes, so words are
  // expected in plain ASCII letters.
  if (places.size() != word.size()) throw std::invalid_argument("The wheel cannot spell " + word);
  return places;
}

// Leaves the finger down on the last letter and returns its place, so that the caller decides when
// to release. The word must not be empty.
Engine::Vec2 PlayerTest::Trace(const std::string& word, int finger) {
  const std::vector<Engine::Vec2> places = PlacesOf(word);  // first: a new question replaces the letters
  Press(places[0], finger);
  for (std::size_t letter = 1; letter < places.size(); ++letter) Move(places[letter], finger);
  return places.back();
}

void PlayerTest::Spell(const std::string& word) {
  const auto* keyboard = dynamic_cast<Keyboard::TextKeyboard*>(&BoardScene()->LetterSelector());
  if (!keyboard) return Release(Trace(word));
  for (const Keyboard::KeyButton* key : keyboard->GetButtonsForWord(word)) {
    // Asked again before each key, since the word can be complete before its last one; the keys
    // left over are not tapped.
    if (!Board().IsWordAlreadyFound(word)) Tap(Middle(key->Host()));
  }
}

// Tries pairs of different letters until one is not a word of the level: for C, A, T first "CA",
// then "CT", then "AC". If all pairs are words, nothing is spelled.
void PlayerTest::SpellWrongWord() {
  const std::string letters = Engine::ToUtf8(Board().LevelModel->Letters);
  for (const char first : letters) {
    for (const char second : letters) {
      const std::string word{first, second};
      if (first != second && !Board().LevelModel->Words.contains(word)) return Spell(word);
    }
  }
}

void PlayerTest::SelectWord(const std::string& word) {
  auto* crossword = dynamic_cast<CrosswordBoardController*>(&Board());
  if (!crossword) return;
  // A found word counts as done too, for there is nothing left to type into it.
  const auto isDone = [&] { return crossword->SelectedWord() == word || crossword->IsWordAlreadyFound(word); };
  for (const Tile* tile : crossword->GetWordTiles(crossword->LevelModel->Words.at(word))) {
    // A tile where two words cross may select the other one, so tapping goes on along the word
    // until the right one is selected. With a RowGrid no tile is tapped, and the clue panel's
    // button below does the work.
    if (!isDone() && !BoardScene()->CrosswordWordController()->RowGrid()) Tap(Middle(tile->Host()));
  }
  Await(
      "the selection of " + word,
      [&] {
        // Steps on by one clue per frame until the word comes up.
        if (!isDone()) Tap("Clue/Panel/Next");
        return isDone();
      },
      5);
}

void PlayerTest::SolveWord(const std::string& word) {
  AwaitBoard();
  SelectWord(word);
  // Asked again because the word can have been completed by then, for example by letters of
  // crossing words.
  if (!Board().IsWordAlreadyFound(word)) Spell(word);
  Await(
      word + " to count", [&] { return Board().IsWordAlreadyFound(word); }, 2);
}

// The remaining words are fetched anew for each round, since one solution can complete others.
void PlayerTest::WinLevel() {
  while (Board().RemainingWords() > 0) SolveWord(Board().GetRemainingWordsToFind()[0]->Word);
  Await("the win", [] { return Board().WinAnimationPlaying; });
}

bool PlayerTest::TapAny(std::initializer_list<const char*> names) {
  const Veltrane::IUIScreenManager& screens = *UIScreenManagerHandler::ResolveUIScreenManager();
  if (screens.UpdatingStack() || screens.AnyScreenTransitioning() || !screens.CurrentScreen()) return false;
  for (const Engine::Button* button : screens.CurrentScreen()->Host().GetComponentsInChildren<Engine::Button>()) {
    // The first match among the screen's buttons wins, whatever the order of the names. A button
    // below half its size is passed over.
    if (!std::ranges::count(names, button->Host().Name) || button->Transform().LocalScale().X < 0.5f) continue;
    Tap(Middle(button->Host()));
    return true;
  }
  return false;
}

std::optional<Engine::Vec2> PlayerTest::ArrowTarget() {
  const GUITutorialController* overlay = GUITutorialController::Instance();
  const Engine::Transform* arrow = overlay ? overlay->Transform().Find("Pointer") : nullptr;
  if (!arrow || !arrow->Host().IsActive()) return std::nullopt;
  // The target lies 70 units below the arrow in its parent's space: an arrow at (100, 300) points
  // at (100, 230), which is then taken to the world and on to the screen.
  const Engine::Vec3 target = arrow->Parent()->ToWorld(arrow->LocalPosition() - Engine::Vec3{0, 70, 0});
  return overlay->Host().GetComponentInParent<Engine::Canvas>()->View().ToScreen(target).Flat();
}

void PlayerTest::PlayOn() {
  Await(
      "the next level",
      [&] {
        // Tapped in each frame, because several screens can follow one another before the next
        // level or the home screen appears.
        TapAny({"Play", "Claim", "Ok", "Continue"});
        return !HasBoard() || Board().IsPlaying();
      },
      60);
  if (HasBoard()) AwaitBoard();
  Settle();
}

void PlayerTest::GoHome() {
  // The back key is refused while a screen is moving, so the screens must come to rest first.
  Settle();
  Type("<Escape>");
  Await("the home screen", [] { return !HasBoard(); });
  Settle();
}

// Rows are parted by spaces. A blank tile is a dot, a hidden letter an underscore, and a letter
// that is revealed but not found is in lower case: a found C, a revealed A and a hidden T read
// "Ca_".
std::string PlayerTest::BoardText() {
  std::string text;
  for (const auto& row : Board().TileBoard) {
    if (!text.empty()) text += ' ';
    for (const Engine::Ref<Tile>& tile : row) {
      text += tile->IsBlank()             ? "."
              : !tile->IsLetterRevealed() ? "_"
              : tile->IsFound()           ? tile->Letter()
                                          : Engine::ToLower(tile->Letter());
    }
  }
  return text;
}

}  // namespace Testing
