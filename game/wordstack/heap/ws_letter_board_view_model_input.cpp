// How the heap follows the fingers.

#include "game/ui/feedback/audio_ids.h"
#include "game/wordstack/connecting/ws_selection_events.h"
#include "game/wordstack/heap/ws_letter_board_view_model.h"
#include "game/wordstack/heap/ws_letter_tile_view_model.h"
#include "game/wordstack/rules/word_stack_game_manager.h"

namespace Zelkin {

void WSLetterBoardViewModel::OnAwake() {
  _selection.OnSelectionChanged += Engine::Method<&WSLetterBoardViewModel::RaiseSelection>(this);
}

void WSLetterBoardViewModel::OnUpdate() {
  for (const TracingFinger& finger : _selection.Poll(RectTransform())) {
    // Held, not only pressed: a drag may begin beside the letters.
    WSLetterTileViewModel* tile = _selection.LetterUnder(finger);
    if (tile && GetWSLetterTileViewModelByPos(tile->Pos()) == tile) _selection.Begin(finger, *tile);
  }
  while (_state == PuzzleBoardState::SWAPPABLE) {
    const std::optional<TracingFinger> finger = _selection.Follow();
    if (!finger || !finger->IsLifted) return;
    OnFingerReleased();
  }
  _selection.Pause();  // a word may have made letters fall, or another finger's boost
}

void WSLetterBoardViewModel::OnFingerReleased() {
  const std::string word = _selection.CurrentWord();
  // The destruction of a level's word starts inside this call, while its tiles still look selected.
  const ConnectActionStatus status = _wordStackGameManager->ValidateWord(word, _selection.GetCurrentSelectedTilesPos());
  _selection.OnFingerReleased(status);
  AudioIds::GetAudioAndHapticFeedback(status);
  WSSelectionEvents::Get().OnUpdateSelectedLetters.Raise("", status, word);
}

void WSLetterBoardViewModel::RaiseSelection() const {
  WSSelectionEvents::Get().OnUpdateSelectedLetters.Raise(_selection.CurrentWord(), ConnectActionStatus::NOTHING, "");
}

}  // namespace Zelkin
