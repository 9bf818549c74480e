#include "framework/extras/util/formatters.h"

#include "engine/object/text.h"

namespace Veltrane {

std::string Formatters::ResourceAmount(std::int64_t amount) {
  constexpr std::int64_t lastPlain = 10'000, lastThousands = 10'000'000;
  if (amount <= lastPlain) return Engine::ToText(amount);
  const auto shown = static_cast<float>(amount);
  return amount <= lastThousands ? Engine::Format("{0:0.00}K", shown / 1000)
                                 : Engine::Format("{0:0.00}M", shown / 1'000'000);
}

}  // namespace Veltrane
