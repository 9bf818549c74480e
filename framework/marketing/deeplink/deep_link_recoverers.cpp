/*
 * Holds the shared steps of plugins that answer at once through a converter: a cancellation check,
 * then the conversion.
 */
#include "framework/marketing/deeplink/deep_link_recoverers.h"

namespace Veltrane {

BaseDeepLinkRecoverer::Recovery BaseDeepLinkRecoverer::RecoverDeepLink(AppSource source,
                                                                       Engine::CancellationToken cancellation) {
  // Thrown inside a coroutine, so it reaches the caller through the task.
  if (cancellation.IsCancelled()) throw Engine::TaskCancelled();
  co_return Recover(source);
}

std::optional<DeepLinkData> BaseDeepLinkRecoverer::Parse(const std::optional<std::string>& link) const {
  return _converter && !link.value_or("").empty() ? _converter->Parse(*link) : std::nullopt;
}

Engine::Task<std::string> DeepLinkConverterGenerator::GenerateDeepLink(const DeepLinkData& data,
                                                                       Engine::CancellationToken cancellation) {
  if (cancellation.IsCancelled()) return {};
  // Without a converter the link is empty, which makes the service go on to the next generator.
  return Engine::Task<std::string>::FromResult(_converter ? _converter->Serialize(data) : "");
}

}  // namespace Veltrane
