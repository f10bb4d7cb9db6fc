#pragma once

#include "model/UserInfo.h"
#include "runtime/DLogger.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// Base of the models that ask about other sellers' cars. What they keep on the device they serve offline too.
class SourcingModel : public AbstractLogicModel {
 public:
  static constexpr char SERVICE_FAULT[] = "服务异常，请稍后重试！";

 protected:
  // What the dealer reads about a failure, whatever the server has said.
  struct Words {
    QString service, network = service;
  };

  explicit SourcingModel(const Words& words) : words_(words) {}

  // It refuses as AbstractHandleModel does. The debug log gets the code after `answered`, and never the answer itself,
  // which may hold names and numbers.
  template <class Read, class Data>
  void fetch(const Call& call, const char* answered, Read reader, const Reply<Data>& reply) {
    if (UserInfo::imLogin && !UserInfo::isOnline) return reply(Failure{ResultCode::FAIL_OFFLINE});
    call.read(reader, [words = words_, answered, reply](const Outcome<Data>& outcome) {
      const int code = outcome ? ResultCode::SUCCESS : outcome.failure().code;
      DLogger::log(answered + QString::number(code));
      if (outcome) return reply(outcome);
      const bool isNetwork = code == ResultCode::FAIL_NETWORK || code == ResultCode::TIMEOUT;
      reply(Failure{code, isNetwork ? words.network : words.service});
    });
  }

  WebCalls web_;

 private:
  const Words words_;
};

}  // namespace velmora
