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
  EXPECT_EQ(TinyAlertView::instance().prompLabel->htmlText(), "聊天对象不能是自己");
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
}

}  // namespace
}  // namespace velmora
