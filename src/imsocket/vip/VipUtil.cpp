/*
 * Copies protobuf answers field by field into plain structs, so that callers need no protobuf
 * types. Optional texts pass through textOf() together with their presence flag.
 */
#include "imsocket/vip/VipUtil.h"

#include "imsocket/client/WireText.h"

namespace velmora {

using namespace proto::vip;

GetVipInfoResp VipUtil::vipGetVipInfo(const CGetVipInfoResp& message) {
  GetVipInfoResp item;
  for (const CVipInfo& from : message.vip_infos()) {
    // The entry is created first and filled in place. The reference stays valid because nothing
    // else is appended to vipInfos during this pass.
    VipInfo& info = item.vipInfos.emplace_back();
    info.serviceEndTime = int(from.service_end_time());
    info.businessArea = textOf(from.has_business_area(), from.business_area());
    for (const CCateInfo& category : from.cate_infos())
      info.cateInfos.push_back({int(category.cate_id()), textOf(category.has_cate_name(), category.cate_name())});
    info.city_id.assign(from.city_id().begin(), from.city_id().end());
    info.qrn_type = from.qrn_type();
    info.qrn_father_type = from.qrn_father_type();
  }
  item.company = textOf(message.has_company(), message.company());
  return item;
}

VipGetIssueInfoResp VipUtil::vipGetIssusInfo(const CVipGetIssueInfoResp& message) {
  // The leading {} fills the ServerRespBase part. The counts then follow the struct's declaration
  // order, so reordering its fields would silently swap them.
  return {{}, int(message.yesterday_add_count()), int(message.yesterday_visit_count())};
}

GetRecommendCountResp VipUtil::GetRecommendCount(const CGetRecommendCountResp& message) {
  return {{}, int(message.remind_count()), int(message.recommend_count())};
}

}  // namespace velmora
