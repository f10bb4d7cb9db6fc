/*
 * Takes an urgent post from the finished form to the server and looks after what is stored
 * locally. Once the photos are uploaded, send() notes the draft in onTheirWay_ and posts the
 * fields. Success removes the draft, keeps the contact for the next form and announces the post;
 * the end of the request, however it turns out, clears the note. Meanwhile leftPost() consults the
 * same notes, so that a new form is not filled with a post that is already being sent.
 */
#include "car/board/form/JJPublishViewModel.h"

#include "forms/publication/PublicationData.h"
#include "forms/screen/PostRecord.h"
#include "model/WorkBenchData.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "sql/proxy/PublishProxy.h"

namespace velmora {
namespace {

constexpr int URGENT_SOURCE = 21, URGENT_CATEGORY = 41891, POSTED_FROM_ANDROID = 21, POSTED_FROM_IOS = 22;
constexpr Envelope WORDS_IN_DATA{"respCode", "respData", "respData"};
constexpr char CITY_KEY[] = "cityID";
// keepContact() and lastContact() both walk this table, so what one writes the other reads. The
// city's id is handled apart from it, because it is a number.
constexpr std::pair<const char*, QString PublishData::*> CONTACT_KEYS[] = {
    {"publishCity", &PublishData::cateName}, {"userName", &PublishData::contacts}, {"telNumber", &PublishData::phone}};

// The city goes out only as its id; its name in cateName serves the form and the settings.
Parameters fieldsOf(const PublishData& post, const QStringList& pictures) {
  const bool isMember = WorkBenchData::getInstance().vipType == QrnFatherType::QRN_FATHER_TYPE_QICHE;
  const bool isIOS = PublicationDeviceTypeData::getDeviceType() == PublicationDeviceTypeData::IOS_DEVICE;
  return {{"Source", URGENT_SOURCE},
          {"DispCateID", URGENT_CATEGORY},
          {"DispLocalID", post.cityId},
          {"Content", post.description},
          {"UserID", post.uid},
          {"Phone", post.phone},
          {"IsBiz", QString(isMember ? "true" : "false")},
          {"Pic", pictureListOf(pictures)},
          {"PostSourceID", isIOS ? POSTED_FROM_IOS : POSTED_FROM_ANDROID},
          {"jqjsleixing", post.data},
          {"name", post.contacts}};
}

void keepContact(const PublishData& post) {
  std::vector<KeyValueRow> rows{{CITY_KEY, QString::number(post.cityId)}};
  for (const auto& [key, field] : CONTACT_KEYS) rows.push_back({key, post.*field});
  CustomKeyValueProxy::getInstance().insertInfos(rows);
}

}  // namespace

PublishData JJPublishViewModel::lastContact() {
  CustomKeyValueProxy& settings = CustomKeyValueProxy::getInstance();
  PublishData post;
  // A setting that is missing or not a number gives 0, the value with which the form starts as
  // well.
  post.cityId = settings.select(CITY_KEY).toInt();
  for (const auto& [key, field] : CONTACT_KEYS) post.*field = settings.select(key);
  return post;
}

JJPublishViewModel::JJPublishViewModel() {
  serve(JJPublishEvents::GET_LEFT_POST, &JJPublishViewModel::leftPost);
  Changes::instance()
      .define(JJPublishEvents::PUBLISH_INFO, std::bind_front(&JJPublishViewModel::send, this))
      .to([](const FinishedForm& post) {
        // The kind is part of the content to compare: the same text under another kind makes a
        // different value.
        const QString& text = post.values.description;
        return ChangeTarget{post.draft.msgId, OwnUrgentPost::nameFor(text), {post.values.data + '/' + text}};
      })
      .publishing()
      .afterUploading([](const FinishedForm& post, const Reply<Nothing>& ready) {
        sendPhotos(post.photos, post.origin.unlessChanged(ready));
      })
      .then([this](const FinishedForm& post, Nothing) {
        post.origin.taken();
        forgetDraft(post.draft);
        keepContact(post.values);
        const auto announce = bound([this] { broadcast(JJPublishEvents::PUBLISH_SUCCESS); });
        // Announces the post twice, at once and after 7000 ms, because the server's lists may not
        // contain it until then. A list that refreshed too early gets a second chance.
        for (const qint64 afterMs : {qint64(0), REVIEW_MS}) callLater(afterMs, UserSession::instance().bound(announce));
      })
      .reporting([this](const FinishedForm& post, bool) {
        // The request has ended, with or without an answer: the post no longer counts as on its way. But if the dealer
        // has sent a corrected version since, keep that entry.
        if (isSamePost(onTheirWay_.value(post.draft.msgId), post.draft)) onTheirWay_.remove(post.draft.msgId);
      })
      .saying([](auto&, auto&) { return "信息正在审核中，请耐心等待"; });
}

Outcome<PublishData> JJPublishViewModel::leftPost(int kind) {
  // Returns the first stored draft of this kind that is not being sent in the same form. If a
  // draft was sent with text A and has since been stored with text B, the two differ, and B is
  // returned.
  for (const PublishRow& row :
       PublishProxy::getInstance().selectUnpublishMsgByType(UserInfo::getInstance().selfUid, PostCategory::URGENT))
    if (row.data == QString::number(kind) && !isSamePost(row, onTheirWay_.value(row.msgId))) return PublishData(row);
  return Failure{ResultCode::FAIL_CLIENT};
}

void JJPublishViewModel::send(const FinishedForm& post, const Reply<Nothing>& reply) {
  // Checked before anything is noted as sent, so an offline attempt leaves the draft available to
  // leftPost().
  if (!UserInfo::isOnline) return reply(Failure{ResultCode::FAIL_OFFLINE, UrgentWords::UNSTEADY});
  post.origin.sent();
  // Must be noted before the request starts, or a form opened in the meantime could pick up this
  // draft. A second sending under the same id replaces the entry.
  onTheirWay_[post.draft.msgId] = post.draft;
  const QStringList pictures = post.photos->outcome().serverPaths;
  const QString path = "/ershouche/fastpost";
  // The pictures go out in reverse: uploads a, b, c are passed on as c, b, a.
  web_.post(path, fieldsOf(post.values, {pictures.rbegin(), pictures.rend()}))
      .changing()
      .in(WORDS_IN_DATA)
      .traced("二手车急求急售发布接口URL:" + Config::WF_SERVER_URL() + path)
      .confirm(reply);
}

}  // namespace velmora
