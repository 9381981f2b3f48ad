#include "services/network/Transfers.h"

#include <algorithm>

namespace gems {
namespace {

constexpr int kLongestSleepMs = 60'000;  // whoever has something to do wakes the thread

size_t Receive(const char* bytes, size_t size, size_t count, void* transfer) {
  static_cast<Transfer*>(transfer)->received.append(bytes, size * count);
  return size * count;
}

}  // namespace

Transfer::Transfer() {
  Set(CURLOPT_PRIVATE, this);
  Set(CURLOPT_WRITEFUNCTION, &Receive);
  Set(CURLOPT_WRITEDATA, this);
  Set(CURLOPT_NOSIGNAL, 1L);
  Set(CURLOPT_QUICK_EXIT, 1L);  // or quitting the app could wait for a name server
}

void Transfer::AddHeader(std::string line) {
  // After a line break would come a header that nobody meant.
  std::erase_if(line, [](char c) { return c == '\r' || c == '\n'; });
  headers.reset(curl_slist_append(headers.release(), line.c_str()));
}

curl_mimepart* Transfer::AddPart() {
  if (!form) form.reset(curl_mime_init(handle.get()));
  return curl_mime_addpart(form.get());
}

Transfers::Transfers() {
  curl_global_init(CURL_GLOBAL_DEFAULT);
  _multi = curl_multi_init();
  _thread = std::thread([this] { Work(); });
}

Transfers::~Transfers() {
  _ending = true;
  Wake();
  _thread.join();
  curl_multi_cleanup(_multi);
}

void Transfers::Start(std::shared_ptr<Transfer> transfer) {
  if (transfer->headers) transfer->Set(CURLOPT_HTTPHEADER, transfer->headers.get());
  if (transfer->form) transfer->Set(CURLOPT_MIMEPOST, transfer->form.get());
  {
    std::lock_guard lock(_mutex);
    _started.push_back(std::move(transfer));
  }
  Wake();
}

void Transfers::Stop(Transfer& transfer) {
  transfer.over = true;
  Wake();
}

void Transfers::Work() {
  std::vector<std::shared_ptr<Transfer>> running;
  const auto end = [this](const std::shared_ptr<Transfer>& transfer) {
    curl_multi_remove_handle(_multi, transfer->handle.get());
    transfer->finished = true;
  };
  while (!_ending) {
    {
      std::lock_guard lock(_mutex);
      for (auto& transfer : _started) {
        curl_multi_add_handle(_multi, transfer->handle.get());
        running.push_back(std::move(transfer));
      }
      _started.clear();
    }

    int count = 0;
    curl_multi_perform(_multi, &count);
    while (const CURLMsg* message = curl_multi_info_read(_multi, &count)) {
      Transfer* transfer = nullptr;
      curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
      if (message->data.result != CURLE_OK) transfer->error = curl_easy_strerror(message->data.result);
      transfer->over = true;
    }
    std::erase_if(running, [&end](const auto& transfer) {
      if (!transfer->over) return false;
      end(transfer);
      return true;
    });
    curl_multi_poll(_multi, nullptr, 0, kLongestSleepMs, nullptr);
  }
  std::ranges::for_each(running, end);
}

}  // namespace gems
