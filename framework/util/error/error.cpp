/*
 * Resets errors and converts them to and from text with colons between the parts. FromString cuts
 * the code and then the message off the front with TakePart, and whatever remains is the detail,
 * further colons included.
 */
#include "framework/util/error/error.h"

#include "engine/object/text.h"

namespace Veltrane {

namespace {
constexpr char Separator = ':';

/// Removes and returns the text before the first separator, skipping the separator and the character after it.
std::string_view TakePart(std::string_view& text) {
  // Without a separator the whole text is the part, and nothing remains.
  const std::size_t end = std::min(text.find(Separator), text.size());
  const std::string_view part = text.substr(0, end);
  text.remove_prefix(std::min(end + 1, text.size()));
  std::size_t skipped = 0;
  if (!text.empty()) Engine::NextLetter(text, skipped);
  text.remove_prefix(skipped);
  return part;
}
}  // namespace

void Error::Clear() {
  Code = 0;
  Msg.clear();
  Detail.clear();
  Context.reset();
}

std::string Error::ToString() const {
  if (!HasError()) return "";
  return Detail.empty() ? Engine::Format("{0}: {1}", Code, Msg) : Engine::Format("{0}: {1}: {2}", Code, Msg, Detail);
}

Error Error::FromString(std::string_view text) {
  Error error;
  if (text.find(Separator) == std::string_view::npos) {
    error.Msg = text;
    return error;
  }
  // "5: lost: id 7: gone" gives code 5, message "lost" and detail "id 7: gone".
  error.Code = Engine::ParseNumber<std::int32_t>(TakePart(text)).value_or(0);
  error.Msg = TakePart(text);
  error.Detail = text;
  return error;
}

}  // namespace Veltrane
