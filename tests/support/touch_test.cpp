/*
 * Turns touches and keys into input events and reads back what a player could see. Each input is
 * followed by frames, so the game has reacted before the next one comes. Objects are located by
 * their rectangle's middle on the screen, and TextOf combines the two visibility measures with a
 * raycast to leave out what is too faint or cannot be pressed. The view and the input are shared
 * by the whole program.
 */
#include "tests/support/touch_test.h"

#include <cstdlib>

#include "engine/draw/render/view.h"
#include "engine/input/input.h"
#include "engine/object/text.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/selectable.h"

namespace Testing {

using namespace Engine;

SceneObject& TouchTest::Find(const std::string& path) {
  SceneObject* found = TryFind(path);
  if (!found) throw std::invalid_argument("there is no " + path + Surroundings());
  return *found;
}

Vec2 TouchTest::Middle(const SceneObject& object) {
  const RectTransform* rect = RectTransform::Of(&object.Transform());
  Canvas* canvas = object.GetComponentInParent<Canvas>();
  if (!rect || !canvas) throw std::invalid_argument(object.LogContext() + " is no rectangle on a canvas");
  // Goes from the rectangle's own space to the world and then through the canvas's view, so
  // scaling and movement of parents are included.
  return canvas->View().ToScreen(rect->ToWorld(rect->Rect().Center())).Flat();
}

void TouchTest::Press(Vec2 position, int finger) {
  Input::Get().FingerDown(finger, position);
  Frames();
}

void TouchTest::Move(Vec2 position, int finger) {
  Input::Get().FingerMove(finger, position);
  Frames();
}

void TouchTest::Release(Vec2 position, int finger) {
  Input::Get().FingerUp(finger, position);
  Frames();
}

void TouchTest::Tap(Vec2 position, int finger) {
  Press(position, finger);
  Release(position, finger);
}

void TouchTest::Drag(Vec2 from, Vec2 to, int frames) {
  Press(from);
  // With 3 frames the finger moves to one third, two thirds and the end, and is released there.
  // With 0 it goes down at one place and up at the other without a move between.
  for (int frame = 1; frame <= frames; ++frame)
    Move(Lerp(from, to, static_cast<float>(frame) / static_cast<float>(frames)));
  Release(to);
}

void TouchTest::Type(const std::string& text) {
  for (std::size_t at = 0; at < text.size();) {
    // "ab<Escape>c" is typed as the text "ab", the key Escape and the text "c". A '<' that is
    // never closed is plain text.
    const std::size_t end = text[at] == '<' ? text.find('>', at) : std::string::npos;
    if (end == std::string::npos) {
      // The search starts one further on, so that an unclosed '<' at this place is taken along and
      // the loop advances.
      const std::size_t next = std::min(text.find('<', at + 1), text.size());
      Input::Get().Type(text.substr(at, next - at));
      at = next;
    } else {
      const std::string key = text.substr(at + 1, end - at - 1);
      Input::Get().KeyDown(key);
      // The key stays down for these frames, so code that looks at held keys can notice it.
      Frames();
      Input::Get().KeyUp(key);
      at = end + 1;
    }
    Frames();
  }
}

std::string TouchTest::TextOf(const SceneObject& object) {
  constexpr float kReadable = 0.1f;
  std::string text;
  for (const UiComponent* part : object.GetComponentsInChildren<UiComponent>()) {
    std::string read;
    if (const auto* label = dynamic_cast<const Label*>(part)) {
      // A label at half scale, in a group of alpha 0.5 and with colour alpha 0.3, comes to 0.075
      // and is left out.
      if (Visibility(*label) > kReadable) read = label->Text();
    } else if (dynamic_cast<const Selectable*>(part) && ControlAt(Middle(part->Host())) == part) {
      read = "[" + part->Host().Name + "]";
    }
    if (!read.empty()) text += (text.empty() ? "" : " ") + read;
  }
  return text;
}

float TouchTest::Visibility(const SceneObject& object) {
  const Canvas* canvas = Canvas::Of(object);
  if (!canvas || !object.IsActive()) return 0;
  const Vec3 size = object.Transform().WorldScale();
  // Measured against the canvas root, so the canvas's own scaling does not count, while something
  // shrunk to nothing gets 0. The smaller side decides, and an enlarged object can exceed 1.
  float visibility = std::min(size.X, size.Y) / canvas->Root().Transform().WorldScale().X;
  for (const Transform* at = &object.Transform(); at; at = at->Parent()) {
    const auto* group = at->Host().GetComponent<CanvasGroup>();
    if (!group || !group->IsEnabled()) continue;
    visibility *= group->Alpha;
    // The group's own alpha is already multiplied in; only the groups above it are ignored.
    if (group->IgnoresParentGroups) break;
  }
  return visibility;
}

float TouchTest::Visibility(const Graphic& graphic) {
  return graphic.IsActiveAndEnabled() ? Visibility(graphic.Host()) * graphic.Color.A * graphic.Tint.A : 0;
}

Selectable* TouchTest::ControlAt(Vec2 place) {
  PointerData pointer(0);
  pointer.Position = place;
  std::vector<RaycastHit> hits;
  EventSystem::RaycastAll(pointer, hits);
  // Only the topmost hit matters. A label on a button leads up to the button, whereas a panel in
  // front that belongs to no control gives null.
  Selectable* control = hits.empty() ? nullptr : hits[0].Object->GetComponentInParent<Selectable>();
  return control && control->IsInteractable() ? control : nullptr;
}

void TouchTest::KeepPicture(const std::string& name) {
  // Without the variable no picture is written, so tests can call this in ordinary runs.
  if (const char* folder = std::getenv("ZELKIN_PICTURES"))
    View::Get().SavePng(std::filesystem::path(folder) / (name + ".png"));
}

void TouchTest::KeepAtAllSizes(const std::string& name) {
  View& view = View::Get();
  const int formerWidth = view.Width(), formerHeight = view.Height();
  for (const auto& [width, height] : {std::pair(1080, 1920), std::pair(1080, 2400), std::pair(1920, 1080)}) {
    view.Resize(width, height);
    // Lets the layout follow the new size before the picture is taken; after the loop the same is
    // done for the former size, which later steps rely on.
    Frames(3);
    KeepPicture(Format("{0}_{1}x{2}", name, width, height));
  }
  view.Resize(formerWidth, formerHeight);
  Frames(3);
}

}  // namespace Testing
