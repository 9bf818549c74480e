/*
 * Sets up an event system and a canvas, hangs each template passed to Show under that canvas, and
 * resolves paths from the latest one, so Show must precede lookups by non-empty path.
 */
#include "tests/support/ui_test.h"

#include "engine/draw/render/view.h"
#include "engine/files/resources.h"
#include "engine/object/json.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas/graphic_raycaster.h"
#include "engine/ui/events/standalone_input_module.h"

namespace Testing {

using namespace Engine;

UiTest::UiTest() {
  View::Get().Resize(1125, 2436);
  SceneObject& events = SceneObject::New("Events");
  Events = &events.AddComponent<EventSystem>();
  events.AddComponent<StandaloneInputModule>();
  SceneObject& screen = SceneObject::New("Screen");
  Canvas = &screen.AddComponent<Engine::Canvas>();
  screen.AddComponent<GraphicRaycaster>();
}

SceneObject& UiTest::Show(const std::string& text) {
  const auto object = ReadTemplate("Shown", Json::Parse(text));
  // Another Show redirects later lookups to its object; the earlier one is not removed here.
  _shown = &Instantiate(*object, &Canvas->Transform());
  Frames();
  return *_shown;
}

SceneObject* UiTest::TryFind(const std::string& path) {
  // An empty path means the shown object itself, null before the first Show.
  if (path.empty()) return _shown;
  Transform* found = _shown->Transform().Find(path);
  return found ? &found->Host() : nullptr;
}

}  // namespace Testing
