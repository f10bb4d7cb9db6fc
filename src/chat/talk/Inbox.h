#pragma once

#include "contacts/Disposers.h"
#include "imsocket/msg/MsgItems.h"

namespace velmora {

// The chat messages that come for one merchant, live and from the server's store. It hands on those that came together
// at one go, and gives the server no receipt for what was not kept: neither an acknowledgement nor the request for the
// next page. What comes live is later than all that the store still has, and does not wait for it.
class Inbox : public CallbackOwner {
 public:
  using Messages = std::vector<MsgSendNotify>;
  // True when all of them are on the disk, now or since earlier; else none of them was taken.
  using Keep = std::function<bool(const Messages&, bool areLive)>;

  static constexpr qint64 FETCH_AGAIN_MS = 30000;  // after the server's store did not answer, or ours did not take
  static constexpr char NO_ROOM[] = "手机存储空间不足，暂时无法接收新消息。清理后会自动接收。";

  // The server may have messages that we have not seen, or has no more of them.
  std::function<void(bool)> onBehind = [](bool) {};

  // It listens from now on.
  Inbox(QString uid, Keep keep);

  // Fetches what the server has kept, unless that is under way.
  void fetch();
  // A fetch ends with its connection, and the server may keep messages until the next one.
  void lineDown();
  // Something that came could not be stored: the server keeps it until the next try, and the merchant is told once.
  void stall();
  // Takes its place among the others, but its service knows no acknowledgement.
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
  Messages stored_, live_;        // that came, from the server's store or not, and are not yet kept
  bool stalled_ = false;          // nothing is taken until the next fetch
  bool told_ = false;             // of the full disk
  QSet<QString> unacknowledged_;  // ids of live ones
  Timer again_;
};

// Some servers name nobody as the receiver, or give a message no id.
inline bool isNoId(const QString& id) {
  return id.isEmpty() || id == u'0';
}

inline bool isAddressedTo(const QString& uid, const QString& toUid) {
  return toUid == uid || isNoId(toUid);
}

}  // namespace velmora
