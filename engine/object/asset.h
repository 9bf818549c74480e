#pragma once

#include <string>

#include "engine/object/object.h"
#include "engine/object/type.h"

namespace Engine {

/// Something designers make and many share: a copy of what refers to it refers to the same one.
/// Read from a file of `content/` by its path, or made in code.
class Asset : public Object {
 public:
  static void Describe(TypeBuilder<Asset>&) {}

  std::string Name;

  /// Called once, when all its fields are there.
  virtual void OnLoaded() {}
};

}  // namespace Engine
