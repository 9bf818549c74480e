#pragma once

#include "engine/object/type.h"
#include "framework/data/attr/attr.h"

namespace Veltrane {

/// The support account. Its key comes with a build's settings, never with the code.
struct InstallData {
  static void Describe(Engine::TypeBuilder<InstallData>& type);
  /// That of the running platform.
  const std::string& AppId() const;
  /// In the kit's words.
  AttrDic ToConfig() const;

  std::string ApiKey;
  std::string DomainName;
  std::string iOSAppId;
  std::string AndroidAppId;
  bool DisableEntryExitAnimations = false;
  bool EnableInboxPolling = true;
  bool EnableLogging = false;
};

enum class ContactMode {
  CONTACT_US_ALWAYS,
  CONTACT_US_NEVER,
  CONTACT_US_AFTER_VIEWING_FAQS,
  CONTACT_US_AFTER_MARKING_ANSWER_UNHELPFUL
};
void Describe(Engine::EnumBuilder<ContactMode>& values);

/// How the support screens behave.
struct APIData {
  static void Describe(Engine::TypeBuilder<APIData>& type);
  AttrDic ToConfig() const;

  ContactMode EnableContactUs = ContactMode::CONTACT_US_ALWAYS;
  bool PresentFullScreenOniPad = false;
  bool EnableFullPrivacy = false;
  bool ShowConversationInfoScreen = false;
  bool GotoConversation = false;
  bool RequireEmail = false;
  bool HideNameAndEmail = false;
  bool ShowSearchOnNewConversation = false;
  bool ShowConversationResolutionQuestion = false;
  bool EnableTypingIndicator = false;
};

}  // namespace Veltrane
