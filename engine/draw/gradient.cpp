/*
 * Registers a gradient's four corners as data fields, and expands the short forms into them.
 */
#include "engine/draw/gradient.h"

#include "engine/object/type.h"

namespace Engine {

namespace {
// A string goes to all four corners; a list of two gives the top and the bottom pair.
std::optional<Json> ExpandGradient(const Json& json) {
  const auto* list = json.Get<Json::List>();
  const bool isPair = list && list->size() == 2;
  // Other values, such as a list of three, are not expanded.
  if (!json.Get<std::string>() && !isPair) return std::nullopt;
  const Json &top = isPair ? list->front() : json, &bottom = isPair ? list->back() : json;
  return Json(Json::Members{{"topLeft", top}, {"topRight", top}, {"bottomLeft", bottom}, {"bottomRight", bottom}});
}
}  // namespace

void Describe(TypeBuilder<Gradient>& type) {
  type.Field("topLeft", &Gradient::TopLeft)
      .Field("topRight", &Gradient::TopRight)
      .Field("bottomLeft", &Gradient::BottomLeft)
      .Field("bottomRight", &Gradient::BottomRight)
      .Short(&ExpandGradient);
}

}  // namespace Engine
