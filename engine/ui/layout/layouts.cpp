/*
 * Runs the layout pass: it gathers rectangles that changed and rebuilds the layouts they affect
 * until sizes settle. Mark lists the topmost layout concerned, and Resized lists rectangles whose
 * size may have changed. Run turns resizes into marks, rebuilds what is marked, and tells
 * listeners once nothing is left or the rounds run out. Flags on the rectangles keep them from
 * being listed twice, and remembered sizes keep the pass from reacting to its own work.
 * Controllers enter and leave a rectangle's list as they are enabled and disabled.
 */
#include "engine/ui/layout/layouts.h"

#include <algorithm>

#include "engine/frame/loop.h"
#include "engine/object/console.h"
#include "engine/scene/scene_object.h"

namespace Engine {

Layouts::Layouts() {
  Loop::Current().During(Phase::Layout) += Method<&Layouts::Run>(this);
}

Layouts& Layouts::Get() {
  return Loop::Current().Part<Layouts>();
}

namespace {
bool ArrangesChildren(const std::vector<LayoutController*>& controllers) {
  return std::any_of(controllers.begin(), controllers.end(), [](auto* one) { return one->ArrangesChildren(); });
}
}  // namespace

void Layouts::Mark(RectTransform& rect) {
  RectTransform* top = &rect;
  // A child's size can change each arranging ancestor, so the climb goes on until a parent that
  // arranges no children, and one rebuild from there covers the whole chain.
  for (RectTransform* parent = top->ParentRect(); parent && ArrangesChildren(parent->_controllers);
       parent = parent->ParentRect()) {
    top = parent;
  }
  if (top->_isListedForLayout || top->_controllers.empty()) return;
  top->_isListedForLayout = true;
  _marked.push_back(top);
}

void Layouts::Resized(RectTransform& rect) {
  if (std::exchange(rect._isListedAsResized, true)) return;
  _resized.push_back(&rect);
}

void Layouts::Run() {
  int rounds = 10;  // layouts that depend on each other and never settle continue next frame
  do {
    // The count drops only when there is work, and it is shared with the outer loop: starting at
    // 10, it allows nine rounds per run.
    while (!(_resized.empty() && _marked.empty()) && --rounds > 0) {
      MarkResized();
      ArrangeMarked();
    }
    // Listeners wait until the sizes have settled, but may change sizes themselves, hence the
    // outer loop.
    TellResized();
  } while (!(_resized.empty() && _marked.empty()) && rounds > 0);
}

void Layouts::MarkResized() {
  for (const Ref<RectTransform>& resized : _resized) {
    RectTransform* rect = resized.Get();
    if (!rect) continue;
    // Cleared before the tests, so that a later change can list the rectangle again even if this
    // one is skipped.
    rect->_isListedAsResized = false;
    if (!rect->Host().IsActive() || rect->Size() == rect->_seenSize) continue;
    rect->_seenSize = rect->Size();
    _untold.push_back(rect);

    // Arrange stores _arrangedSize after its controllers ran, so a size they set themselves does
    // not mark the layout again.
    if (!rect->_controllers.empty() && rect->_arrangedSize != rect->Size()) Mark(*rect);
    RectTransform* parent = rect->ParentRect();
    if (parent && rect->_placedSize != rect->Size()) Mark(*parent);
    for (const auto& child : rect->Children()) {
      RectTransform* follower = RectTransform::Of(child.get());
      if (follower && std::any_of(follower->_controllers.begin(), follower->_controllers.end(),
                                  [](auto* one) { return one->FollowsParent(); })) {
        Mark(*follower);
      }
    }
  }
  _resized.clear();
}

void Layouts::TellResized() {
  for (std::size_t at = 0; at < _untold.size(); ++at) {
    RectTransform* rect = _untold[at].Get();
    // A rectangle resized in several rounds is listed several times; _toldSize makes the repeats
    // do nothing.
    if (!rect || !rect->Host().IsActive() || rect->Size() == rect->_toldSize) continue;
    rect->_toldSize = rect->Size();
    const auto& components = rect->Host().Components();
    for (std::size_t place = 0; place < components.size(); ++place) {  // a listener may add or remove components
      // Holds the component alive even if its listener removes it from the object.
      const std::shared_ptr<Component> component = components[place];
      auto* listener = dynamic_cast<IResizeListener*>(component.get());
      if (!listener || !component->IsActiveAndEnabled()) continue;
      try {
        listener->OnResized();
      } catch (...) {
        // An exception is reported here so that the remaining listeners still hear of the change.
        Console::Exception(std::current_exception(), component.get());
      }
    }
  }
  _untold.clear();
}

void Layouts::ArrangeMarked() {
  for (std::size_t at = 0; at < _marked.size(); ++at) {
    RectTransform* rect = _marked[at].Get();
    if (rect && rect->_isListedForLayout) Rebuild(*rect);  // unless an ancestor's rebuild covered it
  }
  _marked.clear();
}

void Layouts::Rebuild(RectTransform& rect) {
  ++_count;
  // The whole tree gets its widths before any heights, since wrapped texts and grids derive their
  // height from their width.
  Arrange(rect, Axis::Horizontal);
  Arrange(rect, Axis::Vertical);
}

void Layouts::Arrange(RectTransform& rect, Axis axis) {
  rect._isListedForLayout = false;
  if (!rect.Host().IsActive()) return;
  for (LayoutController* controller : rect._controllers) controller->Arrange(axis);
  rect._arrangedSize = rect.Size();
  for (const auto& child : rect.Children()) {
    RectTransform* next = RectTransform::Of(child.get());
    // Descends only through rectangles with controllers; a layout below a plain rectangle has to
    // be marked by itself.
    if (next && !next->_controllers.empty()) Arrange(*next, axis);
  }
}

LayoutWish Layouts::Measure(const RectTransform& rect, Axis axis, bool isFlexible) {
  LayoutWish wish;
  if (isFlexible) wish.Flexible = 1;
  // Content is taken first and the largest value counts; overruling elements then replace it
  // unless negative. A text that prefers 80 yields to 50, but stays at 80 for -1.
  const auto take = [&](bool overruling) {
    for (const auto& component : rect.Host().Components()) {
      const auto* element = dynamic_cast<const ILayoutElement*>(component.get());
      if (!element || element->Overrules() != overruling || !component->IsEnabled()) continue;
      const LayoutWish said = element->Wish(axis);
      const auto merge = [&](float& value, float one) { value = overruling && one >= 0 ? one : std::max(value, one); };
      merge(wish.Min, said.Min);
      merge(wish.Preferred, said.Preferred);
      merge(wish.Flexible, said.Flexible);
    }
  };
  take(false);
  take(true);
  // With no wish at all, a rectangle with its anchors apart counts as flexible, and others keep
  // their current size as minimum.
  if (wish.Min < 0 && wish.Preferred < 0 && wish.Flexible <= 0) {
    const bool grows = Along(rect.AnchorMin(), axis) != Along(rect.AnchorMax(), axis);
    grows ? wish.Flexible = 1 : wish.Min = Along(rect.Size(), axis);
  }
  // The order matters: raising the preferred size to the clamped minimum guarantees 0 <= Min <=
  // Preferred, which the shrinking in LinearLayout builds on.
  wish.Min = std::max(wish.Min, 0.0f);
  wish.Preferred = std::max(wish.Preferred, wish.Min);
  wish.Flexible = std::max(wish.Flexible, 0.0f);
  return wish;
}

// ---------------------------------------------------------------- LayoutController

void LayoutController::Changed() {
  if (IsActiveAndEnabled()) Layouts::Get().Mark(RectTransform());
}

void LayoutController::OnEnable() {
  auto& controllers = RectTransform()._controllers;
  // Controllers that size the rectangle run before those that arrange its children.
  controllers.insert(ArrangesChildren() ? controllers.end() : controllers.begin(), this);
  // Must follow the insertion, as Mark ignores a rectangle without controllers.
  Layouts::Get().Mark(RectTransform());
}

void LayoutController::OnDisable() {
  std::erase(RectTransform()._controllers, this);
  // With its last controller gone, the rectangle is rebuilt only as part of an arranging ancestor.
  Layouts::Get().Mark(RectTransform());
}

}  // namespace Engine
