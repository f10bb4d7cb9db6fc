#include "imsocket/vip/VipManager.h"

#include "imsocket/client/NotifyTable.h"
#include "imsocket/vip/VipUtil.h"

namespace velmora {
namespace {

using namespace proto::vip;

constexpr char GET_INFO[] = "get_info";
constexpr char GET_ISSUE_INFO[] = "get_issue_info";
constexpr char GET_RECOMMEND_COUNT[] = "get_recommend_count";

const ReplyTable& replies() {
  static const ReplyTable table{
      {GET_INFO, VipUtil::vipGetVipInfo},
      {GET_ISSUE_INFO, VipUtil::vipGetIssusInfo},
      {GET_RECOMMEND_COUNT, VipUtil::GetRecommendCount},
  };
  return table;
}

}  // namespace

void VipManager::getInfo(const GetVipInfoReq& req, const SocketCallback& callback, Args args) {
  request(CMD, GET_INFO, req, std::make_shared<CGetVipInfoReq>(), callback, std::move(args));
}

void VipManager::getIssueInfo(const VipGetIssueInfoReq& req, const SocketCallback& callback, Args args) {
  request(CMD, GET_ISSUE_INFO, req, std::make_shared<CVipGetIssueInfoReq>(), callback, std::move(args));
}

void VipManager::getRecommendCount(const GetRecommendCountReq& req, const SocketCallback& callback, Args args) {
  request(CMD, GET_RECOMMEND_COUNT, req, std::make_shared<CGetRecommendCountReq>(), callback, std::move(args));
}

bool VipManager::receive(const ReqContextItem& item) {
  return answer(item, replies());
}

}  // namespace velmora
