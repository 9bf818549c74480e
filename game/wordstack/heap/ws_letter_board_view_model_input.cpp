// How the heap follows the finger.
#include <algorithm>

#include "engine/input/input.h"
#include "engine/ui/events/event_data.h"
#include "game/board/input/my_standalone_input_module.h"
#include "game/model/feedback/audio_ids.h"
#include "game/wordstack/connecting/ws_selection_events.h"
#include "game/wordstack/heap/ws_letter_board_view_model.h"
#include "game/wordstack/heap/ws_letter_tile_view_model.h"
#include "game/wordstack/rules/word_stack_game_manager.h"

namespace Zelkin {

void WSLetterBoardViewModel::OnUpdate() {
  const Engine::Input& input = Engine::Input::Get();
  if (_state != PuzzleBoardState::SWAPPABLE) return CancelSelection();  // a second finger may have used a boost
  if (input.Touches().size() > 1) {
    const auto finger = std::ranges::find(input.Touches(), _selectingPointer, &Engine::Touch::Finger);
    if (finger == input.Touches().end() || finger->Phase >= Engine::TouchPhase::Ended) CancelSelection();
    return;
  }

  if (input.MouseReleased() && IsConnectingWord()) return OnFingerReleased();
  if (input.MousePressed() || !input.MouseHeld()) CancelSelection();
  if (!input.MouseHeld()) return;
  if (IsConnectingWord()) return OnFingerDrag();
  StartAtTileUnderPointer();  // also for a drag that began beside the letters
}

void WSLetterBoardViewModel::StartAtTileUnderPointer() {
  const Engine::SceneObject* hit = MyStandaloneInputModule::GameObjectUnderPointer();
  auto* tile = hit ? hit->GetComponent<WSLetterTileViewModel>() : nullptr;
  if (!tile || GetWSLetterTileViewModelByPos(tile->Pos()) != tile) return;
  _selectingPointer = MyStandaloneInputModule::PrimaryPointerId();
  _selection.StartConnectTile(*tile);
  RaiseSelection();
}

void WSLetterBoardViewModel::OnFingerDrag() {
  const Engine::PointerData* pointer = MyStandaloneInputModule::GetLastFingerPointerEventData();
  if (!pointer || !pointer->Hit.Object) return;
  _selection.DoUpdate(pointer->Hit.WorldPosition.Flat());
  RaiseSelection();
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
