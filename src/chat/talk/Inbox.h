#pragma once

#include "contacts/Disposers.h"
#include "imsocket/msg/MsgItems.h"

namespace velmora {

// Receives one merchant's chat messages, and has them stored: live messages, and those that have waited on the server.
// Confirms them to the server only when they are stored, so that no message is lost if storing fails. A live message is
// confirmed by an acknowledgement, waiting ones by the request for the next page.
class Inbox : public CallbackOwner {
 public:
  using Messages = std::vector<MsgSendNotify>;
  // Stores the messages that are not on the disk yet. Returns false if that has failed: then none of them was stored.
  using Keep = std::function<bool(const Messages&, bool areLive)>;

  static constexpr qint64 FETCH_AGAIN_MS = 30000;  // delay before the next try if fetching or storing has failed
  static constexpr char NO_ROOM[] = "手机存储空间不足，暂时无法接收新消息。清理后会自动接收。";

  // Called with true when a fetch of waiting messages begins, and with false when all of them are stored.
  std::function<void(bool)> onBehind = [](bool) {};

  // Starts to listen for messages.
  Inbox(QString uid, Keep keep);

  // Fetches the messages that wait on the server, unless a fetch is under way.
  void fetch();
  // Call it when the connection is lost. Ends the fetch: the messages stay on the server for the next connection.
  void lineDown();
  // Call it if a received message could not be stored. Stops the fetch, so that the server keeps the messages that
  // still wait there, and tries again after FETCH_AGAIN_MS. The merchant is told once.
  void stall();
  // Stores a message that did not come from the chat service, such as a customer's order, in sequence with the chat
  // messages. Sends no acknowledgement: only the chat service expects one.
  void takeUnacknowledged(const MsgSendNotify& message, bool isLive);

 private:
  void recvMessage(const SocketDataAgent& agent);
  void take(const MsgSendNotify& notify, bool isLive);
  void onSocketNotice(const SocketDataAgent& agent);
  void onRead(const SocketDataAgent&) { takeArrived(); }
  void takeArrived();
  void fetched(const Outcome<Nothing>& all);
  void acknowledge(const MsgSendNotify& notify) const;

  const QString uid_;
  const Keep keep_;
  MsgGetOffLineDispose pages_;
  // Messages that are not on the disk yet: those in `stored_` had to wait on the server, those in `live_` were
  // delivered at once.
  Messages stored_, live_;
  bool stalled_ = false;          // after a failure: nothing is stored until the next fetch
  bool told_ = false;             // the merchant knows that messages cannot be stored
  QSet<QString> unacknowledged_;  // ids of live messages that came from a service without acknowledgements
  Timer again_;
};

// Whether a server has left out this id of a user or a message: it is then empty or "0".
inline bool isNoId(const QString& id) {
  return id.isEmpty() || id == u'0';
}

inline bool isAddressedTo(const QString& uid, const QString& toUid) {
  return toUid == uid || isNoId(toUid);
}

}  // namespace velmora
