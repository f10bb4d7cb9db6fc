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
// Fetches a list of options. An empty list is a failure.
inline constexpr ReadRequest<ZPPublishGetDataVO, JobOptions> GET_PUBLISH_LIST_DATA{"get_publish_list_data"};
}  // namespace ZPJobEvent

// Fetches the lists of options for a job's values, and keeps each of them until the app ends. Other classes get this
// object from the framework by its bean name, "zpJobOptionsModel".
class ZPJobOptionsModel : public AbstractLogicModel {
 public:
  ZPJobOptionsModel() { serve(ZPJobEvent::GET_PUBLISH_LIST_DATA, &ZPJobOptionsModel::get); }

  // Answers at once if the list was fetched before.
  void get(const ZPPublishGetDataVO& wanted, const Reply<JobOptions>& reply);

 private:
  QHash<std::pair<QString, QString>, JobOptions> kept_;  // the fetched lists, by type and category
  HireCalls hire_;
};

}  // namespace velmora
