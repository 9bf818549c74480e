/*
 * Converts attribution records to and from key and value texts. Every load ends in LoadKey, one
 * pair at a time, after Clear has emptied the record; ToData goes the other way. The derived
 * records take their own keys first and leave the rest to the base, which matches them against one
 * table and keeps unknown ones in Extra.
 */
#include "framework/marketing/attribution/kit/apps_flyer_parameters.h"

#include "framework/data/attr/json_attr_parser.h"
#include "framework/platform/network/uri.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

namespace {

using Parameters = AppsFlyerBaseAttributionParameters;

// Both LoadKey and ToData walk this table, so a field listed here is read and written alike. A key
// missing from it ends up in Extra.
constexpr std::pair<const char*, Parameters::Text Parameters::*> kAttributionFields[] = {
    {"af_channel", &Parameters::Channel},
    {"campaign", &Parameters::Campaign},
    {"af_dp", &Parameters::DeepLink},
    {"af_web_dp", &Parameters::WebDeepLink},
    {"deep_link_value", &Parameters::DeepLinkValue},
    {"af_referrer_customer_id", &Parameters::ReferrerCustomerId},
    {"af_referrer_name", &Parameters::ReferrerName},
    {"af_referred_image_url", &Parameters::ReferrerImageUrl},
    {"media_source", &Parameters::MediaSource},
    {"af_referrer_uid", &Parameters::ReferrerUID}};
constexpr const char* kStatusKey = "af_status";
constexpr const char* kForceDeepLinkKey = "af_force_deeplink";
constexpr const char* kBrandDomainKey = "af_siteid";

}  // namespace

void AppsFlyerBaseAttributionParameters::Clear() {
  *this = {};
}

void AppsFlyerBaseAttributionParameters::LoadKey(const std::string& key, const Text& value) {
  for (const auto& [name, field] : kAttributionFields) {
    if (key != name) continue;
    // The text "None" means no campaign, and is stored as an absent value. In any other field it
    // stays a plain text.
    this->*field = field == &Parameters::Campaign && value == "None" ? std::nullopt : value;
    return;
  }
  Extra.Set(key, value);
}

Parameters::Data AppsFlyerBaseAttributionParameters::ToData() const {
  // Extra goes in first, so that a known field wins if Extra holds the same key.
  Data data = Extra;
  for (const auto& [name, field] : kAttributionFields) data.Set(name, this->*field);
  return data;
}

void AppsFlyerBaseAttributionParameters::LoadJson(std::string_view json) {
  const Attr tree = JsonAttrParser::SimpleParse(json);
  // Thrown before LoadData clears anything, which is what leaves the record unchanged on bad
  // input.
  if (!tree.IsDic()) throw std::invalid_argument("Attribution data must be a JSON object");
  LoadData(tree.AsDic());
}

void AppsFlyerBaseAttributionParameters::LoadData(const AttrDic& tree) {
  // The conversion is an argument, so it is finished before the other overload calls Clear.
  LoadData(tree.ToDictionary<std::string>());
}

std::string AppsFlyerBaseAttributionParameters::ToString() const {
  std::string lines;
  // An absent value and an empty one look the same here, such as "campaign = ".
  for (const auto& [key, value] : ToData()) lines += key + " = " + value.value_or("") + "\n";
  return lines;
}

void AppsFlyerConversionData::LoadKey(const std::string& key, const Text& value) {
  // Without this branch the status would land in Extra, as the base table does not know its key.
  if (key != kStatusKey) return Parameters::LoadKey(key, value);
  Status = value;
}

Parameters::Data AppsFlyerConversionData::ToData() const {
  Data data = Parameters::ToData();
  data.Set(kStatusKey, Status);
  return data;
}

bool AppsFlyerAttributionData::LoadAppSourceUri(const Uri& uri) {
  const StringUtils::Query query = StringUtils::QueryToDictionary(uri.Query());
  // One prefixed key is enough to accept the whole query: "af_channel=mail&x=1" sets Channel to
  // "mail" and puts x into Extra, while "x=1" alone, or an empty query, is refused.
  if (std::ranges::none_of(query, [](const auto& pair) { return pair.first.starts_with(QueryParamPrefix); }))
    return false;
  LoadData(query);
  return true;
}

void AppsFlyerInviteLinkConfig::LoadKey(const std::string& key, const Text& value) {
  if (key == kBrandDomainKey) {
    BrandDomain = value;
  } else if (key == kForceDeepLinkKey) {
    // Only "true", in any letter case, switches it on; an absent value gives false.
    ForceDeepLink = ParamToBoolean(value);
  } else {
    Parameters::LoadKey(key, value);
  }
}

Parameters::Data AppsFlyerInviteLinkConfig::ToData() const {
  Data data = Parameters::ToData();
  data.Set(kForceDeepLinkKey, ValueToParam(ForceDeepLink));
  data.Set(kBrandDomainKey, BrandDomain);
  return data;
}

}  // namespace Veltrane
