/*
 * Builds the address of a language file by filling a pattern with the project, platform,
 * environment, key and language. GetUrl has Format fill the path first, then checks the base
 * address and joins the two.
 */
#include "framework/platform/locale/location_data.h"

#include <algorithm>

#include "framework/platform/network/uri.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

void EnvironmentData::Describe(Engine::TypeBuilder<EnvironmentData>& type) {
  type.Field("environmentType", &EnvironmentData::EnvironmentType)
      .Field("id", &EnvironmentData::Id)
      .Field("secretKey", &EnvironmentData::SecretKey);
}

std::optional<std::string> LocationData::Format(std::string pattern, const std::string& lang,
                                                EnvironmentType environmentType) const {
  const auto environment = std::ranges::find(EnvironmentsData, environmentType, &EnvironmentData::EnvironmentType);
  if (environment == EnvironmentsData.end()) return std::nullopt;
  const auto fill = [&pattern](std::string_view placeholder, std::string_view value) {
    // The search resumes after the inserted value, so a value that contains its own placeholder
    // cannot loop forever. Repeats are filled too, as UrlFormat needs for "<PROJ>".
    for (std::size_t at = 0; (at = pattern.find(placeholder, at)) != std::string::npos; at += value.size()) {
      pattern.replace(at, placeholder.size(), value);
    }
  };
  fill(ProjectIdPlaceholder, ProjectId);
  fill(PlatformPlaceholder, DefaultPlatform);
  fill(EnvionmentIdPlaceholder, environment->Id);
  fill(SecretKeyPlaceholder, environment->SecretKey);
  // Each call also searches the values put in before it; the language comes last, so no other fill
  // touches its text.
  fill(LanguagePlaceholder, lang);
  return pattern;
}

std::optional<std::string> LocationData::GetUrl(const std::string& lang, EnvironmentType environmentType) const {
  const auto path = Format(UrlFormat, lang, environmentType);
  // An empty base address leaves here, before the scheme check below could throw for it.
  if (!path || BaseUrl.empty()) return std::nullopt;
  const Uri base(BaseUrl);
  if (base.Scheme() != "https" && !(base.Scheme() == "http" && base.IsLoopback())) {
    throw std::invalid_argument("The address of the translation service must be https");
  }
  return StringUtils::CombineUri(BaseUrl, *path);
}

}  // namespace Veltrane
