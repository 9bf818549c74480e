#include "engine/input/input.h"
#include "game/board/input/my_standalone_input_module.h"
#include "game/wordsearch/board/board_view_model.h"
#include "game/wordsearch/lines/connect_line.h"
#include "game/wordsearch/rules/base_game_play_model.h"

namespace Zelkin::WordSearch {

void BoardViewModel::DoUpdate() {
  if (!_takesInput) return;
  if (IsConnectingWord()) FollowPointer();
  const Engine::Input& input = Engine::Input::Get();
  if (!input.MousePressed() || input.Touches().size() > 1) return;
  const Engine::SceneObject* pressed = MyStandaloneInputModule::GameObjectUnderPointer();
  if (auto* tile = pressed ? pressed->GetComponent<BoardTileViewModel>() : nullptr) OnFingerStart(*tile);
}

void BoardViewModel::FollowPointer() {
  const TracingPointer::Phase phase = _pointer.Poll();
  if (phase == TracingPointer::Phase::Lost) return CancelSelection();
  if (phase == TracingPointer::Phase::Paused) return;
  if (const auto position = TracingPointer::Position(RectTransform())) OnFingerDrag(*position);
  if (phase == TracingPointer::Phase::Lifted) OnFingerReleased();
}

void BoardViewModel::OnFingerStart(BoardTileViewModel& tile) {
  if (!_connectingLineViewModel) _connectingLineViewModel = &NewLine(*_connectLineSpritePrefab);
  _connectingLineViewModel->Init(tile, FoundWordCount());
  _pointer.Begin();
  _currentSelectingWordModel.StartConnectTile(tile);
  NotifySelectedLetters();
}

void BoardViewModel::OnFingerDrag(Engine::Vec3 position) {
  if (IsConnectingWord()) _connectingLineViewModel->DoUpdate(position);
}

BoardTileViewModel& BoardViewModel::OnConnectingTiles(WordDirection direction, Engine::Vec2 finger) {
  const BoardTileViewModel* formerEnd = _currentSelectingWordModel.GetLastTile();
  BoardTileViewModel& edge = _currentSelectingWordModel.OnConnectingTiles(direction, finger);
  if (_currentSelectingWordModel.GetLastTile() != formerEnd) NotifySelectedLetters();
  return edge;
}

void BoardViewModel::OnFingerReleased() {
  const Engine::Ref<ConnectLine> line = std::exchange(_connectingLineViewModel, nullptr);
  if (!line) return;
  CurrentSelectingWordModel& selection = _currentSelectingWordModel;
  const TileViews tiles = selection.Tiles();
  const std::string word = selection.CurrentWordRevealHiddenChar();
  const ConnectActionStatus status =
      _gamePlayModel->CheckThisWord(word, {selection.RootTile()->BoardTileModel().Position(), selection.Direction()});

  if (line->OnFingerReleased(status, selection)) _solvedConnectLineViewModels.push_back(line);
  selection.OnFingerReleased(status);
  OnUpdateSelectedLetters.Raise("", 0);
  OnFingerReleasedEvent.Raise(word, status, tiles);
  _gamePlayModel->CheckLevelStatus();
}

void BoardViewModel::CancelSelection() {
  const Engine::Ref<ConnectLine> line = std::exchange(_connectingLineViewModel, nullptr);
  if (!line) return;
  line->DestroyMe();
  _currentSelectingWordModel.OnFingerReleased(ConnectActionStatus::NOTHING);
  OnUpdateSelectedLetters.Raise("", 0);
}

void BoardViewModel::NotifySelectedLetters() const {
  OnUpdateSelectedLetters.Raise(_currentSelectingWordModel.CurrentWord(), FoundWordCount());
}

const WordModel* BoardViewModel::CheatSolveOneWord() {
  const WordModel* word = _takesInput ? _gamePlayModel->GetRandomUnsolvedWord() : nullptr;
  if (!word) return nullptr;
  const auto [first, last] = EndsOf(*word, word->Position());
  OnFingerStart(first);
  OnFingerDrag(last.Transform().Position());
  OnFingerReleased();
  return word;
}

void BoardViewModel::CheatSolveAllWords() {
  for (int left = _takesInput ? _gamePlayModel->GetUnsolvedWordCount() : 0; left > 0; --left) CheatSolveOneWord();
}

}  // namespace Zelkin::WordSearch
