#include "services/network/HttpCrossManager.h"

#include <algorithm>
#include <sstream>

#include "platform/services/Device.h"
#include "platform/tasks/Waits.h"
#include "services/network/HttpCrossUtils.h"
#include "services/network/NetworkConfigs.h"
#include "services/network/Transfers.h"

namespace gems {
namespace {

constexpr Seconds kCheckTimeOut = 7s;

// A request on its way. All who wait for it hold it; when the last one lets go, it ends.
class Exchange {
 public:
  explicit Exchange(HttpCrossRequest request) : _request(std::move(request)) {
    SetUp();
    AppLocal<Transfers>().Start(_transfer);
  }
  ~Exchange() { AppLocal<Transfers>().Stop(*_transfer); }

  bool IsFinished() const { return _transfer->finished; }
  HttpCrossResponse Response() const;

  // Only reading the same thing twice gives the same answer.
  bool Answers(const HttpCrossRequest& other) const {
    return _request.requestType != HTTP_REQUEST_TYPES::POST && _request.requestType == other.requestType &&
           _request.uri == other.uri && _request.requestHeaders == other.requestHeaders &&
           _request.followsRedirects == other.followsRedirects && !IsFinished();
  }

 private:
  void SetUp();

  HttpCrossRequest _request;
  std::shared_ptr<Transfer> _transfer = std::make_shared<Transfer>();
};

void Exchange::SetUp() {
  Transfer& transfer = *_transfer;
  transfer.Set(CURLOPT_URL, _request.uri.c_str());
  transfer.Set(CURLOPT_PROTOCOLS_STR, "http,https");
  transfer.Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  transfer.Set(CURLOPT_FOLLOWLOCATION, long{_request.followsRedirects});
  for (const auto& [name, value] : _request.requestHeaders) transfer.AddHeader(name + ": " + value);

  if (_request.requestType == HTTP_REQUEST_TYPES::HEAD) transfer.Set(CURLOPT_NOBODY, 1L);
  if (_request.requestType != HTTP_REQUEST_TYPES::POST) return;
  transfer.Set(CURLOPT_COPYPOSTFIELDS, "");
  for (const HttpFormSection& section : _request.uploadData) {
    curl_mimepart* part = transfer.AddPart();
    curl_mime_name(part, section.name.c_str());
    curl_mime_data(part, section.data.data(), section.data.size());
    if (!section.fileName.empty()) curl_mime_filename(part, section.fileName.c_str());
    if (!section.contentType.empty()) curl_mime_type(part, section.contentType.c_str());
  }
}

HttpCrossResponse Exchange::Response() const {
  HttpCrossResponse response{.error = _transfer->error};
  long status = 0;
  curl_easy_getinfo(_transfer->handle.get(), CURLINFO_RESPONSE_CODE, &status);
  response.status = static_cast<int>(status);
  if (response.error.empty() && status >= 400) response.error = "HTTP " + std::to_string(status);
  if (response.error.empty()) response.text = _transfer->received;
  char* redirect = nullptr;
  curl_easy_getinfo(_transfer->handle.get(), CURLINFO_REDIRECT_URL, &redirect);
  if (redirect) response.redirect = redirect;
  return response;
}

std::shared_ptr<Exchange> Begin(HttpCrossRequest request) {
  auto& running = AppLocal<std::vector<std::weak_ptr<Exchange>>>();
  std::erase_if(running, [](const auto& exchange) { return exchange.expired(); });
  for (const auto& exchange : running) {
    if (auto same = exchange.lock(); same->Answers(request)) return same;
  }
  auto exchange = std::make_shared<Exchange>(std::move(request));
  running.push_back(exchange);
  return exchange;
}

// What stands between the dots.
std::vector<std::string> LabelsOf(const std::string& host) {
  std::vector<std::string> labels;
  std::istringstream parts(host);
  for (std::string label; std::getline(parts, label, '.');) {
    if (label != "www") labels.push_back(label);
  }
  return labels;
}

// "www.gems.example" and "gems.example.org" are the same as far as both go.
bool IsSameHost(const std::string& a, const std::string& b) {
  constexpr size_t kLabels = 3;
  const auto one = LabelsOf(a), other = LabelsOf(b);
  const size_t count = std::min({kLabels, one.size(), other.size()});
  return count > 0 && std::equal(one.begin(), one.begin() + static_cast<ptrdiff_t>(count), other.begin());
}

Task<bool> Reaches(std::string address, CancellationToken token) {
  const HttpCrossRequest request{.uri = address,
                                 .requestType = HTTP_REQUEST_TYPES::HEAD,
                                 .timeOut = kCheckTimeOut,
                                 .followsRedirects = false};
  const HttpCrossResponse response = co_await HttpCrossManager::SendAsync(request, token);
  // Hotels and trains send whoever has not signed in to a page of their own.
  if (!response.redirect.empty()) {
    co_return IsSameHost(HttpCrossUtils::HostOf(address), HttpCrossUtils::HostOf(response.redirect));
  }
  co_return response.IsSuccess();
}

}  // namespace

Task<HttpCrossResponse> HttpCrossManager::SendAsync(HttpCrossRequest request, CancellationToken token) {
  if (!Device::Get().IsOnline()) co_return HttpCrossResponse{.error = "No connection"};
  const double latest = Clock::Get().ExactRealtime() + ExactSeconds(request.timeOut);
  const auto exchange = Begin(std::move(request));
  co_await Until([&] { return exchange->IsFinished() || Clock::Get().ExactRealtime() >= latest; }, token);
  co_return exchange->IsFinished() ? exchange->Response() : HttpCrossResponse{.error = "Timeout"};
}

Task<bool> HttpCrossManager::CheckInternetConnectionAsync() {
  if (!Device::Get().IsOnline()) co_return false;
  const auto& addresses = NetworkConfigs::Instance().CheckInternetUrls;
  if (addresses.empty()) co_return true;

  CancellationSource others;
  std::vector<Task<bool>> checks;
  for (const std::string& address : addresses) checks.push_back(Reaches(address, others.token()));
  const auto isReached = [](const Task<bool>& check) { return check.completed() && check.Result(); };
  co_await Until([&] {
    return std::ranges::any_of(checks, isReached) || std::ranges::all_of(checks, &Task<bool>::completed);
  });
  const bool isOnline = std::ranges::any_of(checks, isReached);
  others.Cancel();
  co_return isOnline;
}

}  // namespace gems
