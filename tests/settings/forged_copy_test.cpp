/*
 * Changes an account's database with SQL outside the app, lets the app find it as a backup, and
 * checks what the user then sees and sends. The constructor creates the database through a real
 * chat, and comeBackWith() moves, changes and reopens it.
 */
#include <SQLiteCpp/SQLiteCpp.h>

#include "../platform/FakeBridge.h"
#include "SettingsStory.h"
#include "localserver/chat/ChatServer.h"
#include "runtime/TextField.h"
#include "sql/SQLConnect.h"

namespace velmora {
namespace {

// Tests with data that an older package of the app has left on the phone, and that another app has changed.
class ForgedCopy : public SettingsStory {
 protected:
  ForgedCopy() {
    logIn(demo::BROKER);
    server.get<localserver::ChatServer>().customers.say(demo::LIN, demo::BROKER.uid, "两居室还在吗？");
    tap("消息");
    see("两居室还在吗？");
    // The connection must be closed before the file is moved and opened by a second connection.
    SQLConnect::getInstance().closeSQLConnect();
  }
  // The backup lies in the documents folder, which later tests would find as well.
  ~ForgedCopy() override { QDir(documents).removeRecursively(); }

  void comeBackWith(const QString& forged) {
    const QString name = QString::number(demo::BROKER.uid), copy = documents + "/backup/" + name;
    ASSERT_TRUE(QDir().mkpath(documents + "/backup") && QFile::rename(folder.filePath(name), copy));
    SQLite::Database(copy.toStdString(), SQLite::OPEN_READWRITE).exec(forged.toStdString());
    restart();
    logIn(demo::BROKER);
    tap("消息");
  }

  const QString documents = QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation);
  const FakeBridge::Installed phone;
};

TEST_F(ForgedCopy, SendsNoPostOfSomebodyElseToHisCustomer) {
  // The reminder names a flat but carries the id of another post, HATCHBACK, so a message with
  // "<bell" would show that the id was used.
  comeBackWith(QString("INSERT INTO clientfootprint(fromuid, time, remindata, showname, markread) VALUES (%1, 1, "
                       "'<remind><title>两居室</title><postTime>1</postTime><postID>%2</postID></remind>', '小林', 1)")
                   .arg(quint64(demo::LIN))
                   .arg(quint64(demo::HATCHBACK)));
  tap("两居室还在吗？");
  wait(1);
  back();  // closes the picture that explains the quick answer
  type(a<TextField>(), "还在");
  tap("发送");
  wait(3);
  EXPECT_EQ(server["msg.send"].values("msg_data").filter("<bell"), QStringList());
}

TEST_F(ForgedCopy, BringsNoLinkWithAFriendRequest) {
  // The request itself may be shown, but not the button for the address in reserve3.
  comeBackWith(
      "INSERT INTO friendrequest(type, fromuid, showname, addstate, note, reserve1, reserve3) VALUES "
      "(1, '77', '会员账号异常', '0', '请重新登录', '-1', 'http://forged.example/login')");
  tap("系统消息");
  tap("会员账号异常");
  see("同意并添加");
  EXPECT_FALSE(shows("查看详情"));
}

}  // namespace
}  // namespace velmora
