#include "imsocket/sign/SignManager.h"

#include "imsocket/client/NotifyTable.h"
#include "imsocket/sign/SignUtil.h"

namespace velmora {
namespace {

constexpr char GET_STATE[] = "get_state";

const ReplyTable& replies() {
  static const ReplyTable table{{GET_STATE, SignUtil::getStat}};
  return table;
}

}  // namespace

void SignManager::getState(const GetStateReq& req, const SocketCallback& callback, Args args) {
  request(CMD, GET_STATE, req, std::make_shared<proto::sign::CGetStateReq>(), callback, std::move(args));
}

bool SignManager::receive(const ReqContextItem& item) {
  return answer(item, replies());
}

}  // namespace velmora
