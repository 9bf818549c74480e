/*
 * Gathers facts about a Linux computer from system files, environment variables and system calls.
 * The constructor reads those that stay the same once, into fields that can be overwritten
 * afterwards. The screen's density and the network are looked up at each call unless an override
 * is set, and the unique id is made once and kept in the preferences. OpenUrl checks an address
 * before it passes it to a replacement or to SDL.
 */
#include "engine/device/device.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/random.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <thread>

#include "engine/files/file.h"
#include "engine/files/preferences.h"
#include "engine/frame/loop.h"
#include "engine/object/console.h"
#include "engine/object/text.h"

namespace Engine {

namespace {

constexpr const char* UniqueIdKey = "device.id";
constexpr float UsualDpi = 96;

/// Of the system; empty if absent. The firmware's own names may hold any bytes.
std::string ReadText(const char* file) {
  return RepairUtf8(ReadFile(file).value_or(""));
}

/// The value after "name<separator>" in a file of such lines; empty if absent.
std::string LineOf(const char* file, std::string_view name, char separator) {
  const std::string text = ReadText(file);
  for (const std::string_view line : Split(text, '\n')) {
    const std::size_t at = line.find(separator);
    // Splits at the first separator, so later ones stay in the value. The first matching line
    // wins, which for /proc/cpuinfo means the first processor listed.
    if (at != std::string_view::npos && Trim(line.substr(0, at)) == name) return std::string(Trim(line.substr(at + 1)));
  }
  return "";
}

std::string ReadModel() {
  const std::string maker(Trim(ReadText("/sys/class/dmi/id/sys_vendor")));
  const std::string model(Trim(ReadText("/sys/class/dmi/id/product_name")));
  // A maker that the model already begins with is not repeated: "Acme" and "Acme X1" give "Acme
  // X1", "Acme" and "X1" give the same. An empty maker leaves the model alone.
  return model.empty() ? "Computer" : model.starts_with(maker) ? model : maker + " " + model;
}

std::string ReadOperatingSystem() {
  utsname system{};
  ::uname(&system);
  std::string name = LineOf("/etc/os-release", "PRETTY_NAME", '=');
  std::erase(name, '"');
  return Format("{0} {1} ({2})", system.sysname, system.release, name);
}

/// "lt_LT.UTF-8" gives "lt".
std::string ReadLanguage() {
  // In the order of precedence that POSIX gives them. An empty variable counts as unset.
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = ::getenv(variable);
    if (!value || !*value) continue;
    const std::string_view locale = value;
    const std::string_view language = locale.substr(0, locale.find_first_of("_.@"));
    if (language == "C" || language == "POSIX") return "";
    if (language == "nb" || language == "nn") return "no";
    if (language != "zh") return std::string(language);
    // Tested on the whole locale, since `language` has lost the region: "zh_TW.UTF-8" gives
    // "zh-Hant", "zh_CN" and a bare "zh" give "zh-Hans".
    const bool traditional = locale.starts_with("zh_TW") || locale.starts_with("zh_HK") || locale.starts_with("zh_MO");
    return traditional ? "zh-Hant" : "zh-Hans";
  }
  return "";
}

Reachability LookUpReachability() {
  ifaddrs* all = nullptr;
  if (::getifaddrs(&all) != 0) return Reachability::None;
  Reachability best = Reachability::None;
  for (const ifaddrs* one = all; one; one = one->ifa_next) {
    const unsigned wanted = IFF_UP | IFF_RUNNING;
    // The loopback flag is in the mask but not in the wanted value, so an interface must be up,
    // running and not the loopback. Entries may come without an address.
    if (!one->ifa_addr || (one->ifa_flags & (wanted | IFF_LOOPBACK)) != wanted) continue;
    if (one->ifa_addr->sa_family != AF_INET && one->ifa_addr->sa_family != AF_INET6) continue;
    const std::string_view name = one->ifa_name;
    const bool carrier = name.starts_with("ww") || name.starts_with("ppp");
    // Relies on the order of the enum: a local network outranks a carrier's, whichever is listed
    // first.
    best = std::max(best, carrier ? Reachability::CarrierNetwork : Reachability::LocalNetwork);
  }
  ::freeifaddrs(all);
  return best;
}

}  // namespace

Device& Device::Get() {
  return Loop::Current().Part<Device>();
}

// hardware_concurrency may return 0 when the count is unknown, hence the 1. Memory is counted in
// kilobytes first: 4,194,304 pages of 4 KB are 16,777,216 KB, or 16,384 megabytes.
Device::Device()
    : Model(ReadModel()),
      OperatingSystem(ReadOperatingSystem()),
      Language(ReadLanguage()),
      ProcessorCount(static_cast<int>(std::max(1u, std::thread::hardware_concurrency()))),
      ProcessorFrequency(static_cast<int>(ParseNumber<double>(LineOf("/proc/cpuinfo", "cpu MHz", ':')).value_or(0))),
      ProcessorType(LineOf("/proc/cpuinfo", "model name", ':')),
      Memory(static_cast<int>(::sysconf(_SC_PHYS_PAGES) * (::sysconf(_SC_PAGESIZE) / 1024) / 1024)) {}

std::string Device::UniqueId() const {
  Preferences& preferences = Preferences::Get();
  std::string id = preferences.Text(UniqueIdKey);
  if (id.empty()) {
    std::uint64_t bits[2];
    // A failure returns -1, which also differs from the 16 bytes asked for and so throws.
    if (::getrandom(bits, sizeof bits, 0) != sizeof bits)
      throw std::runtime_error("The system gives no random numbers");
    for (const std::uint64_t half : bits) id += FormatValue(half).ToString("x16");
    preferences.SetText(UniqueIdKey, id);
    // Written out at once, so that a run that ends abruptly does not leave the next one to make a
    // different id. The id is 32 hexadecimal digits, 16 for each half.
    preferences.Flush();
  }
  return id;
}

float Device::ScreenDpi() const {
  if (_dpi > 0) return _dpi;
  float measured = 0;
  const bool known = SDL_WasInit(SDL_INIT_VIDEO) && SDL_GetDisplayDPI(0, &measured, nullptr, nullptr) == 0;
  return known && measured > 0 ? measured : UsualDpi;
}

Reachability Device::Reachability() const {
  // Tests whether a value was set, not which one, so an override of None counts too.
  return _reachability ? *_reachability : LookUpReachability();
}

bool Device::OpenUrl(const std::string& url, std::initializer_list<std::string_view> alsoAllowed) {
  // Without a colon the scheme is the whole address. The size comparison below then refuses it, so
  // a bare "https" does not pass.
  const std::string_view scheme = std::string_view(url).substr(0, url.find(':'));
  const auto matches = [&](std::string_view allowed) { return EqualsIgnoringCase(scheme, allowed); };
  const bool allowed =
      matches("https") || matches("http") || std::any_of(alsoAllowed.begin(), alsoAllowed.end(), matches);
  // Refuses spaces, control characters and DEL. As unsigned char, the bytes of UTF-8 above 127 are
  // not negative and pass.
  const bool clean = std::all_of(url.begin(), url.end(), [](unsigned char c) { return c > ' ' && c != 127; });
  if (scheme.size() == url.size() || !allowed || !clean) {
    Console::Warning("An address was not opened: it is no address of a page");
    return false;
  }
  // Comes after the checks, so a replacement sees only accepted addresses, and before the test for
  // a window, so it works without one.
  if (Browser) {
    Browser(url);
    return true;
  }
  // The driver's name is null until video is initialized, so that has to be tested first.
  if (!SDL_WasInit(SDL_INIT_VIDEO) || std::string_view(SDL_GetCurrentVideoDriver()) == "dummy") return false;
  if (SDL_OpenURL(url.c_str()) == 0) return true;
  Console::Warning(Format("No browser could be opened: {0}", SDL_GetError()));
  return false;
}

}  // namespace Engine
