#pragma once

#include <google/protobuf/message.h>

#include <functional>
#include <map>
#include <memory>

#include "Envelope.pb.h"
#include "localserver/calls/Calls.h"

namespace localserver {

// Checks that a client sends its requests in the right order and at the right time. Each mistake becomes a complaint. A
// missing request is noticed at the next one, or by inspect().
class Manners {
 public:
  // A chat message that the server has sent to the client as a notice, not in an answer.
  struct Letter {
    quint64 from, id;
    bool temporary;
    auto operator<=>(const Letter&) const = default;
  };
  using Letters = std::multimap<Letter, qint64>;  // with the time at which each was sent

  // `former` holds the unacknowledged messages of all connections. tell() puts each message there immediately, because
  // a client may acknowledge it on a later connection.
  Manners(Calls& calls, std::function<qint64()> now, std::shared_ptr<Letters> former)
      : calls_(calls), now_(std::move(now)), former_(std::move(former)) {}
  ~Manners() { former_->merge(letters_); }

  // Call it before a request is answered, with the user who is logged in, or 0 for nobody.
  void hear(const velmora::proto::CProtocolClientReq& request, quint64 uid);
  void hearKeepAlive();
  // Call it when the client was sent a notice.
  void tell(const std::string& cmd, const std::string& subCmd, const google::protobuf::Message& message);
  void inspect(quint64 uid);

 private:
  void complain(const QString& words) { calls_.complain("the line: " + words); }
  void acknowledge(const velmora::proto::CProtocolClientReq& request, bool temporary);
  bool isOver(qint64 since, qint64 milliseconds) const { return since != 0 && now_() - since > milliseconds; }

  Calls& calls_;
  const std::function<qint64()> now_;
  quint32 seq_ = 0;
  qint64 login_ = 0, keepAlive_ = 0, cookie_ = 0, listening_ = 0;  // start of each time limit; 0 if it does not run
  Letters letters_;                                                // not acknowledged yet
  const std::shared_ptr<Letters> former_;
};

}  // namespace localserver
