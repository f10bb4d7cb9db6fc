#pragma once

#include <QtCore/QList>
#include <functional>

#include "mvc/Request.h"

namespace velmora {

// What a job has from a list of the recruitment server.
enum class JobAttribute { SALARY, JOB_TYPE, EDUCATION, EXPERIENCE, WELFARE };

// One option of such a list.
struct ZPJobListItemVO {
  QString id, content;

  bool operator==(const ZPJobListItemVO&) const = default;
};

using JobOptions = QList<ZPJobListItemVO>;

// What a form opens a picker with. The answer goes to that form alone, once, and never when the picker is left without
// a choice:
//
//   broadcast(SHOW_PUBLISH_LIST_VIEW, ZPPublishItemSelectedVO{JobAttribute::SALARY, {salary_}, bound([this](...) {})});
//
// The options are one for most attributes, the category and its sub-category for JOB_TYPE, any number for WELFARE.
struct ZPPublishItemSelectedVO {
  JobAttribute type = JobAttribute::SALARY;
  JobOptions data;  // the present choice
  std::function<void(const JobOptions&)> chosen;
};

// Which list is wanted.
struct ZPPublishGetDataVO {
  JobAttribute type = JobAttribute::SALARY;
  QString dataID = {};  // the job category whose sub-categories are wanted; empty for the categories
};

namespace ZPJobEvent {
// The picker of one option, for every attribute but WELFARE.
inline constexpr Event<ZPPublishItemSelectedVO> SHOW_PUBLISH_LIST_VIEW{"show_publish_list_view"};
// The tiles of WELFARE. Every way out of them answers.
inline constexpr Event<ZPPublishItemSelectedVO> GET_PUBLISH_MULTIPLE_LIST_DATA{"get_publish_multiple_list_data"};
// Served by the bean "zpJobOptionsModel".
inline constexpr ReadRequest<ZPPublishGetDataVO, JobOptions> GET_PUBLISH_LIST_DATA{"get_publish_list_data", 20'000};
}  // namespace ZPJobEvent

}  // namespace velmora
