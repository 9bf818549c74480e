/*
 * Turns fingers into selections and has finished ones checked by the play model. DoUpdate begins a
 * selection on a pressed letter, then FollowFingers moves the line and, once the finger lifts,
 * hands over the word. Changes of the selection come back through an event, which makes, restarts
 * or destroys the line. The cheats take the same path with a finger that is already lifted.
 */
#include "game/wordsearch/board/board_view_model.h"
#include "game/wordsearch/board/connect_line.h"
#include "game/wordsearch/rules/base_game_play_model.h"

namespace Zelkin::WordSearch {

void BoardViewModel::OnAwake() {
  _currentSelectingWordModel.OnSelectionChanged += Engine::Method<&BoardViewModel::OnSelectionChanged>(this);
}

void BoardViewModel::DoUpdate() {
  for (const TracingFinger& finger : _currentSelectingWordModel.Poll(RectTransform())) {
    BoardTileViewModel* tile = finger.IsPressed ? _currentSelectingWordModel.LetterUnder(finger) : nullptr;
    if (tile) _currentSelectingWordModel.Begin(finger, *tile);
  }
  FollowFingers();
}

void BoardViewModel::FollowFingers() {
  const CurrentSelectingWordModel& selection = _currentSelectingWordModel;
  // Tested again after a release, so a handler that turns input off also ends the loop.
  while (_takesInput) {
    const std::optional<TracingFinger> finger = _currentSelectingWordModel.Follow();
    if (!finger) return;
    // The last tile on the ray from the root towards the finger limits how far the line may reach.
    const BoardTileViewModel& edge = *selection.Ray(*selection.RootTile(), finger->Position).back();
    _connectingLineViewModel->DoUpdate(finger->Position, *selection.GetLastTile(), edge);
    if (!finger->IsLifted) return;
    OnFingerReleased();
  }
}

void BoardViewModel::OnSelectionChanged() {
  BoardTileViewModel* root = _currentSelectingWordModel.RootTile();
  if (!root) {
    if (const auto line = std::exchange(_connectingLineViewModel, nullptr)) line->DestroyMe();
    return OnUpdateSelectedLetters.Raise("", 0);
  }
  if (!_connectingLineViewModel) _connectingLineViewModel = &NewLine(*_connectLineSpritePrefab);
  _connectingLineViewModel->Init(*root, FoundWordCount());
  OnUpdateSelectedLetters.Raise(_currentSelectingWordModel.CurrentWord(), FoundWordCount());
}

void BoardViewModel::OnFingerReleased() {
  CurrentSelectingWordModel& selection = _currentSelectingWordModel;
  // Letters, tiles and placement are read before the selection is told of the release below.
  const TileViews tiles = selection.Tiles();
  const std::string word = selection.CurrentWordRevealHiddenChar();
  const ConnectActionStatus status = _gamePlayModel->CheckThisWord(word, selection.Placement());

  // The member is emptied first, so a selection change without a root cannot destroy a found line.
  const Engine::Ref<ConnectLine> line = std::exchange(_connectingLineViewModel, nullptr);
  if (line->OnFingerReleased(status, *selection.GetLastTile())) _solvedConnectLineViewModels.push_back(line);
  selection.OnFingerReleased(status);
  OnFingerReleasedEvent.Raise(word, status, tiles);
  OnUpdateSelectedLetters.Raise("", 0);
  _gamePlayModel->CheckLevelStatus();
}

const WordModel* BoardViewModel::CheatSolveOneWord() {
  const WordModel* word = _takesInput ? _gamePlayModel->GetRandomUnsolvedWord() : nullptr;
  if (!word) return nullptr;
  const auto [first, last] = EndsOf(*word, word->Position());
  _currentSelectingWordModel.Cancel();
  _currentSelectingWordModel.Begin({.Position = last.Transform().Position().Flat(), .IsLifted = true}, first);
  FollowFingers();
  return word;
}

void BoardViewModel::CheatSolveAllWords() {
  // The count is taken once, so the loop ends even if a trace finds nothing.
  for (int left = _takesInput ? _gamePlayModel->GetUnsolvedWordCount() : 0; left > 0; --left) CheatSolveOneWord();
}

}  // namespace Zelkin::WordSearch
