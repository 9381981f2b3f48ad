#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/tasks/Task.h"

namespace gems {

enum class HTTP_REQUEST_TYPES { GET, POST, HEAD };

// A field of a form, or a file.
struct HttpFormSection {
  std::string name, data;
  std::string fileName, contentType;  // of a file
};

struct HttpCrossRequest {
  std::string uri;
  HTTP_REQUEST_TYPES requestType = HTTP_REQUEST_TYPES::GET;
  std::map<std::string, std::string> requestHeaders;
  std::vector<HttpFormSection> uploadData;  // of a POST
  Seconds timeOut = 15s;
  bool followsRedirects = true;
};

struct HttpCrossResponse {
  std::string error;  // empty on success; "Timeout" when it took too long
  std::string text;
  int status = 0;        // such as 404; 0 when there was no answer
  std::string redirect;  // where the answer points to, when that was not followed

  bool IsSuccess() const { return error.empty(); }
};

// Speaks with web servers.
namespace HttpCrossManager {

// Never fails: what went wrong stands in the response. A cancelled token ends the wait as usual, and the
// request with it.
Task<HttpCrossResponse> SendAsync(HttpCrossRequest request, CancellationToken token = {});

// Whether any of the known addresses can be reached.
Task<bool> CheckInternetConnectionAsync();

}  // namespace HttpCrossManager
}  // namespace gems
