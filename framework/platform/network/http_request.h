#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/object/ordered_map.h"
#include "engine/object/type.h"
#include "framework/data/attr/attr.h"
#include "framework/platform/network/uri.h"

namespace Veltrane {

enum class HttpRequestPriority { Low, Normal, High };

/// What to ask a web server, whichever client sends it. A plain value.
///
///   HttpRequest request("https://example.com/scores", HttpRequest::MethodType::POST);
///   request.AddParam("level", 12);
///   request.SetCompressBody(true);
class HttpRequest {
 public:
  enum class MethodType { GET, POST, PUT, HEAD, DELETE };

  static constexpr char AcceptEncodingSeparator = ',';
  static constexpr const char* AcceptHeader = "Accept";
  static constexpr const char* AcceptEncodingHeader = "Accept-Encoding";
  static constexpr const char* ContentTypeHeader = "Content-Type";
  static constexpr const char* ContentEncodingHeader = "Content-Encoding";
  static constexpr const char* ContentTypeUrlencoded = "application/x-www-form-urlencoded";
  static constexpr const char* ContentTypeJson = "application/json";

  /// Each accepts compressed answers.
  HttpRequest() { SetAcceptCompressed(true); }
  explicit HttpRequest(Uri url, MethodType method = MethodType::GET);
  /// Throws std::invalid_argument for what is no address.
  explicit HttpRequest(std::string_view url, MethodType method = MethodType::GET) : HttpRequest(Uri(url), method) {}
  explicit HttpRequest(const AttrDic& data) : HttpRequest() { FromAttr(data); }

  HttpRequestPriority Priority = HttpRequestPriority::Normal;
  MethodType Method = MethodType::GET;
  Engine::OrderedMap<std::string, std::string> Headers;  // by their exact names
  float Timeout = 0;                                     // seconds; 0 is the client's default
  float ActivityTimeout = 0;                             // seconds without traffic; 0 is no limit
  std::string Proxy;

  const std::optional<Uri>& Url() const { return _url; }
  void SetUrl(std::optional<Uri> url);
  const std::optional<std::string>& Body() const { return _body; }
  void SetBody(std::optional<std::string> body);

  // Headers
  /// Throws std::invalid_argument for a name that is there already.
  void AddHeader(std::string key, std::string value);
  void RemoveHeader(std::string_view key) { Headers.erase(key); }
  bool HasHeader(std::string_view key) const { return Headers.contains(key); }
  std::optional<std::string> GetHeader(std::string_view key) const;

  // Compression; see HttpEncoding
  const std::string& BodyEncoding() const { return _bodyEncoding; }
  /// Throws std::logic_error once the body is encoded, until it is replaced.
  void SetBodyEncoding(std::string encoding);
  bool CompressBody() const;
  void SetCompressBody(bool compress);
  std::vector<std::string> AcceptEncodings() const;
  bool AcceptCompressed() const;
  void SetAcceptCompressed(bool accept);
  /// Encodes the body, once. Clients call it.
  void BeforeSend();

  // Parameters. The getters return copies, null when there are none; the setters rewrite the URL or the body.
  std::optional<AttrDic> QueryParams() const;
  void SetQueryParams(const std::optional<AttrDic>& params);
  void AddQueryParam(std::string_view key, Attr value) { SetQueryParams(With(QueryParams(), key, std::move(value))); }
  bool HasQueryParam(std::string_view key) const { return Has(QueryParams(), key); }
  void RemoveQueryParam(std::string_view key);

  std::optional<AttrDic> BodyParams() const;
  void SetBodyParams(const std::optional<AttrDic>& params);
  void AddBodyParam(std::string_view key, Attr value) { SetBodyParams(With(BodyParams(), key, std::move(value))); }
  bool HasBodyParam(std::string_view key) const { return Has(BodyParams(), key); }
  void RemoveBodyParam(std::string_view key);

  /// True for a POST whose body is empty or a form. The four below go by it.
  bool ParamsInBody() const;
  std::optional<AttrDic> Params() const { return ParamsInBody() ? BodyParams() : QueryParams(); }
  void SetParams(const std::optional<AttrDic>& params) {
    ParamsInBody() ? SetBodyParams(params) : SetQueryParams(params);
  }
  void AddParam(std::string_view key, Attr value) { SetParams(With(Params(), key, std::move(value))); }
  bool HasParam(std::string_view key) const { return Has(Params(), key); }
  void RemoveParam(std::string_view key) { ParamsInBody() ? RemoveBodyParam(key) : RemoveQueryParam(key); }

  /// The form in which a request is stored. It keeps whole seconds, and no priority.
  AttrDic ToAttr() const;
  /// Throws std::invalid_argument for a broken address, method or body.
  void FromAttr(const AttrDic& data);

  /// For debugging: it shows the whole address and body.
  std::string ToString() const;
  std::string ToStringHeaders() const;

 private:
  static AttrDic With(std::optional<AttrDic> params, std::string_view key, Attr value);
  static bool Has(const std::optional<AttrDic>& params, std::string_view key) {
    return params && params->ContainsKey(key);
  }

  std::optional<Uri> _url;
  std::optional<std::string> _body;
  // As they were set, since a query loses the types of its values. Never changed in place: copies share them.
  std::optional<AttrDic> _queryParams, _bodyParams;
  std::string _bodyEncoding;
  bool _hasCalledEncode = false;
};

void Describe(Engine::EnumBuilder<HttpRequest::MethodType>& values);

}  // namespace Veltrane
