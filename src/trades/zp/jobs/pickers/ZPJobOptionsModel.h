#pragma once

#include "mvc/BeanBase.h"
#include "services/recruiter/HireCalls.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// Which list of options is wanted.
struct ZPPublishGetDataVO {
  QString type;         // a JobOptionType
  QString dataID = {};  // the category whose sub-categories are wanted; empty for the categories

  bool operator==(const ZPPublishGetDataVO&) const = default;
};

namespace ZPJobEvent {
// A list without options is a failure.
inline constexpr ReadRequest<ZPPublishGetDataVO, JobOptions> GET_PUBLISH_LIST_DATA{"get_publish_list_data"};
}  // namespace ZPJobEvent

// The lists that a job's values are chosen from: the bean "zpJobOptionsModel". One that has come is kept for the run.
class ZPJobOptionsModel : public AbstractLogicModel {
 public:
  ZPJobOptionsModel() { serve(ZPJobEvent::GET_PUBLISH_LIST_DATA, &ZPJobOptionsModel::get); }

  // A list that is kept is answered at once.
  void get(const ZPPublishGetDataVO& wanted, const Reply<JobOptions>& reply);

 private:
  QHash<std::pair<QString, QString>, JobOptions> kept_;  // by type and category
  HireCalls hire_;
};

}  // namespace velmora
