#pragma once

#include "engine/object/asset.h"
#include "engine/scene/component.h"

namespace Engine {

namespace Detail {
/// Throws std::logic_error unless the description's chain of bases reaches the root.
void RequireBase(const Type& type, const Type& root);

template <class T>
void ListClass() {
  static_assert(DescribesItself<T> || DescribedBeside<T>, "A listed class needs a Describe of its own");
  [[maybe_unused]] const Type& type = Type::Of<T>();
  if constexpr (std::is_base_of_v<Component, T>) RequireBase(type, Type::Of<Component>());
  if constexpr (std::is_base_of_v<Asset, T>) RequireBase(type, Type::Of<Asset>());
}
}  // namespace Detail

/// Makes classes known by name, so that templates and assets can use them. Each feature folder does this for its own
/// classes, in its types.cpp; the build finds that file and calls the function that is named after the folder:
///
///   void RegisterEconomyShopTypes() {   // framework/economy/shop/types.cpp
///     Engine::ListClasses<ShopInstaller, ShopScreen>();
///   }
///
/// Throws std::logic_error for a component or asset whose description does not lead down to Component or Asset.
template <class... Classes>
void ListClasses() {
  (Detail::ListClass<Classes>(), ...);
}

}  // namespace Engine
