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

// Between the texts of a job and what its form and its pickers work with.
namespace JobValues {

inline constexpr char SEVERAL[] = "若干";  // a head count

// The server's description without its markup.
QString plainText(QString html);

// Ids and names, each joined by "|", in pairs as far as both reach.
JobOptions optionsOf(const QString& ids, const QString& names);
QStringList eachOf(const JobOptions& options, QString ZPJobListItemVO::*part);

ZPWorkAreaVo areaOf(const ZPPublishJobVO& job);
// The city, the district, the business area and the position; not the address.
void setLocality(ZPPublishJobVO& job, const ZPWorkAreaVo& area);
bool hasLocality(const ZPPublishJobVO& job);
// One without a name is none.
bool hasBusinessArea(const ZPPublishJobVO& job);

}  // namespace JobValues

}  // namespace velmora
