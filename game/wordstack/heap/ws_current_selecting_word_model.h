#pragma once

#include <string>
#include <vector>

#include "engine/math/vec2_int.h"
#include "engine/math/vector.h"

namespace Zelkin {

enum class ConnectActionStatus;
class WSLetterBoardViewModel;
class WSLetterTileViewModel;

/// Turns a drag into a selection: the straight run of touching tiles from the touched one towards the finger, up to the
/// one nearest to it. Positions are in the world.
class WSCurrentSelectingWordModel {
 public:
  enum class WordDirection { TOP = 0, RIGHT = 1, BOTTOM = 2, LEFT = 3 };

  explicit WSCurrentSelectingWordModel(const WSLetterBoardViewModel& board) : _letterBoardViewModel(board) {}

  bool IsConnectingWord() const { return !_currentSelectedTiles.empty(); }
  WordDirection Direction() const { return _direction; }
  /// Both null without a selection.
  WSLetterTileViewModel* RootTile() const;
  WSLetterTileViewModel* GetLastTile() const;
  /// Both in selection order.
  std::string CurrentWord() const;
  std::vector<Engine::Vec2Int> GetCurrentSelectedTilesPos() const;

  void StartConnectTile(WSLetterTileViewModel& startTile);
  void DoUpdate(Engine::Vec2 fingerPosition);
  void OnFingerReleased(ConnectActionStatus actionStatus);

  /// Degrees clockwise from straight up; each direction has the 90 around it.
  static WordDirection GetDirectionByAngle(float angle);
  /// Counter-clockwise, as transforms turn.
  static float GetRotationByDirection(WordDirection direction) { return -90 * static_cast<float>(direction); }
  static Engine::Vec2Int GetCharPasFactorBaseOnWordDirection(WordDirection direction);

 private:
  void OnConnectingTiles(WordDirection direction, Engine::Vec2 fingerPosition);
  /// From the root up to the first gap.
  void GetTilesByDirection(WordDirection direction, std::vector<WSLetterTileViewModel*>& run) const;
  void ShortenTo(std::size_t length);

  const WSLetterBoardViewModel& _letterBoardViewModel;
  std::vector<Engine::Ref<WSLetterTileViewModel>> _currentSelectedTiles;  // the root first
  std::vector<WSLetterTileViewModel*> _allPossibleTileFromDirection;      // scratch, to spare an allocation a frame
  WordDirection _direction = WordDirection::TOP;
};

}  // namespace Zelkin
