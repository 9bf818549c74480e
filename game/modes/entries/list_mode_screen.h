#pragma once

#include "engine/scene/component.h"

namespace Zelkin {

/// The ways out of the screens of word search and the word stacks. The argument is any component of such a screen.
struct ListModeScreen {
  static void LeaveForHome(const Engine::Component& screen);
  /// For a level that is not there. The popup's button leads home.
  static void ShowComingSoon(const Engine::Component& screen);
};

}  // namespace Zelkin
