#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace gems {

// A server on this machine. Each connection is served by a thread of its own and closed after that.
class LocalServer {
 public:
  class Connection {
   public:
    explicit Connection(int socket) : _socket(socket) {}
    // What comes next; empty when the other side has hung up.
    std::string Receive() const {
      std::string text(1 << 16, '\0');
      text.resize(static_cast<size_t>(std::max<ssize_t>(0, recv(_socket, text.data(), text.size(), 0))));
      return text;
    }
    void Send(const std::string& text) const { send(_socket, text.data(), text.size(), MSG_NOSIGNAL); }

   private:
    int _socket;
  };

  explicit LocalServer(std::function<void(const Connection&)> serve) : _serve(std::move(serve)) {
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof(address);
    bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
    getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
    listen(_socket, 16);
    _thread = std::thread([this] { Accept(); });
  }
  // Waits until everybody has hung up.
  ~LocalServer() {
    shutdown(_socket, SHUT_RDWR);
    _thread.join();
    close(_socket);
  }

  int port = 0;

 private:
  void Accept() {
    std::vector<std::thread> threads;
    for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0;) {
      threads.emplace_back([this, client] {
        _serve(Connection(client));
        close(client);
      });
    }
    for (std::thread& thread : threads) thread.join();
  }

  std::function<void(const Connection&)> _serve;
  int _socket = socket(AF_INET, SOCK_STREAM, 0);
  std::thread _thread;
};

}  // namespace gems
