#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

#include "engine/object/callback.h"

namespace Engine {

enum class Platform { Android, iPhone, Other };

/// How the device reaches the network.
enum class Reachability { None, CarrierNetwork, LocalNetwork };

/// The graphics device; set by the code that opens the window.
struct GraphicsFacts {
  std::string Vendor;
  std::string Name = "software";
  std::string Version;
  int ShaderLevel = 0;
  int Memory = 0;  // megabytes
  int MaxTextureSize = 8192;
};

inline constexpr bool kIsDebugBuild =
#ifdef NDEBUG
    false;
#else
    true;
#endif

/// Information about the device and the installed application. Detected on first use; command-line options and tests
/// override it:
///
///   Device::Get().Platform = Platform::Android;
class Device : public Object {
 public:
  Device();
  static Device& Get();

  Engine::Platform Platform = Platform::Other;
  std::string Model;
  std::string OperatingSystem;
  std::string Language;  // "en"; "zh-Hans" and "zh-Hant" for Chinese in its two scripts; empty when unknown
  int ProcessorCount = 1;
  int ProcessorFrequency = 0;  // MHz
  std::string ProcessorType;
  int Memory = 0;  // megabytes
  GraphicsFacts Graphics;

  std::string AppIdentifier = "com.example.game";  // this and the version are set by the program
  std::string AppVersion = "1.0";
  std::string AppBuild;               // the number of the build; may be empty
  bool IsDebugBuild = kIsDebugBuild;  // a developer build

  /// Stable across runs of this installation.
  std::string UniqueId() const;

  /// Dots per inch, never 0. SetScreenDpi overrides it; 0 clears the override.
  float ScreenDpi() const;
  void SetScreenDpi(float dpi) { _dpi = dpi; }

  /// Looked up each time, unless a value was set.
  Engine::Reachability Reachability() const;
  void SetReachability(std::optional<Engine::Reachability> reachability) { _reachability = reachability; }

  /// Opens a page outside the game. URLs may come from a server, so only http, https and the schemes in `alsoAllowed`
  /// are accepted. False if it was refused or there is no window.
  bool OpenUrl(const std::string& url, std::initializer_list<std::string_view> alsoAllowed = {});
  /// Replaces the desktop's browser in tests.
  Callback<void(const std::string& url)> Browser;

 private:
  float _dpi = 0;
  std::optional<Engine::Reachability> _reachability;
};

}  // namespace Engine
