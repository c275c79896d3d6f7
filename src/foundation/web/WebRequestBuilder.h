#pragma once

#include "engine/web/Web.h"
#include "foundation/json/JSONUtility.h"
#include "foundation/web/NameValueCollection.h"

namespace Zelmor {

/// Collects what a request consists of. Each BuildWebRequest makes a new request of the settings as they are.
class WebRequestBuilder {
 public:
  /// Fails with an ArgumentError when the address isn't absolute; the earlier one then stays.
  void SetRequestURL(std::string requestURL, bool endWithForwardSlash = false);
  void AddQueryParameter(const std::string& key, std::string value);
  void AddHeader(const std::string& key, std::string value);
  void SetRequestBody(const IJSONSerializable& requestBody);
  /// Has a GET give up after 10 seconds, as the others do, rather than wait while the answer trickles in.
  void LimitTime() { _isTimeLimited = true; }

  /// The address with the query parameters, which take the place of a query of its own.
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

// These two send their body as JSON and give up after 10 seconds.
struct PostWebRequestBuilder : WebRequestBuilder {
  PostWebRequestBuilder() : WebRequestBuilder("POST") {}
};
struct PatchWebRequestBuilder : WebRequestBuilder {
  PatchWebRequestBuilder() : WebRequestBuilder("PATCH") {}
};

std::string EndWithForwardSlash(std::string path);

}  // namespace Zelmor
