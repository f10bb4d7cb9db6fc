#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/vip/CpcItems.h"
#include "imsocket/vip/FormItems.h"
#include "imsocket/vip/PostItems.h"
#include "imsocket/vip/VipItems.h"

namespace velmora {

// The "vip" service: the merchant's memberships, accounts and posts, the forms for posts, and paid promotion.
class IVip : public Service {
 public:
  // Memberships, accounts, and the figures on the merchant's desk (the first tab of the main screen)
  Operation<GetVipInfoReq, GetVipInfoResp> getInfo{this, "get_info", "CGetVipInfoReq", "CGetVipInfoResp"};
  Operation<GetVipUserInfoReq, GetVipUserInfoResp> getVipUserInfo{this, "get_user_info", "CGetVipUserInfoReq",
                                                                  "CGetVipUserInfoResp"};
  Operation<GetAccountBalanceReq, GetAccountBalanceResp> getAccountBalance{
      this, "get_account_balance", "CGetAccountBalanceReq", "CGetAccountBalanceResp"};
  Operation<VipGetIssueInfoReq, VipGetIssueInfoResp> getIssueInfo{this, "get_issue_info", "CVipGetIssueInfoReq",
                                                                  "CVipGetIssueInfoResp"};
  Operation<GetRecommendCountReq, GetRecommendCountResp> getRecommendCount{
      this, "get_recommend_count", "CGetRecommendCountReq", "CGetRecommendCountResp"};
  Operation<GetPushRemainCountReq, GetPushRemainCountResp> getPushRemainCount{
      this, "get_push_remain_count", "CGetPushRemainCountReq", "CGetPushRemainCountResp"};
  Unserved<UserGetRefreshRemainReq> getRefreshRemain;
  Operation<GetShortUrlReq, GetShortUrlResp> getShortUrl{this, "get_short_url", "CGetShortUrlReq", "CGetShortUrlResp"};

  // Posts
  Operation<GetPostListReq, GetPostListResp> getPostlist{this, "get_postlist", "CGetPostListReq", "CGetPostListResp"};
  Operation<GetFreeRefreshCountReq, GetFreeRefreshCountResp> getFreeRefreshCountReq{
      this, "get_free_refresh_count", "CGetFreeRefreshCountReq", "CGetFreeRefreshCountResp"};
  Operation<GetCrmPostListReq, GetCrmPostListResp> getCrmPostList{this, "get_crm_post_list", "CGetCrmPostListReq",
                                                                  "CGetCrmPostListResp"};
  Operation<VipFangChanGetPostListReq, VipFangChanGetPostListResp> getFangchanPostlist{
      this, "get_fangchan_postlist", "CVipFangChanGetPostListReq", "CVipFangChanGetPostListResp"};
  Operation<GetFangChanPostInfoReq, GetFangChanPostInfoResp> getFangChanPostInfo{
      this, "get_fangchan_post_info", "CGetFangChanPostInfoReq", "CGetFangChanPostInfoResp"};
  Operation<OperatorFangChanPostReq, OperatorFangChanPostResp> operatorFangchanPost{
      this, "fangchan_post_operator", "COperatorFangChanPostReq", "COperatorFangChanPostResp"};
  Operation<GetFangChanPostTypeCountReq, GetFangChanPostTypeCountResp> getFangChanPostTypeCount{
      this, "get_fangchan_post_type_count", "CGetFangChanPostTypeCountReq", "CGetFangChanPostTypeCountResp"};

  // Forms
  Operation<VipGetUnitParamReq, VipGetUnitParamResp> getUnitParam{this, "get_unit_param", "CVipGetUnitParamReq",
                                                                  "CVipGetUnitParamResp"};
  Operation<GetSubordinateParamValueReq, GetSubordinateParamValueResp> getSubordinateParamValue{
      this, "get_subordinate_param_value", "CGetSubordinateParamValueReq", "CGetSubordinateParamValueResp"};
  Operation<GetGetDisplocalReq, GetGetDisplocalResp> getDisplocal{this, "get_displocal", "CGetGetDisplocalReq",
                                                                  "CGetGetDisplocalResp"};
  Operation<GetNearDicReq, GetNearDicResp> getNearDicByLatAndLon{this, "get_near_dic", "CGetNearDicReq",
                                                                 "CGetNearDicResp"};

  // Promotion per click
  Operation<GetCpcEntryReq, GetCpcEntryResp> getCpcEntry{this, "get_cpc_entry", "CGetCpcEntryReq", "CGetCpcEntryResp"};
  Operation<GetCpcEntryByCityReq, GetCpcEntryByCityResp> getCpcEntryByCity{
      this, "get_cpc_entry_by_city", "CGetCpcEntryByCityReq", "CGetCpcEntryByCityResp"};
  Operation<SubmitToCpcReq, SubmitToCpcResp> submitToCpc{this, "submit_to_cpc", "CSubmitToCpcReq", "CSubmitToCpcResp"};
  Operation<UpdateCpcInfoReq, UpdateCpcInfoResp> updateCpcInfo{this, "update_cpc_info", "CUpdateCpcInfoReq",
                                                               "CUpdateCpcInfoResp"};
  Operation<BeginCpcReq, BeginCpcResp> beginCpc{this, "begin_cpc", "CBeginCpcReq", "CBeginCpcResp"};
  Operation<StopCpcReq, StopCpcResp> stopCpc{this, "stop_cpc", "CStopCpcReq", "CStopCpcResp"};
  Operation<DeleteCpcReq, DeleteCpcResp> deleteCpc{this, "delete_cpc", "CDeleteCpcReq", "CDeleteCpcResp"};
  Operation<UpdateCpcBidReq, UpdateCpcBidResp> updateCpcBid{this, "update_cpc_bid", "CUpdateCpcBidReq",
                                                            "CUpdateCpcBidResp"};
  Operation<UpdateCpcBudgetReq, UpdateCpcBudgetResp> updateCpcBudget{this, "update_cpc_budget", "CUpdateCpcBudgetReq",
                                                                     "CUpdateCpcBudgetResp"};
  Operation<UpdateCpcCityReq, UpdateCpcCityResp> updateCpcCity{this, "update_cpc_city", "CUpdateCpcCityReq",
                                                               "CUpdateCpcCityResp"};
  Operation<GetSecurityCodeReq, GetSecurityCodeResp> getSecurityCode{this, "get_security_code", "CGetSecurityCodeReq",
                                                                     "CGetSecurityCodeResp"};

 protected:
  using Service::Service;
};

class VipManager : public IVip {
 public:
  static constexpr char CMD[] = "vip";

  VipManager();
};

}  // namespace velmora
