/*
 * Turns linking errors into tracked events: OnLinkError picks the event name for the stage that
 * failed and hands it to TrackError with the error unchanged.
 */
#pragma once

#include "framework/backend/linking/contracts.h"
#include "framework/backend/login/server/errors_tracker.h"

namespace Veltrane {

class LinkingErrorsTracker final : public BaseErrorsTracker, public ILinkingErrorListener {
 public:
  static constexpr const char* EventNameLinkLoginError = "errors.link_login_error";
  static constexpr const char* EventNameLinkError = "errors.link_account_error";
  static constexpr const char* EventNameLinkConfirmError = "errors.link_confirm_error";
  static constexpr const char* EventNameLinkMappingError = "errors.link_mapping_error";

  static void Describe(Engine::TypeBuilder<LinkingErrorsTracker>& type) { type.Base<BaseErrorsTracker>(); }

  // LinkingService reports Login for a failed provider login, Link and LinkConfirm for failed
  // backend calls, and LinkMapping when its directory could not map accounts.
  void OnLinkError(LinkErrorType type, const Error& error) override {
    switch (type) {
      case LinkErrorType::Login:
        return TrackError(EventNameLinkLoginError, error);
      case LinkErrorType::Link:
        return TrackError(EventNameLinkError, error);
      case LinkErrorType::LinkConfirm:
        return TrackError(EventNameLinkConfirmError, error);
      case LinkErrorType::LinkMapping:
        return TrackError(EventNameLinkMappingError, error);
    }
  }
};

}  // namespace Veltrane
