#include "tests/support/ui_test.h"

#include <cstdlib>

#include "engine/draw/view.h"
#include "engine/files/resources.h"
#include "engine/input/input.h"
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
  _shown = &Instantiate(*object, &Canvas->Transform());
  Frames();
  return *_shown;
}

SceneObject& UiTest::Find(const std::string& path) {
  if (path.empty()) return *_shown;
  Transform* found = _shown->Transform().Find(path);
  if (!found) throw std::invalid_argument("there is no " + path);
  return found->Host();
}

Vec2 UiTest::Middle(const std::string& path) {
  const auto& rect = static_cast<const RectTransform&>(Find(path).Transform());
  return Canvas->View().ToScreen(rect.ToWorld(rect.Rect().Center())).Flat();
}

void UiTest::Press(Vec2 position, int finger) {
  Input::Get().FingerDown(finger, position);
  Frames();
}

void UiTest::Move(Vec2 position, int finger) {
  Input::Get().FingerMove(finger, position);
  Frames();
}

void UiTest::Release(Vec2 position, int finger) {
  Input::Get().FingerUp(finger, position);
  Frames();
}

void UiTest::Tap(Vec2 position, int finger) {
  Press(position, finger);
  Release(position, finger);
}

void UiTest::Drag(Vec2 from, Vec2 to, int frames) {
  Press(from);
  for (int frame = 1; frame <= frames; ++frame)
    Move(Lerp(from, to, static_cast<float>(frame) / static_cast<float>(frames)));
  Release(to);
}

void UiTest::Type(const std::string& text) {
  for (std::size_t at = 0; at < text.size();) {
    const std::size_t end = text[at] == '<' ? text.find('>', at) : std::string::npos;
    if (end == std::string::npos) {
      const std::size_t next = std::min(text.find('<', at + 1), text.size());
      Input::Get().Type(text.substr(at, next - at));
      at = next;
    } else {
      const std::string key = text.substr(at + 1, end - at - 1);
      Input::Get().KeyDown(key);
      Frames();
      Input::Get().KeyUp(key);
      at = end + 1;
    }
    Frames();
  }
}

void UiTest::KeepPicture(const std::string& name) {
  if (const char* folder = std::getenv("ZELKIN_PICTURES"))
    View::Get().SavePng(std::filesystem::path(folder) / (name + ".png"));
}

}  // namespace Testing
