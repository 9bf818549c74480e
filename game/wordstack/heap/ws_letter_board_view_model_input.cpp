// How the heap follows the finger.

#include "engine/input/input.h"
#include "game/board/input/my_standalone_input_module.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/wordstack/connecting/ws_selection_events.h"
#include "game/wordstack/heap/ws_letter_board_view_model.h"
#include "game/wordstack/heap/ws_letter_tile_view_model.h"
#include "game/wordstack/rules/word_stack_game_manager.h"

namespace Zelkin {

void WSLetterBoardViewModel::OnUpdate() {
  if (_state != PuzzleBoardState::SWAPPABLE) return CancelSelection();  // a second finger may have used a boost
  if (IsConnectingWord()) FollowPointer();
  // Held, not only pressed: a drag may begin beside the letters.
  const Engine::Input& input = Engine::Input::Get();
  if (!IsConnectingWord() && input.MouseHeld() && input.Touches().size() <= 1) StartAtTileUnderPointer();
}

void WSLetterBoardViewModel::FollowPointer() {
  const TracingPointer::Phase phase = _pointer.Poll();
  if (phase == TracingPointer::Phase::Lost) return CancelSelection();
  if (phase == TracingPointer::Phase::Paused) return;
  if (const auto position = TracingPointer::Position(RectTransform())) OnFingerDrag(*position);
  if (phase == TracingPointer::Phase::Lifted) OnFingerReleased();
}

void WSLetterBoardViewModel::StartAtTileUnderPointer() {
  const Engine::SceneObject* hit = MyStandaloneInputModule::GameObjectUnderPointer();
  auto* tile = hit ? hit->GetComponent<WSLetterTileViewModel>() : nullptr;
  if (!tile || GetWSLetterTileViewModelByPos(tile->Pos()) != tile) return;
  _pointer.Begin();
  _selection.StartConnectTile(*tile);
  RaiseSelection();
}

void WSLetterBoardViewModel::OnFingerDrag(Engine::Vec3 position) {
  const WSLetterTileViewModel* formerEnd = _selection.GetLastTile();
  _selection.DoUpdate(position.Flat());
  if (_selection.GetLastTile() != formerEnd) RaiseSelection();
}

void WSLetterBoardViewModel::OnFingerReleased() {
  const std::string word = _selection.CurrentWord();
  // The destruction of a level's word starts inside this call, while its tiles still look selected.
  const ConnectActionStatus status = _wordStackGameManager->ValidateWord(word, _selection.GetCurrentSelectedTilesPos());
  _selection.OnFingerReleased(status);
  AudioIds::GetAudioAndHapticFeedback(status);
  WSSelectionEvents::Get().OnUpdateSelectedLetters.Raise("", status, word);
}

void WSLetterBoardViewModel::CancelSelection() {
  if (!IsConnectingWord()) return;
  _selection.OnFingerReleased(ConnectActionStatus::NOTHING);
  RaiseSelection();
}

void WSLetterBoardViewModel::RaiseSelection() const {
  WSSelectionEvents::Get().OnUpdateSelectedLetters.Raise(_selection.CurrentWord(), ConnectActionStatus::NOTHING, "");
}

}  // namespace Zelkin
