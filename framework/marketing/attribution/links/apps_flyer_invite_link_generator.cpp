/*
 * Turns a deep link record into a short invite link by way of the kit. GenerateDeepLink maps the
 * record to a config, GenerateUserInviteLink sends that to the kit as JSON and returns a task, and
 * one of the two OnInviteLink callbacks later completes the task. Both sides meet in _request,
 * which holds the request in flight.
 */
#include "framework/marketing/attribution/links/apps_flyer_invite_link_generator.h"

#include "framework/core/settings/build_time_settings.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/marketing/deeplink/deep_link_converters.h"

namespace Veltrane {

using LinkTask = Engine::Task<std::string>;

void AppsFlyerInviteLinkGenerator::Describe(Engine::TypeBuilder<AppsFlyerInviteLinkGenerator>& type) {
  type.Required(&AppsFlyerInviteLinkGenerator::_kit);
}

std::optional<std::string> AppsFlyerInviteLinkGenerator::BaseUri() {
  const auto settings = BuildTimeSettings::Load<UrlSchemeSettings>();
  if (!settings || settings->UrlScheme.empty()) return std::nullopt;
  return settings->UrlScheme + "://";
}

LinkTask AppsFlyerInviteLinkGenerator::GenerateDeepLink(const DeepLinkData& data,
                                                        Engine::CancellationToken cancellation) {
  // Clone leaves the referrer out of the value, since it travels in the config's own referrer
  // fields below.
  const std::string value = QueryDeepLinkConverter().Serialize(data.Clone());
  AppsFlyerInviteLinkConfig config;
  // QueryDeepLinkConverter reads "?" back as an empty action with no parameters, so an empty
  // record still travels as a non-empty value.
  config.DeepLinkValue = value.empty() ? "?" : value;
  config.WebDeepLink = data.WebFallback;
  config.DeepLink = BaseUri();
  config.ForceDeepLink = true;
  config.Campaign = data.Campaign;
  if (data.Referrer) {
    config.ReferrerCustomerId = data.Referrer->Id;
    config.ReferrerName = data.Referrer->Name;
    config.ReferrerImageUrl = data.Referrer->Image;
  }
  return GenerateUserInviteLink(config, std::move(cancellation));
}

LinkTask AppsFlyerInviteLinkGenerator::GenerateUserInviteLink(const AppsFlyerInviteLinkConfig::Data& data,
                                                              Engine::CancellationToken cancellation) {
  // The callbacks bring a link or an error but nothing that says which request it answers, so a
  // second request is refused while one is pending.
  if (_request && !_request->Task().IsDone())
    return LinkTask::FromFailure(std::make_exception_ptr(std::runtime_error("Another request is in progress")));
  if (cancellation.IsCancelled()) return {};

  const Engine::TaskSource<std::string> request = _request.emplace();
  cancellation.Register([request] { request.SetCancelled(); });

  AttrDic parameters;
  for (const auto& [key, value] : data) parameters.Set(key, value ? Attr(*value) : AttrValue());
  const std::string json = JsonAttrSerializer().Serialize(parameters);
  _kit->Call("generateUserInviteLink", json);
  // Sent along with the request, not when the link arrives, and with the same parameters.
  _kit->Call("sendEvent", "af_invite", json);
  return request.Task();
}

void AppsFlyerInviteLinkGenerator::OnInviteLinkSuccess(const std::string& link) {
  // Emptied before the result is set: code that resumes on the result may start a new request, and
  // clearing afterwards would wipe that one.
  if (const auto request = std::exchange(_request, std::nullopt)) request->SetResult(link);
}

void AppsFlyerInviteLinkGenerator::OnInviteLinkFailure(const std::string& error) {
  if (const auto request = std::exchange(_request, std::nullopt))
    request->SetFailure(std::runtime_error("Failed to generate the invite link: " + error));
}

}  // namespace Veltrane
