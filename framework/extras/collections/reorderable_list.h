#pragma once

#include <vector>

#include "engine/object/type.h"

namespace Veltrane {

/// A list that is serialized as {"_internal": [...]}.
template <class T>
struct ReorderableList {
  static void Describe(Engine::TypeBuilder<ReorderableList>& type) { type.Field("_internal", &ReorderableList::Items); }
  bool operator==(const ReorderableList&) const = default;

  std::vector<T> Items;
};
template <class T>
using SearchableList = ReorderableList<T>;

}  // namespace Veltrane
