#pragma once

#include "engine/scene/component.h"
#include "framework/ui/screens/actions/back_key_handler.h"

namespace Zelkin {

class ProgressBarWithSeparators;
class TriviaBoardController;

/// Celebrates a won round, and leads back to the event's main screen.
class TriviaEndLevelPopupController final : public Engine::Component, public Veltrane::IBackKeyHandler {
 public:
  static void Describe(Engine::TypeBuilder<TriviaEndLevelPopupController>& type);
  static void SpawnPopup(TriviaBoardController& board);

  bool OnBackKey() override;

 protected:
  void OnStart() override;

 private:
  void Init(TriviaBoardController& board);
  void Close();

  Engine::Ref<ProgressBarWithSeparators> _progressBar;
  Engine::Ref<TriviaBoardController> _boardController;  // null once it is closing
};

}  // namespace Zelkin
