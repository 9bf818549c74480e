#pragma once

#include <optional>
#include <string>

#include "engine/object/ordered_map.h"

namespace Veltrane {

/// Who shared a link.
struct DeepLinkReferrerData {
  std::optional<std::string> Id, Name, Image;

  std::string ToString() const;
};

/// A link that leads into the game, as a record.
struct DeepLinkData {
  std::string Type;    // the recoverer that read it, or the generator to use; empty for any
  std::string Action;  // "level/12"
  Engine::OrderedMap<std::string, std::string> Parameters;
  std::optional<DeepLinkReferrerData> Referrer;
  std::optional<std::string> WebFallback;  // opened where the app is not installed
  std::optional<std::string> Campaign;

  /// A copy without the referrer.
  DeepLinkData Clone() const { return {Type, Action, Parameters, std::nullopt, WebFallback, Campaign}; }
  std::string ToString() const;
};

}  // namespace Veltrane
