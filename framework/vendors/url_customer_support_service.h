/*
 * Serves customer support without a kit, by opening a fixed address on the device.
 */
#pragma once

#include "engine/device/device.h"
#include "engine/object/object.h"
#include "framework/vendors/customer_support_service.h"

namespace Veltrane {

/// Support as a web page.
class UrlCustomerSupportService final : public Engine::Object, public ICustomerSupportService {
 public:
  explicit UrlCustomerSupportService(std::string url) : _supportUrl(std::move(url)) {}

  void ShowFAQ() override { Engine::Device::Get().OpenUrl(_supportUrl); }
  // There is no conversation to show, so the call has no effect.
  void ShowConversation() override {}

 private:
  std::string _supportUrl;
};

}  // namespace Veltrane
