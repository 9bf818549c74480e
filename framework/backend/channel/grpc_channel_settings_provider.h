#pragma once

#include <vector>

#include "framework/backend/login/contracts.h"
#include "framework/backend/rpc/transport/grpc_channel.h"

namespace Veltrane {

class ProtocolJsonFormatter;
class ProtocolJsonParser;

class IGRPCChannelSettingsProvider {
 public:
  virtual ~IGRPCChannelSettingsProvider() = default;
  virtual std::vector<ChannelOption> Options() = 0;
};

/// The channel's options: those that the last login brought, in place of the defaults. Only the limits of a message always
/// keep their defaults. The channel exists before the login, so the options are stored for the next start. They last that
/// one start, unless a login brings them again: options that keep the player out, or end the program, would otherwise do
/// so for good.
class GRPCChannelSettingsProvider final : public Engine::Object,
                                          public IGRPCChannelSettingsProvider,
                                          public ILoginDataListener {
 public:
  static constexpr const char* ChannelSettingsStorageKey = "morvex_channel_settings";

  static void Describe(Engine::TypeBuilder<GRPCChannelSettingsProvider>& type);
  static std::vector<ChannelOption> DefaultChannelOptions();

  /// Takes out what is stored: the next call gives the defaults. Options that cannot be used are logged and dropped.
  std::vector<ChannelOption> Options() override;
  void OnNewGenericData(const Rpc::User_Login_GenericData& data) override;

  void StoreChannelSettings(const Rpc::User_Login_GenericData_ChannelSettings& settings);
  void ClearChannelSettings();

 private:
  std::vector<ChannelOption> LoadChannelSettings(const std::string& json) const;

  ProtocolJsonParser* _parser = nullptr;
  ProtocolJsonFormatter* _formatter = nullptr;
};

}  // namespace Veltrane
