/*
 * Sends real requests through the game's network code to a web server on this machine and checks
 * answers, errors and what the server was asked. Two clocks are at work: Comes lets real time pass
 * while the app's clock hardly moves, and Wait moves the app's clock while hardly any real time
 * passes. Timeouts follow the app's clock, so they can be tested without waiting for them. The
 * server handles each connection on its own thread, and tests look at its records through Requests
 * and hangUps. Address building, mail and the CRM calls are checked with the same fixture.
 */
#include <curl/curl.h>
#include <gtest/gtest.h>

#include <atomic>

#include "LocalServer.h"
#include "platform/app/Engine.h"
#include "platform/services/Links.h"
#include "platform/services/ServiceSwitches.h"
#include "services/crm/CrmRuntimeAPI.h"
#include "services/network/HttpCrossManager.h"
#include "services/network/HttpCrossUtils.h"
#include "services/network/Mail.h"
#include "services/network/NetworkConfigs.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

using Texts = std::vector<std::string>;

struct NetworkTest : testing::Test {
  // Answers as the path says, and tells what it was asked.
  struct WebServer {
    // Guards requests, which the connection threads fill while the test reads them.
    std::mutex mutex;
    Texts requests;
    std::atomic<int> hangUps = 0;
    std::mutex answers;  // held by a test that wants to be quicker than the answer

    void Serve(const LocalServer::Connection& client) {
      // A form may arrive in several pieces, so reading goes on until the closing boundary, which
      // ends in two dashes and a line break. Each POST sent here therefore has to be a multipart
      // form.
      std::string request = client.Receive();
      while (request.starts_with("POST") && !request.ends_with("--\r\n")) request += client.Receive();
      {
        // Released before the wait for answers, so a test that holds the answers back can still
        // count the requests.
        std::lock_guard lock(mutex);
        requests.push_back(request);
      }
      { std::lock_guard wait(answers); }
      if (request.find('/') == std::string::npos) return;  // hung up before it has asked
      // From the first slash up to " HTTP": "GET /a HTTP/1.1" gives "/a". A query stays part of
      // the path.
      const std::string path = request.substr(request.find('/'), request.find(" HTTP") - request.find('/'));
      if (path == "/silent") {
        // Never answers; the loop ends when the client closes the connection, which is then
        // counted.
        while (!client.Receive().empty()) {
        }
        ++hangUps;
      } else if (path == "/missing") {
        Answer(client, "404 Not Found", "Sorry");
      } else if (path == "/moved") {
        // The Location header travels inside the status text, behind a line break of its own.
        Answer(client, "302 Found\r\nLocation: /new", "");
      } else if (path == "/hotel") {
        Answer(client, "302 Found\r\nLocation: http://hotel.example/welcome", "");
      } else {
        Answer(client, "200 OK", "This is " + path);
      }
    }
    static void Answer(const LocalServer::Connection& client, const std::string& status,
                       const std::string& text) {
      // No length is sent. The text ends where the connection does, which LocalServer closes once
      // Serve returns.
      client.Send("HTTP/1.1 " + status + "\r\nConnection: close\r\n\r\n" + text);
    }
    Texts Requests() {
      std::lock_guard lock(mutex);
      return requests;
    }
  };

  // The order of these members matters at the end, when they are destroyed in reverse. The engine
  // goes first and drops its open requests, which lets silent connections finish. Then the server
  // can join its threads, and web outlives them all.
  WebServer web;
  LocalServer server{[this](const auto& client) { web.Serve(client); }};
  std::string address = "http://127.0.0.1:" + std::to_string(server.port);
  // Held by pointer so that a test can end the app while the server still runs.
  std::unique_ptr<Engine> engine = std::make_unique<Engine>(Engine::Options{});

  // The network takes real time, during which the app's clock hardly moves.
  template <typename Condition>
  bool Comes(Condition condition) {
    // Up to 5000 rounds of a millisecond give the network at least five real seconds, while the
    // app's clock moves by only 0.5. Timeouts of three or five seconds are not reached that way.
    for (int i = 0; i < 5000 && !condition(); ++i) {
      engine->Frame(0.0001);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return condition();
  }
  template <typename T>
  T Answer(const Task<T>& task) {
    // Throws instead of reading the result of a task that has not finished.
    if (!Comes([&] { return task.completed(); })) throw std::runtime_error("There is no answer.");
    return task.Result();
  }
  HttpCrossResponse Ask(const std::string& path) {
    return Answer(HttpCrossManager::SendAsync({.uri = address + path}));
  }
  void Wait(double seconds) {
    for (; seconds > 0; seconds -= 0.1) engine->Frame(0.1);
  }
};

// ---------------------------------------------------------------- requests

TEST_F(NetworkTest, AFormArrivesWithItsFilesAndHeaders) {
  const HttpCrossRequest form{.uri = address + "/form",
                              .requestType = HTTP_REQUEST_TYPES::POST,
                              .requestHeaders = {{"X-Player", "Mira"}},
                              .uploadData = {{.name = "note", .data = "a&b"},
                                             {.name = "log", .data = "line", .fileName = "log.txt"}}};
  EXPECT_EQ(Answer(HttpCrossManager::SendAsync(form)).text, "This is /form");
  const std::string request = web.Requests().front();
  // The values travel as they are in a form: "a&b" needs no encoding. Only the entry with a
  // fileName is sent as a file.
  for (const char* part :
       {"POST /form ", "X-Player: Mira", "name=\"note\"\r\n\r\na&b\r\n", "filename=\"log.txt\""}) {
    EXPECT_NE(request.find(part), request.npos) << part << " is missing in\n" << request;
  }
}

TEST_F(NetworkTest, TheAnswerSaysWhatWentWrong) {
  // The server is gone at the end of this statement, so nobody listens on its port any more.
  const int closedPort = LocalServer([](const auto&) {}).port;
  // Redirects are followed. An HTTP error drops the text the server sent with it, here "Sorry",
  // and a file address is refused although such a file may exist.
  const struct {
    std::string uri, error, text;
  } kCases[] = {
      {address + "/new", "", "This is /new"},
      {address + "/moved", "", "This is /new"},
      {address + "/missing", "HTTP 404", ""},
      {"http://127.0.0.1:" + std::to_string(closedPort), curl_easy_strerror(CURLE_COULDNT_CONNECT), ""},
      {"file:///etc/passwd", curl_easy_strerror(CURLE_UNSUPPORTED_PROTOCOL), ""},
  };
  for (const auto& [uri, error, text] : kCases) {
    const HttpCrossResponse response = Answer(HttpCrossManager::SendAsync({.uri = uri}));
    EXPECT_EQ(response.error, error) << uri;
    EXPECT_EQ(response.text, text) << uri;
  }
  ServiceSwitches::Get().offline = true;
  EXPECT_EQ(Ask("/new").error, "No connection");
}

TEST_F(NetworkTest, OnlyEqualReadsShareAnAnswer) {
  // Keeps the answers back so that all requests are under way together. Otherwise the first could
  // be done before the next is sent, and there would be nothing to share.
  std::unique_lock hold(web.answers);
  const HttpCrossRequest read{.uri = address + "/a"};
  HttpCrossRequest signedRead = read, write = read;
  signedRead.requestHeaders = {{"X-Player", "Mira"}};
  write.requestType = HTTP_REQUEST_TYPES::POST;
  write.uploadData = {{.name = "a", .data = "1"}};

  CancellationSource cancelled;
  const auto first = HttpCrossManager::SendAsync(read, cancelled.token());
  std::vector<Task<HttpCrossResponse>> others;
  for (const auto& request : {read, signedRead, write, write})
    others.push_back(HttpCrossManager::SendAsync(request));
  // Five were sent but four arrive: the two plain reads share one. The read with a header and both
  // writes, though equal to each other, go out on their own.
  EXPECT_TRUE(Comes([&] { return web.Requests().size() == 4; }));
  // Gives up only the first caller's share; the other plain read still gets its answer below.
  cancelled.Cancel();
  engine->Frame(0.1);
  EXPECT_EQ(first.status(), TaskStatus::Cancelled);
  hold.unlock();
  for (const auto& other : others) EXPECT_EQ(Answer(other).text, "This is /a");
  EXPECT_EQ(Ask("/a").text, "This is /a");
  EXPECT_EQ(web.Requests().size(), 5u) << "an answer is not kept";
}

TEST_F(NetworkTest, NobodyWaitsForASilentServerForever) {
  // On the app's clock 2.5 seconds are too few and 3.1 are enough.
  const auto late = HttpCrossManager::SendAsync({.uri = address + "/silent", .timeOut = 3s});
  ASSERT_TRUE(Comes([&] { return web.Requests().size() == 1; }));
  Wait(2.5);
  EXPECT_FALSE(late.completed());
  Wait(0.6);
  EXPECT_EQ(late.Result().error, "Timeout");
  // Giving up must also close the connection, not just finish the task.
  EXPECT_TRUE(Comes([&] { return web.hangUps == 1; }));

  CancellationSource source;
  const auto cancelled = HttpCrossManager::SendAsync({.uri = address + "/silent"}, source.token());
  // Cancelled only once the server has the request, so the hang-up can be counted.
  ASSERT_TRUE(Comes([&] { return web.Requests().size() == 2; }));
  source.Cancel();
  EXPECT_TRUE(Comes([&] { return web.hangUps == 2; }));
  EXPECT_EQ(cancelled.status(), TaskStatus::Cancelled);

  HttpCrossManager::SendAsync({.uri = address + "/silent"}).Forget();
  ASSERT_TRUE(Comes([&] { return web.Requests().size() == 3; }));
  // Even a request that nobody waits for must be dropped with the engine. The loop below ends only
  // when its connection has closed.
  engine.reset();  // the player quits
  while (web.hangUps < 3) std::this_thread::yield();
}

TEST_F(NetworkTest, OneReachableAddressIsTheInternet) {
  // With no addresses to try, the player counts as online. A silent or failing address does not
  // spoil a good one, and a redirect on the same server is fine. A 404 or a redirect to a strange
  // host, as the login page of a hotel network would give, is no proof of the internet.
  const struct {
    Texts paths;
    bool isOnline;
  } kCases[] = {{{}, true},
                {{"/silent", "/missing", "/new"}, true},
                {{"/missing", "/hotel"}, false},
                {{"/moved"}, true}};
  for (const auto& [paths, isOnline] : kCases) {
    Texts& addresses = NetworkConfigs::Instance().CheckInternetUrls;
    addresses.clear();
    for (const std::string& path : paths) addresses.push_back(address + path);
    EXPECT_EQ(Answer(HttpCrossManager::CheckInternetConnectionAsync()), isOnline)
        << testing::PrintToString(paths);
  }
}

// ---------------------------------------------------------------- addresses

TEST_F(NetworkTest, WhatIsPutIntoAnAddressStaysWhole) {
  // The second value would add a parameter of its own if & and = were not encoded, and the # would
  // cut the address short. A null value leaves the name with nothing after "=".
  const Json::Object values{{"a", 1}, {"b", "x&c=2"}, {"ü#", Json()}};
  using namespace HttpCrossUtils;
  EXPECT_EQ(CombineURL("https://gems.example", values), "https://gems.example?a=1&b=x%26c%3D2&%C3%BC%23=");
  EXPECT_EQ(ParseQueryString(CombineURL("https://gems.example", values)),
            (std::map<std::string, std::string>{{"a", "1"}, {"b", "x&c=2"}, {"ü#", ""}}));
  // One slash joins the two parts, whether or not the address already ends in one.
  EXPECT_EQ(CombineURL("https://gems.example/", "f", {}), "https://gems.example/f");
  EXPECT_EQ(CombineURL("https://gems.example", "f", {}), "https://gems.example/f");
  // Here the names are dropped and the values become path segments. The slash in "../x" is
  // encoded, so it stays one segment.
  EXPECT_EQ(CombineURLIndexed("https://gems.example", {{"a", 1}, {"b", "../x"}}),
            "https://gems.example/1/..%2Fx");
  // A text that is no address gives the fallback here, while an empty one throws.
  // CombineURLIndexed has no fallback and throws for it.
  EXPECT_EQ(CombineURL("no address", values), NetworkConfigs::Instance().FallbackAddress);
  EXPECT_THROW(CombineURL("", values), std::invalid_argument);
  EXPECT_THROW(CombineURLIndexed("no address", values), std::invalid_argument);
  // Two dots have nothing to encode and would lead one level up, so the value is refused.
  EXPECT_THROW(CombineURLIndexed("https://gems.example/players", {{"a", ".."}}), std::invalid_argument);
  EXPECT_THROW(ParseQueryString("https://gems.example?a=1&a=2"), std::invalid_argument);
}

// ---------------------------------------------------------------- mail

TEST_F(NetworkTest, ALetterKeepsItsOnlyReader) {
  // Unencoded, the subject would add a cc field to the link. The empty body leaves no parameter
  // behind.
  Mail::Write("help@gems.example", "Hi&cc=all@gems.example", "");
  EXPECT_EQ(NotedLinks(), Texts{"mailto:help%40gems.example?subject=Hi%26cc%3Dall%40gems.example"});
}

TEST_F(NetworkTest, NoPasswordGoesOverAnOpenLine) {
  std::string heard;
  {
    // Greets like a mail server and offers logins but no STARTTLS, so the line stays open to
    // listeners. The client has to give up before it sends AUTH.
    LocalServer post([&heard](const LocalServer::Connection& client) {
      client.Send("220 post.example\r\n");
      for (std::string line; !(line = client.Receive()).empty(); client.Send("250 AUTH PLAIN LOGIN\r\n"))
        heard += line;
    });
    const Mail::Server account{"127.0.0.1", post.port, "app@gems.example", "secret"};
    EXPECT_FALSE(Answer(Mail::SendAsync(account, {.to = "help@gems.example", .body = "Hello"})));
    // A line break in the recipient could carry an SMTP command of its own, so this letter must
    // fail as well.
    EXPECT_FALSE(Answer(Mail::SendAsync(account, {.to = "help@gems.example\r\nRCPT TO:<all@gems.example>"})));
  }
  // Read after the block because the end of the server joins the threads that write to heard.
  EXPECT_NE(heard.find("EHLO"), heard.npos);
  EXPECT_EQ(heard.find("AUTH"), heard.npos) << heard;
}

// ---------------------------------------------------------------- the service for players

TEST_F(NetworkTest, TheCrmIsAskedByFunctionAndWaitsFiveSeconds) {
  CrmConfigs::Instance().BaseUrl = address;
  // The function's name becomes the path and the values the query, with the slash encoded.
  EXPECT_EQ(Answer(CrmRuntimeAPI::SendGetRequest("player", {{"id", "a/b"}})).text,
            "This is /player?id=a%2Fb");
  const auto silent = CrmRuntimeAPI::SendGetRequest("silent", {});
  // 4.9 seconds leave the request open, and 0.2 more take it past the limit of five.
  Wait(4.9);
  EXPECT_FALSE(silent.completed());
  Wait(0.2);
  EXPECT_EQ(silent.Result().error, "Timeout");
}

TEST_F(NetworkTest, TheContentVersionIsWhatTheSettingsName) {
  GameConfigs::Instance().ContentDataVersion = 7;
  const struct {
    const char* name;
    const char* answer;
  } kCases[] = {
      {"Configs.GameConfigs.ContentDataVersion", "7"},
      {"Configs.GameConfigs.Other", "Member 'Other' not found on type 'Configs.GameConfigs'"},
      {"7", "Invalid format: 7 Should be like Namespace.Class.Property"},
  };
  for (const auto& [name, answer] : kCases) {
    // The setting holds the name of a member, not the version itself; ContentDataVersion looks it
    // up, so the first name gives the 7 set above.
    const auto settings = FromJsonValue<CrmConfigs>(Json::Object{{"content_data_version", name}});
    std::string found;
    // A name that leads nowhere throws. Catching the message into the same string lets one
    // comparison serve good and bad names.
    try {
      found = settings.ContentDataVersion();
    } catch (const std::invalid_argument& problem) {
      found = problem.what();
    }
    EXPECT_EQ(found, answer);
  }
}

}  // namespace
}  // namespace gems
