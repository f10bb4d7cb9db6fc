#pragma once

#include "zp/jobs/JobRecords.h"

namespace velmora {

// The ids by which the templates name the fields of a job.
namespace JobField {
inline constexpr char NAME[] = "jobName", SALARY[] = "salaryLevel", HEAD_COUNT[] = "jobNum", EDUCATION[] = "education",
                      EXPERIENCE[] = "experience", WELFARE[] = "welfare", STATION[] = "station", TYPE[] = "jobType",
                      INFO[] = "jobInfo", COMPANY[] = "companyName", COMPANY_GROUP[] = "companyNameGroup",
                      CONTACT[] = "contact", PHONE[] = "phone";
}

// Converts between a job's texts in the server's format, such as "1|4|7" for three benefits, and the values that the
// job form and its pickers use.
namespace JobValues {

inline constexpr char SEVERAL[] = "若干";  // the head count "several"

// Returns the server's description of a job without its markup.
QString plainText(QString html);

// Returns the options with these ids and names. Each text is a list with "|" between the items. If one list is longer,
// its rest is ignored.
JobOptions optionsOf(const QString& ids, const QString& names);
QStringList eachOf(const JobOptions& options, QString ZPJobListItemVO::*part);

ZPWorkAreaVo areaOf(const ZPPublishJobVO& job);
// Writes the city, district, business area and position into the job, but not the address.
void setLocality(ZPPublishJobVO& job, const ZPWorkAreaVo& area);
bool hasLocality(const ZPPublishJobVO& job);
// Whether the job's place has a business area, as ZPWorkAreaVo::hasBusinessArea() defines it.
bool hasBusinessArea(const ZPPublishJobVO& job);

}  // namespace JobValues

}  // namespace velmora
