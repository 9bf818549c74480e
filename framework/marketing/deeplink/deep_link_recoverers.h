#pragma once

#include <memory>

#include "framework/marketing/deeplink/contracts.h"

namespace Veltrane {

/// Answers at once.
class BaseDeepLinkRecoverer : public Engine::Object, public IDeepLinkInternalRecoverer {
 public:
  BaseDeepLinkRecoverer(std::string name, int priority, std::shared_ptr<const IDeepLinkConverter> converter)
      : _converter(std::move(converter)), _name(std::move(name)), _priority(priority) {}

  int Priority() const override { return _priority; }
  std::string Name() const override { return _name; }
  Recovery RecoverDeepLink(AppSource source, Engine::CancellationToken cancellation) override;
  /// Null when the source holds no link.
  virtual std::optional<DeepLinkData> Recover(const AppSource& source) const = 0;

 protected:
  /// Null also without a converter.
  std::optional<DeepLinkData> Parse(const std::optional<std::string>& link) const;

  std::shared_ptr<const IDeepLinkConverter> _converter;

 private:
  std::string _name;
  int _priority;
};

/// Reads the URL that opened the app, and writes such URLs.
class DeepLinkConverterGenerator final : public BaseDeepLinkRecoverer, public IDeepLinkInternalGenerator {
 public:
  using BaseDeepLinkRecoverer::BaseDeepLinkRecoverer;

  std::optional<DeepLinkData> Recover(const AppSource& source) const override { return Parse(source.Url()); }
  Engine::Task<std::string> GenerateDeepLink(const DeepLinkData& data, Engine::CancellationToken cancellation) override;
};

/// Reads a link from a launch parameter, such as that of a notification.
class ParamDeepLinkRecoverer final : public BaseDeepLinkRecoverer {
 public:
  ParamDeepLinkRecoverer(std::string name, int priority, std::string parameter,
                         std::shared_ptr<const IDeepLinkConverter> converter)
      : BaseDeepLinkRecoverer(std::move(name), priority, std::move(converter)), _parameter(std::move(parameter)) {}

  std::optional<DeepLinkData> Recover(const AppSource& source) const override {
    return Parse(source.GetParameter(_parameter));
  }

 private:
  std::string _parameter;
};

}  // namespace Veltrane
