#pragma once

#include <QtCore/QSet>

#include "screens/Screen.h"
#include "ui/lists/PullDropList.h"
#include "ui/widgets/NetStateTip.h"
#include "zp/quick/ZPQuickJobListView.h"
#include "zp/stream/StreamRequests.h"

namespace velmora {

// The recruiter's message tab. One list, newest first, contains cards about job seekers, chats, feeds such as the
// system messages, and two offers: of free résumés, and of job seekers to invite.
class ZPMessageView : public Screen {
 public:
  ZPMessageView();

 protected:
  void creationComplete() override;

 private:
  using Rows = ListOf<RecentMessageListVo>;

  // Sends a request for something that this tab shows. If it fails, what is shown stays as it is, unless `failed`
  // changes it.
  template <class Answered, class Done>
  void load(const ReadRequest<Nothing, Answered>& request, Done done, std::function<void(const Failure&)> failed = {},
            Cover cover = Cover::NONE);
  void loaded(const QString& type);
  void loadAll();
  void loadRows();
  void loadOffers();
  void loadReward();
  void fetchNewer();
  void fetchAgain(Cover cover);
  void refresh();
  void readCards();
  void rebuildSoon();
  void rebuild();
  bool isScrolled() const { return recentContactsList->list->scrollPosition() > 0; }
  void renew(const StreamEntries& all);

  void zpDeskTabChange();
  void statusImgJudge(int status);
  void startAlarm();

  void open(const StreamEntry& entry);
  void openOffer(int subType);
  void getFreeResumeHandler();
  void openCard(const RecentMessageListVo& entry);
  void offerToDelete(const StreamEntry& entry);

  std::shared_ptr<NetStateTip> netState_;
  std::shared_ptr<PullDropList> recentContactsList;
  std::shared_ptr<ZPQuickJobListView> jobListView;
  std::weak_ptr<Group> freeResumeAlertGroup;

  const std::shared_ptr<Rows> listData = std::make_shared<Rows>();
  StreamEntry newObject;             // offers free résumés or, if there are none, the résumé search
  StreamEntry talenSelectionObject;  // offers to invite job seekers, or says how many were invited today; may be null
  StreamEntries jobListData;         // cards about job seekers, and the entry that opens the résumé inbox
  std::shared_ptr<Rows> hubRows_;    // chats, and feeds such as the system messages; chat/hub updates this list
  Subscription hubChanges_;
  // Whether the second try to fetch the cards has failed. If there are no cards, a row then offers to try again.
  bool reGetButtonVisible = false;
  // Whether to load the rows again when the recruiter returns to this tab, because they may have changed on another
  // screen.
  bool refreshFlag = false;
  bool isTouched_ = false, isBehind_ = false;

  QSet<QString> loading_;
  const qint64 tempTimeBegin = Clock::instance().ticks();
  bool firstLand = false;
  Timer rebuild_, alarm_;
};

}  // namespace velmora
