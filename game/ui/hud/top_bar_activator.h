#pragma once

#include "engine/scene/component.h"

namespace Zelkin {

/// On a screen: how the top bar appears with it. A screen without one, such as a popup, covers the bar as it is.
class TopBarActivator final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<TopBarActivator>& type) {
    type.Base<Engine::Component>()
        .Field("active", &TopBarActivator::Active)
        .Field("showButtonSetting", &TopBarActivator::ShowButtonSetting)
        .Field("showButtonBack", &TopBarActivator::ShowButtonBack)
        .Field("hideTitle", &TopBarActivator::HideTitle)
        .Field("isLevelEnd", &TopBarActivator::IsLevelEnd);
  }

  bool Active = true;              // the bar is drawn in front of the screen, else behind it
  bool ShowButtonSetting = false;  // only a wish: the configuration decides
  bool ShowButtonBack = false;
  bool BlocksButtonBack = false;  // it would do nothing now: it is not seen, and its place stays free
  bool HideTitle = false;
  /// While it shows, the title names the level just finished; when it goes, the coin counter catches up.
  bool IsLevelEnd = false;
  /// Nothing can be opened from the bar any more: the screen fades.
  bool IsLeaving = false;
};

}  // namespace Zelkin
