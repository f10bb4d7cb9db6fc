#pragma once

#include "model/ZPResumeVo.h"
#include "sql/proxy/TableProxy.h"

namespace velmora {

// The recruiter's message stream. Each card is about a job seeker's résumé or, if they have none, about a job that they
// have viewed. A card is identified by the id of this résumé or job together with the job seeker's uid, since several
// job seekers can view the same job.
class ZPMessagesProxy : public TableProxy<ZPMessagesProxy> {
 public:
  static constexpr char TABLE_NAME[] = "zpmessages";
  static constexpr int MAX_DATAS = 60;

  // Replaces the card of the same résumé and job seeker, and keeps the newest MAX_DATAS cards.
  bool insertData(const ZPResumeVo& card);
  // Stores all of the cards, or none if one fails; MAX_DATAS does not limit them. With `alone`, the new cards replace
  // all stored ones. An empty list changes nothing.
  bool MultiInsertDatas(const std::vector<std::shared_ptr<ZPResumeVo>>& cards, bool alone = false);
  // Returns the newest cards, the latest first.
  std::vector<std::shared_ptr<ZPResumeVo>> getData(int count = 40);
  // Returns the newest sortDate; 0 if there is no card, -1 if the table cannot be read.
  qint64 getMaxTime();
  int getTotalCount();
  bool deleteData(qint64 resumeId, const QString& rUserId = "");
  // In updateDataTime() and getDataCount(), an empty rUserId stands for every job seeker. In deleteData(), it stands
  // only for cards without an rUserId.
  bool updateDataTime(qint64 resumeId, qint64 sortId, const QString& rUserId = "");
  int getDataCount(qint64 resumeId, const QString& rUserId = "");
  // Deletes all but the `count` newest cards. With 0 it does nothing and returns false.
  bool deleteDataRemainCount(quint32 count);
  bool clearTable();
};

}  // namespace velmora
