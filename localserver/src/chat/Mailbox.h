#pragma once

#include "localserver/line/IMServer.h"

namespace localserver {

// What the server has for each user. A chat message stays here until its receiver has acknowledged it, by name or by
// asking for the page after the one it came with; so a line that breaks loses nothing.
class Mailbox {
 public:
  // Serves "get_offline_msg" and "get_offline_msg_count".
  explicit Mailbox(IMServer& server);

  // Delivers a chat message now, if the user is there, and keeps it. The sender and his id name it. One that was
  // written earlier is only kept.
  void post(quint64 to, const std::string& subCmd, const google::protobuf::Message& message, quint64 from, quint64 id,
            bool earlier = false);
  // Tells a user something of any service. It is kept only if he is away.
  void tell(quint64 to, const std::string& cmd, const std::string& subCmd, const google::protobuf::Message& message);
  // The user has this message. False if it did not wait for him.
  bool settle(quint64 to, quint64 from, quint64 id);
  int waiting(quint64 uid) const;
  // Where a page ended that he was given. A lost answer is asked for again from the same one.
  struct Page {
    quint64 time = 0, id = 0;
    bool operator==(const Page&) const = default;
  };
  bool hasGiven(quint64 uid, const Page& page) const {
    return boxes_.contains(uid) && std::ranges::count(boxes_.at(uid).pages, page) > 0;
  }

  // A client has begun to listen: it asks for what waits from the start. Called before it is answered.
  std::function<void(quint64 uid)> onListening;
  // A message was acknowledged by a page.
  std::function<void(quint64 to, quint64 from, quint64 id)> onSettled;

 private:
  struct Letter {
    quint64 time = 0;  // seconds since 1970
    std::string cmd, subCmd, body;
    quint64 from = 0, id = 0;  // of chat messages
    bool paged = false;
  };
  struct Box {
    std::map<quint64, Letter> letters;                       // by their number in the box
    std::map<std::pair<quint64, quint64>, quint64> numbers;  // of chat messages, by sender and id
    std::vector<Page> pages;
  };
  void keep(quint64 to, Letter letter);

  IMServer& server_;
  std::map<quint64, Box> boxes_;
  quint64 last_ = 0;
};

}  // namespace localserver
