/*
 * Converts the server's JSON into résumé records. parseResume() fills one record and falls back to
 * a default where a value is absent; parseResumes() applies it to each row of a list and keeps the
 * rows that have a usable id.
 */
#include "zp/resumes/Resumes.h"

namespace velmora {
namespace {

// Returns a flag of a résumé. Every text but the empty one counts as true, even "0".
bool resumeFlag(const Json& value, bool whenMissing = false) {
  if (value.isMissing()) return whenMissing;
  // Texts are handled before flag() gets a say. An object or a list counts as true, even an empty
  // one.
  if (value.value().isString()) return !value.text().isEmpty();
  return value.isObject() || value.isList() || value.flag();
}

}  // namespace

ZPResumePtr parseResume(const Json& row) {
  const auto resume = std::make_shared<ZPResumeVo>();
  if (!row.isObject()) return resume;
  resume->resumeID = row["resumeid"].wholeNumber().value_or(resume->resumeID);
  resume->name = row["name"].text();
  resume->district = row["business"].text();
  resume->sex = row["sex"] == 1 ? "男" : "女";
  resume->age = row["age"].toInt();
  resume->Phone = row["phone"].text();
  resume->experience = row["experience"].text();
  resume->currentJob = row["currentposition"].text();
  resume->applyJob = row["applyposition"].text();
  resume->sendDate = row["senddate"].text();
  resume->updateDate = row["updatedate"].text();
  resume->educational = row["educational"].text();
  resume->url = row["url"].text();
  // Assigned only if there is a value, so that the record's own default survives; ruserId and
  // isGive keep theirs in the same way.
  if (row["evaluation"].hasValue()) resume->evaluation = row["evaluation"].text();
  resume->isGive = resumeFlag(row["isfree"], resume->isGive);
  resume->isClose = resumeFlag(row["isdel"]);
  resume->isRead = resumeFlag(row["isread"]);
  resume->sortDate = row["sortid"].wholeNumber().value_or(0);
  if (row["ruserid"].hasValue()) resume->ruserId = row["ruserid"].text();
  // Without an id this is 0, and SET_READ then does nothing for the record.
  resume->id = row["id"].wholeNumber().value_or(0);
  resume->type = row["type"].toInt();
  resume->isVelmoraPushed = resumeFlag(row["isVelmoraPushed"]);
  return resume;
}

std::optional<Page<ZPResumeVo>> parseResumes(const Json& rows) {
  if (rows.hasValue() && !rows.isList()) return std::nullopt;
  Page<ZPResumeVo> page;
  // Three rows, one of them without a résumé id, give a page of two, so a page can be shorter than
  // the list received.
  for (const Json& row : rows.items())
    if (const ZPResumePtr resume = parseResume(row); resume->resumeID >= 0) page.rows.push_back(resume);
  return page;
}

}  // namespace velmora
