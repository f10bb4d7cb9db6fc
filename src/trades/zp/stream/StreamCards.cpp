#include "zp/stream/StreamCards.h"

#include "services/recruiter/HireCalls.h"
#include "sql/proxy/KeyValueProxy.h"
#include "sql/proxy/ZPMessagesProxy.h"

namespace velmora {
namespace {

constexpr int MOST_CARDS_LISTED = 40;
constexpr char ZP_MSG_SHOW_MORE_BUTTON_KEY[] = "zpMsgShowMoreButton";
constexpr qint64 SHOW_MORE_TIME = -10'000;  // after every real entry

bool hasResume(const ZPResumeVo& card) {
  return card.type < ZPMessageType::SUBTYPE_CHECK_PHONE_NO_PHONE - 1;
}

bool hasOlderCards() {
  return !KeyValueProxy::getInstance().selectValueByKey(ZP_MSG_SHOW_MORE_BUTTON_KEY).empty();
}

// Who has no résumé is known by the job that he looked at.
ZPResumePtr cardOfRow(const Json& row) {
  const ZPResumePtr card = parseResume(row);
  if (!hasResume(*card)) card->resumeID = row["infoid"].whole().value_or(0);
  return card;
}

QString profileLine(const ZPResumeVo& card) {
  if (!hasResume(card)) return "关注职位：" + card.applyJob;
  return card.district + '/' + card.sex + '/' + QString::number(card.age) + "岁/" + card.experience +
         (card.experience.contains("经验") ? "" : "经验");
}

StreamEntry entryOfCard(const ZPResumePtr& card) {
  const auto entry = std::make_shared<RecentMessageListVo>();
  entry->type = ZPMessageType::ZP_MESSAGE;
  entry->subType = hasResume(*card) ? card->type + 1 : ZPMessageType::SUBTYPE_CHECK_PHONE_NO_PHONE;
  entry->title = card->name;
  entry->newMessageDis = profileLine(*card);
  entry->time = card->sortDate;
  entry->businessData = card;
  return entry;
}

}  // namespace

ZPResumePtr StreamCards::ofNotice(const pugi::xml_node& notice) {
  const auto text = [&](const char* name) { return QString::fromUtf8(notice.child_value(name)); };
  const auto card = std::make_shared<ZPResumeVo>();
  card->resumeID = text("resumeID").toLongLong();
  card->url = text("url");
  card->name = text("userName");
  card->sex = text("sex") == "1" ? "男" : "女";
  card->age = text("age").toInt();
  card->Phone = text("phone");
  card->experience = text("experience");
  card->currentJob = text("currentposition");
  card->applyJob = text("applyposition");
  card->sendDate = text("senddate");
  card->updateDate = text("updatedate");
  card->educational = text("educational");
  card->type = text("type").toInt();
  card->district = text("business");
  card->sortDate = text("sortId").toLongLong();
  card->ruserId = text("uid");
  return card;
}

ZPResumePtr StreamCards::of(const RecentMessageListVo& entry) {
  const auto* const card = std::any_cast<ZPResumePtr>(&entry.businessData);
  return card ? *card : nullptr;
}

Outcome<Nothing> StreamCards::take(const Json& page, bool alone) {
  const QList<Json> rows = page[HIRE_ENVELOPE.data].items();
  // Rows count whatever the code says.
  if (rows.isEmpty()) {
    const Outcome<Json> result = HIRE_ENVELOPE.open(page);
    if (!result) return result.failure();
    if (result->isList() || (!result->isObject() && result->text().isEmpty())) return Nothing();
    return Failure{ResultCode::FAIL_SERVER_DATA};
  }
  if (!std::ranges::all_of(rows, &Json::isObject)) return Failure{ResultCode::FAIL_SERVER_DATA};
  // Backwards: of two rows of one résumé the earlier stays.
  std::vector<ZPResumePtr> cards;
  std::transform(rows.rbegin(), rows.rend(), std::back_inserter(cards), cardOfRow);
  if (!ZPMessagesProxy::getInstance().MultiInsertDatas(cards, alone)) return Failure{ResultCode::FAIL_CLIENT};
  if (rows.size() >= MOST_CARDS_LISTED && !hasOlderCards())
    KeyValueProxy::getInstance().insertData(ZP_MSG_SHOW_MORE_BUTTON_KEY, "1");
  return Nothing();
}

ZPResumePtr StreamCards::storedLike(const ZPResumeVo& card) {
  for (const ZPResumePtr& stored : ZPMessagesProxy::getInstance().getData(ZPMessagesProxy::MAX_DATAS))
    if (stored->resumeID == card.resumeID && stored->ruserId == card.ruserId) return stored;
  return nullptr;
}

StreamEntries StreamCards::entries() {
  const auto cards = ZPMessagesProxy::getInstance().getData(MOST_CARDS_LISTED);
  StreamEntries entries;
  for (const ZPResumePtr& card : cards)
    if (card->type > 0 && (card->resumeID != 0 || !card->ruserId.isEmpty())) entries.push_back(entryOfCard(card));
  if (entries.empty() || (cards.size() < MOST_CARDS_LISTED && !hasOlderCards())) return entries;
  const auto more = entries.emplace_back(std::make_shared<RecentMessageListVo>());
  more->type = ZPMessageType::JOB_BUTTON;
  more->time = SHOW_MORE_TIME;
  return entries;
}

}  // namespace velmora
