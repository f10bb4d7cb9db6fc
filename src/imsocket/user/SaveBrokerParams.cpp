/*
 * Sends one request for each set and joins the answers in a shared record, which the callbacks
 * keep alive after the function has returned.
 */
#include "imsocket/user/SaveBrokerParams.h"

#include "imsocket/SocketErrorCode.h"

namespace velmora {

void saveBrokerParams(IUser& user, const QList<SetBrokerParamReq>& sets, const SocketCallback& callback) {
  struct Saving {
    qsizetype open;
    SocketDataAgent result;
  };
  // The counter starts at the full number, say 3, before anything is sent, so an answer that
  // arrives during the loop cannot bring it to 0 early.
  const auto saving = std::make_shared<Saving>(Saving{sets.size(), {}});
  saving->result.code = SocketErrorCode::SUCCESS;
  if (sets.isEmpty() && callback) return callback(saving->result);
  for (const SetBrokerParamReq& set : sets)
    user.setBrokerParam(set, [saving, callback](const SocketDataAgent& answer) {
      if (saving->result.code == SocketErrorCode::SUCCESS) saving->result.code = answer.code;
      if (--saving->open == 0 && callback) callback(saving->result);
    });
}

}  // namespace velmora
