/*
 * Fits the shared heap screen to the stack game: it gives the base two tutorial names, reports the
 * base's game type and supplies the data sources, while the base runs the level.
 */
#pragma once

#include "game/features/ads/video/ads_screen.h"
#include "game/wordstack/screen/ws_screen_controller_base.h"

namespace Zelkin {

/// The screen of STACKS; the template "Screens/Stacks/StacksScreen".
class GameScreenController final : public WSScreenControllerBase, public IAdsScreen {
 public:
  static void Describe(Engine::TypeBuilder<GameScreenController>& type) { type.Base<WSScreenControllerBase>(); }
  GameScreenController() : WSScreenControllerBase({"TutorialStackGameplay", "TutorialStackSecondWordGameplay"}) {}

  GameType PlayedGameType() const override { return CurrentGameType; }
  // Both conditions must hold, so no video is offered before the screen is ready.
  bool OffersVideos() const override { return IsScreenReady && IsVideoAdsPowerUpAllowed(); }

 private:
  PlayerStackModelProvider& PlayerData() const override;
  std::shared_ptr<const WSLevelModel> GetLevel(int level) const override;
};

}  // namespace Zelkin
