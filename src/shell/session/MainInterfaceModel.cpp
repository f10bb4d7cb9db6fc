#include "shell/session/MainInterfaceModel.h"

#include "contacts/UserEventManager.h"
#include "events/ChatEvent.h"
#include "events/Reports.h"
#include "events/SessionEvents.h"
#include "imsocket/IMSocket.h"
#include "imsocket/statis/Istatis.h"
#include "imsocket/user/IUser.h"
#include "model/UserSession.h"
#include "platform/LocationVo.h"
#include "platform/PlatformManager.h"
#include "runtime/DLogger.h"
#include "runtime/Limits.h"
#include "shell/ShellEvents.h"
#include "utils/JSONUtil.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr char DEFAULT_TEAM[] = "default team";
constexpr quint32 UNKNOWN = ~0u;  // a list version that the server never has, so that the list is always loaded

std::shared_ptr<Friend> makeGroup(int tid, const QString& name) {
  auto group = std::make_shared<Friend>();
  group->tid = tid;
  group->showName = name;
  return group;
}

// Returns the fields of a contact that the database stores.
QVariantList rowOf(const Friend& contact) {
  return {contact.tid, contact.validated, contact.timestamp, contact.account(), contact.nickName(), contact.monicker};
}

}  // namespace

void MainInterfaceModel::onCreated() {
  userGone_ = UserSession::instance().onEnd([this] {
    run_.reset();
    storing_.stop();
    unstored_.clear();
    ILocationManager& manager = PlatformManager::instance().locationManager();
    manager.removeEventListeners(PlatformConstant::GET_LOCATION_COMPLETE,
                                 listener(this, &MainInterfaceModel::onLocation));
    manager.stopLocation();
  });
  serve(IMEvent::LOGIN_GET_CONTACTS, &MainInterfaceModel::load);
}

void MainInterfaceModel::load(const Answer<Nothing>& answer) {
  run_ = std::make_unique<Run>(answer);
  takeStored();
  if (!isReconnect) announce();
  broadcast(IMEvent::START_LISTENER_AND_CHECK_DATA);
  getRecommend();
  startLocation();
  getLists();
}

void MainInterfaceModel::takeStored() {
  sqlManager->friend_get([this](const Contacts& all) {
    if (!isReconnect) userInfoManager->saveFriendData(all, false);
    for (const auto& one : all) run_->storedRows.insert(one->uid, rowOf(*one));
  });
  sqlManager->timestamp_get([this](const TimestampData& data) { oldTimestamp = data; });
  // After a reconnection, keep the contacts, chats and system messages that are in memory: open screens use these
  // objects.
  if (userInfo->systemMsgListData->empty())
    sqlManager->friendrequest_get([this](const auto& all) { userInfoManager->createSystemMessage(all); });
  if (isReconnect) return;
  sqlManager->contacts_get([this](const Contacts& all) { userInfoManager->createrRecentContactsData(all); });
  sqlManager->team_get([this](const Contacts& groups) {
    groups.empty() ? takeTeams({}) : userInfoManager->saveTeamData(groups, false);
  });
  userInfoManager->createFriendListData();
}

void MainInterfaceModel::announce() {
  broadcast(IMEvent::LOGIN_SUCC_COMPLETE);
  const qint64 now = Clock::instance().now(), begin = loginManager->tempTimeBegin;
  if (begin <= 0 || begin >= now) return;
  const QString key = QString("%1_%2").arg(ReportLogData::COAST_TIME_LOGIN_SECUSS).arg(userInfo->industryId);
  ReportLog::report(key, {"logintime"}, {QString::number(now - begin)});
}

void MainInterfaceModel::getRecommend() {
  if (!run_) return;
  run_->line.ask<GetUserStateResp>(
      IMSocket::user(), &IUser::getVipUserStat, GetUserStateReq(), [this](const auto& reply) {
        if (!reply) return;
        userInfoManager->saveRecommendInfo(
            std::make_shared<RecommendState>(RecommendState{reply->vipstate, reply->brokerstate, reply->remaincounts,
                                                            reply->maxcounts, reply->timestep, reply->timestamp}));
      });
}

// --- The server's lists of contacts

void MainInterfaceModel::getLists() {
  newTimestamp = {};
  friendList_ = blockList_ = {};
  TimeStampDispose::getTimeStamp(run_->line, [this](const Outcome<UserGetTimeStampResp>& reply) {
    if (reply) {
      newTimestamp.friends = reply->timestamp.value(EConstTimeStampType::FRIEND_TIMESTAMP);
      newTimestamp.block = reply->timestamp.value(EConstTimeStampType::BLOCK_TIMESTAMP);
      newTimestamp.team = reply->timestamp.value(EConstTimeStampType::TEAM_TIMESTAMP);
    } else {
      oldTimestamp = {UNKNOWN, UNKNOWN, UNKNOWN};  // load all lists, since any may have changed
    }
    run_->listsUnderWay = 3;
    getTeams();
    getFriends();
    getBlock();
  });
}

void MainInterfaceModel::getTeams() {
  if (newTimestamp.team == oldTimestamp.team) return listEnded();
  FriendTeamDispose::getFriendTeam(run_->line, [this](const Outcome<FriendGetTeamResp>& reply) {
    if (reply) takeTeams(reply->teams);
    if (reply && !isReconnect) userInfoManager->createFriendListData();
    listEnded();
  });
}

void MainInterfaceModel::takeTeams(const QList<TeamInfo>& teams) {
  Contacts groups = {makeGroup(UserInfoManager::Group::FRIENDS, "我的好友")};
  for (const TeamInfo& team : teams.first(std::min(teams.size(), limits::TEAMS)))
    if (team.name != DEFAULT_TEAM) groups.push_back(makeGroup(int(team.tid), team.name));
  groups.push_back(makeGroup(UserInfoManager::Group::UNVERIFIED, "未验证好友"));
  groups.push_back(makeGroup(UserInfoManager::Group::STRANGERS, "陌生人"));
  groups.push_back(makeGroup(UserInfoManager::Group::BLACK_LIST, "黑名单"));
  sqlManager->team_save(groups);
  userInfoManager->saveTeamData(groups, isReconnect);
}

void MainInterfaceModel::getFriends() {
  // Skip the friend list only if the black list has not changed either: a contact who was removed from the black list
  // may be a friend now.
  if (newTimestamp.friends == oldTimestamp.friends && newTimestamp.block == oldTimestamp.block) return listEnded();
  FriendPages& pages = run_->friendPages;
  pages.fetch([this, &pages] {
    friendList_ = {pages.isWhole(), pages.items()};
    listEnded();
  });
}

void MainInterfaceModel::getBlock() {
  if (newTimestamp.block == oldTimestamp.block) return listEnded();
  FriendBlackDispose::getFriendBlack(run_->line, [this](const Outcome<FriendGetblackResp>& reply) {
    blockList_.known = bool(reply);
    if (reply)
      for (const QString& uid : reply->blacks)
        blockList_.items.append({.uid = uid, .tid = UserInfoManager::Group::BLACK_LIST});
    listEnded();
  });
}

// Call it when the loading of a list has ended. After the last list, checks whether the friend list has changed while
// its pages were loaded. A friend may then be missing on all pages, and must not be deleted.
void MainInterfaceModel::listEnded() {
  if (--run_->listsUnderWay > 0) return;
  if (!friendList_.known) return mergeContacts();
  TimeStampDispose::getTimeStamp(run_->line, [this](const Outcome<UserGetTimeStampResp>& reply) {
    const auto isStill = [&](int list, quint32 stamp) { return reply && reply->timestamp.value(list) == stamp; };
    friendList_.known = isStill(EConstTimeStampType::FRIEND_TIMESTAMP, newTimestamp.friends) &&
                        isStill(EConstTimeStampType::BLOCK_TIMESTAMP, newTimestamp.block);
    mergeContacts();
  });
}

// Updates the contacts from the server's friend list and black list. Both lists are needed at once: a contact who is
// missing on one of them may have moved to the other, and must not be deleted.
void MainInterfaceModel::mergeContacts() {
  QHash<QString, FriendListDataItem> server;
  for (FriendListDataItem item : friendList_.items) {
    if (item.tid != UserInfoManager::Group::BLACK_LIST && item.validated != FriendVerificationType::VALIDAT)
      item.tid = UserInfoManager::Group::UNVERIFIED;
    if (item.monicker.isNull()) item.monicker = "";
    server.insert(item.uid, item);
  }
  for (const FriendListDataItem& item : blockList_.items) server.insert(item.uid, item);

  const bool blockKnown = blockList_.known || newTimestamp.block == oldTimestamp.block;
  const bool friendsKnown = friendList_.known && blockKnown;
  Contacts gone;
  QList<QueryUserInfo> wanted;
  // Delete the contacts that are missing on the server's lists. Keep strangers: they may have written only after the
  // lists were requested.
  for (const auto& contact : userInfo->friendData.toVector()) {
    const int tid = contact->tid;
    const bool listKnown = tid == UserInfoManager::Group::BLACK_LIST ? friendsKnown && blockList_.known : friendsKnown;
    const auto found = server.constFind(contact->uid);
    if (found == server.cend() && tid != UserInfoManager::Group::STRANGERS && listKnown) {
      // Messages to a former friend must be sent as to a stranger, or the server refuses them.
      contact->validated = FriendVerificationType::INVALID;
      // Remove a former friend, unless there are unread messages or an open chat: the contact then becomes a stranger.
      if (contact->msgNum <= 0 && !contact->isUse) {
        gone.push_back(contact);
        continue;
      }
      userInfoManager->friendTeamChange(contact, UserInfoManager::STRANGERS);
    }
    wanted.append({.uid = contact->uid, .timestamp = contact->timestamp});
    if (found == server.cend()) continue;
    if (found->validated > 0) contact->validated = found->validated;
    userInfoManager->friendTeamChange(contact, std::max(found->tid, int(UserInfoManager::Group::FRIENDS)));
    // `monicker` is the merchant's own name for the contact. The server's black list lacks these names: `monicker` is
    // null then, and the stored name stays.
    if (!found->monicker.isNull() && found->monicker != contact->monicker) {
      contact->monicker = found->monicker;
      userInfoManager->updataFriend(contact);
    }
  }

  QList<FriendListDataItem> added;
  for (const auto* list : {&friendList_.items, &blockList_.items})
    for (const FriendListDataItem& item : *list) {
      if (userInfoManager->hasFriend(item.uid) || !server.contains(item.uid)) continue;
      added.append(server.take(item.uid));
      wanted.append({.uid = item.uid});
    }
  userInfoManager->deleteFriends(gone);
  userInfoManager->addFriends(added);
  getProfiles(wanted);
}

void MainInterfaceModel::getProfiles(const QList<QueryUserInfo>& wanted) {
  if (wanted.empty()) return getTeamNotice();
  run_->line.ask<UserQueryResp>(IMSocket::user(), &IUser::query, profileQuery(wanted), [this](const auto& reply) {
    if (reply) takeProfiles(reply->infos);
    getTeamNotice();
  });
}

void MainInterfaceModel::takeProfiles(const QList<QueryUserInfo>& infos) {
  for (const QueryUserInfo& info : infos) {
    const auto received = std::make_shared<Friend>();
    takeProfile(*received, info);
    const auto contact = userInfoManager->loginUpdataFriends(received);
    if (contact && rowOf(*contact) != run_->storedRows.value(info.uid)) unstored_.push_back(contact);
  }
  storeProfiles();
  userInfoManager->sortAllFriend();
}

// Stores the profiles in portions: at the first login there are thousands, which would block the window.
void MainInterfaceModel::storeProfiles() {
  const auto end = unstored_.begin() + std::min<ptrdiff_t>(ssize(unstored_), STORED_AT_ONCE);
  Contacts portion(unstored_.begin(), end);
  unstored_.erase(unstored_.begin(), end);
  // Skip contacts that were deleted meanwhile.
  std::erase_if(portion, [this](const auto& one) { return userInfoManager->getFriend(one->uid) != one; });
  sqlManager->friend_save(portion);
  if (!unstored_.empty()) storing_.start(Clock::FRAME_MS, [this] { storeProfiles(); });
}

void MainInterfaceModel::getTeamNotice() {
  const StatisVelmoraQueryReq request{{}, 0, quint32(userInfo->industryId.value())};
  const auto take = [this](const Outcome<StatisVelmoraQueryResp>& reply) {
    const auto notice = reply ? JSONUtil::decode(reply->data) : std::nullopt;
    if (notice && notice->isObject()) broadcast(VelmoraTeamEvent::ADD_VELMORATEAM_MSG, notice->toObject());
    DLogger::log(QString("team notice code:%1").arg(reply ? 0 : reply.failure().serverCode));
  };
  run_->line.ask<StatisVelmoraQueryResp>(IMSocket::statis(), &Istatis::queryStatisVelmora, request, take);
  // Call a copy of run_->answer: the callback may start another loading at once, which replaces run_ and destroys the
  // original.
  Answer<Nothing>(run_->answer)(Nothing{});
}

// --- The location

void MainInterfaceModel::startLocation() {
  ILocationManager& manager = PlatformManager::instance().locationManager();
  manager.addEventListeners(PlatformConstant::GET_LOCATION_COMPLETE, listener(this, &MainInterfaceModel::onLocation));
  manager.getNowLocation();
  if (userInfo->industryId == BaseIdentityChooseType::HOUSE) {
    manager.setLocation(false, LOCATION_MS);
    manager.startLocation();
  }
}

void MainInterfaceModel::onLocation(AndLocationEvent& event) {
  if (!event.data || event.data->errorCode == LocationVo::LOCATION_ERROR) return;
  ReportCoordinateReq request;
  request.bd_lat = event.data->b_latitude;
  request.bd_lon = event.data->b_lontitude;
  for (const int category : vipUserInfo->getSupportCate()) request.userType.append(quint32(category));
  run_->line.ask<Nothing>(IMSocket::user(), &IUser::reportCoordinate, request, [](const auto& done) {
    if (!done) DLogger::log(QString("reportCoordinate code:%1").arg(done.failure().serverCode));
  });
}

}  // namespace velmora
