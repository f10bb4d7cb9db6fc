/*
 * Tests the list of saved drafts: its order, its titles, the form that each draft opens, and its
 * deletion. Drafts are written straight into the database through PublishProxy, and the witness
 * records which form would open.
 */
#include "../PostingStory.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/PublishProxy.h"

namespace velmora {
namespace {

using testing::ElementsAre;

class DraftBox : public PostingStory {
 protected:
  DraftBox() {
    logIn(demo::BROKER);
    tap("发布");
  }
  void save(const QString& id, int category, const QString& kind, const QString& title) {
    PublishData draft;
    draft.msgId = id;
    draft.uid = QString::number(demo::BROKER.uid);
    draft.type = category;
    draft.childDes = kind;
    draft.cateName = "类别" + id;
    draft.cityId = 2;
    // Only category 13 is saved as a member's post, which the witness shows as "vip".
    draft.isVIP = category == 13;
    draft.title = title;
    ASSERT_TRUE(PublishProxy::getInstance().insertPublishData(draft));
    // Keeps the times of two drafts apart, since the list is sorted by them.
    wait(1);
  }
};

TEST_F(DraftBox, ListsTheNewestFirstAndOpensEachInTheFormOfItsCategory) {
  // This title has 20 characters; the list shows the first 18 and an ellipsis.
  save("A", 13, "rent", "一二三四五六七八九十一二三四五六七八九十");
  save("B", 999, "", "服务员");
  save("C", 29, "", "");
  save("D", 77, "", "旧类别");
  tap("草稿箱");
  // Category 999 is not listed at all, while 77 is listed but refuses to open.
  EXPECT_EQ(texts().filter(QRegularExpression("^类别")), QStringList({"类别D", "类别C", "类别A"}));
  EXPECT_THAT(reported("use_drafts_view"), ElementsAre("cid=8|10|12&vip=1"));
  tap("旧类别");
  EXPECT_EQ(hint(), "该类别已不能发布");
  tap("无标题");
  backTo("DraftBoxView");
  tap("一二三四五六七八九十一二三四五六七八…");
  EXPECT_THAT(witness().forms,
              ElementsAre("car 29 类别C city 2 draft C", "house 13_rent 3.66 类别A city 2 vip draft A"));
}

TEST_F(DraftBox, ARowGoesOnlyWithItsDraft) {
  save("A", 8, "", "两居室");
  save("B", 8, "", "三居室");
  tap("草稿箱");
  // Delete the draft while the list shows it, as when the server reports late that the post is published.
  PublishProxy::getInstance().deletePublishInfo("B");
  tap("三居室");
  EXPECT_EQ(hint(), "该草稿已发布或已删除");
  EXPECT_FALSE(shows("三居室"));

  tap("编辑");
  tap("两居室");
  // The trigger makes the database refuse the deletion, so the row must stay in the list.
  ASSERT_TRUE(userTable().write("CREATE TRIGGER kept BEFORE DELETE ON publish BEGIN SELECT RAISE(ABORT, 'no'); END"));
  tap("删除");
  EXPECT_EQ(hint(), "删除失败，请重试");
  EXPECT_TRUE(shows("两居室"));
  log.errors.clear();
  readHints();
  ASSERT_TRUE(userTable().write("DROP TRIGGER kept"));
  tap("删除");
  EXPECT_FALSE(shows("两居室"));
  EXPECT_TRUE(PublishProxy::getInstance().selectPublishMsgById("A").empty());
  tap("编辑");
  EXPECT_EQ(hint(), "您目前没有任何待发布信息。");
  EXPECT_TRUE(witness().forms.isEmpty());
}

}  // namespace
}  // namespace velmora
