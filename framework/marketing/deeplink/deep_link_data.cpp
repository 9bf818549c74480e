/*
 * Writes deep link records and their referrers as one line of text for people to read, leaving out
 * most fields that are empty.
 */
#include "framework/marketing/deeplink/deep_link_data.h"

#include "framework/util/text/string_utils.h"

namespace Veltrane {

namespace {

// Null and empty are treated alike: both give no text, so the label does not appear without a
// value.
std::string Labelled(const char* label, const std::optional<std::string>& value) {
  return value.value_or("").empty() ? "" : label + *value;
}

}  // namespace

std::string DeepLinkReferrerData::ToString() const {
  return "[DeepLinkReferrerData" + Labelled(" Id=", Id) + Labelled(" Name=", Name) + Labelled(" Image=", Image) + "]";
}

std::string DeepLinkData::ToString() const {
  return "[DeepLinkData Action=" + Action + Labelled(" ", StringUtils::DictionaryToQuery(Parameters)) +
         Labelled(" Type=", Type) + Labelled(" WebFallback=", WebFallback) +
         (Referrer ? " Referer=" + Referrer->ToString() : "") + (Campaign ? " Campaign=" + *Campaign : "") + "]";
}

}  // namespace Veltrane
