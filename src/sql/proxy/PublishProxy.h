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

// The user's drafts. A draft can still be here while its post is being published.
class PublishProxy : public TableProxy<PublishProxy> {
 public:
  // Stores the draft with the current time. Replaces one with the same msgId.
  bool insertPublishData(const PublishData& data);
  // Returns true also if there was no such draft.
  bool deletePublishInfo(const QString& msgId);
  std::vector<PublishRow> selectPublishMsgByUid(const QString& uid);
  std::vector<PublishRow> selectPublishMsgById(const QString& msgId);
  std::vector<PublishRow> selectUnpublishMsgByType(const QString& uid, int type);
  // Returns the published posts, the last saved first. The app itself stores only drafts.
  std::vector<PublishRow> selectPublishMsgByType(const QString& uid, int type, int count);
  bool updataPublishMsg(const QString& msgId, const SqlFields& fields);
};

}  // namespace velmora
