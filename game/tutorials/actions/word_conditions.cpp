/*
 * Tutorial steps that wait for the player to enter a word. Two of them listen to word validation
 * from Start() to Reset(), and the trivia one also pauses the round's timer meanwhile. The third
 * collects the keys of the selected word and leads through them: PointAtKey() lifts one key, its
 * press moves the index on, and the cycle repeats until no key is left.
 */
#include "game/tutorials/actions/word_conditions.h"

#include "engine/ui/widgets/button.h"
#include "framework/core/services/services.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/util/log/log.h"
#include "game/board/controller/crossword_board_controller.h"
#include "game/board/crossword/crossword_word_controller.h"
#include "game/board/keyboard/key_button.h"
#include "game/board/keyboard/text_keyboard.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/model/validation/word_validation_manager.h"

namespace Zelkin {

namespace {

/// The keys for the selected word's letters that the board does not show yet.
std::vector<Engine::Ref<Engine::Button>> KeysOfSelectedWord() {
  const auto* scene = Veltrane::UIScreenManagerExtension::FindStacked<BoardSceneController>();
  // Each lookup gives null when the one before it did or when the type does not fit, so the one
  // check of keyboard covers them all.
  const auto* board = scene ? dynamic_cast<CrosswordBoardController*>(&scene->BaseBoardController()) : nullptr;
  const auto* keyboard = board ? dynamic_cast<Keyboard::TextKeyboard*>(&scene->LetterSelector()) : nullptr;
  if (!keyboard) return {};
  std::vector<Engine::Ref<Engine::Button>> keys;
  int cell = 0;
  for (const Keyboard::KeyButton* key : keyboard->GetButtonsForWord(board->SelectedWord())) {
    // The cell is counted for skipped keys too, so it stays the letter's place in the word. If a
    // three-letter word has its middle letter on the board, cells 0 and 2 yield keys.
    if (!scene->CrosswordWordController()->CheckTileIsActive(cell++).empty()) continue;
    keys.emplace_back(key->Host().GetComponent<Engine::Button>());
  }
  return keys;
}

}  // namespace

void UncrossedWordCompleteCondition::Start() {
  // Prevents a second subscription when the step is started again. The call is virtual, so the
  // trivia step also resumes a timer it still holds.
  Reset();
  _wordValidationManager = Veltrane::Services::Get().Resolve<WordValidationManager>();
  _wordValidationManager->OnWordValidated() += Engine::Method<&UncrossedWordCompleteCondition::OnWordValidated>(this);
}

void UncrossedWordCompleteCondition::Reset() {
  _completed = false;
  // The pointer is cleared as it is read, so a repeated Reset() does not unsubscribe twice.
  if (const auto manager = std::exchange(_wordValidationManager, nullptr)) {
    manager->OnWordValidated() -= Engine::Method<&UncrossedWordCompleteCondition::OnWordValidated>(this);
  }
}

void UncrossedWordCompleteCondition::OnWordValidated(WordValidationResult result, bool, const std::string&) {
  if (result == WordValidationResult::InBoard) OnWordFound();
}

void TriviaWordCompleteCondition::Start() {
  UncrossedWordCompleteCondition::Start();
  _boardSceneController = Veltrane::UIScreenManagerExtension::FindStacked<BoardSceneController>();
  // The scene is kept so that the same one gets its timer back. Without a board the step still
  // waits for a word.
  if (_boardSceneController) _boardSceneController->PauseTriviaTimer();
}

void TriviaWordCompleteCondition::Reset() {
  // Covers a step that is dropped before its word is found, which would otherwise leave the timer
  // paused.
  ResumeTimer();
  UncrossedWordCompleteCondition::Reset();
}

void TriviaWordCompleteCondition::OnWordFound() {
  ResumeTimer();
  Complete();
}

void TriviaWordCompleteCondition::ResumeTimer() {
  // Each pause is matched by one resume: after a found word the pointer is null, and the later
  // Reset() does nothing here.
  if (const auto scene = std::exchange(_boardSceneController, nullptr)) scene->ResumeTriviaTimer();
}

void PressWordInKeyboardCondition::Describe(Engine::TypeBuilder<PressWordInKeyboardCondition>& type) {
  type.Mark(Veltrane::TutorialActionAttribute{{"Press word in Keyboard Action", "Forces to type in a keyboard"}});
}

void PressWordInKeyboardCondition::StartOn(GUITutorialController&) {
  _letters = KeysOfSelectedWord();
  _indexCompletion = 0;
  if (_letters.empty()) LogE("Triggered tutorial can not find a keyboard with a word to type");
  // With no keys this completes the step at once, so the tutorial goes on after the error.
  PointAtKey();
}

void PressWordInKeyboardCondition::PointAtKey() {
  GUITutorialController* overlay = GUITutorialController::Instance();
  // With three keys the indices 0 to 2 each show one, and index 3 gives null and completes the
  // step. A key that is null ends it early in the same way.
  Engine::Button* key = _indexCompletion < _letters.size() ? _letters[_indexCompletion].Get() : nullptr;
  if (!overlay || !key) return Complete();

  GUITutorialArrow::Data arrow;
  arrow.FollowObject = true;
  arrow.Position.Y = key->RectTransform().Height() / 2;  // the letter stays readable
  overlay->SetButton(key, {.FullClick = true, .ObjectName = {}, .WorldPositionStays = true},
                     Engine::Method<&PressWordInKeyboardCondition::OnFinishPressButton>(this));
  overlay->SetArrow(&key->Host(), arrow, CompleteAction());
  overlay->SetHighlightObject({.ObjectName = "SelectWordContainer"});
  overlay->AddCanvasToArrow();
}

void PressWordInKeyboardCondition::OnFinishPressButton() {
  ++_indexCompletion;
  PointAtKey();
}

}  // namespace Zelkin
