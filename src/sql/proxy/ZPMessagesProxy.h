#pragma once

#include "model/ZPResumeVo.h"
#include "sql/proxy/TableProxy.h"

namespace velmora {

// The recruiter's message stream: one card for each résumé and job seeker.
class ZPMessagesProxy : public TableProxy<ZPMessagesProxy> {
 public:
  static constexpr char TABLE_NAME[] = "zpmessages";
  static constexpr int MAX_DATAS = 60;

  // Replaces the card of the same résumé and job seeker, and keeps the newest MAX_DATAS cards.
  bool insertData(const ZPResumeVo& card);
  // All of the cards, or none of them. Nothing is trimmed, but with `alone` they take the place of all others.
  bool MultiInsertDatas(const std::vector<std::shared_ptr<ZPResumeVo>>& cards, bool alone = false);
  // The newest first.
  std::vector<std::shared_ptr<ZPResumeVo>> getData(int count = 40);
  // The newest sortDate; 0 when there is no card, -1 when it cannot be read.
  qint64 getMaxTime();
  int getTotalCount();
  bool deleteData(qint64 resumeId, const QString& rUserId = "");
  // An empty rUserId stands for every job seeker.
  bool updateDataTime(qint64 resumeId, qint64 sortId, const QString& rUserId = "");
  int getDataCount(qint64 resumeId, const QString& rUserId = "");
  // With 0 it does nothing and answers false.
  bool deleteDataRemainCount(quint32 count);
  bool clearTable();
};

}  // namespace velmora
