#pragma once

#include <google/protobuf/message.h>

#include <functional>
#include <map>

#include "Envelope.pb.h"
#include "localserver/calls/Calls.h"

namespace localserver {

// How a client behaves on its line, beside what it says: order and rhythm. What it does wrong is a complaint; what it
// leaves undone shows at its next word, or when somebody asks with inspect().
class Manners {
 public:
  Manners(Calls& calls, std::function<qint64()> now) : calls_(calls), now_(std::move(now)) {}

  // Before the request is answered; the uid is that of who is logged in.
  void hear(const velmora::proto::CProtocolClientReq& request, quint64 uid);
  void hearKeepAlive();
  // The client has been told something.
  void tell(const std::string& cmd, const std::string& subCmd, const google::protobuf::Message& message);
  void inspect(quint64 uid);

 private:
  struct Letter {
    quint64 from, id;
    bool temporary;
    auto operator<=>(const Letter&) const = default;
  };
  void complain(const QString& words) { calls_.complain("the line: " + words); }
  void acknowledge(const velmora::proto::CProtocolClientReq& request, bool temporary);
  bool isOver(qint64 since, qint64 milliseconds) const { return since != 0 && now_() - since > milliseconds; }

  Calls& calls_;
  const std::function<qint64()> now_;
  quint32 seq_ = 0;
  qint64 login_ = 0, keepAlive_ = 0, cookie_ = 0, listening_ = 0;  // when each came last
  std::multimap<Letter, qint64> letters_;                          // delivered and not acknowledged, by when
};

}  // namespace localserver
