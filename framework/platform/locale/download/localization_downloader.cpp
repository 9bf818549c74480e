#include "framework/platform/locale/download/localization_downloader.h"

#include "engine/files/web_request.h"
#include "framework/data/storage/files/file_utils.h"
#include "framework/data/storage/files/paths_manager.h"
#include "framework/platform/locale/download/language_file.h"
#include "framework/platform/locale/languages_mapping.h"
#include "framework/platform/network/clients/enjin_web_request_http_client.h"
#include "framework/util/log/guarded.h"
#include "framework/util/log/log.h"
#include "framework/util/update/time/step_callback.h"

namespace Veltrane {

namespace {

using EtagType = LocalizationDownloader::EtagType;

LocalizationDownloader::DownloadResponse ReadDownload(std::string_view etagHeader, std::string body) {
  const bool isWeak = etagHeader.starts_with("W/");
  std::string etag(etagHeader.substr(isWeak ? 2 : 0));
  std::erase(etag, '"');
  return {isWeak ? EtagType::Weak : EtagType::Unspecified, std::move(etag), std::move(body)};
}

/// A server's tag as a part of a file name, reversibly. "_" is escaped too, or a tag could pass for a weak one.
std::string EncodeEtag(std::string_view etag) {
  std::string encoded;
  for (const char c : Engine::EscapeUrl(etag)) encoded += c == '_' ? "%5F" : std::string_view(&c, 1);
  return encoded;
}

std::string DownloadFailure(std::string_view reason) {
  return Engine::Format("Localization download failed with error: {0}", reason);
}

std::string UndefinedEnvironment(EnvironmentType environmentType) {
  return Engine::Format("Undefined ${0} environment", Engine::ToText(environmentType));
}

}  // namespace

LanguageDownloadException::LanguageDownloadException(int code, const std::string& message)
    : std::runtime_error(Engine::Format("{0}: {1}", code, message)) {}

void LocalizationDownloader::Describe(Engine::TypeBuilder<LocalizationDownloader>& type) {
  type.Required(&LocalizationDownloader::_httpClient).Required(&LocalizationDownloader::_mapping);
}

LocalizationDownloader::LocalizationDownloader(std::string bundleDir) : _bundleDir(std::move(bundleDir)) {
  PathsManager::CallOnLoaded(Engine::Method<&LocalizationDownloader::InitPaths>(this));
}

void LocalizationDownloader::InitPaths() {
  CachePath = PathsManager::Combine(PathsManager::TemporaryDataPath(), CacheDir);
  BundlePath = PathsManager::Combine(PathsManager::DataPath(), _bundleDir);
}

// ---------------------------------------------------------------- The cache

std::string LocalizationDownloader::GetLocalizationPath(const std::string& lang) const {
  return PathsManager::Combine(BundlePath, lang + JsonExtension);
}

std::optional<std::string> LocalizationDownloader::GetLocalizationPathPrefix(const std::string& lang,
                                                                             EnvironmentType environmentType) const {
  const auto prefix = Location.Format(FilePrefixFormat, lang, environmentType);
  return prefix ? std::optional(PathsManager::Combine(CachePath, *prefix)) : std::nullopt;
}

std::vector<std::string> LocalizationDownloader::FindCachedFiles(const std::string& lang,
                                                                 EnvironmentType environmentType) const {
  const auto prefix = GetLocalizationPathPrefix(lang, environmentType);
  if (!prefix || !FileUtils::ExistsDirectory(CachePath)) return {};
  std::vector<std::string> files = FileUtils::GetFilesInDirectory(CachePath);
  std::erase_if(files, [&](const std::string& file) {
    return !file.starts_with(*prefix) || !Engine::ToLower(file).ends_with(JsonExtension);
  });
  return files;
}

std::string LocalizationDownloader::FindLocalizationFile(const std::string& lang,
                                                         EnvironmentType environmentType) const {
  const std::vector<std::string> files = FindCachedFiles(lang, environmentType);
  return files.empty() ? "" : files.front();
}

std::string LocalizationDownloader::FindEncodedEtag(const std::string& lang, EnvironmentType environmentType) const {
  const std::string file = FindLocalizationFile(lang, environmentType);
  return file.empty()
             ? ""
             : file.substr(0, file.rfind('.')).substr(GetLocalizationPathPrefix(lang, environmentType)->size());
}

std::string LocalizationDownloader::FindLanguageEtag(const std::string& lang, EnvironmentType environmentType) const {
  const std::string encoded = FindEncodedEtag(lang, environmentType);
  return Engine::UnescapeUrl(encoded.substr(encoded.starts_with(EtagWeak) ? EtagWeak.size() : 0));
}

EtagType LocalizationDownloader::FindEtagType(const std::string& lang, EnvironmentType environmentType) const {
  return FindEncodedEtag(lang, environmentType).starts_with(EtagWeak) ? EtagType::Weak : EtagType::Unspecified;
}

std::optional<std::string> LocalizationDownloader::FindEtagHeader(const std::string& lang,
                                                                  EnvironmentType environmentType) const {
  return RequiresEtagHeader(FindLanguageEtag(lang, environmentType), FindEtagType(lang, environmentType));
}

std::optional<std::string> LocalizationDownloader::RequiresEtagHeader(const std::string& etag,
                                                                      EtagType etagType) const {
  if (etag.empty() || !CacheUsingEtag) return std::nullopt;
  return (etagType == EtagType::Weak ? "W/\"" : "\"") + etag + "\"";
}

void LocalizationDownloader::Store(const std::string& lang, EnvironmentType environmentType,
                                   const DownloadResponse& download) {
  const auto prefix = GetLocalizationPathPrefix(lang, environmentType);
  if (!prefix) throw LanguageDownloadException("invalid environment type");
  try {
    if (LanguageFile::Parse(download.Body).empty()) throw std::runtime_error("it has no texts");
  } catch (const std::runtime_error& error) {
    throw LanguageDownloadException(Engine::Format("invalid data: {0}", error.what()));
  }
  const std::string file = Engine::Format("{0}{1}{2}{3}", *prefix, EtagToString(download.EtagType),
                                          EncodeEtag(download.Etag), JsonExtension);
  FileUtils::WriteAllBytes(file, download.Body);
  for (const std::string& other : FindCachedFiles(lang, environmentType)) {
    if (other != file) FileUtils::DeleteFile(other);
  }
  if (!CacheUsingEtag) FileUtils::WriteAllBytes(GetLocalizationPath(lang), download.Body);
}

// ---------------------------------------------------------------- Through the HTTP client

void LocalizationDownloader::DownloadLocalization(const std::string& lang, EnvironmentType environmentType,
                                                  Engine::Action finish) {
  try {
    if (Send(lang, environmentType, finish)) return;
  } catch (const std::exception& error) {
    LogE(DownloadFailure(error.what()));
  }
  finish();
}

bool LocalizationDownloader::Send(const std::string& lang, EnvironmentType environmentType,
                                  const Engine::Action& finish) {
  if (lang.empty() || Location.BaseUrl.empty()) return false;
  const auto url = Location.GetUrl(lang, environmentType);
  if (!url) {
    LogW(DownloadFailure(UndefinedEnvironment(environmentType)));
    return false;
  }
  HttpRequest request(*url);
  if (const auto etag = FindEtagHeader(lang, environmentType)) request.AddHeader(IfNoneMatchHeader, *etag);
  request.Timeout = Timeout;
  const auto onResponse = [this, lang, environmentType, finish](const HttpResponse& response) {
    OnResponse(lang, environmentType, response);
    RunGuarded(finish);
  };
  _httpClient->Send(std::move(request), Engine::Tied(this, onResponse));
  return true;
}

void LocalizationDownloader::OnResponse(const std::string& lang, EnvironmentType environmentType,
                                        const HttpResponse& response) {
  if (response.StatusCode == HttpResponse::NotModified) return;
  try {
    if (response.HasError()) throw LanguageDownloadException(response.Error.ToString());
    const DownloadResponse download = ReadDownload(response.GetHeader(EtagHeader).value_or(""), response.Body());
    if (!download.Etag.empty() && !download.Body.empty()) Store(lang, environmentType, download);
  } catch (const std::exception& error) {
    LogE(DownloadFailure(error.what()));
  }
}

void LocalizationDownloader::DownloadSupportedLanguages(EnvironmentType environmentType, Engine::Action finish) {
  StepCallbackBuilder steps(std::move(finish));
  for (const std::string& lang : _mapping->DownloadableLanguagesList())
    DownloadLocalization(lang, environmentType, steps.Add());
  steps.Ready();
}

// ---------------------------------------------------------------- As tasks

Engine::Task<LocalizationDownloader::DownloadResponse> LocalizationDownloader::DownloadLanguage(
    std::string lang, EnvironmentType environmentType, Engine::CancellationToken token) {
  if (token.IsCancelled()) throw Engine::TaskCancelled();
  if (lang.empty()) throw std::invalid_argument("Language identifier cannot be empty (lang)");
  const auto url = Location.GetUrl(lang, environmentType);
  if (!url) throw LanguageDownloadException(UndefinedEnvironment(environmentType));

  const auto request = std::make_shared<Engine::WebRequest>(*url);
  if (const auto etag = FindEtagHeader(lang, environmentType)) request->SetHeader(IfNoneMatchHeader, *etag);
  request->SetTimeout(EnjinWebRequestUtils::WholeSeconds(Timeout));
  request->Send();
  const Engine::TaskSource<> done;
  token.Register([done] { done.SetCancelled(); });
  Engine::Routines::Get().Start(Await(request, done), this);
  co_await done.Task();

  using Result = Engine::WebRequest::Result;
  if (request->Outcome() == Result::ConnectionError) throw LanguageDownloadException(request->Error());
  if (request->Outcome() == Result::ProtocolError)
    throw LanguageDownloadException(request->ResponseCode(), request->Text());
  co_return ReadDownload(request->ResponseHeader(EtagHeader), request->Bytes());
}

Engine::Routine LocalizationDownloader::Await(std::shared_ptr<Engine::WebRequest> request, Engine::TaskSource<> done) {
  while (!request->IsDone()) co_yield Engine::Routine::NextFrame{};
  done.SetResult();
}

Engine::Task<> LocalizationDownloader::DownloadLanguage(EnvironmentType environmentType, std::string lang,
                                                        Engine::CancellationToken token) {
  const DownloadResponse download = co_await DownloadLanguage(lang, environmentType, token);
  if (download.Body.empty()) {
    LogE(Engine::Format("{0} `{1} language download failed with error: invalid data", Engine::ToText(environmentType),
                        lang));
  } else {
    Store(lang, environmentType, download);
  }
}

Engine::Task<> LocalizationDownloader::DownloadSupportedLanguage(EnvironmentType environmentType, std::string lang,
                                                                 Engine::CancellationToken token) {
  return DownloadLanguage(environmentType, std::move(lang), std::move(token));
}

Engine::Task<> LocalizationDownloader::DownloadSupportedLanguages(EnvironmentType environmentType,
                                                                  Engine::CancellationToken token) {
  for (const std::string& lang : _mapping->DownloadableLanguagesList())
    co_await DownloadLanguage(environmentType, lang, token);
}

}  // namespace Veltrane
