#include "shell/session/MainInterfaceModel.h"

#include "events/IMEvent.h"
#include "events/ReportLogData.h"
#include "imsocket/IMSocket.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/statis/Istatis.h"
#include "imsocket/user/IUser.h"
#include "model/Config.h"
#include "model/UserSession.h"
#include "platform/LocationVo.h"
#include "platform/PlatformManager.h"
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

}  // namespace

void MainInterfaceModel::onCreated() {
  userGone_ = UserSession::instance().onEnd([this] { forget(); });
}

void MainInterfaceModel::setLoginPanelData(const std::shared_ptr<UserLoginPanelData>& data, bool reconnect) {
  run_ = std::make_unique<Run>();
  loginData = data;
  isReconnect = reconnect;
}

const QHash<QString, MainInterfaceModel::Step>& MainInterfaceModel::steps() {
  static const QHash<QString, Step> steps = {
      {IMEvent::LOGIN_GET_SQL_DATA_TEAM, &MainInterfaceModel::getStoredTeams},
      {IMEvent::LOGIN_GET_SQL_DATA_FRIEND, &MainInterfaceModel::getStoredFriends},
      {IMEvent::LOGIN_GET_SQL_DATA_TIMESTAMP, &MainInterfaceModel::getStoredTimestamps},
      {IMEvent::LOGIN_GET_SQL_DATA_CONTACT, &MainInterfaceModel::getStoredContacts},
      {IMEvent::LOGIN_GET_SQL_DATA_SYSMEG, &MainInterfaceModel::getStoredSystemMessages},
      {IMEvent::LOGIN_GET_TIMESTAMP, &MainInterfaceModel::getTimestamp},
      {IMEvent::LOGIN_GET_TEAM, &MainInterfaceModel::getTeam},
      {IMEvent::LOGIN_GET_FRIEND, &MainInterfaceModel::getFriends},
      {IMEvent::LOGIN_GET_BLOCK, &MainInterfaceModel::getBlock},
      {IMEvent::LOGIN_GET_FRIEND_INFO, &MainInterfaceModel::getFriendInfo},
      {IMEvent::LOGIN_GET_RECOMMEND, &MainInterfaceModel::getRecommend},
      {IMEvent::LOGIN_START_LOCALTION, &MainInterfaceModel::startLocation},
      {IMEvent::LOGIN_GET_TEAM_INFO, &MainInterfaceModel::getTeamInfo},
  };
  return steps;
}

void MainInterfaceModel::req(const HandleTokenPtr& token) {
  if (const Step step = steps().value(token->eventType)) (this->*step)(token);
}

void MainInterfaceModel::failed(const HandleTokenPtr& token, const std::function<void()>& fallback) {
  if (token->request<int>() < LAST_TRY) return token->result(ResultCode::FAIL_LOGIN);
  if (fallback) fallback();
  token->result(ResultCode::SUCCESS);
}

// --- What is stored

void MainInterfaceModel::getStoredTeams(const HandleTokenPtr& token) {
  sqlManager->team_get([this](Contacts groups) { sqlTeamData = std::move(groups); });
  token->result(ResultCode::SUCCESS);
}

void MainInterfaceModel::getStoredFriends(const HandleTokenPtr& token) {
  sqlManager->friend_get([this](const Contacts& all) {
    userInfoManager->saveFriendData(all, isReconnect);
    sqlFriendData.clear();
    sqlBlockArray.clear();
    for (const auto& one : all)
      (one->tid == UserInfoManager::Group::BLACK_LIST ? sqlBlockArray : sqlFriendData).push_back(one);
  });
  token->result(ResultCode::SUCCESS);
}

void MainInterfaceModel::getStoredTimestamps(const HandleTokenPtr& token) {
  sqlManager->timestamp_get([this](const TimestampData& data) { oldTimestamp = data; });
  token->result(ResultCode::SUCCESS);
}

void MainInterfaceModel::getStoredContacts(const HandleTokenPtr& token) {
  sqlManager->contacts_get([this](const Contacts& all) { userInfoManager->createrRecentContactsData(all); });
  token->result(ResultCode::SUCCESS);
}

void MainInterfaceModel::getStoredSystemMessages(const HandleTokenPtr& token) {
  sqlManager->friendrequest_get([this](const auto& all) { userInfoManager->createSystemMessage(all); });
  token->result(ResultCode::SUCCESS);
}

// --- Groups

void MainInterfaceModel::getTimestamp(const HandleTokenPtr& token) {
  newTimestamp = {};
  updataFriendArray.clear();
  TimeStampDispose::getTimeStamp(answer([this, token](int code, const SocketDataAgent& agent) {
    const auto* const reply = agent.as<UserGetTimeStampResp>();
    if (code != APIErrorCode::SUCCESS || !reply) return failed(token, [this] { createFixedTeams(); });
    newTimestamp.friends = reply->timestamp.value(EConstTimeStampType::FRIEND_TIMESTAMP);
    newTimestamp.block = reply->timestamp.value(EConstTimeStampType::BLOCK_TIMESTAMP);
    newTimestamp.team = reply->timestamp.value(EConstTimeStampType::TEAM_TIMESTAMP);
    token->result(ResultCode::SUCCESS);
  }));
}

void MainInterfaceModel::getTeam(const HandleTokenPtr& token) {
  userInfoManager->saveTeamData(sqlTeamData, isReconnect);
  if (!isReconnect) userInfoManager->createFriendListData();
  announce();
  if (newTimestamp.team == oldTimestamp.team) return token->result(ResultCode::SUCCESS);
  FriendTeamDispose::getFriendTeam(answer([this, token](int code, const SocketDataAgent& agent) {
    if (code != APIErrorCode::SUCCESS) return failed(token, [this] { createFixedTeams(); });
    const auto* const reply = agent.as<FriendGetTeamResp>();
    setFriendTeamHandler(reply ? reply->teams : QList<TeamInfo>());
    if (!isReconnect) userInfoManager->createFriendListData();
    token->result(ResultCode::SUCCESS);
  }));
}

void MainInterfaceModel::announce() {
  broadcast(IMEvent::LOGIN_SUCC_COMPLETE);
  const qint64 now = Clock::instance().now(), begin = loginManager->tempTimeBegin;
  if (begin <= 0 || begin >= now) return;
  const QString key = QString("%1_%2").arg(ReportLogData::COAST_TIME_LOGIN_SECUSS).arg(userInfo->industryId);
  ReportLog::startReport(userInfo->selfUid, key, {"logintime"}, {QString::number(now - begin)});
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

void MainInterfaceModel::getFriends(const HandleTokenPtr& token) {
  friendList_ = {};
  // Whoever left the black list may be a friend now, so a change of either asks for the friends.
  if (newTimestamp.friends == oldTimestamp.friends && newTimestamp.block == oldTimestamp.block)
    return token->result(ResultCode::SUCCESS);
  getFriendPage(token, 0);
}

void MainInterfaceModel::getFriendPage(const HandleTokenPtr& token, int page) {
  const auto take = [this, token, page](int code, const SocketDataAgent& agent) {
    if (code != APIErrorCode::SUCCESS) {
      friendList_ = {};
      return failed(token);
    }
    const auto* const reply = agent.as<FriendGetListResp>();
    const auto items = reply ? reply->list : QList<FriendListDataItem>();
    QSet<QString> known;
    for (const auto& item : friendList_.items) known.insert(item.uid);
    const qsizetype before = known.size();
    for (const auto& item : items) {
      if (!known.contains(item.uid)) friendList_.items.append(item);
      known.insert(item.uid);
    }
    // A full page may have another one behind it. When that one says the same again, nobody knows where the list ends.
    const bool full = items.size() == FriendGetListReq().pageSize;
    friendList_.known = !full;
    if (full && known.size() > before) return getFriendPage(token, page + 1);
    token->result(ResultCode::SUCCESS);
  };
  FriendDispose::getFriendList(answer(take), page);
}

void MainInterfaceModel::getBlock(const HandleTokenPtr& token) {
  blockList_ = {};
  const auto done = [this, token] {
    mergeContacts();
    token->result(ResultCode::SUCCESS);
  };
  if (newTimestamp.block == oldTimestamp.block) return done();
  FriendBlackDispose::getFriendBlack(answer([this, token, done](int code, const SocketDataAgent& agent) {
    if (code != APIErrorCode::SUCCESS) return failed(token, [this] { mergeContacts(); });
    blockList_.known = true;
    if (const auto* const reply = agent.as<FriendGetblackResp>())
      for (const QString& uid : reply->blacks)
        blockList_.items.append({.uid = uid, .tid = UserInfoManager::Group::BLACK_LIST});
    done();
  }));
}

// Takes over both lists at once, so that a contact who went from one to the other is moved and not lost.
void MainInterfaceModel::mergeContacts() {
  QHash<QString, FriendListDataItem> server;
  for (FriendListDataItem item : friendList_.items) {
    if (item.tid != UserInfoManager::Group::BLACK_LIST && item.validated != FriendVerificationType::VALIDAT)
      item.tid = UserInfoManager::Group::UNVERIFIED;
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
        userInfoManager->friendTeamChange(contact, found->tid);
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

void MainInterfaceModel::getFriendInfo(const HandleTokenPtr& token) {
  if (updataFriendArray.empty()) return token->result(ResultCode::SUCCESS);
  UserQueryReq request;
  request.users = updataFriendArray;
  request.fields = {std::begin(Config::friendQueryDefine), std::end(Config::friendQueryDefine)};
  request.queryType = UserQueryType::USER_QUERY_TYPE_OTHER;
  IMSocket::user().query(request, answer([this, token](const SocketDataAgent& agent) {
                           const auto* const reply = agent.as<UserQueryResp>();
                           if (agent.code != SocketErrorCode::SUCCESS || !reply) return failed(token);
                           updataFriendArray.clear();
                           takeProfiles(reply->infos);
                           token->result(ResultCode::SUCCESS);
                         }));
}

void MainInterfaceModel::takeProfiles(const QList<QueryUserInfo>& infos) {
  Contacts changed;
  for (const QueryUserInfo& info : infos) {
    const auto received = std::make_shared<Friend>();
    received->uid = info.uid;
    received->timestamp = info.timestamp;
    received->setAccount(info.infos.value(QueryFields::USER_FIELD_USER_NAME));
    received->setNickName(info.infos.value(QueryFields::USER_FIELD_NICK_NAME));
    received->status = info.infos.value(QueryFields::USER_FIELD_STATUS_NEW).toInt();
    received->mobileStatus = info.infos.value(QueryFields::USER_FIELD_MOBILE_STATUS).toInt();
    if (const auto contact = userInfoManager->loginUpdataFriends(received)) changed.push_back(contact);
  }
  sqlManager->friend_save(changed);
  userInfoManager->sortAllFriend();
}

// --- What runs from now on

void MainInterfaceModel::getRecommend(const HandleTokenPtr& token) {
  IMSocket::user().getVipUserStat({}, answer([this, token](const SocketDataAgent& agent) {
                                    const auto* const reply = agent.as<GetUserStateResp>();
                                    if (agent.code != SocketErrorCode::SUCCESS || !reply) return failed(token);
                                    userInfoManager->saveRecommendInfo(std::make_shared<RecommendState>(
                                        RecommendState{reply->vipstate, reply->brokerstate, reply->remaincounts,
                                                       reply->maxcounts, reply->timestep, reply->timestamp}));
                                    token->result(ResultCode::SUCCESS);
                                  }));
  broadcast(IMEvent::START_LISTENER_AND_CHECK_DATA);
  // Everybody listens by now: what the server has told since the login may come.
  IMSocket::setNotifyGate(true);
}

void MainInterfaceModel::startLocation(const HandleTokenPtr& token) {
  ILocationManager& manager = PlatformManager::instance().locationManager();
  manager.addEventListeners(PlatformConstant::GET_LOCATION_COMPLETE, listener(this, &MainInterfaceModel::onLocation));
  manager.getNowLocation();
  if (loginData && loginData->industryId == BaseIdentityChooseType::HOUSE) {
    manager.setLocation(false, LOCATION_MS);
    manager.startLocation();
  }
  token->result(ResultCode::SUCCESS);
}

void MainInterfaceModel::onLocation(AndLocationEvent& event) {
  if (!event.data || event.data->errorCode == LocationVo::LOCATION_ERROR) return;
  ReportCoordinateReq request;
  request.bd_lat = event.data->b_latitude;
  request.bd_lon = event.data->b_lontitude;
  for (const int category : vipUserInfo->getSupportCate()) request.userType.append(quint32(category));
  IMSocket::user().reportCoordinate(request, [](const SocketDataAgent& agent) {
    ReportLog::mtrace(QString("reportCoordinate code:%1").arg(agent.code));
  });
}

void MainInterfaceModel::stopLocation() {
  ILocationManager& manager = PlatformManager::instance().locationManager();
  manager.removeEventListeners(PlatformConstant::GET_LOCATION_COMPLETE,
                               listener(this, &MainInterfaceModel::onLocation));
  manager.stopLocation();
}

void MainInterfaceModel::getTeamInfo(const HandleTokenPtr& token) {
  StatisVelmoraQueryReq request;
  request.industry_id = quint32(userInfo->industryId.value());
  IMSocket::statis().queryStatisVelmora(request, answer([this](const SocketDataAgent& agent) {
                                          const auto* const reply = agent.as<StatisVelmoraQueryResp>();
                                          const auto notice = reply ? JSONUtil::decode(reply->data) : std::nullopt;
                                          if (agent.code == SocketErrorCode::SUCCESS && notice && notice->isObject())
                                            broadcast(VelmoraTeamEvent::ADD_VELMORATEAM_MSG, notice->toObject());
                                          else
                                            ReportLog::mtrace(QString("team notice code:%1").arg(agent.code));
                                        }));
  token->result(ResultCode::SUCCESS);
}

void MainInterfaceModel::forget() {
  run_ = std::make_unique<Run>();
  loginData.reset();
  for (Contacts* list : {&sqlTeamData, &sqlFriendData, &sqlBlockArray}) list->clear();
  oldTimestamp = newTimestamp = {};
  friendList_ = blockList_ = {};
  updataFriendArray.clear();
  stopLocation();
}

}  // namespace velmora
