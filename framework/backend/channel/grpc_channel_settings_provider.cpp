/*
 * Carries channel options from one login to the next start of the program. OnNewGenericData stores
 * them as JSON in the preferences, or deletes them when the login brings none. Options later takes
 * the text out, deletes it for good and only then parses it, falling back to the defaults if that
 * fails. Names that IsAllowed rejects are skipped, whatever the backend sends for them.
 */
#include "framework/backend/channel/grpc_channel_settings_provider.h"

#include <algorithm>
#include <limits>
#include <string_view>

#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "engine/files/file_writer.h"
#include "engine/files/preferences.h"
#include "framework/backend/protocol/protocol_json.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {

/// Options that change which host the channel talks to, or whose certificate it accepts; and limits that the answer to a
/// login may exceed.
constexpr std::string_view kRefused[] = {"grpc.ssl_target_name_override",
                                         "grpc.default_authority",
                                         "grpc.server_uri",
                                         "grpc.http_proxy",
                                         "grpc.http_connect_server",
                                         "grpc.http_connect_headers",
                                         "grpc.max_send_message_length",
                                         "grpc.max_receive_message_length"};

/// A name of other characters could be read as a refused one: the library ends it at a zero byte.
bool IsAllowed(const std::string& name) {
  constexpr std::string_view kCharacters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789._-";
  // "grpc.keepalive_time_ms" passes, while "grpc.http_proxy" is on the list and does not. A space
  // or a zero byte anywhere in the name is enough to reject it.
  return name.find_first_not_of(kCharacters) == name.npos && std::ranges::find(kRefused, name) == std::end(kRefused);
}

}  // namespace

void GRPCChannelSettingsProvider::Describe(Engine::TypeBuilder<GRPCChannelSettingsProvider>& type) {
  type.Required(&GRPCChannelSettingsProvider::_parser).Required(&GRPCChannelSettingsProvider::_formatter);
}

// The keepalive times are milliseconds: a ping after 20 seconds, and another 20 to wait for its
// answer. The two message limits are also among the refused names, which is how
// LoadChannelSettings recognises them as defaults to keep.
std::vector<ChannelOption> GRPCChannelSettingsProvider::DefaultChannelOptions() {
  constexpr int kUnlimited = std::numeric_limits<int>::max();
  return {{"grpc.max_receive_message_length", kUnlimited},
          {"grpc.max_send_message_length", kUnlimited},
          {"grpc.keepalive_permit_without_calls", 1},
          {"grpc.keepalive_time_ms", 20000},
          {"grpc.keepalive_timeout_ms", 20000},
          {"grpc.http2.max_pings_without_data", kUnlimited},
          {"grpc.http2.min_time_between_pings_ms", 1000}};
}

std::vector<ChannelOption> GRPCChannelSettingsProvider::Options() {
  const std::string json = Engine::Preferences::Get().Text(ChannelSettingsStorageKey);
  if (json.empty()) return DefaultChannelOptions();
  // Deleted before parsing, so a text that throws is not met again at the next start.
  ClearChannelSettings();
  Engine::Preferences::Get().Flush();
  // Without the wait the program could end while the deletion is still being written, and the same
  // options would return at the next start.
  Engine::FileWriter::Get().Wait();  // the channel is made next, which may end the program
  try {
    return LoadChannelSettings(json);
  } catch (const std::exception& error) {
    LogX(error, this);
    return DefaultChannelOptions();
  }
}

// Stored options replace the defaults as a set and are not merged one by one. If only
// "grpc.keepalive_time_ms" with 5000 is stored, the result has three entries: the two message
// limits and that one. The other four keepalive and ping defaults are gone.
std::vector<ChannelOption> GRPCChannelSettingsProvider::LoadChannelSettings(const std::string& json) const {
  Rpc::User_Login_GenericData_ChannelSettings settings;
  _parser->Parse(json, settings);
  std::vector<ChannelOption> options = DefaultChannelOptions();  // of these, the ones that no backend may set
  std::erase_if(options, [](const ChannelOption& option) { return IsAllowed(option.Name); });
  for (const auto& option : settings.options()) {
    // One option without a value discards the whole set, since Options catches this and returns
    // the defaults. A refused name costs only that option.
    if (!option.has_string_value() && !option.has_int_value()) {
      throw std::invalid_argument("The channel option " + option.name() + " has no value");
    }
    if (!IsAllowed(option.name())) {
      LogW("The channel option " + option.name() + " of the backend is refused");
    } else if (option.has_string_value()) {
      options.push_back({option.name(), option.string_value()});
    } else {
      options.push_back({option.name(), static_cast<int>(option.int_value())});
    }
  }
  return options;
}

void GRPCChannelSettingsProvider::OnNewGenericData(const Rpc::User_Login_GenericData& data) {
  // An empty set is deleted and not stored, because loading it would remove the defaults that a
  // backend may set and put nothing in their place.
  data.channel_settings().options().empty() ? ClearChannelSettings() : StoreChannelSettings(data.channel_settings());
}

void GRPCChannelSettingsProvider::StoreChannelSettings(const Rpc::User_Login_GenericData_ChannelSettings& settings) {
  Engine::Preferences::Get().SetText(ChannelSettingsStorageKey, _formatter->Format(settings));
}

void GRPCChannelSettingsProvider::ClearChannelSettings() {
  Engine::Preferences::Get().Delete(ChannelSettingsStorageKey);
}

}  // namespace Veltrane
