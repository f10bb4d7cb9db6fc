#include "zp/stream/ZPMessageView.h"

#include "contacts/ContactEvents.h"
#include "events/ChatListEvent.h"
#include "events/MainScreenEvents.h"
#include "events/NewDay.h"
#include "events/Reports.h"
#include "model/MessageFeed.h"
#include "runtime/DLogger.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ViewNavigator.h"
#include "zp/Reports.h"
#include "zp/parts/ZPCommunicationUtils.h"
#include "zp/stream/Stream.h"
#include "zp/stream/StreamCards.h"
#include "zp/stream/ZPFreeResumeComponent.h"
#include "zp/stream/ZPMessageStreamRenderer.h"
#include "zp/stream/ZPMessageViewController.h"
#include "zp/talent/Talents.h"

namespace velmora {
namespace {

constexpr qint64 FETCH_AGAIN_TIME = -10'001;  // sorts the entry below all others
constexpr qint64 ALARM_MS = 3'600'000;
constexpr int OFFERS_RENEWED_HOUR = 10, SEEKERS_UP_HOUR = 8, SEEKERS_ASLEEP_HOUR = 22;
constexpr int RELAY_FAILED = 500'000;

// Keys of the usage reports for tapped cards, by the card's sub-type.
const std::map<int, const char*> CARD_REPORTS{
    {ZPMessageType::SUBTYPE_APPLY, ReportLogData::CLICK_APPLYRESUME_MESSAGE},
    {ZPMessageType::SUBTYPE_CONSIGN, ReportLogData::CLICK_ENTRUST_MESSAGE},
    {ZPMessageType::SUBTYPE_CHECK_PHONE_WITH_PHONE, ReportLogData::CLICK_JOBSEEKERWITHRESUME_MESSAGE},
    {ZPMessageType::SUBTYPE_CHECK_PHONE_NO_PHONE, ReportLogData::CLICK_JOBSEEKERWITHOUTRESUME_MESSAGE},
};

// Returns the row's id. An entry that is created anew for the same card, chat, feed or offer has the same id.
QString entryId(const Item& item) {
  const auto& entry = static_cast<const RecentMessageListVo&>(item);
  if (const ZPResumePtr card = StreamCards::of(entry))
    return QString("card %1/%2").arg(card->resumeID).arg(card->ruserId);
  return entry.id() + ' ' + QString::number(entry.subType);
}

int hourOfDay() {
  return QDateTime::fromMSecsSinceEpoch(Clock::instance().now()).time().hour();
}

}  // namespace

ZPMessageView::ZPMessageView() : Screen({}, TAB) {
  setControllerId(ZPMessageViewController::ID);

  const auto column = body->add<VGroup>();
  column->fillParent();
  column->setGap(0);
  netState_ = column->add<NetStateTip>();
  netState_->setOnline(true);
  recentContactsList = column->add<PullDropList>();
  recentContactsList->fillParent();
  recentContactsList->loadingSwitch = false;
  recentContactsList->setItemRenderer<ZPMessageStreamRenderer>(ZPMessageStreamRenderer::UserActions{
      .tap = bound([this](const StreamEntry& entry) { open(entry); }),
      .call =
          [](const StreamEntry& entry) {
            if (const ZPResumePtr card = StreamCards::of(*entry)) ZPCommunicationUtils::telCall(card->Phone);
          },
      .longPress = bound([this](const StreamEntry& entry) { offerToDelete(entry); })});
  recentContactsList->list->idOf = entryId;
  recentContactsList->setData(listData);
  // While a finger is on the list, its rows do not change at all. While it is scrolled down, rows are updated and
  // removed, but none is added or moved.
  recentContactsList->addEventListener(TouchEvent::DOWN, [this](EventObject&) { isTouched_ = true; });
  for (const char* type : {TouchEvent::UP, TouchEvent::OUT})
    recentContactsList->addEventListener(type, [this](EventObject&) {
      isTouched_ = false;
      if (isBehind_) rebuildSoon();
    });
  recentContactsList->list->addEventListener(ListBase::SCROLL, [this](EventObject&) {
    if (isBehind_ && !isScrolled()) rebuildSoon();
  });
  recentContactsList->addEventListener(PullDropList::START_REFRESH, [this](EventObject&) { refresh(); });
  jobListView = body->add<ZPQuickJobListView>(body->add<PublishGate>());
  addAction(
      "联系人", [] { Framework::getInstance().broadcast(IMEvent::SHOW_CONTACT_BOOST_TAB); }, AT_LEFT);
  addAction("发布", [this] { jobListView->check(ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT_WORKBENCH); });

  hear(IMEvent::SHOW_ZP_DESK_TAB, [this] { zpDeskTabChange(); });
  hear(IMEvent::MAININTERFACE_ACTIVE, [this](int tab) {
    if (tab == 0) zpDeskTabChange();
  });
  hear(IMEvent::USER_STATUS_CHANGE, [this](int status) { statusImgJudge(status); });
  hear(NEW_DAY, [this] {
    loadOffers();
    loadReward();
  });
  hear(ZPMessageEvent::CARDS_CHANGED, [this] { readCards(); });
  hear(ZPDeskEvent::FREE_RESUME_CLICK_EVENT, [this](Nothing, const QString&) { loadOffers(); });
  hear(ZPMessageEvent::MESSAGE_REFRESH_TALENTSELECTION, [this] {
    refreshFlag = true;
    recentContactsList->list->scrollTo(0);  // the entry about the invitation appears at the top
  });
}

void ZPMessageView::creationComplete() {
  Screen::creationComplete();
  ask(ZPDeskEvent::SET_FIRSTLAND_ZP, {}, Cover::NONE, [this](bool first) { firstLand = first; });
  loadAll();
  startAlarm();
  ZPReport::withKind(ReportLogData::SHOW_MESSAGEVIEW);
  for (const Event<>& start :
       {ZPDeskEvent::SHOW_DESK_VIEW_GUIDE, ZPDeskEvent::FIRST_GET_WAITOPTIMIZE_EVENT, ZPEvent::INIT_PHONE_LISTENER})
    Framework::getInstance().broadcast(start);
}

// --- Loading

template <class Answered, class Done>
void ZPMessageView::load(const ReadRequest<Nothing, Answered>& request, Done done,
                         std::function<void(const Failure&)> failed, Cover cover) {
  const QString type = request;
  loading_.insert(type);
  ask(request, {}, cover, [this, type, done](const Answered& answer) {
    done(answer);
    loaded(type);
  }).orElse([=, this](const Failure& failure) {
    if (failed) failed(failure);
    loaded(type);
  });
}

void ZPMessageView::loaded(const QString& type) {
  loading_.remove(type);
  rebuildSoon();
  if (!loading_.isEmpty() || !std::exchange(firstLand, false)) return;
  ZPReport::withKind(ZPReportLogData::SHOW_FIRST_MESSAGEVIEW_TIME, {"time"},
                     {QString::number(Clock::instance().ticks() - tempTimeBegin)});
}

void ZPMessageView::loadAll() {
  readCards();
  loadRows();
  fetchNewer();
  loadReward();
}

void ZPMessageView::loadRows() {
  load(ChatListEvent::INIT_ZHAOPIN_LIST_DATA, [this](const std::shared_ptr<Rows>& rows) {
    hubRows_ = rows;
    hubChanges_ = rows->onChange([this](const ListChange&) { rebuildSoon(); });
  });
  loadOffers();
}

void ZPMessageView::loadOffers() {
  load(ZPMessageEvent::GET_NEWS_DATA, [this](const StreamEntry& entry) { newObject = entry; });
  load(ZPMessageEvent::GET_TALENT_SELECTION_DATA, [this](const StreamEntry& entry) { talenSelectionObject = entry; });
}

void ZPMessageView::loadReward() {
  load(ZPMessageEvent::ZP_GET_MONEY, [this](const std::optional<FreeResumeVo>& reward) {
    if (!reward) return;
    if (const auto shown = freeResumeAlertGroup.lock(); shown && shown->parent()) shown->destroy();
    freeResumeAlertGroup = add<ZPFreeResumeComponent>(*reward);
  });
}

void ZPMessageView::fetchNewer() {
  load(
      ZPMessageEvent::INIT_RESUME_LIST_DATA, [this](Nothing) { reGetButtonVisible = false; },
      [this](const Failure& failure) {
        if (failure.code != ResultCode::TIMEOUT && failure.serverCode != RELAY_FAILED) return;
        DLogger::log("消息流拉取超时，重新拉取");
        fetchAgain(Cover::NONE);
      });
}

void ZPMessageView::fetchAgain(Cover cover) {
  load(
      ZPMessageEvent::RE_GET_RESUME_LIST_DATA, [this](Nothing) { reGetButtonVisible = false; },
      [this](const Failure&) { reGetButtonVisible = true; }, cover);
}

void ZPMessageView::refresh() {
  recentContactsList->removeRefresh(false);  // hides the list's own refresh row: a busy cover and a hint replace it
  // Show the result only on this screen. Anywhere else, the hint would seem to be about refreshing a job.
  const auto isHere = [this] { return ViewNavigator::instance().isSeen(*this); };
  load(
      ZPMessageEvent::INIT_ALL_RESUME_LIST_DATA,
      [=, this](Nothing) {
        reGetButtonVisible = false;
        if (isHere()) showSuccess("刷新成功！");
      },
      [=](const Failure& failure) {
        if (isHere()) showWarning(textOf({.text = failure.text}, "网络不稳定，稍后再试吧~"));
      },
      Cover::BUSY);
  loadRows();
  loadReward();
}

void ZPMessageView::readCards() {
  load(ZPMessageEvent::GET_LOCAL_RESULE_DATA, [this](const StreamEntries& cards) { jobListData = cards; });
}

// Rebuilds the list once for all changes that come at the same time.
void ZPMessageView::rebuildSoon() {
  if (!rebuild_.running()) rebuild_.start(0, [this] { rebuild(); });
}

void ZPMessageView::rebuild() {
  if ((isBehind_ = isTouched_)) return;
  StreamEntries all;
  for (const StreamEntry& offer : {newObject, talenSelectionObject})
    if (offer) all.push_back(offer);
  all.insert(all.end(), jobListData.begin(), jobListData.end());
  if (hubRows_) std::ranges::copy(hubRows_->toVector(), std::back_inserter(all));
  if (reGetButtonVisible && jobListData.empty()) {
    const auto again = all.emplace_back(std::make_shared<RecentMessageListVo>());
    again->type = ZPMessageType::RE_GET_LIST_BUTTON;
    again->time = FETCH_AGAIN_TIME;
  }
  std::ranges::stable_sort(all, std::greater(), [](const StreamEntry& entry) { return entry->time; });
  if (isScrolled()) return renew(all);
  listData->setItems(all);
}

// Updates and removes rows in a list that is scrolled down. New and moved rows wait until it is back at the top.
void ZPMessageView::renew(const StreamEntries& all) {
  QHash<QString, StreamEntry> now;
  for (const StreamEntry& entry : all) now.insert(entryId(*entry), entry);
  for (int at = listData->count() - 1; at >= 0; --at) {
    const StreamEntry entry = now.value(entryId(*listData->at(at)));
    entry ? listData->setAt(at, entry) : listData->removeAt(at);
  }
  isBehind_ = listData->toVector() != all;
}

// --- Events from the rest of the app

void ZPMessageView::zpDeskTabChange() {
  jobListView->setVisible(false);
  ZPReport::withKind(ZPReportLogData::ZPSHOW_MESSAGE_VIEW);
  load(ZPMessageEvent::GET_COMPNAY_NAME_DATA, [this](const QString& name) { headerBar->setTitle(name); });
  if (!std::exchange(refreshFlag, false)) return;
  readCards();
  loadRows();
}

void ZPMessageView::statusImgJudge(int status) {
  const auto isOnline = NetStateTip::isOnline(status);
  if (!isOnline) return;
  netState_->setOnline(*isOnline);
  if (!*isOnline) return alarm_.stop();
  loadAll();
  startAlarm();
}

// Looks at the clock once an hour. During OFFERS_RENEWED_HOUR, reloads the rows that offer job seekers and free
// résumés, because the server then has new job seekers to invite. The offer of free résumés stays the same:
// ZPNewsManager fetches it only once after each login.
void ZPMessageView::startAlarm() {
  alarm_.repeat(ALARM_MS, [this] {
    if (hourOfDay() != OFFERS_RENEWED_HOUR) return;
    DLogger::log("招聘定时时钟启动，刷新数据");
    loadOffers();
  });
}

// --- Taps and long presses on the entries

void ZPMessageView::open(const StreamEntry& entry) {
  if (StreamCards::of(*entry)) return openCard(*entry);
  switch (entry->type) {
    case ZPMessageType::ZP_MESSAGE:
      return openOffer(entry->subType);
    case ZPMessageType::RE_GET_LIST_BUTTON:
      recentContactsList->list->scrollTo(0);  // the cards will appear at the top
      return fetchAgain(Cover::BUSY);
    case ZPMessageType::JOB_BUTTON:
      Framework::getInstance().broadcast(ZPEvent::SHOW_JOBSEEKER_VIEW_EVENT);
      return ZPReport::withKind(ZPReportLogData::ZPCLICK_JOBSEEKERMANAGER_MESSAGE);
    case RecentMessageType::RECENT_MESSAGE_CHATMESSAGE:
      ask(ChatListEvent::TO_CHAT_VIEW_FROM_RECENT_MESSAGE, entry);
      ZPReport::withKind(ZPReportLogData::ZPCLICK_CHATVIEW_MESSAGE);
      break;
    default:
      if (const MessageFeed* const feed = MessageFeed::of(entry->type)) ask(feed->open);
  }
  refreshFlag = true;
}

void ZPMessageView::openOffer(int subType) {
  if (subType == ZPMessageType::SUBTYPE_PRIVILEGE) return getFreeResumeHandler();
  if (const int hour = hourOfDay(); hour < SEEKERS_UP_HOUR || hour >= SEEKERS_ASLEEP_HOUR)
    return showWarning("夜深了，求职者已经休息啦，请白天再邀请吧！");
  ZPReport::withKind(ReportLogData::CLICK_TALENTSELECTION_MESSAGE);
  Framework::getInstance().broadcast(ZPEvent::SHOW_TALENTSELECTION_LIST_VIEW);
}

void ZPMessageView::getFreeResumeHandler() {
  refreshFlag = true;
  if (newObject->newMessageCount == 0) {
    Framework::getInstance().broadcast(ZPEvent::SHOW_RESUME_SEARCH_VIEW_EVENT);
    return ZPReport::withKind(ReportLogData::CLICK_FREERESUMEGET_MESSAGE);
  }
  ZPReport::withKindField(ReportLogData::ZP_FREERESUMENEWS_BTN_CLICK);
  ZPReport::withKind(ReportLogData::CLICK_FREERESUME_MESSAGE);
  // No success hint: the page that opens says the same.
  ask(ZPDeskEvent::FREE_RESUME_CLICK_EVENT, {}, Cover::BUSY, [](const QString& address) {
    Framework::getInstance().broadcast(ZPEvent::SHOW_RECEIVE_RESUME_VIEW, address);
  }).withoutSuccessHint();
}

void ZPMessageView::openCard(const RecentMessageListVo& entry) {
  Framework& bus = Framework::getInstance();
  const ZPResumePtr card = StreamCards::of(entry);
  ZPReport::withKind(ZPReportLogData::ZPCLICK_CHECKPHONE_MESSAGE);
  if (entry.subType == ZPMessageType::SUBTYPE_CHECK_PHONE_NO_PHONE) {
    bus.broadcast(ZPMessageEvent::TO_CHAT_VIEW_FROM_RESUME, ZPChatVO{card->ruserId, card->applyJob});
    refreshFlag = true;
  } else {
    if (card->isClose) return;
    bus.broadcast(ZPResumeEvent::SHOW_RESUME_INFO_EVENT, card);
    // A card from a notice has no delivery id yet, so the server cannot be told that the card was read. STORE_READ_CARD
    // stores that on this device. The server is told after the next fetch, which brings the id.
    bus.broadcast(card->id == 0 ? ZPMessageEvent::STORE_READ_CARD : ZPResumeListEvent::SET_READ, card);
  }
  if (CARD_REPORTS.contains(entry.subType)) ZPReport::withKind(CARD_REPORTS.at(entry.subType));
}

void ZPMessageView::offerToDelete(const StreamEntry& entry) {
  PopUpManager::getInstance().cleanPool();
  const bool isChat = entry->type == RecentMessageType::RECENT_MESSAGE_CHATMESSAGE;
  if (!isChat && entry->type != RecentMessageType::RECENT_MESSAGE_ZHINENGTUIJIAN) return;
  AlertView::ask(isChat ? "是否删除最近联系人中的" + entry->title : "删除智能推荐，下次收到智能推荐消息才能看到",
                 bound([this, entry] { ask(ChatListEvent::DELETE_MODEL, entry); }));
}

}  // namespace velmora
