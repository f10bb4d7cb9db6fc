/*
 * Converts the draft of a job to a row of the table of unpublished posts and back. DRAFT_COLUMNS
 * lists the texts with a column of their own, and the rest of JOB_TEXTS shares the data column.
 * insertData() and selecteData() walk the same two tables, so a text added to one of them is both
 * written and read. A field that is in neither table is lost when the draft is stored.
 */
#include "zp/jobs/lastinfo/ZPPublishProxy.h"

#include "forms/publication/PublicationTypeData.h"
#include "forms/screen/PostRecord.h"
#include "sql/proxy/PublishProxy.h"
#include "zp/jobs/lastinfo/JobTexts.h"

namespace velmora {
namespace {

constexpr char FIRST_DRAFT[] = "zppublish_1";
// The second has a full-width semicolon. It replaces the separator inside a value, which would
// otherwise be split in two when the draft is read.
constexpr char BETWEEN_ENTRIES[] = "{;}", ITS_LOOK_ALIKE[] = "{；}";

// The texts that have a column of their own. All others are packed into one column, as "key=value".
constexpr std::pair<QString PublishData::*, QString ZPPublishJobVO::*> DRAFT_COLUMNS[] = {
    {&PublishData::title, &ZPPublishJobVO::jobname},        {&PublishData::description, &ZPPublishJobVO::jobcontent},
    {&PublishData::phone, &ZPPublishJobVO::phone},          {&PublishData::contacts, &ZPPublishJobVO::contactperson},
    {&PublishData::cateName, &ZPPublishJobVO::companyname},
};

std::vector<PublishRow> jobDraftsOf(const QString& uid) {
  return PublishProxy::getInstance().selectUnpublishMsgByType(uid, PostCategory::JOB);
}

}  // namespace

std::optional<ZPPublishJobVO> ZPPublishProxy::selecteData(const QString& uid) {
  const std::vector<PublishRow> rows = jobDraftsOf(uid);
  if (rows.empty()) return std::nullopt;
  ZPPublishJobVO job;
  for (const auto& [column, field] : DRAFT_COLUMNS) job.*field = rows.front().*column;
  // Only the first "=" separates key and value: "a=b=c" gives the key "a" and the value "b=c".
  // Entries with an unknown key are skipped.
  for (const QString& entry : rows.front().data.split(BETWEEN_ENTRIES))
    for (const auto& [key, field] : JOB_TEXTS)
      if (entry.section('=', 0, 0) == key) job.*field = entry.section('=', 1);
  return job;
}

bool ZPPublishProxy::insertData(const ZPPublishJobVO& job, const QString& uid) {
  const std::vector<PublishRow> rows = jobDraftsOf(uid);
  PublishData row;
  // Takes over the id of the first stored row, which is the one that selecteData() reads. The
  // fixed id serves only when there is no draft yet.
  row.msgId = rows.empty() ? FIRST_DRAFT : rows.front().msgId;
  row.uid = uid;
  row.type = PostCategory::JOB;
  ZPPublishJobVO rest = job;
  // Moving a text to its column empties it in the copy, so the loop below does not pack it a
  // second time if JOB_TEXTS lists it, too.
  for (const auto& [column, field] : DRAFT_COLUMNS) row.*column = std::exchange(rest.*field, {});
  QStringList entries;
  // Empty texts are left out. On reading, their fields keep the value of a new ZPPublishJobVO.
  for (const auto& [key, field] : JOB_TEXTS)
    if (QString value = rest.*field; !value.isEmpty())
      entries += QString(key) + '=' + value.replace(BETWEEN_ENTRIES, ITS_LOOK_ALIKE);
  row.data = entries.join(BETWEEN_ENTRIES);
  return PublishProxy::getInstance().insertPublishData(row);
}

void ZPPublishProxy::deleteAllData(const QString& uid) {
  for (const PublishRow& row : jobDraftsOf(uid)) forgetDraft(row);
}

}  // namespace velmora
