#include "services/network/Mail.h"

#include <fcntl.h>
#include <fmt/chrono.h>
#include <openssl/evp.h>
#include <sys/stat.h>

#include "platform/base/AppLocal.h"
#include "platform/base/Log.h"
#include "platform/services/Links.h"
#include "platform/tasks/Waits.h"
#include "services/network/HttpCrossUtils.h"
#include "services/network/Transfers.h"

namespace gems {
namespace {

constexpr long kTimeOutSeconds = 20;

// The head of a mail is made of single lines of plain characters.
std::string Subject(const std::string& subject) {
  std::string base64((subject.size() + 2) / 3 * 4, '\0');
  EVP_EncodeBlock(reinterpret_cast<unsigned char*>(base64.data()),
                  reinterpret_cast<const unsigned char*>(subject.data()), static_cast<int>(subject.size()));
  return "Subject: =?utf-8?B?" + base64 + "?=";
}

std::string MailTime(int64_t seconds) {
  return fmt::format("{:%a, %d %b %Y %H:%M:%S} +0000", fmt::gmtime(seconds));
}

// The reader's copy is as old as the file.
std::string Disposition(const std::string& path) {
  struct statx file {};
  statx(AT_FDCWD, path.c_str(), 0, STATX_BASIC_STATS | STATX_BTIME, &file);
  std::string name = path.substr(path.rfind('/') + 1);
  std::erase(name, '"');
  return fmt::format(
      "Content-Disposition: attachment; filename=\"{}\"; creation-date=\"{}\"; modification-date=\"{}\"; "
      "read-date=\"{}\"",
      name, MailTime(file.stx_btime.tv_sec), MailTime(file.stx_mtime.tv_sec),
      MailTime(file.stx_atime.tv_sec));
}

bool IsOneAddress(std::string_view text) {
  return text.find('@') != text.npos && text.find_first_of(" \t\r\n<>,;") == text.npos;
}

// What went wrong; empty on success.
Task<std::string> Deliver(Mail::Server server, Mail::Letter letter) {
  if (!IsOneAddress(server.user) || !IsOneAddress(letter.to)) co_return "not a mail address";
  const auto transfer = std::make_shared<Transfer>();
  const std::string url = fmt::format("smtp://{}:{}", server.address, server.port);
  transfer->Set(CURLOPT_URL, url.c_str());
  transfer->Set(CURLOPT_USE_SSL, long{CURLUSESSL_ALL});
  transfer->Set(CURLOPT_TIMEOUT, kTimeOutSeconds);
  transfer->Set(CURLOPT_USERNAME, server.user.c_str());
  transfer->Set(CURLOPT_PASSWORD, server.password.c_str());

  transfer->Set(CURLOPT_MAIL_FROM, server.user.c_str());
  transfer->recipients.reset(curl_slist_append(nullptr, letter.to.c_str()));
  transfer->Set(CURLOPT_MAIL_RCPT, transfer->recipients.get());
  transfer->AddHeader("Date: " + MailTime(Clock::Get().UtcNowMs() / 1000));
  transfer->AddHeader("From: <" + server.user + ">");
  transfer->AddHeader("To: <" + letter.to + ">");
  transfer->AddHeader(Subject(letter.subject));
  curl_mimepart* body = transfer->AddPart();
  curl_mime_data(body, letter.body.data(), letter.body.size());
  curl_mime_type(body, "text/plain; charset=utf-8");
  curl_mime_encoder(body, "base64");
  if (!letter.attachment.empty()) {
    curl_mimepart* file = transfer->AddPart();
    if (curl_mime_filedata(file, letter.attachment.c_str()) != CURLE_OK) co_return "no such attachment";
    curl_mime_type(file, "application/octet-stream");
    curl_mime_encoder(file, "base64");
    curl_mime_headers(file, curl_slist_append(nullptr, Disposition(letter.attachment).c_str()), 1);
  }

  AppLocal<Transfers>().Start(transfer);
  co_await Until([&] { return transfer->finished.load(); });
  co_return transfer->error;
}

}  // namespace

void Mail::Write(const std::string& to, const std::string& subject, const std::string& body) {
  Json::Object texts;
  if (!subject.empty()) texts.push_back({"subject", subject});
  if (!body.empty()) texts.push_back({"body", body});
  OpenLink("mailto:" + HttpCrossUtils::Escape(to) + HttpCrossUtils::Query(texts));
}

Task<bool> Mail::SendAsync(Server server, Letter letter) {
  LogInfo("Mail sending...");
  const std::string problem = co_await Deliver(std::move(server), std::move(letter));
  if (problem.empty()) {
    LogInfo("Mail send !");
  } else {
    LogError("A mail was not sent: {}", problem);
  }
  co_return problem.empty();
}

}  // namespace gems
