#pragma once

#include <curl/curl.h>

#include <atomic>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "platform/tasks/Task.h"

namespace gems {

struct CurlRelease {
  void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
  void operator()(curl_slist* list) const { curl_slist_free_all(list); }
  void operator()(curl_mime* form) const { curl_mime_free(form); }
};

// One exchange with a server. The main thread sets it up and hands it over; from then on it belongs to the
// worker until `finished`.
struct Transfer {
  Transfer();

  template <typename Value>
  void Set(CURLoption option, Value value) {
    curl_easy_setopt(handle.get(), option, value);
  }
  void AddHeader(std::string line);
  curl_mimepart* AddPart();

  std::unique_ptr<CURL, CurlRelease> handle{curl_easy_init()};
  std::unique_ptr<curl_slist, CurlRelease> headers, recipients;
  std::unique_ptr<curl_mime, CurlRelease> form;

  std::string received;
  std::string error;  // empty on success
  // Over: it has its result, or nobody wants one any more.
  std::atomic<bool> over = false, finished = false;
};

// Runs transfers side by side on a thread of its own: they may last long, and the workers for short work
// would be missing meanwhile.
class Transfers {
 public:
  Transfers();
  ~Transfers();

  void Start(std::shared_ptr<Transfer> transfer);
  // Nobody waits for it any more.
  void Stop(Transfer& transfer);

 private:
  void Work();
  void Wake() { curl_multi_wakeup(_multi); }

  CURLM* _multi;
  std::mutex _mutex;
  std::vector<std::shared_ptr<Transfer>> _started;
  std::atomic<bool> _ending = false;
  std::thread _thread;  // last, for it uses all the others
};

}  // namespace gems
