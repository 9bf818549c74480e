/*
 * Declares two lookups that share string ids. One goes from an id to its configured
 * UIElementIdentifier, by way of a reference and a list provider; the other goes from an id to the
 * live scene objects registered under it. Controllers on scene objects feed the second, and the
 * installer binds its implementation behind the interface. Both compare plain strings, so ids must
 * match exactly, case included.
 */
#pragma once

#include <unordered_map>
#include <vector>

#include "engine/scene/scene_object.h"
#include "framework/core/services/installer.h"
#include "framework/util/collections/identified_item_reference.h"

namespace Veltrane {

/// A name by which code finds objects of the screen without holding them.
struct UIElementIdentifier : IIdentifiedItem {
  static void Describe(Engine::TypeBuilder<UIElementIdentifier>& type);
  std::string GetId() const override { return Id; }
  std::string Id;
};

class IUIElementIdentifierDrawerListProvider {
 public:
  virtual ~IUIElementIdentifierDrawerListProvider() = default;
  virtual const std::vector<UIElementIdentifier>& UIElementIdentifiers() const = 0;
};

/// The known identifiers.
class UIElementIdentifierConfig final : public Engine::Asset, public IUIElementIdentifierDrawerListProvider {
 public:
  static void Describe(Engine::TypeBuilder<UIElementIdentifierConfig>& type);
  // Has to stay a reference: GetItem compares iterators from two calls and returns a pointer into
  // the vector, which a copy would break.
  const std::vector<UIElementIdentifier>& UIElementIdentifiers() const override { return _uiElementIdentifiers; }

 private:
  std::vector<UIElementIdentifier> _uiElementIdentifiers;
};

// May carry an id that isn't configured: GetItem then gives null, yet Id() still works as a key
// for registration.
class UIElementIdentifierReference final : public IdentifiedItemReference<const UIElementIdentifier> {
 public:
  using IdentifiedItemReference::IdentifiedItemReference;

 protected:
  const UIElementIdentifier* GetItem(const std::string& id) const override;
};

class IUIIdentifiedElementsProvider {
 public:
  using Elements = std::vector<Engine::Ref<Engine::SceneObject>>;

  virtual ~IUIIdentifiedElementsProvider() = default;
  virtual void AddIdentifiedElement(const UIElementIdentifierReference& reference, Engine::SceneObject& object) = 0;
  virtual void RemoveIdentifiedElement(const UIElementIdentifierReference& reference, Engine::SceneObject& object) = 0;
  /// In order of registration; null when there are none. Good until the last of them is removed.
  virtual const Elements* GetIdentifiedElements(const UIElementIdentifierReference& reference,
                                                bool warningIfNotFound = true) const = 0;
};

class UIIdentifiedElementsProvider final : public Engine::Object, public IUIIdentifiedElementsProvider {
 public:
  void AddIdentifiedElement(const UIElementIdentifierReference& reference, Engine::SceneObject& object) override;
  // Needs the same id and object as the matching add; a pair that isn't listed is ignored.
  void RemoveIdentifiedElement(const UIElementIdentifierReference& reference, Engine::SceneObject& object) override;
  const Elements* GetIdentifiedElements(const UIElementIdentifierReference& reference,
                                        bool warningIfNotFound = true) const override;

 private:
  // No key is left with an empty list. Map nodes keep their address as other ids come and go, so a
  // returned list pointer survives a rehash, but adding to the same id may invalidate iterators
  // into that list.
  std::unordered_map<std::string, Elements> _elements;
};

/// Registers its object while that exists: "UIElementIdentifierController": { "elementIdentifier": "coins" }
class UIElementIdentifierController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<UIElementIdentifierController>& type);
  const UIElementIdentifierReference& ElementIdentifier() const { return _elementIdentifier; }

 protected:
  void OnAwake() override;
  void OnDestroy() override;

 private:
  UIElementIdentifierReference _elementIdentifier;
  // May be null, as its binding is optional; the object then stays unregistered.
  Engine::Ref<IUIIdentifiedElementsProvider> _identifiedElementsProvider;
};

class UIElementIdentifierInstaller final : public Installer {
 public:
  static void Describe(Engine::TypeBuilder<UIElementIdentifierInstaller>& type) { type.Base<Installer>(); }
  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
