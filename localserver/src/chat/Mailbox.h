#pragma once

#include "localserver/line/IMServer.h"

namespace localserver {

// Stores messages for each user. A chat message is stored until the receiver's client acknowledges it, so none is lost
// if a connection breaks. A request for the next page of stored messages acknowledges the earlier pages.
class Mailbox {
 public:
  // Serves "get_offline_msg" and "get_offline_msg_count".
  explicit Mailbox(IMServer& server);

  // Stores a chat message until the receiver acknowledges it, and sends it if the receiver is online. With `earlier`,
  // only stores it, as if the receiver had been offline.
  void post(quint64 to, const std::string& subCmd, const google::protobuf::Message& message, quint64 from, quint64 id,
            bool earlier = false);
  // Sends a user a notice of any service. It is stored only if the user is offline.
  void tell(quint64 to, const std::string& cmd, const std::string& subCmd, const google::protobuf::Message& message);
  // Removes a message that the receiver has acknowledged. Returns false if it was not stored.
  bool settle(quint64 to, quint64 from, quint64 id);
  int waiting(quint64 uid) const;
  // Marks where a page of stored messages has ended. A client sends it to request the next page.
  struct Page {
    quint64 time = 0, id = 0;
    bool operator==(const Page&) const = default;
  };
  bool hasGiven(quint64 uid, const Page& page) const {
    return boxes_.contains(uid) && std::ranges::count(boxes_.at(uid).pages, page) > 0;
  }

  // Called when a client requests its stored messages from the start, as after a login. The callback may store more
  // messages, which can already be part of the answer.
  std::function<void(quint64 uid)> onListening;
  // Called when a client has acknowledged a chat message by asking for the next page.
  std::function<void(quint64 to, quint64 from, quint64 id)> onSettled;

 private:
  struct Letter {
    quint64 time = 0;  // seconds since 1970
    std::string cmd, subCmd, body;
    quint64 from = 0, id = 0;  // only of chat messages
    bool paged = false;
  };
  struct Box {
    std::map<quint64, Letter> letters;                       // by a running number that all boxes share
    std::map<std::pair<quint64, quint64>, quint64> numbers;  // a chat message's key in `letters`, by sender and id
    std::vector<Page> pages;
  };
  void keep(quint64 to, Letter letter);

  IMServer& server_;
  std::map<quint64, Box> boxes_;
  quint64 last_ = 0;
};

}  // namespace localserver
