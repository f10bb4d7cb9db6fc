/*
 * Edits the quick replies from the settings and from a chat, and checks what is left after
 * finishing, cancelling, a restart or a full disk. New replies wait for the tap on 完成, whereas
 * deleting a stored one lasts even if the merchant cancels. With four replies, the button for
 * adding disappears.
 */
#include "SettingsStory.h"
#include "contacts/ContactEvents.h"
#include "events/SettingsEvents.h"
#include "model/Friend.h"
#include "runtime/Stage.h"
#include "runtime/TextField.h"
#include "test_support/FullDisk.h"

namespace velmora {
namespace {

class QuickReplies : public SettingsStory {
 protected:
  void write(const QString& text) {
    tap("添加新回复");
    // Several replies can be on the screen, so the new field is found by the focus that it has
    // just received.
    auto* const field = dynamic_cast<TextField*>(stage().focus());
    ASSERT_TRUE(field);
    field->insertText(text);
  }
  void remove(const Target& row) {
    tap(row);
    tap("删除");
  }
};

TEST_F(QuickReplies, OneThatIsAddedFromAChatIsListedThereAndSurvivesARestart) {
  // Both kinds of quotes would end a string early in an SQL statement put together without
  // escaping.
  const QString reply = R"(叫我'小王'就行，"随时"看房)";
  const auto openChatReplies = [this] {
    const auto customer = std::make_shared<Friend>();
    customer->uid = demo::LIN;
    Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, customer);
    rest();
    if (!shows("自定义快捷回复")) tap(icon("chat/more.png"));
  };
  logIn(demo::BROKER);
  // A reference to the running count, so later checks see the events that have come since.
  const int& told = countOf(IMEvent::FASTREPLY_SETTING_CHANGE);
  openChatReplies();
  tap("自定义快捷回复");
  write(reply);
  EXPECT_FALSE(shows("添加新回复"));
  tap("完成");
  tap("返回");
  EXPECT_EQ(screen(), "ChatView");
  EXPECT_EQ(told, 1);
  scrollTo(reply);

  restart();
  openChatReplies();
  scrollTo(reply);
}

TEST_F(QuickReplies, CancellingDropsNewOnesAndBringsNoDeletedOneBack) {
  openSettings(demo::OTHER);
  const int& told = countOf(IMEvent::FASTREPLY_SETTING_CHANGE);
  tap("快捷回复");
  write("第四条");
  // Three replies were there at first, so index 3 is the one just written.
  remove(icon("delFastReplyIcon.png").nth(3));
  remove("货真价实");
  write("不要了");
  write("也不要了");
  EXPECT_FALSE(shows("添加新回复"));
  tap("取消");
  // The pattern selects texts by their last character. It would also find dropped replies, such as
  // 第四条 by 条 and 不要了 by 了.
  EXPECT_EQ(
      texts().filter(QRegularExpression("[。？）条了复]$")),
      QStringList({"快捷回复", "您好，请问有什么可以帮助您？", "您来晚一步了，不过我们还有其他选择。", "添加新回复"}));
  write("还是不要");
  remove(icon("delFastReplyIcon.png").nth(2));
  back();
  wait(3);
  EXPECT_EQ(told, 0);
}

TEST_F(QuickReplies, AnEmptyOneIsStored) {
  openSettings(demo::OTHER);
  tap("快捷回复");
  tap("添加新回复");
  tap("完成");
  see("编辑");
  EXPECT_FALSE(shows("添加新回复")) << "there are four";
}

TEST_F(QuickReplies, OneThatCannotBeStoredStaysInItsField) {
  openSettings(demo::OTHER);
  tap("快捷回复");
  write("稍后回电");
  {
    const FullDisk full;
    tap("完成");
    EXPECT_EQ(hint(), "保存失败，请重试");
  }
  log.errors.clear();
  tap("完成");
  see("编辑");
  see("稍后回电");
}

}  // namespace
}  // namespace velmora
