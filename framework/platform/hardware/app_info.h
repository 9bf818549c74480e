#pragma once

#include <string>

namespace Veltrane {

/// Identity and version of the installed app.
class IAppInfo {
 public:
  virtual ~IAppInfo() = default;
  virtual std::string SeedId() const = 0;
  virtual std::string Id() const = 0;
  virtual std::string StoreId() const = 0;
  virtual std::string Version() const = 0;       // the build: "1234"
  virtual std::string ShortVersion() const = 0;  // what players see: "2.3.1"
};

}  // namespace Veltrane
