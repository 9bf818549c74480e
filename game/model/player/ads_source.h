#pragma once

#include "engine/object/type.h"

namespace Zelkin {

/// The place in the game that asks for an ad. Its description is its tag: the key of its placement.
enum class AdsSource {
  Unknown = 0,
  StorePopup = 1,
  BoardButton = 2,
  PushLevelEnd = 3,
  PushLevelEndMultiplayer = 4,
  PushLevelEndTrivia = 5,
  LevelBanner = 6,
  DailyPuzzle = 7,
  DailyReward = 8,
  RemoveAdsTemporarily = 9,
  PayOrVideoPopup = 10,
  Achievement = 11,
  TriviaRetry = 12
};
void Describe(Engine::EnumBuilder<AdsSource>& values);

/// Kinds of ads, as the game's tracking names them.
enum class AdsType { Interstitial = 0, Rewarded = 1, Banner = 2, SurveyWall = 3 };
void Describe(Engine::EnumBuilder<AdsType>& values);

}  // namespace Zelkin
