/*
 * Makes the UI available to templates: it creates the two long-lived services, lists the classes
 * by name and installs the "rect" key. It also adds a template step that gives rectangles to
 * objects that need them but do not ask for one.
 */
#include "engine/ui/types.h"

#include "engine/scene/class_list.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas/collider.h"
#include "engine/ui/canvas/graphic_raycaster.h"
#include "engine/ui/canvas/stage.h"
#include "engine/ui/events/event_trigger.h"
#include "engine/ui/events/standalone_input_module.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/graphics/line.h"
#include "engine/ui/graphics/sprite_renderer.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/layout/layout_group.h"
#include "engine/ui/motion/particle_graphic.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/input_field.h"
#include "engine/ui/widgets/recycling_list.h"

namespace Engine {

namespace {
/// A parent of rectangles gets a RectTransform too, and an object without a "rect" fills its parent.
void GiveRectangle(SceneObject& object, const Json& json) {
  // A canvas has a rectangle as well, but is left out, so that neither it nor its parent is
  // changed on its account.
  const auto isOnSheet = [](const Transform& transform) {
    return RectTransform::Of(&transform) && !transform.Host().GetComponent<Canvas>();
  };
  const auto& children = object.Transform().Children();
  const bool holdsRectangles =
      std::any_of(children.begin(), children.end(), [&](const auto& child) { return isOnSheet(*child); });
  // Has to be determined before a RectTransform is added, as the last test needs the earlier
  // state.
  const bool isNew = !RectTransform::Of(&object.Transform());
  if (isNew && holdsRectangles) {
    object.AddComponent<RectTransform>();
    // Fetched again instead of using the reference above, since the object's transform may be
    // another one by now.
    for (const auto& child : object.Transform().Children()) {  // created before their parent had a rectangle
      const Json* said = json.Find("/" + child->Host().Name);
      // Only children described in this JSON are filled. One with its own "rect" has said where it
      // goes, and one with "use" is left as it came.
      if (said && isOnSheet(*child) && !said->Find("rect") && !said->Find("use"))
        RectTransform::Of(child.get())->Place("fill");
    }
  }
  // A root object has no parent at whose creation of children it could have been made to fill, so
  // it is handled here. With "use" it keeps the rectangle it already has.
  const bool isTop = !object.Transform().Parent() && !json.Find("use");
  if ((isNew || isTop) && isOnSheet(object.Transform()) && !json.Find("rect"))
    RectTransform::Of(&object.Transform())->Place("fill");
}
}  // namespace

void RegisterUiTypes() {
  // These outlive the scenes. Stage comes first, so that canvases are fitted to the screen before layouts run.
  Stage::Get();
  Layouts::Get();

  ListClasses<RectTransform, HorizontalLayout, VerticalLayout, GridLayout, LayoutElement, ContentSizeFitter,
              AspectRatioFitter>();

  ListClasses<Camera, Canvas, CanvasScaler, CanvasGroup, GraphicRaycaster>();

  ListClasses<EventSystem, StandaloneInputModule, EventTrigger, BoxCollider, PhysicsRaycaster>();

  ListClasses<Material, Image, RawImage, Label, Mask, UiLine, LineRenderer, SpriteRenderer, ParticleGraphic, Trail>();

  ListClasses<Button, Toggle, Slider, Scrollbar, ScrollRect, InputField, RecyclingList>();

  // Lets a template write "rect" at the object's level for the RectTransform's data.
  AddTemplateKey("rect", Type::Of<RectTransform>());
  AddTemplateStep(&GiveRectangle);
}

}  // namespace Engine
