#include "framework/marketing/deeplink/deep_link_recoverers.h"

namespace Veltrane {

BaseDeepLinkRecoverer::Recovery BaseDeepLinkRecoverer::RecoverDeepLink(AppSource source,
                                                                       Engine::CancellationToken cancellation) {
  if (cancellation.IsCancelled()) throw Engine::TaskCancelled();
  const std::string link = LinkOf(source).value_or("");
  if (!_converter || link.empty()) co_return std::nullopt;
  co_return _converter->Parse(link);
}

Engine::Task<std::string> DeepLinkConverterGenerator::GenerateDeepLink(const DeepLinkData& data,
                                                                       Engine::CancellationToken cancellation) {
  if (cancellation.IsCancelled()) return {};
  return Engine::Task<std::string>::FromResult(_converter ? _converter->Serialize(data) : "");
}

}  // namespace Veltrane
