#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/layout/rect_transform.h"
#include "engine/ui/layout/ui_component.h"
#include "game/wordsearch/board/current_selecting_word_model.h"

namespace Engine {
class CanvasGroup;
class GridLayout;
}  // namespace Engine
namespace Zelkin {
class GUITutorialHandController;
}

namespace Zelkin::WordSearch {

class BaseGamePlayModel;
class ConnectLine;
class WordModel;

/// Shows the grid in its own rectangle, and turns drags into straight selections that the play model checks.
class BoardViewModel final : public Engine::UiComponent, public Engine::IResizeListener {
 public:
  static void Describe(Engine::TypeBuilder<BoardViewModel>& type);

  static constexpr int DEFAULT_BOARD_TILE_SIZE = 163;  // lines have their designed size on such tiles
  static constexpr float TILE_TRANSITION_DELAY = 0.05f, BOARD_SCREEN_PADDING = 50;

  /// A checked selection: its letters, what they turned out to be, and its tiles.
  Engine::Event<const std::string&, ConnectActionStatus, const TileViews&> OnFingerReleasedEvent;
  /// The selected letters, empty when the selection ends, and the index of their colour.
  Engine::Event<const std::string&, int> OnUpdateSelectedLetters;
  Engine::Event<> OnTransitionInComplete, OnTransitionOutComplete;

  /// Lays a level out and lets it enter, in place of the one in play. It can be played at once.
  void Init(std::shared_ptr<BaseGamePlayModel> gamePlayModel);
  /// Takes no more input.
  void OnGameEnd();
  Engine::Routine TransitionOut();

  /// Follows the fingers; once a frame.
  void DoUpdate();
  bool IsConnectingWord() const { return _currentSelectingWordModel.IsConnectingWord(); }
  const CurrentSelectingWordModel& Selection() const { return _currentSelectingWordModel; }

  /// Null outside the grid.
  BoardTileViewModel* GetBoardTileViewModelByPos(Engine::Vec2Int cell) const;
  TileViews GetBoardTileViewModelsByDisplayType(TileDisplayType type) const;
  /// A tile that belongs to no cell and is drawn over the whole game.
  BoardTileViewModel& NewFlyingTile() const;

  int GetTileWidth() const { return _tileWidth; }
  int GetFontSize() const { return _tileWidth * 7 / 10; }
  float GetTileScaleFactor() const { return static_cast<float>(_tileWidth) / DEFAULT_BOARD_TILE_SIZE; }
  float GetBoardMaxWidth() const;
  float GetBoardMaxHeight() const;

  /// A line under the first word that is left, and a hand that traces it. It replaces an earlier hint.
  void PlayWordHintForTutorial();
  void StopWordHintForTutorial();
  void PlayTutorialGameModeHiddenComplete();

  /// Traces the first word that is left as a player would, and returns it; null when all are found.
  const WordModel* CheatSolveOneWord();
  void CheatSolveAllWords();

  /// Scales the board that was laid out for another size of the window.
  void OnResized() override;

 protected:
  void OnAwake() override;
  void OnDisable() override { _currentSelectingWordModel.Cancel(); }

 private:
  int FittingTileWidth() const;
  void LayOutTiles();
  Engine::Routine TransitionIn();
  /// Starts a fade on every tile, spreading from the upper left corner. Returns how long to wait for it.
  float StartWave(void (BoardTileViewModel::*fade)(float)) const;
  void InitSolvedWordLines();
  void DrawSolvedLineForThisWord(const WordModel& word, int index);
  ConnectLine& NewLine(const ConnectLine& prefab) const;
  /// The first and the last tile.
  std::pair<BoardTileViewModel&, BoardTileViewModel&> EndsOf(const WordModel& word, Placement placement) const;

  void FollowFingers();
  void OnSelectionChanged();
  void OnFingerReleased();
  int FoundWordCount() const;

  Engine::Ref<BoardTileViewModel> _boardTilePrefab;
  Engine::Ref<ConnectLine> _connectLineSpritePrefab, _connectLineSpriteTutorialPrefab;
  Engine::Ref<GUITutorialHandController> _tutorialHandGo;
  Engine::Ref<Engine::CanvasGroup> _wrapperCanvasGroup;  // as large as the grid
  Engine::Ref<Engine::GridLayout> _grid;
  Engine::Ref<Engine::Transform> _lineLayer, _flightLayer;
  float BOARD_MAX_HEIGHT = 1400;
  float _backgroundInDuration = 0.2f;

  std::shared_ptr<BaseGamePlayModel> _gamePlayModel;
  TileViews _tiles;  // column by column; the next level reuses them
  int _tileWidth = 1;
  bool _takesInput = false;
  CurrentSelectingWordModel _currentSelectingWordModel{*this};
  Engine::Ref<ConnectLine> _connectingLineViewModel, _tutorialConnectLineSpriteViewModel;
  std::vector<Engine::Ref<ConnectLine>> _solvedConnectLineViewModels;
  int _restoredWordCount = 0;
  Engine::Ref<GUITutorialHandController> _tutorialHandController;
};

}  // namespace Zelkin::WordSearch
