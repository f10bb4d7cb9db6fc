#pragma once

#include <QtCore/QSet>

#include "screens/Screen.h"
#include "ui/lists/PullDropList.h"
#include "ui/widgets/NetStateTip.h"
#include "zp/quick/ZPQuickJobListView.h"
#include "zp/stream/StreamRequests.h"

namespace velmora {

// The recruiter's message tab: résumé cards, two offers, his chats and the feeds in one list, the newest first.
class ZPMessageView : public Screen {
 public:
  ZPMessageView();

 protected:
  void creationComplete() override;

 private:
  using Rows = ListOf<RecentMessageListVo>;

  // A load whose failure leaves what is shown.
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
  StreamEntry newObject;             // the assistant's
  StreamEntry talenSelectionObject;  // of the recommended job seekers
  StreamEntries jobListData;         // the résumé cards
  std::shared_ptr<Rows> hubRows_;    // the hub keeps them current
  Subscription hubChanges_;
  bool reGetButtonVisible = false;  // the second try has failed, too
  bool refreshFlag = false;         // what he has opened from here may have changed the rows
  bool isTouched_ = false, isBehind_ = false;

  QSet<QString> loading_;
  const qint64 tempTimeBegin = Clock::instance().ticks();
  bool firstLand = false;
  Timer rebuild_, alarm_;
};

}  // namespace velmora
