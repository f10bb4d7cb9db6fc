#include "driver/Story.h"
#include "localserver/chat/ChatServer.h"

namespace velmora {
namespace {

TEST_F(Story, TheSecondTapOfADoubleOneUndoesNothingAndOpensNothing) {
  logIn(demo::OTHER);
  for (const char* const opener : {"发布", "常用工具"}) {
    tapTwice(opener);
    EXPECT_FALSE(popUp().isEmpty()) << opener;
    back();
  }

  logIn(demo::BROKER);
  server.get<localserver::ChatServer>().friends.ask(demo::SU_TING, demo::BROKER.uid, "您好");
  tap("客户");
  tap("客户名片");
  tap("添加客户");
  type("手机或座机号码", "13800000001");
  tapTwice("保存");
  EXPECT_EQ(hint(), "添加成功！");
  see("更多");
  EXPECT_TRUE(popUp().isEmpty());

  tap("返回");
  tap("消息");
  tap("系统消息");
  tapTwice("编辑");
  see("完成");
  tapTwice("完成");
  see("编辑");

  tap("返回");
  tap("设置");
  tap("快捷回复");
  tap("编辑");
  tapTwice("完成");
  see("编辑");
}

TEST_F(Story, TheBackKeyEndsTheEditingOfAListBeforeItLeaves) {
  logIn(demo::BROKER);
  server.get<localserver::ChatServer>().friends.ask(demo::SU_TING, demo::BROKER.uid, "您好");
  const auto endsEditing = [this](const QString& begin, const QString& end) {
    const QString list = screen();
    tap(begin);
    see(end);
    back();
    see(begin);
    EXPECT_EQ(screen(), list);
    back();
    EXPECT_NE(screen(), list);
  };
  tap("消息");
  tap("系统消息");
  endsEditing("编辑", "完成");

  logIn(demo::DEALER);
  tap("车源管理");
  endsEditing("批量推送", "取消推送");
}

}  // namespace
}  // namespace velmora
