#include "Talk.h"
#include "chat/view/ChatView.h"
#include "ui/alerts/TinyAlertView.h"

namespace velmora {
namespace {

TEST_F(Talk, OpensOneChatAtATime) {
  const auto open = [&](const std::shared_ptr<Friend>& partner) {
    const auto info = std::make_shared<ChatViewInfo>();
    info->partner = partner;
    tell(ChatEvent::SHOW_VIEW, info);
    const auto view = ViewNavigator::instance().getViewByClass<ChatView>();
    return view ? view->partner()->uid.toULongLong() : 0;
  };
  const int below = ViewNavigator::instance().numViews();
  const auto self = std::make_shared<Friend>();
  self->uid = user->selfUid;
  EXPECT_EQ(open(self), 0u);
  Clock::instance().advance(50);
  EXPECT_EQ(TinyAlertView::instance().prompLabel->text(), "聊天对象不能是自己");
  EXPECT_EQ(open(nullptr), 0u);

  EXPECT_EQ(open(contact(LI)), LI);
  EXPECT_EQ(open(contact(WANG)), LI);  // a second tap by mistake
  seconds(2);
  EXPECT_TRUE(contact(LI)->isUse);
  EXPECT_EQ(open(contact(WANG)), WANG);
  seconds(2);
  EXPECT_EQ(ViewNavigator::instance().numViews(), below + 1);
  EXPECT_FALSE(contact(LI)->isUse);
  EXPECT_TRUE(contact(WANG)->isUse);

  // Out of a screen that covers the chat, as a tap on a notification does.
  ViewNavigator::instance().pushView(std::make_shared<View>());
  seconds(2);
  EXPECT_EQ(open(contact(LI)), LI);
  seconds(2);
  EXPECT_EQ(ViewNavigator::instance().numViews(), below + 1);
  EXPECT_FALSE(contact(WANG)->isUse);
  EXPECT_TRUE(contact(LI)->isUse);

  // Back by the key, and at once to a stranger: whether he is there is asked as long as his chat is open.
  const auto stranger = std::make_shared<Friend>();
  stranger->uid = QString::number(STRANGER);
  stranger->tid = UserInfoManager::STRANGERS;
  ViewNavigator::instance().getViewByClass<ChatView>()->chatViewOperate->hideChatTab();
  app->stage()->pressKey(KeyEvent::BACK);
  Clock::instance().advance(50);
  EXPECT_FALSE(contact(LI)->isUse);
  EXPECT_EQ(open(stranger), STRANGER);
  seconds(2);
  server.im.requests.clear();
  seconds(121);
  EXPECT_EQ(asked("query"), 1);
}

}  // namespace
}  // namespace velmora
