#pragma once

#include <memory>
#include <unordered_map>

#include "engine/object/type.h"

namespace Engine {

/// Deep copies of described objects. References between the copied objects lead to their copies; an object that a field
/// owns is copied with it; assets and everything else outside are shared.
class Copier {
 public:
  /// A copy of one object, with what it owns.
  std::shared_ptr<Object> Copy(const Object& original);

  /// For whole trees: first pair every original with its copy, then copy the fields of each.
  void Pair(const Object& original, std::shared_ptr<Object> copy);
  void CopyFields(const Object& original, Object& copy);

 private:
  void CopyFields(const Type& type, void* from, void* to);
  void CopyValue(const Type& type, void* from, void* to);
  void CopyReference(const Type& type, void* from, void* to);

  std::unordered_map<const Object*, std::shared_ptr<Object>> _copies;
};

/// A deep copy of an object.
template <class T>
std::shared_ptr<T> Copy(const T& original) {
  return std::dynamic_pointer_cast<T>(Copier().Copy(*Identity(&original)));
}

}  // namespace Engine
