/*
 * Computes SHA-256 digests with OpenSSL and writes them as lower-case hex, either plain or in
 * hyphenated groups.
 */
#include "framework/util/crypto/cryptography_utils.h"

#include <openssl/sha.h>

#include "framework/util/text/string_utils.h"

namespace Veltrane {

std::string CryptographyUtils::SHA256(std::string_view data) {
  std::array<unsigned char, SHA256_DIGEST_LENGTH> digest;
  ::SHA256(reinterpret_cast<const unsigned char*>(data.data()), data.size(), digest.data());
  std::string text;
  for (const unsigned char byte : digest) {
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 0xF];
  }
  return text;
}

std::string CryptographyUtils::GetHashSha256(std::string_view text) {
  std::string grouped = SHA256(StringUtils::GetBytes(text));
  // Works from the back, at 56, 48 and so on down to 8, so an inserted hyphen never shifts a
  // position still to come; 64 digits become 71 characters.
  for (std::size_t at = 56; at > 0; at -= 8) grouped.insert(at, 1, '-');
  return grouped;
}

}  // namespace Veltrane
