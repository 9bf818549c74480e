#pragma once

#include "game/features/ads/popups/pay_or_video_popup_controller.h"

namespace Zelkin {

class ProgressBarWithSeparators;

/// Offers a new question for one that ran out of time, and shows how far the round has come.
class TriviaPayOrVideoPopupController final : public PayOrVideoPopupController {
 public:
  struct TriviaConfig : Config {
    int QuestionPassed = 0, TotalQuestions = 0;
  };

  static void Describe(Engine::TypeBuilder<TriviaPayOrVideoPopupController>& type);
  static void SpawnPopup(Veltrane::ScreenCreatedCallback onCreated) {
    Spawn("Trivia/TriviaPayOrVideoPopup", std::move(onCreated));
  }

  void Init(const TriviaConfig& config);

 private:
  Engine::Ref<ProgressBarWithSeparators> _progressBar;
};

}  // namespace Zelkin
