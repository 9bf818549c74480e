#pragma once

#include <string>
#include <string_view>

namespace Zelkin {

/// Replaces numeric references, and the named ones of Latin-1 and of common punctuation. Others stay as written.
std::string DecodeHtmlEntities(std::string_view html);

}  // namespace Zelkin
