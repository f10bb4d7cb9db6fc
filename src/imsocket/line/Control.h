#pragma once

#include <map>

#include "imsocket/line/IControl.h"
#include "imsocket/line/ReqContextItem.h"

namespace velmora {

class CustomSocket;

// Sends requests to the IM server, and passes its replies and notifications on to the service clients. Notifications
// are held back between setGate(false) and setGate(true). The app has to call polling() every second, so that requests
// can time out.
class Control : public IControl {
 public:
  static Control& getInstance();

  int clientType = 2;    // a ClientType, sent with every request; set by ICustomSocket::init()
  QString uid = "0";     // sent with every request; a login reply sets it, and nothing resets it
  QString sourceDetail;  // sent with every request once it is set

  ICustomSocket& socket() override;
  void addReq(const ReqContextItem& item) override;
  void registerIReceiveChild(const std::string& cmd, IReceiver& receiver) override;
  const std::map<std::string, IReceiver*>& receivers() const { return receivers_; }
  void keepLive(int channelId) override;
  void polling() override;
  void echo() override;
  void setBackground() override;

  // Call it when a login begins. If `account` has changed since the last login, drops notifications that were received
  // while no user was logged in. Otherwise keeps them, since the server does not send them again.
  void loginBegins(const QString& account);
  // Call it after a login. Notifications that were received while no user was logged in belong to the user who has
  // logged in. So the next loginBegins() keeps them, even if the user then spells the account differently.
  void loggedIn();
  // Whether a user has logged in on this connection. Until then, send only the login: other requests could carry the
  // former user's uid.
  bool isLoggedIn() const;

  // Returns a proof for the server that the app knows the last session key: the key, encrypted with itself. Empty
  // before the first handshake.
  QByteArray getEncryptKey();

 private:
  friend class CustomSocket;
  friend class IMSocket;
  friend class ServiceClient;

  // Handles the envelope in a decrypted body.
  void receive(const QByteArray& bytes, int dataType);
  // setGate(false) holds back further notifications, since their listeners are not ready during a login; if they take
  // more than limits::WAITING_BYTES, the largest are dropped. setGate(true) delivers the others, except those for
  // another user.
  void setGate(bool open);
  // Drops all requests in flight without calling their callbacks, and stops using the session key.
  void clear();
  // Call it after each handshake: until the next login, no user counts as logged in. Drops unanswered requests, since
  // they could otherwise be sent again when another user has logged in. Also drops held notifications that no longer
  // matter, such as the one that the user was logged out.
  void sessionStarted();

  using Envelope = std::shared_ptr<const proto::CProtocolServerResp>;
  struct Held {
    Envelope envelope;
    int dataType;
    QString owner;
  };

  Control();
  ~Control() override;
  void reply(const Envelope& envelope, int dataType);
  void notify(const Envelope& envelope, int dataType);
  void sendBare(int headerCmd, const QString& line);
  // Returns the uid of this session's user; NOBODY before the login, when `uid` is still that of the last session.
  QString owner() const { return uid == earlierUid_ ? NOBODY : uid; }
  // Whether a held notification may be delivered now: only to its owner, or to any user if it has none (NOBODY).
  bool concerns(const QString& owner) const { return owner == NOBODY || owner == uid; }

  static inline const QString NOBODY = "0";
  std::unique_ptr<CustomSocket> socket_;
  std::map<std::string, IReceiver*> receivers_;
  quint32 seq_ = 0;
  std::map<quint32, ReqContextItem> pending_;  // requests in flight by seq; dropped when a new session begins
  std::string body_;                           // buffer for the encoded message of a request

  bool gate_ = true;
  std::vector<Held> held_;
  // The uid of the previous session. It is set only between a handshake and the next login; otherwise it is null.
  QString earlierUid_;
  QString account_;  // account name of the last login that was tried, with or without success
};

}  // namespace velmora
