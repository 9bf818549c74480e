#include "framework/extras/util/cryptographer.h"

#include <stdexcept>

#include "engine/object/text.h"

namespace Veltrane {

XorCryptographer::XorCryptographer(std::string_view key) {
  for (const char16_t unit : Engine::ToUtf16(key)) Keys.push_back(unit < 0x80 ? static_cast<std::uint8_t>(unit) : '?');
}

void XorCryptographer::Encrypt(std::span<std::uint8_t> data) {
  if (Keys.empty()) throw std::invalid_argument("The key must hold at least one byte");
  for (std::size_t at = 0; at < data.size(); ++at) data[at] ^= Keys[at % Keys.size()];
}

}  // namespace Veltrane
