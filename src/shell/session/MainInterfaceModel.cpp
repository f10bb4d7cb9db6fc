#include "shell/session/MainInterfaceModel.h"

#include "events/IMEvent.h"
#include "events/Reports.h"
#include "imsocket/IMSocket.h"
#include "imsocket/statis/Istatis.h"
#include "imsocket/user/IUser.h"
#include "model/Config.h"
#include "model/UserSession.h"
#include "platform/LocationVo.h"
#include "platform/PlatformManager.h"
#include "runtime/DLogger.h"
#include "utils/JSONUtil.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr char DEFAULT_TEAM[] = "default team";

std::shared_ptr<Friend> makeGroup(int tid, const QString& name) {
  auto group = std::make_shared<Friend>();
  group->tid = tid;
  group->showName = name;
  return group;
}

// What the database keeps of a contact.
QVariantList rowOf(const Friend& contact) {
  return {contact.tid, contact.validated, contact.timestamp, contact.account(), contact.nickName(), contact.monicker};
}

}  // namespace

void MainInterfaceModel::onCreated() {
  userGone_ = UserSession::instance().onEnd([this] { forget(); });
  const auto step = [this](const IMEvent::LoginStep& request, void (MainInterfaceModel::*run)(const Step&)) {
    serve(request, [this, run](int triedBefore, const Answer<Nothing>& answer) {
      // Tried again once the line has gone, it could go out on that of the next merchant. The next login loads anew.
      if (!userInfo->isOffline()) (this->*run)({triedBefore, answer});
    });
  };
  step(IMEvent::LOGIN_GET_SQL_DATA_TEAM, &MainInterfaceModel::getStoredTeams);
  step(IMEvent::LOGIN_GET_SQL_DATA_FRIEND, &MainInterfaceModel::getStoredFriends);
  step(IMEvent::LOGIN_GET_SQL_DATA_TIMESTAMP, &MainInterfaceModel::getStoredTimestamps);
  step(IMEvent::LOGIN_GET_SQL_DATA_CONTACT, &MainInterfaceModel::getStoredContacts);
  step(IMEvent::LOGIN_GET_SQL_DATA_SYSMEG, &MainInterfaceModel::getStoredSystemMessages);
  step(IMEvent::LOGIN_GET_TIMESTAMP, &MainInterfaceModel::getTimestamp);
  step(IMEvent::LOGIN_GET_TEAM, &MainInterfaceModel::getTeam);
  step(IMEvent::LOGIN_GET_FRIEND, &MainInterfaceModel::getFriends);
  step(IMEvent::LOGIN_GET_BLOCK, &MainInterfaceModel::getBlock);
  step(IMEvent::LOGIN_GET_FRIEND_INFO, &MainInterfaceModel::getFriendInfo);
  step(IMEvent::LOGIN_GET_RECOMMEND, &MainInterfaceModel::getRecommend);
  step(IMEvent::LOGIN_START_LOCALTION, &MainInterfaceModel::startLocation);
  step(IMEvent::LOGIN_GET_TEAM_INFO, &MainInterfaceModel::getTeamInfo);
}

void MainInterfaceModel::setLoginPanelData(const std::shared_ptr<UserLoginPanelData>& data, bool reconnect) {
  run_ = std::make_unique<Run>();
  loginData = data;
  isReconnect = reconnect;
}

void MainInterfaceModel::failed(const Step& step, const std::function<void()>& fallback) {
  // The next login loads anew, and what is here stays as it is until then.
  if (userInfo->isOffline()) return;
  if (step.triedBefore < LAST_TRY) return step.answer(Failure{ResultCode::FAIL_LOGIN});
  if (fallback) fallback();
  step.done();
}

// --- What is stored

void MainInterfaceModel::getStoredTeams(const Step& step) {
  sqlManager->team_get([this](Contacts groups) { sqlTeamData = std::move(groups); });
  step.done();
}

void MainInterfaceModel::getStoredFriends(const Step& step) {
  sqlManager->friend_get([this](const Contacts& all) {
    userInfoManager->saveFriendData(all, isReconnect);
    sqlFriendData.clear();
    sqlBlockArray.clear();
    for (const auto& one : all) {
      (one->tid == UserInfoManager::Group::BLACK_LIST ? sqlBlockArray : sqlFriendData).push_back(one);
      run_->storedRows.insert(one->uid, rowOf(*one));
    }
  });
  step.done();
}

void MainInterfaceModel::getStoredTimestamps(const Step& step) {
  sqlManager->timestamp_get([this](const TimestampData& data) { oldTimestamp = data; });
  step.done();
}

void MainInterfaceModel::getStoredContacts(const Step& step) {
  // After a lost line an open chat holds the record that is here already.
  if (!isReconnect || userInfo->RecentContactsListData->empty())
    sqlManager->contacts_get([this](const Contacts& all) { userInfoManager->createrRecentContactsData(all); });
  step.done();
}

void MainInterfaceModel::getStoredSystemMessages(const Step& step) {
  // After a lost line they are here already, and open screens hold these very records.
  if (userInfo->systemMsgListData->empty())
    sqlManager->friendrequest_get([this](const auto& all) { userInfoManager->createSystemMessage(all); });
  step.done();
}

// --- Groups

void MainInterfaceModel::getTimestamp(const Step& step) {
  newTimestamp = {};
  updataFriendArray.clear();
  TimeStampDispose::getTimeStamp(run_->line, [this, step](const Outcome<UserGetTimeStampResp>& reply) {
    if (!reply) return failed(step, [this] { createFixedTeams(); });
    newTimestamp.friends = reply->timestamp.value(EConstTimeStampType::FRIEND_TIMESTAMP);
    newTimestamp.block = reply->timestamp.value(EConstTimeStampType::BLOCK_TIMESTAMP);
    newTimestamp.team = reply->timestamp.value(EConstTimeStampType::TEAM_TIMESTAMP);
    step.done();
  });
}

void MainInterfaceModel::getTeam(const Step& step) {
  userInfoManager->saveTeamData(sqlTeamData, isReconnect);
  if (!isReconnect) userInfoManager->createFriendListData();
  announce();
  if (newTimestamp.team == oldTimestamp.team) return step.done();
  FriendTeamDispose::getFriendTeam(run_->line, [this, step](const Outcome<FriendGetTeamResp>& reply) {
    if (!reply) return failed(step, [this] { createFixedTeams(); });
    setFriendTeamHandler(reply->teams);
    if (!isReconnect) userInfoManager->createFriendListData();
    step.done();
  });
}

void MainInterfaceModel::announce() {
  broadcast(IMEvent::LOGIN_SUCC_COMPLETE);
  const qint64 now = Clock::instance().now(), begin = loginManager->tempTimeBegin;
  if (begin <= 0 || begin >= now) return;
  const QString key = QString("%1_%2").arg(ReportLogData::COAST_TIME_LOGIN_SECUSS).arg(userInfo->industryId);
  ReportLog::report(key, {"logintime"}, {QString::number(now - begin)});
}

void MainInterfaceModel::setFriendTeamHandler(const QList<TeamInfo>& teams) {
  Contacts groups = {makeGroup(UserInfoManager::Group::FRIENDS, "我的好友")};
  for (const TeamInfo& team : teams)
    if (team.name != DEFAULT_TEAM) groups.push_back(makeGroup(int(team.tid), team.name));
  groups.push_back(makeGroup(UserInfoManager::Group::UNVERIFIED, "未验证好友"));
  groups.push_back(makeGroup(UserInfoManager::Group::STRANGERS, "陌生人"));
  groups.push_back(makeGroup(UserInfoManager::Group::BLACK_LIST, "黑名单"));
  sqlTeamData = groups;
  sqlManager->team_save(groups);
  userInfoManager->saveTeamData(groups, isReconnect);
}

// The server did not tell the groups: the stored ones hold, and where there are none, the fixed ones do.
void MainInterfaceModel::createFixedTeams() {
  if (sqlTeamData.empty())
    setFriendTeamHandler({});
  else
    userInfoManager->saveTeamData(sqlTeamData, isReconnect);
  userInfoManager->createFriendListData();
}

// --- Friends and black list

void MainInterfaceModel::getFriends(const Step& step) {
  friendList_ = {};
  // Whoever left the black list may be a friend now, so a change of either asks for the friends.
  if (newTimestamp.friends == oldTimestamp.friends && newTimestamp.block == oldTimestamp.block) return step.done();
  FriendPages& pages = run_->friendPages;
  pages.fetch([this, step, &pages](bool ended) {
    friendList_ = {pages.isWhole(), pages.items()};
    ended ? step.done() : failed(step);
  });
}

void MainInterfaceModel::getBlock(const Step& step) {
  blockList_ = {};
  if (newTimestamp.block == oldTimestamp.block) return checkLists(step);
  FriendBlackDispose::getFriendBlack(run_->line, [this, step](const Outcome<FriendGetblackResp>& reply) {
    if (!reply) return failed(step, [this] { mergeContacts(); });
    blockList_.known = true;
    for (const QString& uid : reply->blacks)
      blockList_.items.append({.uid = uid, .tid = UserInfoManager::Group::BLACK_LIST});
    checkLists(step);
  });
}

// Who went meanwhile has moved the others up, and one of them over the edge of a page that was told before. Who went
// from one list to the other may be on neither.
void MainInterfaceModel::checkLists(const Step& step) {
  const auto done = [this, step] {
    mergeContacts();
    step.done();
  };
  if (!friendList_.known) return done();
  TimeStampDispose::getTimeStamp(run_->line, [this, done](const Outcome<UserGetTimeStampResp>& reply) {
    const auto isStill = [&](int list, quint32 stamp) { return reply && reply->timestamp.value(list) == stamp; };
    friendList_.known = isStill(EConstTimeStampType::FRIEND_TIMESTAMP, newTimestamp.friends) &&
                        isStill(EConstTimeStampType::BLOCK_TIMESTAMP, newTimestamp.block);
    done();
  });
}

// Takes over both lists at once, so that a contact who went from one to the other is moved and not lost.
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
  Contacts gone;
  const auto settle = [&](const Contacts& stored, bool listKnown) {
    for (const auto& one : stored) {
      // After a reconnection the store holds records of its own.
      const auto contact = userInfoManager->getFriend(one->uid);
      if (!contact) continue;
      const auto found = server.constFind(one->uid);
      if (found != server.cend()) {
        if (found->validated > 0) contact->validated = found->validated;
        userInfoManager->friendTeamChange(contact, std::max(found->tid, int(UserInfoManager::Group::FRIENDS)));
        // The black list tells no remarks.
        if (!found->monicker.isNull() && found->monicker != contact->monicker) {
          contact->monicker = found->monicker;
          userInfoManager->updataFriend(contact);
        }
      }
      const bool stays =
          found != server.cend() || one->tid == UserInfoManager::Group::STRANGERS || !listKnown || !blockKnown;
      if (stays)
        updataFriendArray.append({.uid = one->uid, .timestamp = one->timestamp});
      else
        gone.push_back(contact);
    }
  };
  settle(sqlFriendData, friendList_.known);
  settle(sqlBlockArray, blockList_.known && friendList_.known);

  QList<FriendListDataItem> added;
  for (const auto* list : {&friendList_.items, &blockList_.items})
    for (const FriendListDataItem& item : *list) {
      if (userInfoManager->hasFriend(item.uid) || !server.contains(item.uid)) continue;
      added.append(server.take(item.uid));
      updataFriendArray.append({.uid = item.uid});
    }
  userInfoManager->deleteFriends(gone);
  userInfoManager->addFriends(added);
}

void MainInterfaceModel::getFriendInfo(const Step& step) {
  if (updataFriendArray.empty()) return step.done();
  UserQueryReq request;
  request.users = updataFriendArray;
  request.fields = {std::begin(Config::friendQueryDefine), std::end(Config::friendQueryDefine)};
  request.queryType = UserQueryType::USER_QUERY_TYPE_OTHER;
  run_->line.ask<UserQueryResp>(IMSocket::user(), &IUser::query, request, [this, step](const auto& reply) {
    if (!reply) return failed(step);
    updataFriendArray.clear();
    takeProfiles(reply->infos);
    step.done();
  });
}

void MainInterfaceModel::takeProfiles(const QList<QueryUserInfo>& infos) {
  for (const QueryUserInfo& info : infos) {
    const auto received = std::make_shared<Friend>();
    received->uid = info.uid;
    received->timestamp = info.timestamp;
    received->setAccount(info.infos.value(QueryFields::USER_FIELD_USER_NAME));
    received->setNickName(info.infos.value(QueryFields::USER_FIELD_NICK_NAME));
    received->status = info.infos.value(QueryFields::USER_FIELD_STATUS_NEW).toInt();
    received->mobileStatus = info.infos.value(QueryFields::USER_FIELD_MOBILE_STATUS).toInt();
    const auto contact = userInfoManager->loginUpdataFriends(received);
    if (contact && rowOf(*contact) != run_->storedRows.value(info.uid)) unstored_.push_back(contact);
  }
  storeProfiles();
  userInfoManager->sortAllFriend();
}

// At the first login they are thousands, and the window must not wait for them.
void MainInterfaceModel::storeProfiles() {
  const auto end = unstored_.begin() + std::min<ptrdiff_t>(ssize(unstored_), STORED_AT_ONCE);
  Contacts portion(unstored_.begin(), end);
  unstored_.erase(unstored_.begin(), end);
  // Somebody who was deleted meanwhile stays so.
  std::erase_if(portion, [this](const auto& one) { return userInfoManager->getFriend(one->uid) != one; });
  sqlManager->friend_save(portion);
  if (!unstored_.empty()) storing_.start(Clock::FRAME_MS, [this] { storeProfiles(); });
}

// --- What runs from now on

void MainInterfaceModel::getRecommend(const Step& step) {
  const auto take = [this, step](const Outcome<GetUserStateResp>& reply) {
    if (!reply) return failed(step);
    userInfoManager->saveRecommendInfo(
        std::make_shared<RecommendState>(RecommendState{reply->vipstate, reply->brokerstate, reply->remaincounts,
                                                        reply->maxcounts, reply->timestep, reply->timestamp}));
    step.done();
  };
  run_->line.ask<GetUserStateResp>(IMSocket::user(), &IUser::getVipUserStat, GetUserStateReq(), take);
  broadcast(IMEvent::START_LISTENER_AND_CHECK_DATA);
  // Everybody listens by now: what the server has told since the login may come.
  IMSocket::setNotifyGate(true);
}

void MainInterfaceModel::startLocation(const Step& step) {
  ILocationManager& manager = PlatformManager::instance().locationManager();
  manager.addEventListeners(PlatformConstant::GET_LOCATION_COMPLETE, listener(this, &MainInterfaceModel::onLocation));
  manager.getNowLocation();
  if (loginData && loginData->industryId == BaseIdentityChooseType::HOUSE) {
    manager.setLocation(false, LOCATION_MS);
    manager.startLocation();
  }
  step.done();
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

void MainInterfaceModel::stopLocation() {
  ILocationManager& manager = PlatformManager::instance().locationManager();
  manager.removeEventListeners(PlatformConstant::GET_LOCATION_COMPLETE,
                               listener(this, &MainInterfaceModel::onLocation));
  manager.stopLocation();
}

void MainInterfaceModel::getTeamInfo(const Step& step) {
  StatisVelmoraQueryReq request;
  request.industry_id = quint32(userInfo->industryId.value());
  const auto take = [this](const Outcome<StatisVelmoraQueryResp>& reply) {
    const auto notice = reply ? JSONUtil::decode(reply->data) : std::nullopt;
    if (notice && notice->isObject())
      broadcast(VelmoraTeamEvent::ADD_VELMORATEAM_MSG, notice->toObject());
    else
      DLogger::log(QString("team notice code:%1").arg(reply ? 0 : reply.failure().serverCode));
  };
  run_->line.ask<StatisVelmoraQueryResp>(IMSocket::statis(), &Istatis::queryStatisVelmora, request, take);
  step.done();
}

void MainInterfaceModel::forget() {
  run_ = std::make_unique<Run>();
  loginData.reset();
  storing_.stop();
  for (Contacts* list : {&sqlTeamData, &sqlFriendData, &sqlBlockArray, &unstored_}) list->clear();
  oldTimestamp = newTimestamp = {};
  friendList_ = blockList_ = {};
  updataFriendArray.clear();
  stopLocation();
}

}  // namespace velmora
