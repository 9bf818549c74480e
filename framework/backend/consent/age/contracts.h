#pragma once

#include <string>

#include "engine/frame/task.h"
#include "engine/object/text.h"

namespace Veltrane {

struct UserAgreementPopupConfig {
  bool Skippable = false;  // it has a close button
  int DefaultAge = 0;

  std::string ToString() const { return Engine::Format("[Skippable={0} DefaultAge={1}]", Skippable, DefaultAge); }
};

struct UserAgreementPopupResult {
  bool Accepted = false;  // else closed
  int Age = 0;

  std::string ToString() const { return Engine::Format("[Accepted={0} Age={1}]", Accepted, Age); }
};

class IUserAgreementService {
 public:
  virtual ~IUserAgreementService() = default;
  /// The age popup is still due in this session.
  virtual bool DisplayPopup() const = 0;
};

class IUserAgreementListener {
 public:
  virtual ~IUserAgreementListener() = default;
  /// The popup was answered, or none was due.
  virtual void OnUserAgreementProcessed() = 0;
};

/// Shows the age popup; one at a time.
class IUserAgreementDelegate {
 public:
  virtual ~IUserAgreementDelegate() = default;
  virtual Engine::Task<UserAgreementPopupResult> ShowPopup(UserAgreementPopupConfig config,
                                                           Engine::CancellationToken token) = 0;
};

class IUserAgreementViewControllerDelegate {
 public:
  virtual ~IUserAgreementViewControllerDelegate() = default;
  virtual void OnResult(bool accepted, int age) = 0;
};

}  // namespace Veltrane
