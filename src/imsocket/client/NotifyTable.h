#pragma once

#include "imsocket/SocketErrorCode.h"
#include "imsocket/client/ReplyTable.h"
#include "imsocket/line/ReqContextItem.h"
#include "runtime/Limits.h"

namespace velmora {

// What a service makes of the notifications it hears, by sub-command: which event they are, and the item in it.
//
//   const NotifyTable NOTICES{{"push_notify", IMsg::PUSH_NOTIFY, MsgUtil::push_notify}};
//
// Each function takes the decoded message and gives the item, or an optional one: without it, nobody is told. What a
// notice tells in few words has a limit of its own behind it.
class NotifyTable {
 public:
  using Envelope = proto::CProtocolServerResp;

  struct Entry {
    template <class Message, class Item>
    Entry(const char* subCmd, const char* event, Item (*make)(const Message&), size_t most = limits::MESSAGE_BYTES)
        : subCmd(subCmd), event(event), read([make, most](const Envelope& envelope, std::any& content) {
            if (envelope.protocol_content().size() > most) return false;
            const auto message = decodeNotify<Message>(envelope);
            return message && put(make(*message), content);
          }) {}

    std::string subCmd;
    QString event;
    std::function<bool(const Envelope&, std::any&)> read;

   private:
    template <class Item>
    static bool put(const Item& item, std::any& content) {
      content = item;
      return true;
    }
    template <class Item>
    static bool put(const std::optional<Item>& item, std::any& content) {
      if (item) content = *item;
      return item.has_value();
    }
  };

  NotifyTable(std::initializer_list<Entry> entries) : entries_(entries) {}

  const Entry* find(const std::string& subCmd) const {
    const auto found =
        std::find_if(entries_.begin(), entries_.end(), [&](const Entry& entry) { return entry.subCmd == subCmd; });
    return found == entries_.end() ? nullptr : &*found;
  }

 private:
  std::vector<Entry> entries_;
};

// What came in, as callers and listeners get it, still without content.
inline SocketDataAgent agentOf(const ReqContextItem& item) {
  SocketDataAgent agent;
  agent.code = int(item.response().code());
  agent.type = item.dataType;
  agent.args = item.args;
  return agent;
}

// Answers the caller of a request, or tells the listeners of a notification. A reply whose body does not decode is a
// failure, whatever its code says, or it would pass for one that has nothing to tell. A notification that does not is
// dropped.
inline void handOn(ISocketListener& service, const ReqContextItem& item, const ReplyTable& replies,
                   const NotifyTable& notices) {
  SocketDataAgent agent = agentOf(item);
  if (item.callBack) {
    const bool readable = replies.read(item.subCmd, item.response(), agent.content);
    if (!readable && agent.code == SocketErrorCode::SUCCESS && !replies.isReceipt(item.subCmd))
      agent.code = SocketErrorCode::FAILURE;
    item.callBack(agent);
  } else if (const auto* const notice = notices.find(item.subCmd);
             notice && notice->read(item.response(), agent.content)) {
    service.dispatch(notice->event, agent);
  }
}

}  // namespace velmora
