#pragma once

#include "model/PublishData.h"
#include "sql/proxy/TableProxy.h"

namespace velmora {

struct PublishRow : PublishData {
  SQL_ROW_AS("publish",
             "msgid, uid, type, time, data, isPublished, cityid, isVIP, title, description, phone, contacts, imageURL, "
             "catename, reserve1",
             msgId, uid, type, time, data, isPublished, cityId, isVIP, title, description, phone, contacts, imageURL,
             cateName, childDes)
};

// The user's unfinished posts.
class PublishProxy : public TableProxy<PublishProxy> {
 public:
  // Replaces the draft with the same msgId. Its time is now.
  bool insertPublishData(const PublishData& data);
  // True also when there is no such draft.
  bool deletePublishInfo(const QString& msgId);
  std::vector<PublishRow> selectPublishMsgByUid(const QString& uid);
  std::vector<PublishRow> selectPublishMsgById(const QString& msgId);
  std::vector<PublishRow> selectUnpublishMsgByType(const QString& uid, int type);
  // The last saved first.
  std::vector<PublishRow> selectPublishMsgByType(const QString& uid, int type, int count);
  bool updataPublishMsg(const QString& msgId, const SqlFields& fields);
};

}  // namespace velmora
