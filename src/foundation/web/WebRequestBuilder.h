#pragma once

#include "engine/web/Web.h"
#include "foundation/json/JSONUtility.h"
#include "foundation/web/NameValueCollection.h"

namespace Zelmor {

/// Collects the address, query, headers and body of a request. Each `BuildWebRequest` makes a new request
/// from them.
class WebRequestBuilder {
 public:
  /// Fails with an ArgumentError, and keeps the earlier address, when the new one isn't absolute.
  void SetRequestURL(std::string requestURL, bool endWithForwardSlash = false);
  void AddQueryParameter(const std::string& key, std::string value);
  void AddHeader(const std::string& key, std::string value);
  void SetRequestBody(const IJSONSerializable& requestBody);
  /// Makes a GET give up after 10 seconds, as POST and PATCH always do; a long body gets more time.
  void LimitTime() { _isTimeLimited = true; }

  /// The address with the added query parameters. If there are any, they replace the address's own query.
  std::string BuildUri() const;
  WebRequest BuildWebRequest() const;

 protected:
  explicit WebRequestBuilder(std::string method) : _method(std::move(method)) {}

 private:
  std::string GetQueryString() const;

  std::string _method, _requestURL, _requestBodyData;
  NameValueCollection _queryParameters, _headers;
  bool _isTimeLimited = _method != "GET";
};

struct GetWebRequestBuilder : WebRequestBuilder {
  GetWebRequestBuilder() : WebRequestBuilder("GET") {}
};

// These two send their body as JSON, and their time is limited.
struct PostWebRequestBuilder : WebRequestBuilder {
  PostWebRequestBuilder() : WebRequestBuilder("POST") {}
};
struct PatchWebRequestBuilder : WebRequestBuilder {
  PatchWebRequestBuilder() : WebRequestBuilder("PATCH") {}
};

std::string EndWithForwardSlash(std::string path);

}  // namespace Zelmor
