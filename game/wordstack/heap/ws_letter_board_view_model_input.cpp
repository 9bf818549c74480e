// How the heap follows the fingers.

#include <cmath>

#include "game/ui/feedback/audio_ids.h"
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
    if (WSLetterTileViewModel* hit = _selection.LetterUnder(finger)) {
      WSLetterTileViewModel* standing = StandingLetterAt(finger.Position);
      _selection.Begin(finger, standing ? *standing : *hit);
    }
  }
  while (_state == PuzzleBoardState::SWAPPABLE) {
    const std::optional<TracingFinger> finger = _selection.Follow();
    if (!finger || !finger->IsLifted) return;
    OnFingerReleased();
  }
  _selection.Pause();  // a word may have made letters fall, or another finger's boost
}

WSLetterTileViewModel* WSLetterBoardViewModel::StandingLetterAt(Engine::Vec2 position) const {
  const Engine::Vec2 place = _boardGrid->ToLocal({position.X, position.Y, _boardGrid->Position().Z}).Flat();
  for (const Engine::Vec2Int cell : _tiles.Occupied()) {
    const Engine::Vec2 off = place - _tiles[cell]->Transform().LocalPosition().Flat();
    const bool isHit = std::abs(off.X) <= TILE_WIDTH / 2 && std::abs(off.Y) <= TILE_HEIGHT / 2;
    if (isHit && !_tiles[cell]->IsMoving()) return _tiles[cell].Get();
  }
  return nullptr;
}

void WSLetterBoardViewModel::OnFingerReleased() {
  const std::string word = _selection.CurrentWord();
  // The destruction of a level's word starts inside this call, while its tiles still look selected.
  const ConnectActionStatus status = _wordStackGameManager->ValidateWord(word, _selection.GetCurrentSelectedTilesPos());
  _selection.OnFingerReleased(status);
  AudioIds::GetAudioAndHapticFeedback(status);
  OnUpdateSelectedLetters.Raise("", status, word);
}

void WSLetterBoardViewModel::RaiseSelection() const {
  OnUpdateSelectedLetters.Raise(_selection.CurrentWord(), ConnectActionStatus::NOTHING, "");
}

}  // namespace Zelkin
