/*
 * Turns profiles from the server into SimpleFriend records, caches them in userInfoManager and
 * makes contacts of them on demand. queryUserTempInfo() goes through the queue of
 * userEventManager, whereas find() looks among the contacts and the cache first and then sends its
 * own request. Both fill the same cache, from which contactOf() builds a stranger.
 */
#include "contacts/FriendTempInfoManager.h"

#include "imsocket/IMSocket.h"
#include "imsocket/user/IUser.h"
#include "imsocket/user/UserCodes.h"

namespace velmora {

std::shared_ptr<SimpleFriend> FriendDataToSimpleFriend::getSimpleFriend(const QueryUserInfo& info) {
  const auto one = std::make_shared<SimpleFriend>();
  one->uid = info.uid;
  one->account = info.infos.value(QueryFields::USER_FIELD_USER_NAME);
  one->nickName = info.infos.value(QueryFields::USER_FIELD_NICK_NAME);
  // A field that the answer lacks gives an empty string, and so the state 0.
  one->state = info.infos.value(QueryFields::USER_FIELD_STATUS_NEW).toInt();
  one->mobileState = info.infos.value(QueryFields::USER_FIELD_MOBILE_STATUS).toInt();
  // This is the time of the conversion, not the timestamp that came with the profile.
  one->updateTime = Clock::instance().now();
  return one;
}

void FriendTempInfoManager::queryUserTempInfo(const QStringList& uids, std::function<void(const People&)> callback) {
  // Without a callback nothing is requested, so this can't be used just to fill the cache.
  if (!callback) return;
  const auto take = [this, callback](const QList<QueryUserInfo>& infos) {
    People people;
    for (const QueryUserInfo& info : infos) {
      people.push_back(FriendDataToSimpleFriend::getSimpleFriend(info));
      // The cache is filled before the callback runs, so the callback can already use
      // getTempInfo() and contactOf() for these people.
      userInfoManager->updataFriendTempInfo(people.back());
    }
    callback(people);
  };
  userEventManager->queryFriendInfo(uids, bound(take));
}

FriendTempInfoManager::People FriendTempInfoManager::getTempInfo(const QStringList& uids) const {
  People known;
  for (const auto& one : userInfoManager->getFriendTempInfo().toVector())
    if (uids.contains(one->uid)) known.push_back(one);
  return known;
}

std::shared_ptr<Friend> FriendTempInfoManager::contactOf(const QString& uid) {
  // An existing contact takes precedence over a cached profile, so a friend is never replaced by a
  // stranger here.
  if (const auto contact = userInfoManager->getFriend(uid)) return contact;
  const auto profiles = getTempInfo({uid});
  if (profiles.empty()) return nullptr;
  const SimpleFriend& profile = *profiles.front();
  const auto stranger = userInfoManager->newcomer(uid);
  stranger->setAccount(profile.account);
  stranger->setNickName(profile.nickName);
  stranger->status = profile.state;
  stranger->mobileStatus = profile.mobileState;
  stranger->tid = UserInfoManager::STRANGERS;
  userInfoManager->addFriend(stranger);
  return stranger;
}

// Does not use the queue of UserEventManager, which reports no failure and may answer long after the tap.
void FriendTempInfoManager::find(const QString& uid, const Reply<std::shared_ptr<Friend>>& reply) {
  // For a known user the reply is called at once, before find() returns.
  if (const auto contact = contactOf(uid)) return reply(contact);
  const UserQueryReq who = profileQuery({{.uid = uid}});
  line_.ask<UserQueryResp>(IMSocket::user(), &IUser::query, who, [=, this](const Outcome<UserQueryResp>& found) {
    if (!found) return reply(found.failure());
    for (const QueryUserInfo& profile : found->infos)
      userInfoManager->updataFriendTempInfo(FriendDataToSimpleFriend::getSimpleFriend(profile));
    // Looks again from the start: this finds a contact that was added during the request, or else
    // makes a stranger of the profile just cached.
    const auto contact = contactOf(uid);
    // The request may succeed without containing this user. That counts as a failure too, so a
    // successful reply never carries null.
    contact ? reply(contact) : reply(Failure{ResultCode::FAIL_SERVER_DATA});
  });
}

}  // namespace velmora
