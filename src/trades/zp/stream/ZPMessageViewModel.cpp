#include "zp/stream/ZPMessageViewModel.h"

#include "events/ChatEvent.h"
#include "events/MainScreenEvents.h"
#include "events/Reports.h"
#include "imsocket/IMSocket.h"
#include "imsocket/hire/IHire.h"
#include "model/UnReadNews.h"
#include "runtime/DLogger.h"
#include "services/changes/Changes.h"
#include "sql/proxy/KeyValueProxy.h"
#include "sql/proxy/ZPMessagesProxy.h"
#include "ui/tabs/TarvikTabNavigator.h"
#include "utils/OutsideXml.h"
#include "zp/Reports.h"
#include "zp/stream/StreamCards.h"

namespace velmora {
namespace {

constexpr qint64 CARDS_DEADLINE_MS = 10'000;
constexpr int FEWEST_TALENTS = 4, MOST_TALENTS_COUNTED = 99;
constexpr char STREAM_TAB[] = "message", FIRST_LANDING_KEY[] = "setfirstlandzp";

// Types of notices: the recruiter's phone number was viewed, or a résumé was downloaded.
namespace ZPSystemMessageType {
constexpr std::string_view ZP_CHECK_PHONE = "zpCheckPhone", ZP_DOWNLOAD = "zpdownload";
}

bool isStreamSelected() {
  const auto tabs = TarvikTabNavigatorInstance::getInstance("mainInterface");
  return tabs && tabs->index() == 0;
}

StreamEntry standingEntry(int subType, const QString& title, const QString& markup, int count, qint64 time) {
  const auto entry = std::make_shared<RecentMessageListVo>();
  entry->type = ZPMessageType::ZP_MESSAGE;
  entry->subType = subType;
  entry->title = title;
  entry->newMessageDis = markup;
  entry->newMessageCount = count;
  entry->time = time;
  return entry;
}

}  // namespace

ZPMessageViewModel::ZPMessageViewModel() {
  using namespace ZPMessageEvent;
  serve(INIT_RESUME_LIST_DATA, [this](auto answer) { fetch(Fetch::NEWER, answer); });
  serve(INIT_ALL_RESUME_LIST_DATA, [this](auto answer) { fetch(Fetch::ALL, answer); });
  serve(RE_GET_RESUME_LIST_DATA, [this](auto answer) { fetch(Fetch::NEWER_FROM_CACHE, answer); });
  serve(GET_LOCAL_RESULE_DATA, &StreamCards::entries);
  serve(GET_NEWS_DATA, [this](auto answer) {
    zpNewsManager->getZPNewsInfo([this, answer](const Outcome<ZPNewsInfoVO>& news) {
      answer(news ? Outcome(assistantEntry(*news)) : news.failure());
    });
  });
  serve(GET_TALENT_SELECTION_DATA, [this](auto answer) {
    hire_.command(ZPInterfaceConfig::GET_SELECT_NUMBER_DATA, {{"uid", userInfo->selfUid}, {"v", 1}})
        .readPage([this](const Json& page) { return talentEntry(page[HIRE_ENVELOPE.data]); }, answer);
  });
  serve(ZP_GET_MONEY, &ZPMessageViewModel::getLoginReward);
  serve(GET_COMPNAY_NAME_DATA, [this] { return zpUserInfo->shownCompanyName(); });
  serve(ZPDeskEvent::SET_FIRSTLAND_ZP, &ZPMessageViewModel::landsFirst);
  // repeatable(): if a request had no answer, the recruiter can send it again without being asked first. The free
  // résumés can be taken only once, so a second request does no harm.
  Changes::instance()
      .define(ZPDeskEvent::FREE_RESUME_CLICK_EVENT, [this](auto&, const auto& reply) { GetFreeResume(reply); })
      .repeatable()
      .then([this](auto&, auto&) { zpNewsManager->freeResumesTaken(); })
      .orSaying("网络不稳定，请稍后再试");
}

// --- Cards about job seekers

void ZPMessageViewModel::fetch(Fetch which, const Reply<Nothing>& reply) {
  Parameters wanted{{"uid", userInfo->selfUid}};
  if (which == Fetch::NEWER_FROM_CACHE) wanted.append({"cache", 1});
  if (which == Fetch::ALL)
    ZPReport::withKind(ZPReportLogData::GET_MESSAGELIST_NUMBER);
  else if (const qint64 known = StreamCards::fetchedUpTo(); known > 0)
    wanted.append({"sortid", known});
  const qint64 newest = ZPMessagesProxy::getInstance().getMaxTime();
  const size_t deleted = deleted_.size();
  DLogger::log("ZPMessage.messageresumelist");
  hire_.command(ZPInterfaceConfig::GET_MESSAGE_LIST_DATA, wanted)
      .within(CARDS_DEADLINE_MS)
      .traced("ZPMessage.messageresumelist")
      .readPage(whateverTheCode([=](const Json& rows) { return StreamCards::take(rows, which == Fetch::ALL, newest); }),
                [this, reply, deleted](const Outcome<Nothing>& taken) {
                  if (!taken) {
                    ZPReport::withKind(ZPReportLogData::SHOW_MESSAGELIST_FAIL);
                    return reply(taken);
                  }
                  // Delete cards once more that the recruiter has deleted since the request was sent: the answer may
                  // have brought them back.
                  for (size_t i = deleted; i < deleted_.size(); ++i)
                    ZPMessagesProxy::getInstance().deleteData(deleted_[i]->resumeID, deleted_[i]->ruserId);
                  broadcast(ZPMessageEvent::CARDS_CHANGED);
                  reply(Nothing());
                });
}

void ZPMessageViewModel::receiveZPMessage(const QString& xml) {
  pugi::xml_document notice;
  if (!parseOutsideXml(xml, notice)) return;
  takeNotice({StreamCards::xmlToResumeVo(notice.document_element()), "您收到1封新应聘简历"});
}

void ZPMessageViewModel::receiveZPNewMessage(const QString& xml) {
  pugi::xml_document notice;
  if (!parseOutsideXml(xml, notice)) return;
  const ZPResumePtr card = StreamCards::xmlToResumeVo(notice.document_element());
  const std::string_view dataType = notice.document_element().child_value("dataType");
  if (dataType == ZPSystemMessageType::ZP_CHECK_PHONE) takeNotice({card, card->name + "查看了您的电话"});
  if (dataType == ZPSystemMessageType::ZP_DOWNLOAD) takeNotice({card, {}});
}

void ZPMessageViewModel::takeNotice(const Notice& notice) {
  // Only recruiters have a message stream, which shows each notice as a card. If the merchant logs in as a recruiter
  // later, the card is fetched from the server.
  if (zpUserInfo->userType == ZPUserType::NotZPUser) return;
  notices_.keep(notice.key(), [this, notice] { return store(notice); });
}

bool ZPMessageViewModel::store(const Notice& notice) {
  if (told_.contains(notice.key())) return true;
  // The résumé may have a card already: from a fetch, from a copy of this notice, or from a newer notice that has
  // arrived before this one.
  const ZPResumePtr stored = StreamCards::storedLike(*notice.card);
  const bool isThere = stored && stored->sortDate >= notice.card->sortDate;
  if (stored && notice.card->Phone.isEmpty()) notice.card->Phone = stored->Phone;
  if (!isThere && !ZPMessagesProxy::getInstance().insertData(*notice.card)) return false;
  told_.insert(notice.key());
  if (!isThere || !stored->isRead) tell(notice);
  return true;
}

void ZPMessageViewModel::tell(const Notice& notice) {
  if (!notice.announcement.isEmpty()) {
    // Add 1 to the unread messages while the notification is created: its title shows their number, which does not
    // include the cards of this stream.
    QProperty<int>& unread = UnReadNews::getInstance().systemNewsNum;
    unread = unread + 1;
    notificationManager->showNotification(notice.announcement, NotificationExtentionManager::SYSTEM_MESSAGE, {},
                                          SkipSubType::ZP_MESSAGE);
    unread = unread - 1;
  }
  if (!isStreamSelected()) ++waiting_.messageNum;
  showMessageFlag();
  broadcast(ZPMessageEvent::CARDS_CHANGED);
}

void ZPMessageViewModel::storeRead(const ZPResumePtr& record) {
  ZPResumeVo& card = *record;
  card.isRead = true;
  if (const ZPResumePtr stored = StreamCards::storedLike(card); stored && card.sortDate == 0)
    card.sortDate = stored->sortDate;
  if (ZPMessagesProxy::getInstance().insertData(card)) broadcast(ZPMessageEvent::CARDS_CHANGED);
  // Fetch the card's delivery id: without it, the server cannot be told that the card was read.
  if (card.id == 0) fetch(Fetch::NEWER, [](const auto&) {});
}

void ZPMessageViewModel::storePhone(const ZPResumePtr& record) {
  const ZPResumePtr card = StreamCards::storedLike(*record);
  if (!card || card->Phone == record->Phone) return;
  card->Phone = record->Phone;
  if (ZPMessagesProxy::getInstance().insertData(*card)) broadcast(ZPMessageEvent::CARDS_CHANGED);
}

void ZPMessageViewModel::deleteCard(const ZPResumePtr& record) {
  deleted_.push_back(record);
  if (ZPMessagesProxy::getInstance().deleteData(record->resumeID, record->ruserId))
    broadcast(ZPMessageEvent::CARDS_CHANGED);
}

// --- Offers to the recruiter: free résumés, job seekers to invite, the login reward

StreamEntry ZPMessageViewModel::assistantEntry(const ZPNewsInfoVO& news) {
  waiting_.privilegeNum = news.freeResumeNewsNum;
  showMessageFlag();
  ZPReport::withKind(news.freeResumeNewsNum > 0 ? ReportLogData::SHOW_FREERESUME_MESSAGE
                                                : ReportLogData::SHOW_FREERESUMEGET_MESSAGE);
  return standingEntry(ZPMessageType::SUBTYPE_PRIVILEGE, "招聘小助手", news.freeResumeNewsStr(), news.freeResumeNewsNum,
                       news.newTimes);
}

// Returns the row that reports today's invitations or, if there were none, offers to invite job seekers; null if too
// few are suitable. The counts are valid whatever result code the server has sent with them.
std::optional<StreamEntry> ZPMessageViewModel::talentEntry(const Json& counts) {
  if (!counts.isObject()) return std::nullopt;
  const int suitable = counts["num"].toInt(), invited = counts["pushed"].toInt();
  const bool hasInvited = invited > 0, isOffered = invited == 0 && suitable >= FEWEST_TALENTS;
  ZPReport::withKind(hasInvited ? ReportLogData::SHOW_FEEDBACK_MESSAGE : ReportLogData::SHOW_TALENTSELECTION_MESSAGE);
  waiting_.talentselectionNum = isOffered ? std::min(suitable, MOST_TALENTS_COUNTED) : 0;
  showMessageFlag();
  if (!hasInvited && !isOffered) return StreamEntry();
  const QString markup =
      hasInvited ? QString("今日已向<font color='#0FB3EA'>%1</font>位求职者发出邀请").arg(invited)
                 : QString("优选<font color='#0FB3EA'>%1</font>位合适的求职者，点此一键邀请！").arg(suitable);
  return standingEntry(ZPMessageType::SUBTYPE_TALENTED_PERSON, "推荐求职者", markup, waiting_.talentselectionNum,
                       counts["sortid"].wholeNumber().value_or(0));
}

void ZPMessageViewModel::getLoginReward(const Reply<std::optional<FreeResumeVo>>& reply) {
  const auto take = [reply](const Outcome<HireGetResumeFreeResp>& offer) {
    if (!offer) return reply(offer.failure());
    const FreeResumeVo reward{offer->logindays, offer->moneyArr, int(offer->currentDay)};
    reply(offer->valid == 1 ? std::optional(reward) : std::nullopt);
  };
  hire_.ask<HireGetResumeFreeResp>(IMSocket::hire(), &IHire::getResumeFree, HireGetResumeFreeReq(), take);
}

void ZPMessageViewModel::GetFreeResume(const Reply<QString>& reply) {
  const auto addressOf = [](const Json& taken) {
    return taken.isObject() ? std::optional(taken["url"].text()) : std::nullopt;
  };
  hire_.command(ZPInterfaceConfig::GET_RESUME_FREE, {{ReportLogData::ZP_USER_TYPE, zpUserInfo->userType}})
      .changing()
      .read(addressOf, reply);
}

// --- First opening of the message tab

bool ZPMessageViewModel::landsFirst() {
  if (!KeyValueProxy::getInstance().selectValueByKey(FIRST_LANDING_KEY).empty()) return false;
  web_.post(ZPInterfaceConfig::GET_VELMORATEAM_MESSAGE).readPage(std::identity(), [this](const Outcome<Json>& notice) {
    if (notice && !(*notice)["message"].text().isEmpty())
      broadcast(VelmoraTeamEvent::ADD_VELMORATEAM_MSG, notice->value().toObject());
    // Remember not to ask the server for this message again. But if the request failed for lack of a connection, ask
    // again the next time.
    if (notice || UserInfo::isOnline) KeyValueProxy::getInstance().insertData(FIRST_LANDING_KEY, "1");
  });
  return true;
}

// --- Dot on the tab

void ZPMessageViewModel::noticesSeen() {
  waiting_.messageNum = 0;
  showMessageFlag();
}

void ZPMessageViewModel::showMessageFlag() {
  const bool waits = waiting_.privilegeNum > 0 || waiting_.talentselectionNum > 0 || waiting_.messageNum > 0;
  broadcast(IMEvent::SET_MAININTERFACE_TAB_FLAG, QString(STREAM_TAB), waits);
}

void ZPMessageViewModel::loginOutClearData() {
  waiting_ = {};
  told_.clear();
}

void ZPMessageViewModel::getSkipTypeHandler(int subType) {
  if (subType == SkipSubType::ZP_MESSAGE) broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, QString(STREAM_TAB));
}

}  // namespace velmora
