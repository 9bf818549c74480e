#pragma once

#include "framework/extras/io/reader.h"
#include "framework/extras/io/writer.h"

namespace Veltrane {

/// An object that writes its own fields, and reads back exactly those.
class INetworkShareable {
 public:
  virtual ~INetworkShareable() = default;
  virtual void Deserialize(IReader& reader) = 0;
  virtual void Serialize(IWriter& writer) const = 0;
};

}  // namespace Veltrane
