#pragma once

#include <algorithm>

#include "game/board/timer/counter_component.h"

namespace Engine {
class Image;
}
namespace Veltrane {
class UIScreen;
}

namespace Zelkin {

class BaseBoardController;

/// The clock of a timed level: a bar that fills and turns red near the end. It stands still while the board is covered
/// or the game is in the background, keeps the time left in the saved level, and offers more when it runs out. On other
/// levels it hides.
class TimeLeftController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<TimeLeftController>& type);

  void OnLevelLoaded(BaseBoardController& board, Veltrane::UIScreen& boardScreen);
  /// For a tutorial: the clock stands still until each Pause has had its Resume.
  void Pause() { SetPauses(_pauses + 1); }
  void Resume() { SetPauses(std::max(0, _pauses - 1)); }
  /// Starts over with the extra time, or with the level's own where there is none.
  void KeepPlaying();

 private:
  void Subscribe(BaseBoardController& board, Veltrane::UIScreen& boardScreen);
  void SetPauses(int pauses);
  void SetCovered(bool isCovered);
  /// It runs only while nothing holds it.
  void RunOrRest();
  void ResetCounter(std::int64_t time);
  void TimeUpdated(std::int64_t timeLeft);
  void TimeUpdatedContinuous(double timeLeft);
  void TimeEnded();

  Engine::Ref<CounterComponent> _counter;
  Engine::Ref<Engine::Image> _fillerImage;
  Engine::Color _fillerNormalColor, _fillerLastCallColor;

  Engine::Ref<BaseBoardController> _baseBoardController;
  double _levelTime = 0;
  int _lastSecondUpdate = -1;
  int _pauses = 0;
  bool _isCovered = false;
};

}  // namespace Zelkin
