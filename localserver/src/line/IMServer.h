#pragma once

#include <QtCore/QPointer>
#include <QtCore/QSet>
#include <QtNetwork/QTcpServer>
#include <QtNetwork/QTcpSocket>
#include <functional>
#include <map>
#include <memory>

#include "localserver/World.h"
#include "localserver/line/Manners.h"
#include "localserver/line/Operation.h"

namespace localserver {

class IMServer;

// One client's connection, from its handshake on.
class IMSession : public std::enable_shared_from_this<IMSession> {
 public:
  quint64 uid = 0;         // the logged-in user, 0 for nobody; set by login or resume(), cleared by logout or kickout
  quint32 sourceType = 0;  // of the last request
  QHash<QString, QVariant> notes;  // for services that want to remember something about this connection

  // Sends the client a notice, which is no answer to a request.
  void notify(const std::string& cmd, const std::string& subCmd, const google::protobuf::Message& message);
  // Continues an earlier connection, with its key and its user. `proof` is this key, encrypted with itself: only a
  // client that has the key can send it. Returns false if the server does not know the key.
  bool resume(const std::string& proof);
  void close();
  // Breaks the connection with a reset in place of a regular end. The client notices it at once, and what was on its
  // way is lost.
  void reset();

 private:
  friend class IMServer;
  struct Frame {
    qint32 cmd = 0;
    char step = 0, keyMethod = 0, cipher = 0, compression = 0;
    qint32 plainLength = 0;
    QByteArray body;
  };
  IMSession(IMServer& server, QTcpSocket* socket);

  bool open() const { return socket_ && socket_->state() == QAbstractSocket::ConnectedState; }
  void read();
  void take(const Frame& frame);
  void answer(const Frame& frame);
  void sendEnvelope(const velmora::proto::CProtocolServerResp& envelope, qint32 headerCmd, bool plain);
  void sendFrame(qint32 cmd, char step, char cipher, qint32 plainLength, const QByteArray& body);
  void sendBytes(const QByteArray& bytes);
  void sendSlowly();

  IMServer& server_;
  Manners manners_;
  QPointer<QTcpSocket> socket_;
  QByteArray input_, output_, key_;
};

// Faults and delays that tests can set for whole connections. Route does this for single calls.
struct Temper {
  bool oneByOne = false;  // sends each byte by itself
  bool silent = false;    // receives everything, and sends nothing
  int lateMs = 0;         // delay before it handles what it receives; tests measure it by their clock (Calls::later)
  int keyLength = 16;     // of the session keys, in bytes
  // If set, returns what is sent in place of each frame. It may reset or close the session.
  std::function<QByteArray(IMSession&, const QByteArray& frame)> spoil;
};

// The IM server. It decrypts the clients' requests, and passes each to the handler of its operation. Services register
// the handlers:
//
//   server.on<CUserLoginReq, CUserLoginResp>("user", "login", [](auto& session, const auto& request, auto& reply) {
//     session.uid = 1001;
//     reply.set_uid(1001);
//     return 200000;
//   });
class IMServer {
 public:
  using Reply = Operation::Reply;
  // If a handler returns this, the client gets no answer.
  static constexpr quint32 NO_ANSWER = 0;

  explicit IMServer(World& world);
  ~IMServer();
  IMServer(const IMServer&) = delete;
  IMServer& operator=(const IMServer&) = delete;

  // Port 0 selects any free port or, after gone(), the port that the server had before.
  bool listen(const QHostAddress& host = QHostAddress::LocalHost, quint16 port = 0);
  quint16 port() const { return port_; }
  QString errorText() const { return listener_.errorString(); }
  // Closes all connections, and accepts no new ones until listen().
  void gone();
  // Breaks all connections, as when a phone moves to another radio cell. The clients can connect again at once.
  void breakLines();

  // Registers an operation. Registering it again replaces its handler.
  void onRaw(const std::string& cmd, const std::string& subCmd, Reply reply);
  template <class Request, class Response, class Handler>
  void on(const std::string& cmd, const std::string& subCmd, Handler handler) {
    onRaw(cmd, subCmd, [handler](IMSession& session, const auto& envelope, std::string& body) -> quint32 {
      Request request;
      if (!request.ParseFromString(envelope.protocol_content())) return velmora::proto::PB_RESP_CLIENT_ERROR;
      Response response;
      const quint32 code = handler(session, request, response);
      response.SerializeToString(&body);
      return code;
    });
    operations_[{cmd, subCmd}].requestType = &Request::default_instance();
  }
  // Declares that the requests of a registered operation contain requests to a web server. Class Calls then records the
  // contained request, such as "/promote", and not the operation.
  template <class Request>
  void carries(const std::string& cmd, const std::string& subCmd, Call (*call)(const Request&),
               QByteArray (*refusal)(const Fault&)) {
    operations_.at({cmd, subCmd}).pages = {
        [call](const google::protobuf::Message& request) { return call(static_cast<const Request&>(request)); },
        refusal};
  }

  // Sends a notice to each connection of the user, and returns how many there are. The uid 0 stands for all
  // connections.
  int notify(quint64 uid, const std::string& cmd, const std::string& subCmd, const google::protobuf::Message& message);
  std::vector<std::shared_ptr<IMSession>> sessions(quint64 uid = 0) const;
  // Whether something that the server has sent still waits in a socket.
  bool isSpeaking() const;
  // Records a complaint about everything that a client should have sent by now but has not, such as a keep-alive.
  void inspect() const;

  std::function<void(quint64 uid)> onLogout;

  Temper temper;
  // Every request as it was received, newest last; only with keepRequests.
  std::vector<velmora::proto::CProtocolClientReq> requests;
  bool keepRequests;
  int keepAlives = 0;

 private:
  friend class IMSession;
  void accept();

  World& world_;
  Calls& calls_;
  const QString keyPart_;  // the key part that a client must send in the handshake; otherwise it is disconnected
  quint16 port_ = 0;
  QTcpServer listener_;
  std::vector<std::shared_ptr<IMSession>> sessions_;
  // Chat messages that were sent on any connection, and not acknowledged yet.
  const std::shared_ptr<Manners::Letters> letters_ = std::make_shared<Manners::Letters>();
  std::map<std::pair<std::string, std::string>, Operation> operations_;
  QHash<QByteArray, QByteArray> keys_;  // session keys, by the key encrypted with itself: the `proof` of resume()
  QHash<QByteArray, quint64> users_;    // by session key: the user who has logged in with it, until the logout
};

}  // namespace localserver
