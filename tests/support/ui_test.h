#pragma once

#include <string>

#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/event_system.h"
#include "tests/support/touch_test.h"

namespace Testing {

/// A headless canvas with simulated touch input.
///
///   Show(R"({ "/Ok": { "rect": "center 200x80", "Image": {}, "Button": { "click": "@/Shop.OnOk" } } })");
///   Tap("Ok");
class UiTest : public TouchTest {
 protected:
  /// A canvas of 1125 x 2436 units, one pixel per unit.
  UiTest();

  /// Creates an object from template text; it fills the canvas unless the template says otherwise.
  Engine::SceneObject& Show(const std::string& text);
  /// Paths start below the object that was shown last.
  Engine::SceneObject* TryFind(const std::string& path) override;

  Engine::Canvas* Canvas = nullptr;
  Engine::EventSystem* Events = nullptr;

 private:
  Engine::SceneObject* _shown = nullptr;
};

}  // namespace Testing
