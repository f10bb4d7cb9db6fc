#pragma once

#include "model/PullDropListDataItem.h"
#include "mvc/Request.h"
#include "screens/UnsavedText.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// A kind of shop. Its code is sent to the server as the company's "typeid".
struct ZPShopType {
  enum Code { cg = 1, cs, mr, jd, jb, ktv, jsf, jz, wd };
  static constexpr int NONE = -1;  // no kind chosen: the form was opened from the settings, not from the guide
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

// The details of a shop, which a recruiter without a company profile enters.
struct ShopRecord {
  int type = ZPShopType::NONE;
  QString companyname, phone, address;
  QString longitude, latitude;  // empty while no position is known
  QString localid, sqid;        // ids of the district and the business area

  bool operator==(const ShopRecord&) const = default;
};

// One of the ready-made jobs that the server proposes for a kind of shop.
struct ZPBatchPublishVo : PullDropListDataItem {
  QuickJobVo job;
  bool isSelect = false;  // ticked for publishing
};

using ProposedJobs = std::vector<std::shared_ptr<ZPBatchPublishVo>>;

// Returns the storage for the description of a ready-made job. If the recruiter has rewritten the description, the text
// is kept there until the job is published.
inline UnsavedText descriptionOf(const QuickJobVo& job) {
  return UnsavedText("job_" + job.jobId);
}

// Ready-made jobs that the recruiter publishes together.
struct ReadyJobs {
  QList<QuickJobVo> jobs;
  bool isForShop = false;  // whether the jobs were proposed for a kind of shop

  bool operator==(const ReadyJobs&) const = default;
};

namespace ZPEvent {
// Opens the list of jobs that are proposed for a kind of shop. Carries the code of this kind (ZPShopType::code).
inline constexpr Event<int> BATCH_PUBLISH_VIEW_EVENT{"batch_publish_view_event"};
}  // namespace ZPEvent

// Requests and changes that the bean MODEL handles.
namespace ZPBatchEvent {
inline constexpr char MODEL[] = "zpBatchJobPublishModel";

// Saves the details that a recruiter has entered about their shop. They become the details of the recruiter's company.
// On success, ZPUserInfo has the company's name.
inline constexpr Change<ShopRecord> SET_COMPANY_INFO{"set_company_info", "保存"};
inline constexpr ReadRequest<int, ProposedJobs> GET_RECRUITJOBS_EVENT{"get_recruitjobs_event"};
inline constexpr Request<Nothing, JobOptions> BATCH_JOB_PUBLISH_GET_SAL{"batch_job_publish_get_sal"};
// Publishes the jobs. Answers with the ids of the new jobs.
inline constexpr Change<ReadyJobs, QStringList> PUBLISH_READY_JOBS{"publish_ready_jobs", "发布", 90'000};
}  // namespace ZPBatchEvent

}  // namespace velmora
