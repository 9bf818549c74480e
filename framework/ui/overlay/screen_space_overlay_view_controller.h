#pragma once

#include "engine/scene/component.h"

namespace Veltrane {

/// Base of views that draw above every screen, the one shown last on top. Its object needs a Canvas.
class ScreenSpaceOverlayViewController : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ScreenSpaceOverlayViewController>& type);

  void Show();
  void Hide();
  /// Destroys its object.
  void Remove();
};

}  // namespace Veltrane
