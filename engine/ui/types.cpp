#include "engine/ui/types.h"

#include "engine/scene/template.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/layout/layout_group.h"

namespace Engine {

void RegisterUiTypes() {
  Layouts::Get();  // outlives the scenes

  Type::Of<RectTransform>();
  Type::Of<HorizontalLayout>();
  Type::Of<VerticalLayout>();
  Type::Of<GridLayout>();
  Type::Of<LayoutElement>();
  Type::Of<ContentSizeFitter>();
  Type::Of<AspectRatioFitter>();
  AddTemplateKey("rect", Type::Of<RectTransform>());
}

}  // namespace Engine
