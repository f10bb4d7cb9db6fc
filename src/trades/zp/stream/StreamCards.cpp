#include "zp/stream/StreamCards.h"

#include "mvc/Framework.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "sql/proxy/ZPMessagesProxy.h"

namespace velmora {
namespace {

constexpr int jobListMaxLength = 40;
constexpr char ZP_MSG_SHOW_MORE_BUTTON_KEY[] = "zpMsgShowMoreButton", FETCHED_UP_TO_KEY[] = "zpMsgFetchedUpTo";
constexpr qint64 SHOW_MORE_TIME = -10'000;  // sorts the entry below all cards

bool hasResume(const ZPResumeVo& card) {
  return card.type < ZPMessageType::SUBTYPE_CHECK_PHONE_NO_PHONE - 1;
}

bool hasOlderCards() {
  return !KeyValueProxy::getInstance().selectValueByKey(ZP_MSG_SHOW_MORE_BUTTON_KEY).empty();
}

// Returns the card of a server row. Two cards are the same if resumeID and the job seeker's uid are equal. A job seeker
// without a résumé can have a card for each job that they have viewed, so resumeID then contains the job's id.
ZPResumePtr cardOfRow(const Json& row) {
  const ZPResumePtr card = parseResume(row);
  if (!hasResume(*card)) card->resumeID = row["infoid"].wholeNumber().value_or(0);
  return card;
}

ZPResumePtr twinOf(const ZPResumeVo& card, const std::vector<ZPResumePtr>& cards) {
  const auto twin = std::find_if(cards.rbegin(), cards.rend(), [&](const ZPResumePtr& one) {
    return one->resumeID == card.resumeID && one->ruserId == card.ruserId;
  });
  return twin == cards.rend() ? nullptr : *twin;
}

// Adds to the fetched cards what only this device knows: phone numbers, read marks, and cards from notices that came
// after the fetch was sent.
// The recruiter may have read a card from a notice. Such a card has no id yet, so the server could not be told. It is
// told now, with the id of the fetched card.
void addWhatIsKnownHere(std::vector<ZPResumePtr>& fetched, qint64 newestThen) {
  for (const ZPResumePtr& stored : ZPMessagesProxy::getInstance().getData(ZPMessagesProxy::MAX_DATAS)) {
    const ZPResumePtr twin = twinOf(*stored, fetched);
    if (twin && twin->Phone.isEmpty()) twin->Phone = stored->Phone;
    if (twin && twin->sortDate == stored->sortDate) {
      if (stored->isRead && stored->id == 0) Framework::getInstance().broadcast(ZPResumeListEvent::SET_READ, twin);
      twin->isRead |= stored->isRead;
    } else if (stored->sortDate > std::max(newestThen, twin ? twin->sortDate : 0)) {
      fetched.push_back(stored);
    }
  }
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

ZPResumePtr StreamCards::xmlToResumeVo(const pugi::xml_node& notice) {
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

qint64 StreamCards::fetchedUpTo() {
  const qint64 kept = CustomKeyValueProxy::getInstance().select(FETCHED_UP_TO_KEY).toLongLong();
  return kept == 0 ? 0 : std::min(kept, ZPMessagesProxy::getInstance().getMaxTime());
}

Outcome<Nothing> StreamCards::take(const Json& result, bool alone, qint64 newestThen) {
  const QList<Json> rows = result.items();
  // An empty text, an empty list or no data at all mean that there are no cards. Any other answer without rows, such as
  // an error text, is a failure.
  const bool isBlank = !result.isObject() && result.text().isEmpty();
  if (rows.isEmpty() && isBlank) return Nothing();
  if (rows.isEmpty() || !std::ranges::all_of(rows, &Json::isObject)) return Failure{ResultCode::FAIL_SERVER_DATA};
  // Store the rows in reverse order. If two of them are about the same résumé, the card that is stored last remains,
  // and that has to be the first row.
  std::vector<ZPResumePtr> cards;
  std::transform(rows.rbegin(), rows.rend(), std::back_inserter(cards), cardOfRow);
  const qint64 newest = std::ranges::max(cards, {}, &ZPResumeVo::sortDate)->sortDate;
  addWhatIsKnownHere(cards, newestThen);
  if (!ZPMessagesProxy::getInstance().MultiInsertDatas(cards, alone)) return Failure{ResultCode::FAIL_CLIENT};
  CustomKeyValueProxy::getInstance().insert(FETCHED_UP_TO_KEY, QString::number(newest));
  if (rows.size() >= jobListMaxLength && !hasOlderCards())
    KeyValueProxy::getInstance().insertData(ZP_MSG_SHOW_MORE_BUTTON_KEY, "1");
  return Nothing();
}

ZPResumePtr StreamCards::storedLike(const ZPResumeVo& card) {
  return twinOf(card, ZPMessagesProxy::getInstance().getData(ZPMessagesProxy::MAX_DATAS));
}

StreamEntries StreamCards::entries() {
  const auto cards = ZPMessagesProxy::getInstance().getData(jobListMaxLength);
  StreamEntries entries;
  for (const ZPResumePtr& card : cards)
    if (card->type > 0 && (card->resumeID != 0 || !card->ruserId.isEmpty())) entries.push_back(entryOfCard(card));
  if (entries.empty() || (cards.size() < jobListMaxLength && !hasOlderCards())) return entries;
  const auto more = entries.emplace_back(std::make_shared<RecentMessageListVo>());
  more->type = ZPMessageType::JOB_BUTTON;
  more->time = SHOW_MORE_TIME;
  return entries;
}

}  // namespace velmora
