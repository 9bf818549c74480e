#pragma once

#include <string>

#include "engine/object/object.h"
#include "engine/object/type.h"

namespace Engine {

/// Shared designer data: copying an object that refers to an asset does not copy the asset.
/// Read from a file of `content/` by its path, or made in code.
class Asset : public Object {
 public:
  static void Describe(TypeBuilder<Asset>&) {}

  std::string Name;
  std::string File;  // where it was read from; empty for one made in code

  /// Called once, when all its fields are there.
  virtual void OnLoaded() {}
  std::string LogContext() const override { return Name; }
};

// Compiled once, in object.cpp.
extern template const Type& Type::Of<Asset>();

}  // namespace Engine
