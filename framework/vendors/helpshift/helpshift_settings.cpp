/*
 * Holds the support kit's settings and turns them into the maps that the kit is given. The
 * Describe functions name the fields as the settings data spells them, while the two ToConfig
 * methods write the kit's own keys. Flags become words on the way, and the contact mode becomes
 * its description.
 */
#include "framework/vendors/helpshift/helpshift_settings.h"

#include "engine/device/device.h"
#include "framework/util/types/enum_utils.h"

namespace Veltrane {

namespace {
// The maps carry flags as these words and not as booleans.
const char* YesOrNo(bool flag) {
  return flag ? "yes" : "no";
}
}  // namespace

void InstallData::Describe(Engine::TypeBuilder<InstallData>& type) {
  type.Field("apiKey", &InstallData::ApiKey)
      .Field("domainName", &InstallData::DomainName)
      .Field("iOSAppId", &InstallData::iOSAppId)
      .Field("androidAppId", &InstallData::AndroidAppId)
      .Field("disableEntryExitAnimations", &InstallData::DisableEntryExitAnimations)
      .Field("enableInboxPolling", &InstallData::EnableInboxPolling)
      .Field("enableLogging", &InstallData::EnableLogging);
}

const std::string& InstallData::AppId() const {
  // Any platform but the iPhone gets the Android id.
  return Engine::Device::Get().Platform == Engine::Platform::iPhone ? iOSAppId : AndroidAppId;
}

AttrDic InstallData::ToConfig() const {
  // With the default values this gives "no", "yes" and "no", as only the inbox polling is on.
  return {{"disableEntryExitAnimations", YesOrNo(DisableEntryExitAnimations)},
          {"enableInboxPolling", YesOrNo(EnableInboxPolling)},
          {"enableLogging", YesOrNo(EnableLogging)}};
}

void Describe(Engine::EnumBuilder<ContactMode>& values) {
  using enum ContactMode;
  // These texts are also what ToConfig sends to the kit, so changing one changes more than the
  // settings.
  values.Value<CONTACT_US_ALWAYS>("always")
      .Value<CONTACT_US_NEVER>("never")
      .Value<CONTACT_US_AFTER_VIEWING_FAQS>("after_viewing_faqs")
      .Value<CONTACT_US_AFTER_MARKING_ANSWER_UNHELPFUL>("after_marking_answer_unhelpful");
}

void APIData::Describe(Engine::TypeBuilder<APIData>& type) {
  type.Field("enableContactUs", &APIData::EnableContactUs)
      .Field("presentFullScreenOniPad", &APIData::PresentFullScreenOniPad)
      .Field("enableFullPrivacy", &APIData::EnableFullPrivacy)
      .Field("showConversationInfoScreen", &APIData::ShowConversationInfoScreen)
      .Field("gotoConversation", &APIData::GotoConversation)
      .Field("requireEmail", &APIData::RequireEmail)
      .Field("hideNameAndEmail", &APIData::HideNameAndEmail)
      .Field("showSearchOnNewConversation", &APIData::ShowSearchOnNewConversation)
      .Field("showConversationResolutionQuestion", &APIData::ShowConversationResolutionQuestion)
      .Field("enableTypingIndicator", &APIData::EnableTypingIndicator);
}

AttrDic APIData::ToConfig() const {
  // CONTACT_US_AFTER_VIEWING_FAQS becomes "after_viewing_faqs"; "always" is the fallback.
  return {{"enableContactUs", EnumUtils::GetDescription(EnableContactUs, "always")},
          {"enableFullPrivacy", YesOrNo(EnableFullPrivacy)},
          {"showConversationInfoScreen", YesOrNo(ShowConversationInfoScreen)},
          {"showConversationResolutionQuestion", YesOrNo(ShowConversationResolutionQuestion)},
          {"enableTypingIndicator", YesOrNo(EnableTypingIndicator)},
          {"gotoConversationAfterContactUs", YesOrNo(GotoConversation)},
          {"requireEmail", YesOrNo(RequireEmail)},
          {"hideNameAndEmail", YesOrNo(HideNameAndEmail)},
          {"showSearchOnNewConversation", YesOrNo(ShowSearchOnNewConversation)}};
}

}  // namespace Veltrane
