#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace Veltrane {

/// Encrypts and decrypts data in place.
class ICryptographer {
 public:
  virtual ~ICryptographer() = default;
  virtual void Encrypt(std::span<std::uint8_t> data) = 0;
  virtual void Decrypt(std::span<std::uint8_t> data) = 0;
};

/// XORs data with a repeating key. This is obfuscation, not encryption.
class XorCryptographer final : public ICryptographer {
 public:
  /// A non-ASCII character counts as "?".
  explicit XorCryptographer(std::string_view key);
  explicit XorCryptographer(std::vector<std::uint8_t> keys) : Keys(std::move(keys)) {}

  void Encrypt(std::span<std::uint8_t> data) override;
  void Decrypt(std::span<std::uint8_t> data) override { Encrypt(data); }

  std::vector<std::uint8_t> Keys;  // must not be empty
};

}  // namespace Veltrane
