#pragma once

#include "engine/object/ordered_map.h"

namespace Veltrane {

/// A map that is serialized as two lists, "keyData" and "valueData".
template <class Key, class Value>
using EnjinSerializedDictionary = Engine::OrderedMap<Key, Value>;

}  // namespace Veltrane
