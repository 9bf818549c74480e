/*
 * Keeps lists of scene objects by id: a controller component adds its object on awake and removes
 * it on destroy, and readers ask the same provider for the list. A separate path, GetItem,
 * resolves an id to its configured entry through the global services. The two don't check each
 * other, so an object can register under an id that the configured list lacks.
 */
#include "framework/ui/identifiers/ui_element_identifier.h"

#include "framework/core/services/services.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void UIElementIdentifier::Describe(Engine::TypeBuilder<UIElementIdentifier>& type) {
  type.Field("id", &UIElementIdentifier::Id).Short("id");
}

void UIElementIdentifierConfig::Describe(Engine::TypeBuilder<UIElementIdentifierConfig>& type) {
  type.Base<Engine::Asset>().Field("uiElementIdentifiers", &UIElementIdentifierConfig::_uiElementIdentifiers);
}

// Searches from the start on each call. Null means either no provider or an unknown id; a found
// pointer leads into the provider's vector and is good while that stays unchanged.
const UIElementIdentifier* UIElementIdentifierReference::GetItem(const std::string& id) const {
  const auto* provider = Services::Get().Resolve<IUIElementIdentifierDrawerListProvider>();
  if (!provider) return nullptr;
  const auto found = std::ranges::find(provider->UIElementIdentifiers(), id, &UIElementIdentifier::Id);
  return found == provider->UIElementIdentifiers().end() ? nullptr : &*found;
}

void UIIdentifiedElementsProvider::AddIdentifiedElement(const UIElementIdentifierReference& reference,
                                                        Engine::SceneObject& object) {
  // Duplicates aren't filtered: an object added twice is listed twice and needs two removals.
  _elements[reference.Id()].emplace_back(&object);
}

void UIIdentifiedElementsProvider::RemoveIdentifiedElement(const UIElementIdentifierReference& reference,
                                                           Engine::SceneObject& object) {
  const auto entry = _elements.find(reference.Id());
  if (entry == _elements.end()) return;
  Elements& elements = entry->second;
  if (const auto found = std::ranges::find(elements, Engine::Ref(&object)); found != elements.end()) {
    elements.erase(found);
  }
  // An emptied list goes together with its key, so a lookup never hands out an empty list. With
  // two objects under "coins", the second removal drops the entry.
  if (elements.empty()) _elements.erase(entry);
}

auto UIIdentifiedElementsProvider::GetIdentifiedElements(const UIElementIdentifierReference& reference,
                                                         bool warningIfNotFound) const -> const Elements* {
  // An empty id is warned about even when warningIfNotFound is false.
  if (reference.Id().empty()) {
    LogW("IdentifierReference is null");
    return nullptr;
  }
  if (const auto entry = _elements.find(reference.Id()); entry != _elements.end()) return &entry->second;
  if (warningIfNotFound) LogW("Trying to get IdentifiedElement but it is not cached: " + reference.Id());
  return nullptr;
}

void UIElementIdentifierController::Describe(Engine::TypeBuilder<UIElementIdentifierController>& type) {
  type.Base<Engine::Component>()
      .Field("elementIdentifier", &UIElementIdentifierController::_elementIdentifier)
      .Optional(&UIElementIdentifierController::_identifiedElementsProvider);
}

void UIElementIdentifierController::OnAwake() {
  if (_elementIdentifier.Id().empty()) {
    LogW("SceneNode named " + Host().Name + " ElementIdentifier is empty");
    return;
  }
  if (_identifiedElementsProvider) _identifiedElementsProvider->AddIdentifiedElement(_elementIdentifier, Host());
}

void UIElementIdentifierController::OnDestroy() {
  // Also reached after an awake that registered nothing; removing an element that isn't listed has
  // no effect.
  if (_identifiedElementsProvider) _identifiedElementsProvider->RemoveIdentifiedElement(_elementIdentifier, Host());
}

void UIElementIdentifierInstaller::InstallBindings(IBindingContainer& container) {
  BindDefault<IUIIdentifiedElementsProvider>(container).ToSingle<UIIdentifiedElementsProvider>();
}

}  // namespace Veltrane
