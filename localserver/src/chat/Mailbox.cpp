/*
 * Keeps a box of numbered letters for each user and hands it out in pages. post() stores a chat
 * message even if it is also sent at once, while tell() stores a notice only if it reached no
 * connection. A letter leaves its box through settle(), or when the client asks for what follows
 * its page. The numbers come from one counter, so within a box they rise but can have gaps.
 */
#include "localserver/chat/Mailbox.h"

#include "localserver/line/LoggedIn.h"
#include "msg/Msg.pb.h"

namespace localserver {

using namespace velmora::proto;
using namespace velmora::proto::msg;

namespace {

constexpr quint32 PAGE = 20, LONGEST_PAGE = 100;

}  // namespace

Mailbox::Mailbox(IMServer& server) : server_(server) {
  onLoggedIn<CMsgGetOfflineMsgReq, CMsgGetOfflineMsgResp>(
      server, "msg", "get_offline_msg", [this](auto& session, const auto& request, auto& reply) {
        const quint64 uid = session.uid, start = request.start_id();
        // Call this before reading the box, so that letters stored by the callback get into this
        // reply. Numbers begin at 1, so a start of 0 removes nothing, and unacknowledged pages are
        // given again.
        if (start == 0 && onListening) onListening(uid);
        Box& box = boxes_[uid];
        // Remove the earlier pages: a client that knows where the next page starts has received them.
        for (auto one = box.letters.begin(); one != box.letters.end() && one->first <= start;) {
          // A letter that was never handed out stays, even if the client names a higher number.
          if (!one->second.paged) {
            ++one;
            continue;
          }
          const Letter letter = std::move(one->second);
          one = box.letters.erase(one);
          // Notices from tell() have id 0 and no entry in `numbers`, so nobody is told that they
          // arrived.
          if (letter.id == 0) continue;
          box.numbers.erase({letter.from, letter.id});
          if (onSettled) onSettled(uid, letter.from, letter.id);
        }
        // A request for 0 gets 20 letters, one for 500 gets 100.
        const quint32 count = std::min(request.count() ? request.count() : PAGE, LONGEST_PAGE);
        for (auto one = box.letters.upper_bound(start); one != box.letters.end(); ++one) {
          if (quint32(reply.msgs_size()) == count) break;
          Letter& letter = one->second;
          letter.paged = true;
          CProtocolServerResp envelope;
          envelope.set_cmd(letter.cmd);
          envelope.set_sub_cmd(letter.subCmd);
          envelope.set_ver("1.0.0");
          envelope.set_seq(0);
          envelope.set_code(PB_RESP_SUCCESS);
          envelope.set_type(PACK_TYPE_NOTIFY);
          envelope.set_protocol_content(letter.body);
          COfflineMsgData* const data = reply.add_msgs();
          data->set_msg_data(envelope.SerializeAsString());
          data->set_msg_len(quint32(data->msg_data().size()));
          // Each letter overwrites these, so the last one marks the end of the page. The id is the
          // running number, not the chat message's id.
          reply.set_last_msg_time(letter.time);
          reply.set_last_msg_id(one->first);
        }
        if (reply.msgs_size() > 0) box.pages.push_back({reply.last_msg_time(), reply.last_msg_id()});
        return PB_RESP_SUCCESS;
      });
  onLoggedIn<CMsgGetOfflineMsgReq, CMsgGetOfflineMsgCountResp>(server, "msg", "get_offline_msg_count",
                                                               [this](auto& session, const auto&, auto& reply) {
                                                                 reply.set_msg_count(quint32(waiting(session.uid)));
                                                                 return PB_RESP_SUCCESS;
                                                               });
}

void Mailbox::post(quint64 to, const std::string& subCmd, const google::protobuf::Message& message, quint64 from,
                   quint64 id, bool earlier) {
  // Stored before it is sent, so that an acknowledgement finds it.
  keep(to, {0, "msg", subCmd, message.SerializeAsString(), from, id});
  if (to != 0 && !earlier) server_.notify(to, "msg", subCmd, message);
}

void Mailbox::tell(quint64 to, const std::string& cmd, const std::string& subCmd,
                   const google::protobuf::Message& message) {
  if (to != 0 && server_.notify(to, cmd, subCmd, message) == 0) keep(to, {0, cmd, subCmd, message.SerializeAsString()});
}

void Mailbox::keep(quint64 to, Letter letter) {
  letter.time = quint64(World::clock() / 1000);
  Box& box = boxes_[to];
  // The index must name the number that the next line assigns: if last_ is 7, both use 8.
  if (letter.id != 0) box.numbers[{letter.from, letter.id}] = last_ + 1;
  box.letters.emplace_hint(box.letters.end(), ++last_, std::move(letter));
}

// Returns false for a second acknowledgement, or if a page request has already removed the letter.
// Does not call onSettled.
bool Mailbox::settle(quint64 to, quint64 from, quint64 id) {
  Box& box = boxes_[to];
  const auto found = box.numbers.find({from, id});
  if (found == box.numbers.end()) return false;
  box.letters.erase(found->second);
  box.numbers.erase(found);
  return true;
}

// Letters already handed out count until they are acknowledged.
int Mailbox::waiting(quint64 uid) const {
  const auto found = boxes_.find(uid);
  return found == boxes_.end() ? 0 : int(found->second.letters.size());
}

}  // namespace localserver
