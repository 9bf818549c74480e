#pragma once

#include "engine/object/event.h"

namespace Veltrane {

/// The player's answer to the question for a rating.
enum class RateRequestResult { Decline = 0, Accept = 1, Delay = 2 };

using GetUserLevelDelegate = Engine::Callback<int()>;

/// Decides when the player is asked for a rating, and remembers the answer.
class IAppRater {
 public:
  virtual ~IAppRater() = default;
  virtual void SetGetUserLevel(GetUserLevelDelegate getUserLevel) = 0;
  /// Asks now, whatever the conditions say.
  virtual void ShowRateView() = 0;
  /// These count, and then ask if that is allowed and all conditions are met.
  virtual void IncrementUsesCounts(bool canPromptForRating) = 0;
  virtual void IncrementEventCounts(bool canPromptForRating) = 0;
  virtual void ResetStatistics() = 0;
  /// Called by the view.
  virtual void OnRequestResult(RateRequestResult result) = 0;
  /// Raised after each answer.
  virtual Engine::Event<>& OnRequestResultAction() = 0;
};

/// Puts the question to the player.
class IAppRaterGUI {
 public:
  virtual ~IAppRaterGUI() = default;
  /// True when the player is being asked.
  virtual bool Show(bool showLaterButton) = 0;
  /// Takes the player to where the rating is given.
  virtual void Rate() = 0;
  /// Who gets the answers.
  virtual void SetAppRater(IAppRater* appRater) = 0;
};

}  // namespace Veltrane
