/*
 * Converts between the untyped element pointers that table code uses and the BaseConfig pointers
 * that the list stores, with the element type working out the addresses.
 */
#include "framework/gamedata/tabular/tabular_config.h"

#include <stdexcept>

namespace Veltrane {

using Engine::Type;

void* TabularListBaseConfig::operator[](int index) const {
  const std::shared_ptr<BaseConfig> config = _listBaseConfig[index];
  return config ? ElementType.Address(config.get()) : nullptr;
}

std::shared_ptr<void> TabularListBaseConfig::CreateElementTypeInstance() const {
  if (!ElementType.Create) throw std::logic_error("A table cannot make a " + ElementType.Name);
  const std::shared_ptr<Engine::Object> object = ElementType.Create();
  // The result points at the element but shares ownership of the whole object, so the object lives
  // as long as the pointer.
  return {object, ElementType.Address(object.get())};
}

std::shared_ptr<BaseConfig> TabularListBaseConfig::AsConfig(const std::shared_ptr<void>& element) const {
  return {element, static_cast<BaseConfig*>(ElementType.Upcast(Type::Of<BaseConfig>(), element.get()))};
}

}  // namespace Veltrane
