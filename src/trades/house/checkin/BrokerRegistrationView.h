#pragma once

#include "house/checkin/CheckIn.h"
#include "runtime/Tween.h"
#include "screens/BusyCover.h"
#include "screens/Screen.h"

namespace velmora {

// The screen on which the broker checks in at a community (a housing estate): at one where they have checked in lately,
// or at one nearby. The recent ones are loaded first, since the list of nearby ones leaves them out.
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
  Cover cover() const;  // returns a busy cover only for an empty screen, so that shown lists stay usable
  // Returns a callback for a failed request. It asks the broker whether to call `load` again or to leave the screen.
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
  // registrationCompleteFlag_: the recent communities are loaded, or there are none. hasNearby_: the nearby ones are
  // loaded.
  bool registrationCompleteFlag_ = false, hasNearby_ = false;
  bool hasPosition_ = false;
  bool loctionFlag_ = false;  // true if the device's position was not found and the broker was not told yet
  Timer locationWatch_;
  Tween bannerFade_;
  QPropertyNotifier followStreak_;
};

}  // namespace velmora
