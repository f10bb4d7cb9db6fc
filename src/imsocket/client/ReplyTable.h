#pragma once

#include <functional>
#include <map>

#include "Envelope.pb.h"
#include "imsocket/client/Decode.h"

namespace velmora {

// What a service makes of the bodies of its replies, by sub-command.
//
//   const ReplyTable REPLIES{{"query", UserUtil::query}, {"login", UserUtil::login}};
//
// Each function takes the decoded message, and the result code if it wants to, and gives the item that the caller sees.
// A receipt() is the reply to something that was done: its code alone tells that.
class ReplyTable {
 public:
  using Envelope = proto::CProtocolServerResp;

  struct Entry {
    template <class Message, class Item>
    Entry(const char* subCmd, Item (*make)(const Message&))
        : Entry(subCmd, std::function([make](const Message& message, int) { return make(message); })) {}
    template <class Message, class Item>
    Entry(const char* subCmd, Item (*make)(const Message&, int code)) : Entry(subCmd, std::function(make)) {}

    Entry receipt() const {
      Entry entry = *this;
      entry.isReceipt = true;
      return entry;
    }

    std::string subCmd;
    std::function<bool(const Envelope&, std::any&)> read;
    bool isReceipt = false;

   private:
    template <class Message, class Item>
    Entry(const char* subCmd, std::function<Item(const Message&, int)> make)
        : subCmd(subCmd), read([make](const Envelope& envelope, std::any& content) {
            const auto message = decode<Message>(envelope.protocol_content());
            if (message) content = make(*message, int(envelope.code()));
            return message != nullptr;
          }) {}
  };

  ReplyTable(std::initializer_list<Entry> entries) {
    for (const Entry& entry : entries) readers_.emplace(entry.subCmd, entry);
  }

  // Puts the item into content. It stays empty for a sub-command without one, and for an envelope that is no reply or
  // has no body. False when the body does not decode.
  [[nodiscard]] bool read(const std::string& subCmd, const Envelope& envelope, std::any& content) const {
    const auto reader = readers_.find(subCmd);
    if (reader == readers_.end() || envelope.type() != proto::PACK_TYPE_RESP || !envelope.has_protocol_content())
      return true;
    return reader->second.read(envelope, content);
  }
  bool isReceipt(const std::string& subCmd) const {
    const auto reader = readers_.find(subCmd);
    return reader != readers_.end() && reader->second.isReceipt;
  }

 private:
  std::map<std::string, Entry> readers_;
};

// The message of a reply; null when the envelope is none, has no body, or holds something else.
template <class Message>
std::shared_ptr<Message> decodeReply(const proto::CProtocolServerResp& envelope) {
  if (envelope.type() != proto::PACK_TYPE_RESP || !envelope.has_protocol_content()) return nullptr;
  return decode<Message>(envelope.protocol_content());
}

// The message of a notification; null when the envelope is none, has no body, or holds something else.
template <class Message>
std::shared_ptr<Message> decodeNotify(const proto::CProtocolServerResp& envelope) {
  if (envelope.type() != proto::PACK_TYPE_NOTIFY || !envelope.has_protocol_content()) return nullptr;
  return decode<Message>(envelope.protocol_content());
}

}  // namespace velmora
