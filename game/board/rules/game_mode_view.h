#pragma once

#include "engine/object/callback.h"

namespace Engine {
class RectTransform;
}

namespace Zelkin {

class BoardContext;
struct WordData;

/// The timings and layers of a kind of level. Times are seconds.
class GameModeView : public Engine::Object {
 public:
  explicit GameModeView(BoardContext& board) : _board(board) {}

  virtual float VictorySequenceDelay() const { return 0; }
  virtual float FailureSequenceDelay() const { return 0; }
  virtual int VerticalTileSeparation() const;
  virtual Engine::RectTransform& TilesBackLayer() const;
  virtual Engine::RectTransform& TilesFrontLayer() const;
  virtual float InitiatePauseBeforeTileTravelAnimation(const WordData&) { return 0; }
  virtual void DisplayEnterLevelTileAnimation(Engine::Action /*onFinishedCallBack*/, Engine::Action defaultAction) {
    defaultAction();
  }
  /// Calls back with the delay after which a hint's letter may fly.
  virtual void InitiatePauseHintTilePowerUp(Engine::Callback<void(float)> endPauseCallback) { endPauseCallback(0); }

 protected:
  BoardContext& _board;
};

}  // namespace Zelkin
