#pragma once

#include <string>
#include <vector>

#include "engine/frame/routine.h"
#include "engine/scene/component.h"

namespace Veltrane {
class UIScreen;
}

namespace Zelkin {

/// The ways out of the screens of word search and the word stacks. The argument is any component of such a screen.
struct ListModeScreen {
  static void LeaveForHome(const Engine::Component& screen);
  /// After a win: hides the screen under a level end, whose play button shows it again.
  static Engine::Routine ShowLevelEndScreen(Engine::Ref<const Engine::Component> screen,
                                            Engine::Ref<Veltrane::UIScreen> levelEnd, std::vector<std::string> words);
  /// For a level that is not there. The popup's button leads home.
  static void ShowComingSoon(const Engine::Component& screen);
};

}  // namespace Zelkin
