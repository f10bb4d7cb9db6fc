#pragma once

#include "model/PullDropListDataItem.h"
#include "mvc/Request.h"
#include "screens/UnsavedText.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// A kind of shop. Its code travels as the company's "typeid".
struct ZPShopType {
  enum Code { cg = 1, cs, mr, jd, jb, ktv, jsf, jz, wd };
  static constexpr int NONE = -1;  // a company that was entered in the settings
  static constexpr char OTHER[] = "other";

  int code;
  const char *label, *icon;
};

inline constexpr ZPShopType SHOP_TYPES[] = {
    {ZPShopType::cg, "餐馆", "resource3_0/zp/catering.png"},
    {ZPShopType::cs, "超市/商店", "resource3_0/zp/supermarket.png"},
    {ZPShopType::mr, "美容美发", "resource3_0/zp/Beauty.png"},
    {ZPShopType::jd, "酒店", "resource3_0/zp/rummery.png"},
    {ZPShopType::jb, "酒吧", "resource3_0/zp/bar.png"},
    {ZPShopType::ktv, "KTV", "resource3_0/zp/ktv.png"},
    {ZPShopType::jsf, "健身房", "resource3_0/zp/building.png"},
    {ZPShopType::jz, "家政/保洁", "resource3_0/zp/housekeeper.png"},
    {ZPShopType::wd, "网店", "resource3_0/zp/mmerce.png"},
};

// What a small shop tells of itself before its first jobs.
struct ShopRecord {
  int type = ZPShopType::NONE;
  QString companyname, phone, address;
  QString longitude, latitude;  // empty while no position is known
  QString localid, sqid;        // the district and the business area

  bool operator==(const ShopRecord&) const = default;
};

// One of the jobs that are proposed for a kind of shop.
struct ZPBatchPublishVo : PullDropListDataItem {
  QuickJobVo job;
  bool isSelect = false;  // ticked for publishing
};

using ProposedJobs = std::vector<std::shared_ptr<ZPBatchPublishVo>>;

// Of a ready-made job, as he writes it anew.
inline UnsavedText descriptionOf(const QuickJobVo& job) {
  return UnsavedText("job_" + job.jobId);
}

// Those that he publishes at once.
struct ReadyJobs {
  QList<QuickJobVo> jobs;
  bool isForShop = false;  // proposed for its kind

  bool operator==(const ReadyJobs&) const = default;
};

namespace ZPEvent {
// The jobs for a kind of shop.
inline constexpr Event<int> BATCH_PUBLISH_VIEW_EVENT{"batch_publish_view_event"};
}  // namespace ZPEvent

// What the bean MODEL serves.
namespace ZPBatchEvent {
inline constexpr char MODEL[] = "zpBatchJobPublishModel";

// Once it is saved, the recruiter's profile has the company.
inline constexpr Change<ShopRecord> SET_COMPANY_INFO{"set_company_info", "保存"};
inline constexpr ReadRequest<int, ProposedJobs> GET_RECRUITJOBS_EVENT{"get_recruitjobs_event"};
inline constexpr Request<Nothing, JobOptions> BATCH_JOB_PUBLISH_GET_SAL{"batch_job_publish_get_sal"};
// Answers the ids of the new jobs.
inline constexpr Change<ReadyJobs, QStringList> PUBLISH_READY_JOBS{"publish_ready_jobs", "发布", 90'000};
}  // namespace ZPBatchEvent

}  // namespace velmora
