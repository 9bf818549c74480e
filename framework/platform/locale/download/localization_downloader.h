#pragma once

#include "engine/frame/task.h"
#include "framework/platform/locale/location_data.h"

namespace Engine {
class WebRequest;
}

namespace Veltrane {

class HttpResponse;
class IHttpClient;
class LanguagesMapping;

class LanguageDownloadException : public std::runtime_error {
 public:
  explicit LanguageDownloadException(const std::string& message) : std::runtime_error(message) {}
  LanguageDownloadException(int code, const std::string& message);
};

/// Fetches language files from the translation service into a cache of one file a language. The file's name holds its
/// entity tag, so that an unchanged file costs no body. Only a file that is good and not empty gets in.
class LocalizationDownloader final : public Engine::Object {
 public:
  static constexpr float DefaultTimeout = 20;
  static constexpr const char* JsonExtension = ".json";
  static constexpr const char* CacheDir = "localization";
  static constexpr const char* EtagHeader = "Etag";
  static constexpr const char* IfNoneMatchHeader = "If-None-Match";
  static constexpr const char* FilePrefixFormat = "<PROJ>_localization_<PLAT>_<ENV>_<LANG>_";
  static constexpr std::string_view EtagWeak = "weak_";

  enum class EtagType { Weak, Unspecified };
  struct DownloadResponse {
    LocalizationDownloader::EtagType EtagType = LocalizationDownloader::EtagType::Unspecified;
    std::string Etag;
    std::string Body;
  };

  static void Describe(Engine::TypeBuilder<LocalizationDownloader>& type);
  explicit LocalizationDownloader(std::string bundleDir);

  float Timeout = DefaultTimeout;
  std::string BundlePath;  // of the packaged files
  std::string CachePath;
  /// False, for the tool that updates the packaged files: every download is a full one, and replaces them too.
  bool CacheUsingEtag = true;
  LocationData Location;

  /// Sets the two paths, as soon as the game's own are known.
  void InitPaths();
  /// The packaged file of a language.
  std::string GetLocalizationPath(const std::string& lang) const;
  /// The cached one; empty when there is none.
  std::string FindLocalizationFile(const std::string& lang, EnvironmentType environmentType) const;
  std::string FindLanguageEtag(const std::string& lang, EnvironmentType environmentType) const;
  EtagType FindEtagType(const std::string& lang, EnvironmentType environmentType) const;

  std::optional<std::string> GetLocalizationPathPrefix(const std::string& lang, EnvironmentType environmentType) const;
  /// The value of "If-None-Match"; null when none is to be sent.
  std::optional<std::string> RequiresEtagHeader(const std::string& etag, EtagType etagType) const;
  /// As file names have it.
  static std::string_view EtagToString(EtagType type) { return type == EtagType::Weak ? EtagWeak : ""; }

  /// `finish` is called once, however it ends; failures are logged. A build without a base address downloads nothing.
  void DownloadLocalization(const std::string& lang, EnvironmentType environmentType, Engine::Action finish);
  void DownloadSupportedLanguages(EnvironmentType environmentType, Engine::Action finish);

  // These bypass the HTTP client, and fail with LanguageDownloadException.
  /// Fetches without caching.
  Engine::Task<DownloadResponse> DownloadLanguage(std::string lang, EnvironmentType environmentType,
                                                  Engine::CancellationToken token);
  /// Fetches and caches.
  Engine::Task<> DownloadLanguage(EnvironmentType environmentType, std::string lang, Engine::CancellationToken token);
  Engine::Task<> DownloadSupportedLanguage(EnvironmentType environmentType, std::string lang,
                                           Engine::CancellationToken token);
  /// One after the other, until one fails.
  Engine::Task<> DownloadSupportedLanguages(EnvironmentType environmentType, Engine::CancellationToken token);

 private:
  std::vector<std::string> FindCachedFiles(const std::string& lang, EnvironmentType environmentType) const;
  /// What the name of the cached file holds between its prefix and its extension.
  std::string FindEncodedEtag(const std::string& lang, EnvironmentType environmentType) const;
  std::optional<std::string> FindEtagHeader(const std::string& lang, EnvironmentType environmentType) const;
  /// False when there is nothing to ask for.
  bool Send(const std::string& lang, EnvironmentType environmentType, const Engine::Action& finish);
  void OnResponse(const std::string& lang, EnvironmentType environmentType, const HttpResponse& response);
  void Store(const std::string& lang, EnvironmentType environmentType, const DownloadResponse& download);
  Engine::Routine Await(std::shared_ptr<Engine::WebRequest> request, Engine::TaskSource<> done);

  IHttpClient* _httpClient = nullptr;
  LanguagesMapping* _mapping = nullptr;
  std::string _bundleDir;
};

}  // namespace Veltrane
