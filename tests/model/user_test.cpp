/*
 * Checks what contacts and the user derive from raw presence values, and when a model refuses
 * requests for being offline. Friend and SimpleFriend keep presence and names in different fields
 * but must agree on who is online. The model test pushes tokens straight into reqHandler and reads
 * the code it leaves on them.
 */
#include <gtest/gtest.h>

#include "model/AbstractHandleModel.h"
#include "model/UserInfo.h"

namespace velmora {
namespace {

TEST(FriendTest, IsOnlineByEitherClient) {
  // Either client is enough: 0 and 3 count as online, and so do 1 and 4. For both clients 4 means
  // not online, although it is not zero.
  const struct {
    int status, mobileStatus;
    bool online;
  } cases[] = {{0, 0, false}, {1, 0, true},  {3, 0, true}, {4, 0, false}, {5, 0, false}, {6, 0, true},
               {8, 0, true},  {9, 0, false}, {0, 3, true}, {0, 4, false}, {1, 4, true}};
  for (const auto& [status, mobileStatus, online] : cases) {
    Friend contact;
    contact.status = status;
    contact.mobileStatus = mobileStatus;
    EXPECT_EQ(contact.isOnline(), online) << status << ", " << mobileStatus;
    SimpleFriend stranger;
    stranger.state = status;
    stranger.mobileState = mobileStatus;
    EXPECT_EQ(stranger.isOnline(), online) << status << ", " << mobileStatus;
  }
}

TEST(FriendTest, TellsOfAPresenceOnce) {
  Friend contact;
  int notices = 0;
  // The notifier has to be kept in a variable, since destroying it removes the callback.
  const auto heard = contact.status.addNotifier([&] {
    ++notices;
    // Runs inside the callback, so the derived state must already match the new status when
    // listeners hear of it.
    EXPECT_TRUE(contact.isOnline());
  });
  contact.status = 1;
  contact.status = 1;
  EXPECT_EQ(notices, 1);
}

TEST(FriendTest, IsShownByItsNickNameOrItsAccount) {
  Friend contact;
  contact.setAccount("anna01");
  EXPECT_EQ(contact.showName, "anna01");
  contact.setNickName("安娜");
  // Once a nickname is set, a new account no longer changes the shown name.
  contact.setAccount("anna02");
  EXPECT_EQ(contact.showName, "安娜");
  // Clearing the nickname leaves the shown name empty; it does not return to the account.
  contact.setNickName("");
  EXPECT_EQ(contact.showName, "");

  SimpleFriend stranger;
  stranger.account = "ben";
  EXPECT_EQ(stranger.showName(), "ben");
  stranger.nickName = "本";
  EXPECT_EQ(stranger.showName(), "本");
}

TEST(UserInfoTest, RemembersAnInvisiblePresenceThroughALostConnection) {
  UserInfo user;
  user.status = UserInfo::INVISIBLE;
  // Going offline must not overwrite outStatus, which keeps the last status before the loss.
  user.status = UserInfo::OFFLINE;
  EXPECT_EQ(user.outStatus, UserInfo::INVISIBLE);
  user.status = UserInfo::ONLINE;
  user.status = UserInfo::OFFLINE;
  EXPECT_EQ(user.outStatus, UserInfo::ONLINE);
}

struct Model : AbstractHandleModel {
  Model() {
    // The handler is empty, so a request that gets past the offline check ends in SUCCESS.
    serve(Request<>("any"), [] {});
  }
};

TEST(AbstractHandleModelTest, RefusesRequestsOnlyWhileLoggedInButOffline) {
  UserInfo user;
  Model model;
  const auto ask = [&](bool loggedIn, bool offline) {
    // imLogin is static and outlives the test; the last call below leaves it false.
    UserInfo::imLogin = loggedIn;
    user.setIsOffline(offline);
    const auto token = HandleToken::make(Request<>("any"));
    model.reqHandler(token);
    return token->resultCode();
  };
  EXPECT_EQ(ask(true, true), ResultCode::FAIL_OFFLINE);
  EXPECT_EQ(ask(true, false), ResultCode::SUCCESS);
  // Before login the offline flag is ignored and the request is served.
  EXPECT_EQ(ask(false, true), ResultCode::SUCCESS);
}

}  // namespace
}  // namespace velmora
