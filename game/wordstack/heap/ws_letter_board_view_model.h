#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "engine/ui/layout/ui_component.h"
#include "game/wordstack/heap/ws_current_selecting_word_model.h"
#include "game/wordstack/rules/ws_letter_model.h"
#include "game/wordstack/rules/ws_puzzle_action_model.h"

namespace Engine {
class CanvasGroup;
class Image;
}  // namespace Engine

namespace Zelkin {

class TutorialHighlightTile;
class WordStackGameManager;

/// The heap on the screen (template "stacks/heap"): it turns drags into words for the rules, and plays the rules' actions
/// one after another. Words that are traced while one plays are judged after it. Its rectangle is the safe area; the heap
/// stands between the two paddings.
class WSLetterBoardViewModel final : public Engine::UiComponent, public Engine::IResizeListener {
 public:
  static void Describe(Engine::TypeBuilder<WSLetterBoardViewModel>& type);
  static constexpr float TILE_WIDTH = 100, TILE_HEIGHT = 100, GRID_WIDTH_PADDING = 100;

  enum class PuzzleBoardState {
    NONE = 0,
    SWAPPABLE = 1,  // idle
    DESTROY_GEMS = 2,
    GEM_DROP_DOWN = 3,
    WIN = 4,
    LOSE = 5,
    SHUFFLE = 6,
    HINT = 7
  };
  using Tiles = std::vector<Engine::Ref<WSLetterTileViewModel>>;

  /// What the game around the heap does; each may be null.
  struct Listeners {
    Engine::Action OnBoardTransitionInComplete;
    /// The tiles of a found word are about to go: the last chance to copy them.
    Engine::Callback<void(const std::vector<std::string>& words, const Tiles& tiles)> OnDestroyLetterStart;
    Engine::Callback<void(const WSBoltWords&)> OnBolt;
    Engine::Action OnLevelWin;
  };

  /// The selected letters during a drag. At the release: no letters, what the word turned out to be, and the word.
  Engine::Event<const std::string&, ConnectActionStatus, const std::string&> OnUpdateSelectedLetters;

  /// Builds the tiles of a level, in place of the last one's, and lets them come in.
  void Init(WordStackGameManager& rules, Listeners listeners);
  /// Queues the actions.
  void OnLetterBoardChange(WSPuzzleActions actions);
  void TransitionIn();
  void TransitionOut();
  void CleanUpBoard();
  void PlayAnimDropDownGemsOnStart();

  PuzzleBoardState State() const { return _state; }
  /// Nothing moves, and no traced word waits to be judged.
  bool IsAtRest() const { return _state == PuzzleBoardState::SWAPPABLE && !_selection.HasWords(); }
  /// The player has yet to see the letters in their new order.
  bool IsShuffling() const;
  bool IsConnectingWord() const { return _selection.IsConnectingWord(); }
  int GetLetterCount() const { return static_cast<int>(_tiles.Occupied().size()); }
  /// Null for an empty cell, and outside the heap.
  WSLetterTileViewModel* GetWSLetterTileViewModelByPos(Engine::Vec2Int cell) const;
  /// Empty cells are skipped.
  Tiles GetListLettersByPos(const std::vector<Engine::Vec2Int>& positions) const;
  Engine::Vec2 GetTileLocalPosition(Engine::Vec2Int cell) const;
  /// The letters as the tiles show them.
  WSLetterGrid Letters() const;
  void PrintBoard() const;

  /// Lifts the tiles of one word above the tutorial overlay, in place of those lifted before.
  void HighlightTutorialWord(const WSSearchWordInfoModel& word);
  void EndTutorialHighlight() { HighlightTutorialWord({}); }

  /// Ten points of an arc that bulges sideways by `height`, in the direction of travel.
  static std::vector<Engine::Vec3> CreatePath(Engine::Vec3 from, Engine::Vec3 to, float height);

  void OnResized() override { OnSafeAreaUpdate(); }
  /// Scales the heap to its room.
  void OnSafeAreaUpdate();

 private:
  void BuildTiles(const WSLetterGrid& letters);
  /// The columns by which the heap is drawn to the right, to stay in the middle as it shrinks.
  int ComputeShift() const;

  void OnAwake() override;
  void OnUpdate() override;
  /// Others may pass in front of it as they fall.
  WSLetterTileViewModel* StandingLetterAt(Engine::Vec2 position) const;
  void OnFingerReleased();
  void RaiseSelection() const;

  void ProcessPuzzleActions();
  Engine::Routine Play(WSPuzzleActionModel action);
  Engine::Routine DropDownGemsOnStart();
  Engine::Routine DestroyGems(WSPuzzleActionModel action);
  Engine::Routine DropGems(std::vector<WSMove> moves);
  Engine::Routine ShuffleGems(WSPuzzleActionModel action);
  /// Runs them side by side.
  Engine::Routine MoveTiles(std::vector<Engine::Routine> moves);

  Engine::Ref<Engine::RectTransform> _boardGrid;
  Engine::Ref<WSLetterTileViewModel> _letterTileTemplate;
  Engine::Ref<Engine::CanvasGroup> _canvasGroup;
  Engine::Ref<Engine::Image> _cacheImage;  // receives the skin's pictures
  float GRID_TOP_PADDING = 602, GRID_BOTTOM_PADDING = 350;
  float _maxScale = 2;  // keeps the tiles of a small heap from filling the screen

  Engine::Ref<WordStackGameManager> _wordStackGameManager;
  Listeners _listeners;
  WSGrid<Engine::Ref<WSLetterTileViewModel>> _tiles;
  Engine::Vec2Int _room;  // the cells that the scale leaves room for
  int _shift = 0;
  PuzzleBoardState _state = PuzzleBoardState::NONE;
  std::deque<WSPuzzleActionModel> _puzzleActionModels;
  WSCurrentSelectingWordModel _selection{*this};
  std::vector<Engine::Ref<TutorialHighlightTile>> _highlights;
};

}  // namespace Zelkin
