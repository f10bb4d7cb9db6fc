#pragma once

#include <google/protobuf/message.h>

#include <functional>
#include <map>
#include <memory>

#include "Envelope.pb.h"
#include "localserver/calls/Calls.h"

namespace localserver {

// How a client behaves on its line, beside what it says: order and rhythm. What it does wrong is a complaint; what it
// leaves undone shows at its next word, or when somebody asks with inspect().
class Manners {
 public:
  // A chat message that came by itself.
  struct Letter {
    quint64 from, id;
    bool temporary;
    auto operator<=>(const Letter&) const = default;
  };
  using Letters = std::multimap<Letter, qint64>;  // by when they came

  // What came on a line that broke may be acknowledged on the next one.
  Manners(Calls& calls, std::function<qint64()> now, std::shared_ptr<Letters> former)
      : calls_(calls), now_(std::move(now)), former_(std::move(former)) {}
  ~Manners() { former_->merge(letters_); }

  // Before the request is answered; the uid is that of who is logged in.
  void hear(const velmora::proto::CProtocolClientReq& request, quint64 uid);
  void hearKeepAlive();
  // The client has been told something.
  void tell(const std::string& cmd, const std::string& subCmd, const google::protobuf::Message& message);
  void inspect(quint64 uid);

 private:
  void complain(const QString& words) { calls_.complain("the line: " + words); }
  void acknowledge(const velmora::proto::CProtocolClientReq& request, bool temporary);
  bool isOver(qint64 since, qint64 milliseconds) const { return since != 0 && now_() - since > milliseconds; }

  Calls& calls_;
  const std::function<qint64()> now_;
  quint32 seq_ = 0;
  qint64 login_ = 0, keepAlive_ = 0, cookie_ = 0, listening_ = 0;  // when each came last
  Letters letters_;                                                // not acknowledged
  const std::shared_ptr<Letters> former_;
};

}  // namespace localserver
