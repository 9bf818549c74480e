#pragma once

#include "engine/scene/component.h"
#include "framework/marketing/rating/contracts.h"

namespace Zelkin {

/// The three buttons of the rating popup: the first that is tapped tells the rater and closes the popup.
class GameAppRaterPopupController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<GameAppRaterPopupController>& type);

  void OnOKButtonPressed() { Answer(Veltrane::RateRequestResult::Accept); }
  void OnCancelButtonPressed() { Answer(Veltrane::RateRequestResult::Decline); }
  void OnDelayButtonPressed() { Answer(Veltrane::RateRequestResult::Delay); }

 private:
  void Answer(Veltrane::RateRequestResult result);

  bool _isAnswered = false;
};

}  // namespace Zelkin
