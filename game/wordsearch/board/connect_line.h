#pragma once

#include "engine/math/vector.h"
#include "engine/scene/component.h"
#include "game/model/words/word_validation.h"

namespace Zelkin::WordSearch {

class BoardTileViewModel;
class BoardViewModel;

/// The coloured line under a selection or a found word. It follows the drag; subclasses draw it.
class ConnectLine : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ConnectLine>& type) { type.Base<Engine::Component>(); }

  static constexpr float FADE_DURATION = 0.2f;
  /// Ten colours, repeated. A line's index is the number of words found before it.
  static Engine::Color GetConnectingLineColor(int index);

  /// Begins to follow a drag.
  void Init(BoardTileViewModel& startTile, int foundWordCount);
  /// Follows the finger on the way to the last letter before the edge, and covers all that are selected.
  void DoUpdate(Engine::Vec2 finger, const BoardTileViewModel& lastTile, const BoardTileViewModel& edge);
  /// Returns whether the line stays, as it does for a correct word; else it is destroyed.
  bool OnFingerReleased(ConnectActionStatus status, const BoardTileViewModel& lastTile);
  bool IsConnectingWord() const { return _isConnecting; }

  void InitSolvedWord(BoardTileViewModel& startTile, const BoardTileViewModel& endTile, int solvedIndex);
  /// Keeps the template's colour.
  void PlayWordHintForTutorialAnimation(BoardTileViewModel& startTile, const BoardTileViewModel& endTile);

  void FadeIn();
  /// Fades out, later for a higher index, and is destroyed.
  void TransitionOut(int index);
  void DestroyMe();

  /// The clockwise bearing of a world position from the start tile, in degrees; 0 is up.
  float GetAngelBetweenRootTile(Engine::Vec3 position) const;

  virtual Engine::Color LineColor() const = 0;

 protected:
  const BoardViewModel& Board() const;
  virtual Engine::Color ColorOf(int index) const { return GetConnectingLineColor(index); }
  virtual void SetLineColor(Engine::Color color) = 0;
  /// The line runs along its object's x axis from the origin, in the board's units. It covers the letters at both ends.
  virtual void SetLineSize(float length) = 0;

 private:
  void LayTo(Engine::Vec3 end);
  void Finish(const BoardTileViewModel& endTile);
  void SetAlpha(float alpha) { SetLineColor(LineColor().WithAlpha(alpha)); }

  Engine::Ref<BoardTileViewModel> _startTile;
  int _solvingIndex = 0;
  bool _isConnecting = false;
};

}  // namespace Zelkin::WordSearch
