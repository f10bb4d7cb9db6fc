#pragma once

#include <map>

#include "imsocket/client/IReceiver.h"
#include "imsocket/client/ServiceClient.h"
#include "imsocket/client/Wire.h"
#include "runtime/Limits.h"

namespace google::protobuf {
class Descriptor;
}

namespace velmora {

// A service client that keeps nothing, written as a table. Each line is an operation: its items, its sub-command and
// its two messages. How the items become messages stands with the items (see Wire).
//
//   Operation<SignInReq, SignInResp> signIn{this, "sign_in", "CSignInReq", "CSignInResp"};
//
//   IMSocket::sign().signIn(request, callback);
//
// The callback comes once at most. Its content is the answer's item, whatever the code; none without a body.
class Service : public ServiceClient, public IReceiver {
 public:
  using Args = std::vector<std::any>;

  enum Kind {
    PLAIN,
    RECEIPT,  // its code alone tells what was done, also when the rest of the answer does not decode
    LOGIN,
    QUICK_CONNECT,
  };

  // Without an answer's item, the answer is its code alone. A detail in the request is named by every later request of
  // every service.
  template <class Req, class Resp = void>
  struct Operation {
    Service* const service;
    const char *const subCmd, *const request, *const reply = nullptr;
    const Kind kind = PLAIN;

    void operator()(const Req& item, const SocketCallback& callback, Args args = {}) const {
      const auto message = service->make(request);
      if (!Wire::write(item, *message)) return;
      if constexpr (!std::is_void_v<Resp>) service->replies_[subCmd] = {reply, read<Resp>, kind == RECEIPT};
      if constexpr (requires { item.detail; }) setDetail(item.detail);
      if constexpr (Req::LOGS_IN) Control::getInstance().loginBegins(item.account);
      service->send(subCmd, item, message, callback, std::move(args), kind);
    }
  };
  // An operation for which the server has no request: nothing is sent, and no answer comes.
  template <class... Req>
  struct Unserved {
    void operator()(const Req&..., const SocketCallback&, const Args& = {}) const {}
  };

  // What it may be told without a question.
  struct Notice {
    std::string subCmd;
    std::shared_ptr<Wire::Message> message;  // empty
    size_t most;                             // bytes of it
  };

  const char* cmd() const { return cmd_; }
  std::vector<Notice> notices() const;
  bool receive(const ReqContextItem& item) override;

 protected:
  // What becomes of a body that does not decode.
  enum class Unreadable {
    IGNORED,  // as if nothing had come: a request goes on waiting
    FAILS,    // a reply is a failure at once
    EMPTY,    // as if there were no body: a reply has its code, and listeners are told without content
  };

  // Any message of a file stands for it.
  Service(const char* cmd, std::vector<const google::protobuf::Descriptor*> schema,
          Unreadable unreadable = Unreadable::IGNORED)
      : cmd_(cmd), schema_(std::move(schema)), unreadable_(unreadable) {}

  using Read = std::any (*)(const Wire::Message&, int code, QByteArrayView body);

  // Listeners of the event hear the item of the notification, which bears the same name unless told otherwise. What
  // tells something in few words has a limit of its own.
  template <class Item>
  void notifies(const char* event, const char* message, const char* name = nullptr,
                size_t most = limits::MESSAGE_BYTES) {
    notifies(event, message, read<Item>, name, most);
  }
  void notifies(const char* event, const char* message, Read read, const char* name = nullptr,
                size_t most = limits::MESSAGE_BYTES) {
    notices_[name ? name : event] = {message, read, false, event, most};
  }
  // What came in, still without content.
  static SocketDataAgent agentOf(const ReqContextItem& item);
  // Before the caller hears of it.
  virtual void answered(SocketDataAgent&) {}

 private:
  struct Reader {
    const char* message;
    Read read;
    bool isReceipt = false;
    const char* event = nullptr;
    size_t most = limits::MESSAGE_BYTES;
  };

  template <class Item>
  static std::any read(const Wire::Message& message, int code, QByteArrayView body) {
    auto item = Wire::read<Item>(message, code, body);
    return item ? std::any(*std::move(item)) : std::any();
  }
  std::shared_ptr<Wire::Message> make(const char* message) const;
  void send(const char* subCmd, const ServerReqBase& item, std::shared_ptr<const Wire::Message> message,
            const SocketCallback& callback, Args args, Kind kind) const;
  static void setDetail(const QString& detail);

  const char* const cmd_;
  const std::vector<const google::protobuf::Descriptor*> schema_;
  const Unreadable unreadable_;
  std::map<std::string, Reader> replies_, notices_;  // by sub-command
};

}  // namespace velmora
