#include "foundation/web/WebRequestBuilder.h"

#include "engine/core/Log.h"
#include "engine/data/Format.h"
#include "engine/web/Address.h"

namespace Zelmor {

void WebRequestBuilder::SetRequestURL(std::string requestURL, bool endWithForwardSlash) {
  if (!Address::Parse(requestURL)) throw ArgumentError("Malformed request URI.", "requestURL");
  _requestURL = endWithForwardSlash ? EndWithForwardSlash(std::move(requestURL)) : std::move(requestURL);
}

void WebRequestBuilder::AddQueryParameter(const std::string& key, std::string value) {
  _queryParameters.Add(key, std::move(value));
}

void WebRequestBuilder::AddHeader(const std::string& key, std::string value) {
  _headers.Add(key, std::move(value));
}

void WebRequestBuilder::SetRequestBody(const IJSONSerializable& requestBody) {
  _requestBodyData = requestBody.ToJSON().ToJSONText();
}

std::string WebRequestBuilder::BuildUri() const {
  std::optional<Address> address = Address::Parse(_requestURL);
  if (!address) {
    Log::Error("Request URL not set!");
    return "";
  }
  if (!_queryParameters.entries().empty()) address->query = GetQueryString();
  return address->text();
}

std::string WebRequestBuilder::GetQueryString() const {
  const auto encode = [](const std::string& text) { return Replace(Escape(text, "-_.!*() "), " ", "+"); };
  std::vector<std::string> pairs;
  for (const auto& [name, values] : _queryParameters.entries()) {
    for (const std::string& value : values) pairs.push_back(Format("{0}={1}", encode(name), encode(value)));
  }
  return "?" + Join(pairs, "&");
}

WebRequest WebRequestBuilder::BuildWebRequest() const {
  WebRequest request{.method = _method, .address = BuildUri()};
  if (_method != "GET") {
    if (!_headers.Has("Content-Type")) request.headers.emplace_back("Content-Type", "application/json");
    request.body = _requestBodyData;
  }
  constexpr size_t bytesASecond = 2000;  // what the slowest connection carries
  if (_isTimeLimited) request.timeOut = 10 + request.body.size() / bytesASecond;
  for (const auto& [name, values] : _headers.entries()) request.headers.emplace_back(name, Join(values, ","));
  return request;
}

std::string EndWithForwardSlash(std::string path) {
  if (!path.ends_with('/')) path += '/';
  return path;
}

}  // namespace Zelmor
