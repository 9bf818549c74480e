#pragma once

#include "engine/frame/task.h"
#include "framework/core/appevents/app_source.h"
#include "framework/marketing/deeplink/deep_link_data.h"

namespace Veltrane {

/// Between a record and one written form of a link.
class IDeepLinkConverter {
 public:
  virtual ~IDeepLinkConverter() = default;

  virtual std::string Serialize(const DeepLinkData& data) const = 0;
  /// Null for a text that is no link of this form.
  virtual std::optional<DeepLinkData> Parse(std::string_view text) const = 0;
};

class IDeepLinkGenerator {
 public:
  virtual ~IDeepLinkGenerator() = default;
  /// A link to share. The record's referrer is first completed with the player. Empty when it was cancelled.
  virtual Engine::Task<std::string> GenerateDeepLink(DeepLinkData& data,
                                                     Engine::CancellationToken cancellation = {}) = 0;
};

/// Bound, and resolved before the game has loaded, it gets every link that opens the app.
class IDeepLinkHandler {
 public:
  virtual ~IDeepLinkHandler() = default;
  virtual void HandleDeepLink(const DeepLinkData& data) = 0;
};

class IDeepLinkPlugin {
 public:
  virtual ~IDeepLinkPlugin() = default;

  /// The highest is asked first.
  virtual int Priority() const = 0;
  virtual std::string Name() const = 0;
};

class IDeepLinkInternalGenerator : public virtual IDeepLinkPlugin {
 public:
  /// An empty text leaves it to the next generator.
  virtual Engine::Task<std::string> GenerateDeepLink(const DeepLinkData& data,
                                                     Engine::CancellationToken cancellation) = 0;
};

class IDeepLinkInternalRecoverer : public virtual IDeepLinkPlugin {
 public:
  using Recovery = Engine::Task<std::optional<DeepLinkData>>;

  /// Null leaves it to the next recoverer.
  virtual Recovery RecoverDeepLink(AppSource source, Engine::CancellationToken cancellation) = 0;
};

}  // namespace Veltrane
