/*
 * Runs the chat window against the whole app, with a simulated customer writing through the chat
 * server. The tests compare what the window shows with the stored log, the partner's msgNum and
 * the key-value store. Messages pass through the server, so the tests wait for them with within(),
 * while changes of the window follow from advancing the clock.
 */
#include "../Talk.h"
#include "chat/view/ChatView.h"
#include "events/ChatEvent.h"
#include "shell/session/SessionCloser.h"
#include "sql/proxy/CustomKeyValueProxy.h"

namespace velmora {
namespace {

// Tests the chat window with the whole app behind it, and with a customer at the other end.
TEST_F(Talk, GoesBothWaysInTheWindow) {
  chatServer.customers.say(LI, BROKER, "在吗？/hh");
  ASSERT_TRUE(within(5, [&] { return log(LI).size() == 1; }));
  const auto partner = contact(LI);
  EXPECT_EQ(partner->msgNum, 1);

  const auto info = std::make_shared<ChatViewInfo>();
  info->partner = partner;
  tell(ChatEvent::SHOW_VIEW, info);
  Clock::instance().advance(1000);
  const auto window = ViewNavigator::instance().getViewByClass<ChatView>();
  ASSERT_TRUE(window);
  // Rows of a type other than "0" are skipped, so a tip would not change the result; ">" marks the
  // user's own messages.
  const auto shown = [&] {
    QStringList all;
    for (const auto& item : window->messageData->toVector())
      if (item->type == "0") all << (item->isOutgoing ? ">" : "") + item->text;
    return all;
  };
  EXPECT_EQ(shown(), QStringList{"在吗？/hh"});
  EXPECT_EQ(partner->msgNum, 0);

  window->chatViewOperate->msgInputTxt->insertText("在的，您说/wx");
  window->chatViewOperate->msgInputTxt->pressKey(Qt::Key_Return);
  chatServer.customers.say(LI, BROKER, "想看看房");
  ASSERT_TRUE(within(5, [&] { return shown().size() == 3; }));
  QStringList all = shown();
  // The reply and the customer's next message may arrive in either order, so the texts are
  // compared in sorted order.
  std::sort(all.begin(), all.end());
  EXPECT_EQ(all, (QStringList{">在的，您说/wx", "在吗？/hh", "想看看房"}));
  EXPECT_EQ(partner->msgNum, 0);
  EXPECT_EQ(texts(LI).size(), 3);

  // Close the window, let a message arrive, and open it again: it shows the stored messages.
  ViewNavigator::instance().popView();
  Clock::instance().advance(1000);
  EXPECT_FALSE(partner->isUse);
  chatServer.customers.say(LI, BROKER, "喂？");
  ASSERT_TRUE(within(5, [&] { return partner->msgNum == 1; }));
  tell(ChatEvent::SHOW_VIEW, info);
  Clock::instance().advance(1000);
  const auto again = ViewNavigator::instance().getViewByClass<ChatView>();
  ASSERT_TRUE(again);
  EXPECT_EQ(again->messageData->count(), 4);
}

TEST_F(Talk, HalfTypedTextOutlastsAFullDiskButNotTheLogOut) {
  const auto partner = contact(LI);
  const auto input = [] { return chat()->chatViewOperate; };
  const auto stored = [&] { return CustomKeyValueProxy::getInstance().select("half_typed_" + partner->uid); };
  {
    const FullDisk disk;
    openChat();
    input()->setText("稍等");
    closeChat();
    openChat();
    EXPECT_EQ(input()->msgInputTxt->text(), "稍等");
    // The text came back from memory, because the full disk kept it out of the database.
    EXPECT_EQ(stored(), "");
  }
  closeChat();
  EXPECT_EQ(stored(), "稍等");

  // The next merchant may know the same customer.
  const FullDisk disk;
  openChat();
  input()->setText("明天");
  // The disk is full again, so "明天" does not reach the database. Once forgetUser() has run,
  // closing the window must not put it back into memory either, or the next user would see it.
  ViewNavigator::instance().keepUnsaved();
  bean<SessionCloser>("sessionCloser")->forgetUser();
  ViewNavigator::instance().popAllView();
  EXPECT_EQ(ChatView::typedTo(*partner), "稍等") << "which is still in the open database";
}

}  // namespace
}  // namespace velmora
