#pragma once

#include "model/UserInfo.h"
#include "runtime/DLogger.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// The base of the models that load other sellers' cars. Requests for data on the device, such as the saved filters,
// also work offline.
class SourcingModel : public AbstractLogicModel {
 public:
  static constexpr char SERVICE_FAULT[] = "服务异常，请稍后重试！";

 protected:
  // The texts about failures that the dealer reads in place of the server's own.
  struct Words {
    QString service, network = service;
  };

  explicit SourcingModel(const Words& words) : words_(words) {}

  // Makes the call, and logs `answered` with the result code. The answer itself is not logged, because it may contain
  // names and phone numbers. Only tests can make this function refuse calls while the user is offline: in the app,
  // `imLogin` is always false (see AbstractHandleModel.h).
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
