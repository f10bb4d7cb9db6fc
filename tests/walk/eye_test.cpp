// The bookkeeper itself: deeds of which the merchant is told what is not so.
#include <gmock/gmock.h>

#include "driver/eye/Eye.h"
#include "localserver/Demo.h"
#include "services/calls/RelayCalls.h"
#include "services/membership/OwnPosts.h"
#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

TEST(Bookkeeper, FindsWhatIsToldWronglyOrDoneTwice) {
  using testing::HasSubstr;
  Driver app({.dpi = 160});
  app.logIn(demo::OTHER);
  Eye eye(app);
  RelayCalls relay;
  const localserver::Route calls = app.server["/external/velmorarefresh/"];
  const auto refresh = [&](const QString& words) {
    app.wait(5);  // the former hint has gone
    postRefresh(relay, localserver::demo::FURNITURE[0], [words](const auto&) { showSuccess(words); });
    app.wait(1);
    return eye.close().join('\n').toStdString();
  };
  EXPECT_EQ(refresh("刷新成功"), "");
  EXPECT_THAT(refresh("刷新失败"), HasSubstr("never told what was done"));
  calls.next().refuse(0, "余额不足");
  EXPECT_EQ(refresh("余额不足"), "");
  calls.next().refuse(0, "余额不足");
  EXPECT_THAT(refresh("刷新成功"), HasSubstr("of what was refused"));

  app.wait(5);
  calls.next().hold();
  postRefresh(relay, localserver::demo::FURNITURE[0], [](const auto&) {});
  EXPECT_THAT(refresh("刷新成功"), HasSubstr("done twice"));

  // That nothing was heard allows no second one.
  app.wait(5);
  calls.next().hold();
  postRefresh(relay, localserver::demo::FURNITURE[0], [](const auto&) {});
  showWarning("刷新还没有收到回复");
  EXPECT_THAT(refresh("刷新成功"), HasSubstr("done twice"));
}

}  // namespace
}  // namespace velmora
