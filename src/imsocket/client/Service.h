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

// The base of the clients for the IM server's services. A client is a table of operations:
//
//   Operation<SignInReq, SignInResp> signIn{this, "sign_in", "CSignInReq", "CSignInResp"};
//
//   IMSocket::sign().signIn(request, callback);
//
// Here, "sign_in" is the server's name for the operation. The last two texts name the protocol messages of the request
// and the answer.
//
// The callback is called at most once. It also gets refusals and time-outs, so check the result code. The content can
// be empty even after a success, for example if the answer has no body.
//
// The callback is not called if there is no session to send the request in, or if the user logs out first.
class Service : public ServiceClient, public IReceiver {
 public:
  using Args = std::vector<std::any>;

  enum Kind {
    PLAIN,
    RECEIPT,  // the result code is valid even if the answer's body does not decode; no effect with Unreadable::IGNORED
    LOGIN,
    QUICK_CONNECT,
  };

  // One operation of a service: call it to send a request. With Resp = void, the answer is only a result code. If the
  // request has a member `detail` that is not null, this text is sent with the request and with all later ones of every
  // service, as their source_detail.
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
  // An operation that the app cannot request, because the format of the server's request message is unknown. A call
  // sends nothing, and the callback is not called.
  template <class... Req>
  struct Unserved {
    void operator()(const Req&..., const SocketCallback&, const Args& = {}) const {}
  };

  // A notification that this service can receive.
  struct Notice {
    std::string subCmd;
    std::shared_ptr<Wire::Message> message;  // an empty message of the notification's type
    size_t most;                             // the largest body accepted, in bytes
  };

  const char* cmd() const { return cmd_; }
  std::vector<Notice> notices() const;
  bool receive(const ReqContextItem& item) override;

 protected:
  // How a body that does not decode is treated.
  enum class Unreadable {
    // The whole message is ignored: a request keeps waiting for its answer.
    IGNORED,
    // If the server reports success, the caller gets a FAILURE instead. A RECEIPT is the exception: its caller gets the
    // server's result code. A notification is dropped.
    FAILS,
    // A reply is treated as with FAILS. The listeners of a notification are called, but get no content.
    EMPTY,
  };

  // `schema` needs one descriptor for each .proto file that the service uses: that of any message in the file.
  Service(const char* cmd, std::vector<const google::protobuf::Descriptor*> schema,
          Unreadable unreadable = Unreadable::IGNORED)
      : cmd_(cmd), schema_(std::move(schema)), unreadable_(unreadable) {}

  using Read = std::any (*)(const Wire::Message&, int code, QByteArrayView body);

  // Registers a notification: the listeners of `event` get its content as an Item, which is read from the protocol
  // message `message`. `name` is the server's name for the notification; null if it is the same as `event`. A
  // notification whose body has more than `most` bytes is dropped. For a short kind, pass a lower limit
  // (runtime/Limits.h).
  template <class Item>
  void notifies(const char* event, const char* message, const char* name = nullptr,
                size_t most = limits::MESSAGE_BYTES) {
    notifies(event, message, read<Item>, name, most);
  }
  void notifies(const char* event, const char* message, Read read, const char* name = nullptr,
                size_t most = limits::MESSAGE_BYTES) {
    notices_[name ? name : event] = {message, read, false, event, most};
  }
  // Returns the code, type and arguments of a received item; the content is still empty.
  static SocketDataAgent agentOf(const ReqContextItem& item);
  // Called with each answer, before the caller's callback.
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
