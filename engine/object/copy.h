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
  /// Last step: redirects references to objects that were copied after their referrer.
  void Finish();

 private:
  void CopyFields(const Type& type, void* from, void* to);
  void CopyValue(const Type& type, void* from, void* to);
  void CopyReference(const Type& type, void* from, void* to);
  void LeadInside(const Type& type, void* slot);

  std::unordered_map<const Object*, std::shared_ptr<Object>> _copies;
  bool _leadsOut = false;    // a reference was left as it is
  bool _mustFinish = false;  // an object was copied after that
};

/// A deep copy of an object.
template <class T>
std::shared_ptr<T> Copy(const T& original) {
  Type::Of<T>();  // registers the type
  Copier copier;
  const auto copy = std::dynamic_pointer_cast<T>(copier.Copy(*Identity(&original)));
  copier.Finish();
  return copy;
}

}  // namespace Engine
