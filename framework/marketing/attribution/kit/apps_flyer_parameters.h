#pragma once

#include <optional>
#include <string>

#include "engine/object/ordered_map.h"
#include "engine/object/text.h"

namespace Veltrane {

class AttrDic;
class Uri;

/// The texts that travel with an attribution or an invite link. Known keys have fields; the others are kept in Extra.
class AppsFlyerBaseAttributionParameters {
 public:
  using Text = std::optional<std::string>;
  using Data = Engine::OrderedMap<std::string, Text>;

  virtual ~AppsFlyerBaseAttributionParameters() = default;

  Text Channel, Campaign, DeepLink, WebDeepLink, DeepLinkValue;
  Text ReferrerCustomerId, ReferrerName, ReferrerImageUrl, MediaSource, ReferrerUID;
  Data Extra;

  bool Invited() const { return MediaSource == "af_app_invites"; }

  virtual void Clear();
  virtual void LoadKey(const std::string& key, const Text& value);
  /// Every known key is there, also when its value is absent.
  virtual Data ToData() const;

  /// In place of all that it held.
  void LoadData(const auto& pairs) {
    Clear();
    for (const auto& [key, value] : pairs) LoadKey(key, value);
  }
  void LoadData(const AttrDic& tree);
  /// Throws for what is no JSON object; the record is then unchanged.
  void LoadJson(std::string_view json);

  /// Throws std::out_of_range for an unknown key. Writing is LoadKey's: this is const, so that no copy is written to.
  const Text operator[](std::string_view key) const { return ToData().at(key); }
  std::string ToString() const;

  static std::string ValueToParam(bool value) { return value ? "true" : "false"; }
  static bool ParamToBoolean(const Text& text) { return Engine::EqualsIgnoringCase(text.value_or(""), "true"); }
};

/// What led to the install.
class AppsFlyerConversionData final : public AppsFlyerBaseAttributionParameters {
 public:
  Text Status;

  bool Organic() const { return Status == "Organic"; }
  bool NonOrganic() const { return Status == "Non-organic"; }

  void Clear() override { *this = {}; }
  void LoadKey(const std::string& key, const Text& value) override;
  Data ToData() const override;
};

/// What opened the app.
class AppsFlyerAttributionData final : public AppsFlyerBaseAttributionParameters {
 public:
  static constexpr const char* QueryParamPrefix = "af_";

  /// False, and unchanged, unless a key of the query has the prefix.
  bool LoadAppSourceUri(const Uri& uri);
};

class AppsFlyerInviteLinkConfig final : public AppsFlyerBaseAttributionParameters {
 public:
  Text BrandDomain;
  bool ForceDeepLink = false;

  void Clear() override { *this = {}; }
  void LoadKey(const std::string& key, const Text& value) override;
  Data ToData() const override;
};

}  // namespace Veltrane
