#include "zp/jobs/lastinfo/ZPPublishProxy.h"

#include "forms/publication/PublicationTypeData.h"
#include "forms/screen/PostRecord.h"
#include "sql/proxy/PublishProxy.h"
#include "zp/jobs/lastinfo/JobTexts.h"

namespace velmora {
namespace {

constexpr char DRAFT_KEY[] = "zppublish_";
constexpr char BETWEEN_ENTRIES[] = "{;}", ITS_LOOK_ALIKE[] = "{；}";

// These texts have columns of their own. The others are packed into one, as "key=value".
constexpr std::pair<QString PublishData::*, QString ZPPublishJobVO::*> DRAFT_COLUMNS[] = {
    {&PublishData::title, &ZPPublishJobVO::jobname},        {&PublishData::description, &ZPPublishJobVO::jobcontent},
    {&PublishData::phone, &ZPPublishJobVO::phone},          {&PublishData::contacts, &ZPPublishJobVO::contactperson},
    {&PublishData::cateName, &ZPPublishJobVO::companyname},
};

QString numberOf(const PublishData& row) {
  return row.msgId.section('_', 1, 1);
}

// The last saved first.
std::vector<PublishRow> jobDraftsOf(const QString& uid) {
  std::vector<PublishRow> rows = PublishProxy::getInstance().selectUnpublishMsgByType(uid, PostCategory::JOB);
  std::ranges::stable_sort(rows, std::greater(), &PublishRow::time);
  return rows;
}

}  // namespace

std::optional<ZPPublishJobVO> ZPPublishProxy::selecteData(const QString& uid, const QString& infoid,
                                                          const QList<ZPPublishJobVO>& others) {
  for (const PublishRow& row : jobDraftsOf(uid)) {
    if (!infoid.isEmpty() && numberOf(row) != infoid) continue;
    ZPPublishJobVO job;
    for (const auto& [column, field] : DRAFT_COLUMNS) job.*field = row.*column;
    for (const QString& entry : row.data.split(BETWEEN_ENTRIES))
      for (const auto& [key, field] : JOB_TEXTS)
        if (entry.section('=', 0, 0) == key) job.*field = entry.section('=', 1);
    job.infoid = numberOf(row);
    if (!others.contains(job)) return job;
  }
  return std::nullopt;
}

bool ZPPublishProxy::insertData(ZPPublishJobVO& job, const QString& uid) {
  int last = 0;
  for (const PublishRow& row : jobDraftsOf(uid)) last = std::max(last, numberOf(row).toInt());
  if (job.infoid.isEmpty()) job.infoid = QString::number(last + 1);
  PublishData row;
  row.msgId = DRAFT_KEY + job.infoid;
  row.uid = uid;
  row.type = PostCategory::JOB;
  ZPPublishJobVO rest = job;
  for (const auto& [column, field] : DRAFT_COLUMNS) row.*column = std::exchange(rest.*field, {});
  QStringList entries;
  for (const auto& [key, field] : JOB_TEXTS)
    if (QString value = rest.*field; !value.isEmpty())
      entries += QString(key) + '=' + value.replace(BETWEEN_ENTRIES, ITS_LOOK_ALIKE);
  row.data = entries.join(BETWEEN_ENTRIES);
  return PublishProxy::getInstance().insertPublishData(row);
}

void ZPPublishProxy::deleteData(const QString& uid, const QString& infoid) {
  for (const PublishRow& row : jobDraftsOf(uid))
    if (numberOf(row) == infoid) forgetDraft(row);
}

}  // namespace velmora
