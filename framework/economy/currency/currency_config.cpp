/*
 * Describes currency configurations and caps to the engine's type system and finds a configuration
 * by its id. The lookup goes from the running services to their provider and then searches its
 * currencies one by one.
 */
#include "framework/economy/currency/currency_config.h"

#include "framework/core/services/services.h"

namespace Veltrane {

void CurrencyCap::Describe(Engine::TypeBuilder<CurrencyCap>& type) {
  // A bare number is rewritten to the object form, so 500 becomes {"_value": 500}; other JSON is
  // not rewritten.
  type.Field("_value", &CurrencyCap::_value).Short([](const Engine::Json& json) -> std::optional<Engine::Json> {
    if (!json.IsNumber()) return std::nullopt;
    return Engine::Json(Engine::Json::Members{{"_value", json}});
  });
}

std::string CurrencyCap::ToString() const {
  return Engine::ToText(_value);
}

int CurrencyCap::Compare(const std::optional<CurrencyCap>& a, const std::optional<CurrencyCap>& b) {
  // An empty optional orders below a filled one, so no cap against a cap of 0 gives 0 - 1 = -1.
  return (a > b) - (a < b);
}

void CurrencyConfig::Describe(Engine::TypeBuilder<CurrencyConfig>& type) {
  type.Field("_id", &CurrencyConfig::_id)
      .Field("_name", &CurrencyConfig::_name)
      .Field("_trackName", &CurrencyConfig::_trackName)
      .Field("_cap", &CurrencyConfig::_cap);
}

ICurrencyConfig* CurrencyReference::Load(const std::string& id) {
  Services* services = Services::Instance();
  auto* provider = services ? services->Resolve<ICurrencyConfigProvider>() : nullptr;
  // The id turns into a CurrencyReference through its implicit constructor.
  return provider ? CurrencyConfigProviderExtensions::Load(*provider, id) : nullptr;
}

ICurrencyConfig* CurrencyConfigProviderExtensions::Load(ICurrencyConfigProvider& provider,
                                                        const CurrencyReference& currency) {
  return FindById(provider.Currencies(), currency.Id());
}

}  // namespace Veltrane
