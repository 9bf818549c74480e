/*
 * Checks that the described bases of a type lead down to a given root.
 */
#include "engine/scene/class_list.h"

#include <stdexcept>

#include "engine/object/text.h"

namespace Engine {

void Detail::RequireBase(const Type& type, const Type& root) {
  if (type.Is(root)) return;
  // The lowest type reached is where the chain breaks off, so the message names that one.
  const Type* last = &type;
  while (last->Base) last = last->Base;
  throw std::logic_error(Format("{0} cannot be listed as a {1}: the Describe of {2} lacks type.Base<...>()", type.Name,
                                root.ShortName(), last->Name));
}

}  // namespace Engine
