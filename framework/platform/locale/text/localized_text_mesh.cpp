/*
 * Connects the localized text to the engine's Label on the same object, which holds the text for
 * both reading and writing.
 */
#include "framework/platform/locale/text/localized_text_mesh.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/graphics/label.h"

namespace Veltrane {

void LocalizedTextMesh::Describe(Engine::TypeBuilder<LocalizedTextMesh>& type) {
  type.Base<LocalizedTextBase>().Short("key");
}

// The label is looked up on first use and then kept; an object without one throws.
Engine::Label& LocalizedTextMesh::Label() const {
  if (!_label) _label = Host().GetComponent<Engine::Label>();
  if (!_label) throw std::logic_error(LogContext() + " needs a Text on its object");
  return *_label;
}

const std::string& LocalizedTextMesh::Text() const {
  return Label().Text();
}

void LocalizedTextMesh::SetText(std::string text) {
  Label().SetText(std::move(text));
}

}  // namespace Veltrane
