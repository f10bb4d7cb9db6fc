#pragma once

#include <map>

#include "imsocket/line/IControl.h"
#include "imsocket/line/ReqContextItem.h"

namespace velmora {

class CustomSocket;

// The request engine: numbers, wraps, encrypts and sends requests, matches the replies to them, and hands notifications
// to their service, or holds them while the gate is closed. It keeps no timer: the app calls polling() every second.
class Control : public IControl {
 public:
  static Control& getInstance();

  int clientType = 2;    // ClientType, named by every request; set by the connection's init()
  QString uid = "0";     // named by every request; a login reply sets it, and nothing ever resets it
  QString sourceDetail;  // named by every request once it is set

  ICustomSocket& socket() override;
  void addReq(const ReqContextItem& item) override;
  void registerIReceiveChild(const std::string& cmd, IReceiver& receiver) override;
  const std::map<std::string, IReceiver*>& receivers() const { return receivers_; }
  void keepLive(int channelId) override;
  void polling() override;
  void echo() override;
  void setBackground() override;

  // What came before the answer to a login waits for the next one to the same account: the server will not repeat it.
  void loginBegins(const QString& account);
  // From now on that is his, however his next login spells the account.
  void loggedIn();
  // Until then a request would go out in the name of whoever was logged in before.
  bool isLoggedIn() const;

  // The last session key encrypted under itself, which proves that we know it; empty before the first handshake.
  QByteArray getEncryptKey();

 private:
  // What only the IM client's own classes may do.
  friend class CustomSocket;
  friend class IMSocket;
  friend class ServiceClient;

  // Takes one decrypted body, which holds an envelope.
  void receive(const QByteArray& bytes, int dataType);
  // Opening the gate delivers what it held back, but for what came for another user.
  void setGate(bool open);
  // Drops every request in flight without a word, and the session key.
  void clear();
  // A new session key: nobody has logged in with it yet, and what was held of the last connection alone is void. So is
  // what was in flight on it: no answer can come, and sent again it could reach the session of the next user.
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
  // Whose session this is; NOBODY until someone has logged in.
  QString owner() const { return uid == earlierUid_ ? NOBODY : uid; }
  // Whether what was that user's, or nobody's, may still reach the present one.
  bool concerns(const QString& owner) const { return owner == NOBODY || owner == uid; }

  static inline const QString NOBODY = "0";
  std::unique_ptr<CustomSocket> socket_;
  std::map<std::string, IReceiver*> receivers_;
  quint32 seq_ = 0;
  std::map<quint32, ReqContextItem> pending_;  // by number; they end with their session key
  std::string body_;                           // scratch: each request's own message

  bool gate_ = true;
  std::vector<Held> held_;
  // Left over from the session before; set with a new session key until someone has logged in under it.
  QString earlierUid_;
  QString account_;  // of the last login, answered or not
};

}  // namespace velmora
