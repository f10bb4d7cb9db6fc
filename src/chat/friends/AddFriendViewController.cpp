/*
 * Takes a user from the search screen or by uid, and sends a friend request in the way that the
 * user's friendLevel demands. Both paths meet in befriend(), which sends at once, asks for a note
 * first, or refuses. send() hands the request to Changes and keeps its watch in sending_. The
 * outcome reaches ended(), which keeps a failed request in unsent_, and askForNote() takes the
 * note from there at the next try.
 */
#include "chat/friends/AddFriendViewController.h"

#include "chat/Reports.h"
#include "chat/friends/AddFriendView.h"
#include "events/ChatEvent.h"
#include "model/Chat.h"
#include "runtime/DLogger.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/InputAlertView.h"
#include "ui/alerts/UserActivity.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr int LONGEST_NOTE = 100;

}  // namespace

void AddFriendViewController::showAddFriendView() {
  DLogger::log("显示添加好友界面");
  const auto screen = std::make_shared<AddFriendView>(bound([this](const Contact& user) { befriend(user); }));
  screen->setControllerId(SEARCH_CONTROLLER);
  navigator().pushView(screen);
  ReportLog::report(ReportLogData::FRDLISTVIEW_ADDCLICK, {"cid"}, {vipUserInfo->userServerCatesValues()});
}

void AddFriendViewController::addFriendByUid(const QString& uid) {
  if (uid.isEmpty()) return;
  // The latest uid wins: if B is requested while the profile of A is still on its way, the answer
  // for A no longer matches sought_ and is dropped.
  sought_ = uid;
  friendManager->lookUp(uid, bound([this, uid](const Outcome<Contact>& user) {
                          if (!user || sought_ != uid) return;
                          sought_.clear();  // if the merchant tapped twice, the second answer is ignored
                          befriend(*user);
                        }));
}

void AddFriendViewController::befriend(const Contact& user) {
  if (user->friendLevel == FriendLevelType::LEVEL_OPEN) return send({user->uid, {}});
  if (user->friendLevel == FriendLevelType::LEVEL_VALID) return askForNote(user);
  if (user->friendLevel == FriendLevelType::LEVEL_FORBID) return AlertView::say("该用户不允许任何人添加其为好友。");
  DLogger::log("用户接受好友添加的策略类型异常：" + user->friendLevel);
}

void AddFriendViewController::askForNote(const Contact& user) {
  const auto dialog = std::make_shared<DIYAlertView>();
  dialog->initElement(user->showName.value() + "要求你先自我介绍一下才能加好友",
                      bound([this, user](const QString& text) {
                        send({user->uid, text});
                      }));
  dialog->content->setRule(&TextRules::maxChars, LONGEST_NOTE);
  // A note is offered again just to the user for whom it was written.
  if (unsent_.uid == user->uid) dialog->content->setText(unsent_.note);
  onceUserIdle(UserSession::instance().bound([dialog] {
    PopUpManager::getInstance().showWindow(dialog, PopUpManager::POPUP_ALIGN_MIDDLE, PopUpManager::MOTION_FADE);
  }));
}

void AddFriendViewController::send(const FriendWish& wish) {
  // Must be read before the request is made: a successful one files the user as a contact before
  // ended() runs, so the answer would come too late there.
  const bool isKnown = friendManager->userInfoManager->hasFriend(wish.uid);
  if (sending_) abandonChange(*sending_);
  sending_ = makeChangeWatch(bound([=, this](const ChangeEnd& end) { ended(wish, isKnown, end); }));
  Changes::instance().make(FriendEvent::ADD, wish, sending_);
}

void AddFriendViewController::ended(const FriendWish& wish, bool isKnown, const ChangeEnd& end) {
  // Comes before the early returns below, so that a success clears the old note even if there is
  // nothing to tell the merchant.
  unsent_ = end.answer.has_value() ? FriendWish() : wish;
  if (end.isTold || end.words.isEmpty()) return;
  if (!end.answer.has_value()) return AlertView::say(end.words);
  // Say nothing if the other user was a contact before: adding them has at most changed their group.
  if (isKnown) return;
  const auto contact = friendManager->userInfoManager->getFriend(wish.uid);
  const auto chat = [this, contact] {
    broadcast(ChatEvent::SHOW_VIEW, std::make_shared<ChatViewInfo>(ChatViewInfo{.partner = contact}));
  };
  AlertView::ask(end.words, {{"确定"}, {"先聊天", {bound(chat)}}});
}

}  // namespace velmora
