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
  quint64 uid = 0;         // who is logged in here; 0 for nobody. The login's handler sets it, a logout clears it
  quint32 sourceType = 0;  // of the last request
  QHash<QString, QVariant> notes;  // whatever a service wants to remember of this connection

  // Tells the client something it did not ask for.
  void notify(const std::string& cmd, const std::string& subCmd, const google::protobuf::Message& message);
  // Goes on with the key and the user of an earlier connection. The client proves that it knows the key by sending it
  // encrypted under itself.
  bool resume(const std::string& proof);
  void close();
  // As when the power fails: no goodbye, and what was on its way is lost.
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

// How the server treats the line itself, whatever is said on it. For single calls there is Route.
struct Temper {
  bool oneByOne = false;  // each byte by itself
  bool silent = false;    // takes everything and says nothing
  int lateMs = 0;         // by the clients' clock, until it hears what they say
  int keyLength = 16;     // of the session keys it hands out, in bytes
  // Rude: sends this in place of each frame. The session may be reset or closed in it.
  std::function<QByteArray(IMSession&, const QByteArray& frame)> spoil;
};

// The IM server: handshake, cipher, envelope, and a table of who answers what. Services register their operations:
//
//   server.on<CUserLoginReq, CUserLoginResp>("user", "login", [](auto& session, const auto& request, auto& reply) {
//     session.uid = 1001;
//     reply.set_uid(1001);
//     return 200000;
//   });
class IMServer {
 public:
  using Reply = Operation::Reply;
  // A handler that answers this lets the client wait for ever.
  static constexpr quint32 NO_ANSWER = 0;

  explicit IMServer(World& world);
  ~IMServer();
  IMServer(const IMServer&) = delete;
  IMServer& operator=(const IMServer&) = delete;

  // Port 0 takes a free one, and the same one again after gone().
  bool listen(const QHostAddress& host = QHostAddress::LocalHost, quint16 port = 0);
  quint16 port() const { return port_; }
  QString errorText() const { return listener_.errorString(); }
  // Drops every connection and takes no new one until listen().
  void gone();
  // Every line breaks, as when a phone changes its mast. It may be back at once.
  void breakLines();

  // Registering an operation again replaces it.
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
  // An operation, registered before, carries the calls of a web server: they go by their own names.
  template <class Request>
  void carries(const std::string& cmd, const std::string& subCmd, Call (*call)(const Request&),
               QByteArray (*refusal)(const Fault&)) {
    operations_.at({cmd, subCmd}).pages = {
        [call](const google::protobuf::Message& request) { return call(static_cast<const Request&>(request)); },
        refusal};
  }

  // To each connection of that user; tells how many there are. 0 reaches every connection.
  int notify(quint64 uid, const std::string& cmd, const std::string& subCmd, const google::protobuf::Message& message);
  std::vector<std::shared_ptr<IMSession>> sessions(quint64 uid = 0) const;
  // Something that it has said has not left it yet.
  bool isSpeaking() const;
  // Complains of what the clients have left undone.
  void inspect() const;

  // Hears of everyone who says goodbye.
  std::function<void(quint64 uid)> onLogout;

  Temper temper;
  // Every request that arrived, newest last, as it was on the wire.
  std::vector<velmora::proto::CProtocolClientReq> requests;
  bool keepRequests;
  int keepAlives = 0;

 private:
  friend class IMSession;
  void accept();

  World& world_;
  Calls& calls_;
  const QString keyPart_;  // a client that sends another is shown the door
  quint16 port_ = 0;
  QTcpServer listener_;
  std::vector<std::shared_ptr<IMSession>> sessions_;
  const std::shared_ptr<Manners::Letters> letters_ = std::make_shared<Manners::Letters>();  // of broken lines
  std::map<std::pair<std::string, std::string>, Operation> operations_;
  QHash<QByteArray, QByteArray> keys_;  // handed out, by their proof
  QHash<QByteArray, quint64> users_;    // who logged in under a key
};

}  // namespace localserver
