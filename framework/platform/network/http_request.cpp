/*
 * Keeps a request's address, body, parameters and encoding in step. A new address or body drops
 * the parameters kept for it; new parameters rewrite the text and are then kept beside it with
 * their types. BeforeSend packs the body once and notes that in _hasCalledEncode, by which
 * BodyParams knows to unpack and which a new body clears. ToAttr and FromAttr take the request,
 * packed or not, to its stored form and back.
 */
#include "framework/platform/network/http_request.h"

#include <algorithm>

#include "framework/data/attr/forms/url_query_attr.h"
#include "framework/platform/network/http_encoding.h"
#include "framework/util/text/base64.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

namespace {
// Clones on the way in and out, so that no caller holds the dictionary that copies of a request
// share.
std::optional<AttrDic> CopyOf(const std::optional<AttrDic>& params) {
  return params ? std::optional(params->Clone().AsDic()) : std::nullopt;
}
}  // namespace

// ToAttr stores these names and FromAttr looks them up, so a renamed value would no longer be
// found in stored requests.
void Describe(Engine::EnumBuilder<HttpRequest::MethodType>& values) {
  using enum HttpRequest::MethodType;
  values.Values<GET, POST, PUT, HEAD, DELETE>();
}

HttpRequest::HttpRequest(Uri url, MethodType method) : HttpRequest() {
  _url = std::move(url);
  Method = method;
}

void HttpRequest::SetUrl(std::optional<Uri> url) {
  _url = std::move(url);
  _queryParams.reset();
}

void HttpRequest::SetBody(std::optional<std::string> body) {
  _body = std::move(body);
  _bodyParams.reset();
  // The header described the packed body that has just been replaced, so it goes too.
  if (std::exchange(_hasCalledEncode, false)) RemoveHeader(ContentEncodingHeader);
}

void HttpRequest::AddHeader(std::string key, std::string value) {
  if (HasHeader(key)) throw std::invalid_argument("The request has the header " + key + " already");
  Headers.Set(std::move(key), std::move(value));
}

std::optional<std::string> HttpRequest::GetHeader(std::string_view key) const {
  const std::string* value = Headers.Find(key);
  return value ? std::optional(*value) : std::nullopt;
}

void HttpRequest::SetBodyEncoding(std::string encoding) {
  if (_hasCalledEncode)
    throw std::logic_error(
        Engine::Format("Request Body already encoded with {0}. It will not be encoded again!", _bodyEncoding));
  _bodyEncoding = std::move(encoding);
}

bool HttpRequest::CompressBody() const {
  return HttpEncoding::IsCompressed(_bodyEncoding);
}

void HttpRequest::SetCompressBody(bool compress) {
  SetBodyEncoding(compress ? HttpEncoding::DefaultBodyCompression : "");
}

std::vector<std::string> HttpRequest::AcceptEncodings() const {
  const std::string* header = Headers.Find(AcceptEncodingHeader);
  if (!header) return {};
  const auto items = Engine::Split(*header, AcceptEncodingSeparator);
  return {items.begin(), items.end()};
}

bool HttpRequest::AcceptCompressed() const {
  return std::ranges::any_of(AcceptEncodings(), &HttpEncoding::IsCompressed);
}

void HttpRequest::SetAcceptCompressed(bool accept) {
  std::vector<std::string> items = AcceptEncodings();
  // Touches only the encodings known here: "br" becomes "br,deflate,gzip,lz4" with true, and "br"
  // again with false. If nothing is left, the header goes altogether.
  for (const std::string_view encoding : HttpEncoding::CompressedEncodings) {
    if (!accept) std::erase(items, encoding);
    if (accept && !std::ranges::count(items, encoding)) items.emplace_back(encoding);
  }
  std::erase_if(items, [](const std::string& item) { return Engine::Trim(item).empty(); });
  if (items.empty()) return RemoveHeader(AcceptEncodingHeader);
  Headers.Set(AcceptEncodingHeader, StringUtils::Join(items, {&AcceptEncodingSeparator, 1}));
}

void HttpRequest::BeforeSend() {
  // A second call would pack the packed body again.
  if (_hasCalledEncode) return;
  // A header set by hand would make AddHeader throw below, or name an encoding that a plain body
  // does not have.
  RemoveHeader(ContentEncodingHeader);
  if (_body && !_bodyEncoding.empty()) {
    SetBody(HttpEncoding::Encode(*_body, _bodyEncoding));
    AddHeader(ContentEncodingHeader, _bodyEncoding);
  }
  // Comes last because SetBody clears it. It is set for a body left plain too, and then
  // _bodyEncoding is empty and Decode returns the text unchanged.
  _hasCalledEncode = true;
}

std::optional<AttrDic> HttpRequest::QueryParams() const {
  // Parameters that were set come back with their types; otherwise the query is parsed at each
  // call, and the result is not kept.
  if (_queryParams || !_url || _url->Query().empty()) return CopyOf(_queryParams);
  return UrlQueryAttrParser().Parse(_url->Query()).AsDic();
}

void HttpRequest::SetQueryParams(const std::optional<AttrDic>& params) {
  // The query needs an address to be part of, so a request without one gets this placeholder.
  if (!_url) _url = Uri("file:///");
  _url->SetQuery(params ? UrlQueryAttrSerializer().Serialize(*params) : "");
  _queryParams = CopyOf(params);
}

void HttpRequest::RemoveQueryParam(std::string_view key) {
  // Writes back only when the key was there, so that a miss leaves the address as it was written.
  if (auto params = QueryParams(); params && params->Remove(key)) SetQueryParams(params);
}

std::optional<AttrDic> HttpRequest::BodyParams() const {
  if (_bodyParams || !_body) return CopyOf(_bodyParams);
  return UrlQueryAttrParser().Parse(_hasCalledEncode ? HttpEncoding::Decode(*_body, _bodyEncoding) : *_body).AsDic();
}

void HttpRequest::SetBodyParams(const std::optional<AttrDic>& params) {
  SetBody(params ? std::optional(UrlQueryAttrSerializer().Serialize(*params)) : std::nullopt);
  // A content type that the caller has chosen stays.
  if (!HasHeader(ContentTypeHeader)) AddHeader(ContentTypeHeader, ContentTypeUrlencoded);
  // Must follow SetBody, which drops the kept parameters.
  _bodyParams = CopyOf(params);
}

void HttpRequest::RemoveBodyParam(std::string_view key) {
  if (auto params = BodyParams(); params && params->Remove(key)) SetBodyParams(params);
}

// The type must match exactly, so a form type with a charset behind it does not count. A POST with
// a JSON body has its parameters in the query.
bool HttpRequest::ParamsInBody() const {
  return Method == MethodType::POST &&
         (!_body || _body->empty() || GetHeader(ContentTypeHeader) == ContentTypeUrlencoded);
}

// Null parameters start as an empty dictionary.
AttrDic HttpRequest::With(std::optional<AttrDic> params, std::string_view key, Attr value) {
  AttrDic changed = params.value_or(AttrDic());
  changed.Set(key, std::move(value));
  return changed;
}

AttrDic HttpRequest::ToAttr() const {
  AttrDic data;
  if (_url) data.Set("url", _url->ToString());
  data.Set("method", Engine::ToText(Method));
  data.Set("headers", AttrDic(Headers));
  // Base64, since a packed body is binary. Its Content-Encoding goes along among the headers and
  // tells FromAttr that it is packed.
  if (_body) data.Set("body", ToBase64(*_body));
  data.Set("timeout", Timeout);
  data.Set("activity_timeout", ActivityTimeout);
  if (!Proxy.empty()) data.Set("proxy", Proxy);
  return data;
}

void HttpRequest::FromAttr(const AttrDic& data) {
  SetUrl(data.ContainsKey("url") ? std::optional(Uri(data["url"].ToString())) : std::nullopt);

  const auto& methods = Engine::Type::Of<MethodType>().Enumerators;
  const std::string name = data["method"].ToString();
  const auto method = std::ranges::find(methods, name, &Engine::Type::Enumerator::Name);
  if (method == methods.end()) throw std::invalid_argument("There is no HTTP method \"" + name + "\"");
  Method = static_cast<MethodType>(method->Value);

  // Comes before the headers and the flag: SetBody clears the flag, and may remove
  // Content-Encoding.
  SetBody(data.ContainsKey("body") ? std::optional(FromBase64(data["body"].ToString())) : std::nullopt);
  const AttrDic headers = data["headers"].AsDic();
  for (const auto& [key, value] : headers) Headers.Set(key, value.ToString());
  if (headers.ContainsKey(ContentEncodingHeader)) {  // it was stored with its body packed
    _bodyEncoding = headers[ContentEncodingHeader].ToString();
    // Keeps BeforeSend from packing the body a second time.
    _hasCalledEncode = true;
  }

  const auto seconds = [](const Attr& value) {
    // Cuts to whole seconds: 2.9 gives 2. But 0.4 gives 1, since 0 would mean the default or no
    // limit.
    return value.ToFloat() > 0 ? std::max(1.0f, std::trunc(value.ToFloat())) : 0;
  };
  Timeout = seconds(data["timeout"]);
  ActivityTimeout = seconds(data["activity_timeout"]);
  if (data.ContainsKey("proxy")) Proxy = data["proxy"].ToString();
}

std::string HttpRequest::ToString() const {
  std::string text = Engine::ToText(Method) + " " + (_url ? _url->ToString() : "[null]") + "\n";
  // Each header ends its own line, so the extra break leaves an empty line before the body.
  if (!Headers.empty()) text += ToStringHeaders() + "\n";
  if (_body && !_body->empty()) text += *_body + "\n";
  return text;
}

std::string HttpRequest::ToStringHeaders() const {
  return StringUtils::DictToString(Headers, "{0}: {1}\n");
}

}  // namespace Veltrane
