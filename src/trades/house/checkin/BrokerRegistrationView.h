#pragma once

#include "house/checkin/CheckIn.h"
#include "runtime/Tween.h"
#include "screens/BusyCover.h"
#include "screens/Screen.h"

namespace velmora {

// The broker's streak, the communities of his latest check-ins, and those around him. They load in this order, since
// the nearby list hides the recent ones; for that one the screen also waits for a position.
class BrokerRegistrationView : public Screen {
 public:
  BrokerRegistrationView();

  void effectComplete() override;

 private:
  void addStreak(VGroup& page);
  void addBanner();

  void restartStateData();
  void loadRecent();
  void loadNearby();
  Cover cover() const;  // only an empty screen is covered: he goes on with what he sees
  // For the failure of a load: he may try it again, or leave.
  std::function<void(const Failure&)> offerReload(const QString& what, void (BrokerRegistrationView::*load)());

  void awaitPosition(qint64 milliseconds);
  void onLocated(EventObject&) { takePosition(); }
  void takePosition();
  void showLocationAlertView();
  void coverWhileLocating(bool covered);

  void showLists();
  void addSection(const QString& title, const CommunityList& communities);
  void checkIn(const CommunityPtr& community);
  void onKey(KeyEvent& event);

  BrokerRegistrationManager& known_ = BrokerRegistrationManager::getInstance();
  std::shared_ptr<VGroup> sections_;
  std::shared_ptr<Group> stationGroup;
  std::shared_ptr<Label> stationLabel;
  std::shared_ptr<BusyCover> locating_;
  bool registrationCompleteFlag_ = false, hasNearby_ = false;  // loaded, or known to be none
  bool hasPosition_ = false;
  bool loctionFlag_ = false;  // he is to be told that there is no position
  Timer locationWatch_;
  Tween bannerFade_;
  QPropertyNotifier followStreak_;
};

}  // namespace velmora
