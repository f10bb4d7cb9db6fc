/*
 * Creates post records, compares them and removes their drafts. The msgId from newPostRecord() is
 * the key under which the other functions find the stored draft and the running publication.
 * forgetDraft() relies on isSamePost() to tell whether the stored draft is still the accepted
 * version.
 */
#include "forms/screen/PostRecord.h"

#include <QtCore/QCryptographicHash>

#include "forms/screen/PostEvents.h"
#include "model/UserInfo.h"
#include "model/UserSession.h"
#include "runtime/Clock.h"
#include "services/changes/Changes.h"
#include "sql/proxy/PublishProxy.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

// The retry runs all of forgetDraft() again, so a version saved during these 10 seconds is
// compared afresh.
constexpr qint64 FORGET_AGAIN_MS = 10'000;

}  // namespace

PublishData newPostRecord(int cateID, const QString& cateName, int cityID, bool isVip) {
  PublishData record;
  record.uid = UserInfo::getInstance().selfUid;
  record.type = cateID;
  // For example, uid "55" and category 8 at 09:30:05 local time give "558", then the date, then
  // "093005".
  record.msgId = record.uid + QString::number(cateID) +
                 QDateTime::fromMSecsSinceEpoch(Clock::instance().now()).toString("yyyyMMddHHmmss");
  record.cityId = cityID;
  record.isVIP = isVip;
  record.cateName = cateName;
  return record;
}

bool isSamePost(const PublishData& one, const PublishData& other) {
  const auto entriesOf = [](const PublishData& post) {
    // Ties references, so no text is copied. Category and city are not compared here, though
    // contentOf() includes them.
    return std::tie(post.data, post.title, post.description, post.phone, post.contacts, post.imageURL);
  };
  return entriesOf(one) == entriesOf(other);
}

QString contentOf(const PublishData& post) {
  const QStringList entries{QString::number(post.type),
                            QString::number(post.cityId),
                            post.data,
                            post.title,
                            post.description,
                            post.phone,
                            post.contacts,
                            post.imageURL};
  // The null character marks where each entry ends: without it, "ab" and "c" would give the same
  // hash as "a" and "bc".
  return QCryptographicHash::hash(entries.join(QChar(0)).toUtf8(), QCryptographicHash::Sha1).toHex();
}

qint64 savedAt(const PublishData& draft) {
  const auto stored = PublishProxy::getInstance().selectPublishMsgById(draft.msgId);
  return stored.empty() ? 0 : stored.front().time;
}

void forgetDraft(const PublishData& draft) {
  PublishProxy& drafts = PublishProxy::getInstance();
  for (const PublishRow& stored : drafts.selectPublishMsgById(draft.msgId)) {
    // An equal time means that the draft was not saved again. Equal content also counts, for a
    // draft saved again without edits.
    const bool isDone = stored.time == draft.time || isSamePost(stored, draft);
    // An open form reacts with KeptDraft::forgetSaved(), so that it does not restore the accepted
    // version later.
    if (!isDone) Framework::getInstance().broadcast(PostEvents::FORMER_VERSION_TAKEN, draft);
    // If the disk is too full to delete the draft, try again later.
    if (isDone && !drafts.deletePublishInfo(draft.msgId))
      callLater(FORGET_AGAIN_MS, UserSession::instance().bound([draft] { forgetDraft(draft); }));
  }
}

bool isPublicationOpen(const PublishData& draft) {
  const Changes& changes = Changes::instance();
  // The msgId matches because definePublishing() puts it into the ChangeTarget.
  return changes.isOpen(PostEvents::PUBLISH_LISTING, draft.msgId) ||
         changes.isOpen(PostEvents::PUBLISH_CAR, draft.msgId);
}

void reportOfPost(const PublishData& post, const char* key, std::optional<int> result) {
  QStringList names{"cid", "vip"}, values{QString::number(post.type), QString::number(post.isVIP)};
  if (result) {
    // Names and values belong together by position, so both lists must grow together: a successful
    // action on a member's post in category 8 gives cid 8, vip 1, result 1.
    names += "result";
    values += QString::number(*result);
  }
  ReportLog::startReport(post.uid, key, names, values);
}

}  // namespace velmora
