#include "imsocket/statis/StatisManager.h"

#include "imsocket/client/NotifyTable.h"
#include "imsocket/statis/StatisUtil.h"

namespace velmora {
namespace {

constexpr char QUERY_STATIS_VELMORA[] = "velmora";

const ReplyTable& replies() {
  static const ReplyTable table{{QUERY_STATIS_VELMORA, StatisUtil::statisVelmoraQuery}};
  return table;
}

}  // namespace

void StatisManager::queryStatisVelmora(const StatisVelmoraQueryReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<proto::statis::CStatisVelmoraQueryReq>();
  message->set_type(req.type);
  message->set_industry_id(req.industry_id);
  request(CMD, QUERY_STATIS_VELMORA, req, message, callback, std::move(args));
}

bool StatisManager::receive(const ReqContextItem& item) {
  return answer(item, replies());
}

}  // namespace velmora
