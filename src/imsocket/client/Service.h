#pragma once

#include <map>

#include "imsocket/client/IReceiver.h"
#include "imsocket/client/SocketListener.h"
#include "imsocket/client/Wire.h"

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
class Service : public SocketListener, public IReceiver {
 public:
  using Args = std::vector<std::any>;

  // Without an answer's item, the answer is its code alone.
  template <class Req, class Resp = void>
  struct Operation {
    Service* const service;
    const char *const subCmd, *const request, *const reply = nullptr;

    void operator()(const Req& item, const SocketCallback& callback, Args args = {}) const {
      const auto message = service->make(request);
      if (!Wire::write(item, *message)) return;
      if constexpr (!std::is_void_v<Resp>) service->replies_[subCmd] = {reply, read<Resp>};
      service->send(subCmd, item, message, callback, std::move(args));
    }
  };
  // An operation for which the server has no request: nothing is sent, and no answer comes.
  template <class... Req>
  struct Unserved {
    void operator()(const Req&..., const SocketCallback&, const Args& = {}) const {}
  };

  const char* cmd() const { return cmd_; }
  bool receive(const ReqContextItem& item) override;

 protected:
  // What becomes of a body that does not decode.
  enum class Unreadable {
    IGNORED,  // as if nothing had come: a request goes on waiting
    FAILS,    // a reply is a failure at once
    EMPTY,    // as if there were no body: a reply has its code, and listeners are told without content
  };

  // Any message of the service stands for its schema.
  Service(const char* cmd, const google::protobuf::Descriptor* schema, Unreadable unreadable = Unreadable::IGNORED)
      : cmd_(cmd), schema_(schema), unreadable_(unreadable) {}

  // Listeners of the notification's name hear its item.
  template <class Item>
  void notifies(const char* name, const char* message) {
    notices_[name] = {message, read<Item>};
  }

 private:
  struct Reader {
    const char* message;
    std::any (*read)(const Wire::Message&, int code, QByteArrayView body);
  };

  template <class Item>
  static std::any read(const Wire::Message& message, int code, QByteArrayView body) {
    auto item = Wire::read<Item>(message, code, body);
    return item ? std::any(*std::move(item)) : std::any();
  }
  std::shared_ptr<Wire::Message> make(const char* message) const;
  void send(const char* subCmd, const ServerReqBase& item, std::shared_ptr<const Wire::Message> message,
            const SocketCallback& callback, Args args) const;

  const char* const cmd_;
  const google::protobuf::Descriptor* const schema_;
  const Unreadable unreadable_;
  std::map<std::string, Reader> replies_, notices_;  // by sub-command
};

}  // namespace velmora
