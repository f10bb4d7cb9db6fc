/*
 * Two tours, one through the recruiter's settings and one through the broker's invitations to
 * friends. Both use visit() for screens that need just one picture, and spell out the steps where
 * something must be typed or changed first.
 */
#include "Gallery.h"
#include "events/VerificationEvent.h"
#include "localserver/settings/AppSite.h"
#include "runtime/TextField.h"
#include "screens/share/ShareCom.h"

namespace velmora {
namespace {

// Ends with back(), so visits can follow one another as long as each door's text is on the screen
// where the first one began.
void visit(Tour& app, const char* door, const char* name) {
  app.tap(door);
  app.keep(name);
  app.back();
}

const GalleryTour settingsTour("settings", [](Tour& app) {
  app.logIn(demo::RECRUITER);
  app.tap("设置");
  app.keep("tab");
  visit(app, "身份选择", "identity");
  visit(app, "消息提醒", "reminders");
  visit(app, "意见反馈", "feedback");
  visit(app, "关于我们", "about");
  app.tap("快捷回复");
  app.keep("replies");
  app.tap("添加新回复");
  app.tap("您希望了解什么？");
  app.keep("replies-editing");
  app.back();
  // Set before the visit, so that the check for a new version finds this one on the server.
  app.server.get<localserver::AppSite>().newest.version = "3.1.0";
  visit(app, "检查新版本", "update");
  ShareCom::offer({});
  app.rest();
  app.keep("share");
  app.back();
  Framework::getInstance().broadcast(VerificationEvent::SHOW_VERIFICATION_VIEW);
  app.rest();
  app.keep("verification");
});

const GalleryTour inviteTour("invite", [](Tour& app) {
  app.logIn(demo::BROKER);
  app.tap("设置");
  app.keep("tab");
  app.tap("好友邀请");
  app.keep("main");
  visit(app, "活动规则", "rules");
  visit(app, "我的钱包", "rewards");
  visit(app, "立即邀请", "phone");
  app.tap("我是被邀请来的");
  // Fields are found by position, counted from 0. Only the second is typed in before the first
  // submit, and the first field follows below.
  app.type(a<TextField>().nth(1), "13800001001");
  app.tap("提交");
  app.keep("invited");
  app.type(a<TextField>().nth(0), "13800001005");
  app.tap("提交");
  app.wait(3);
  app.keep("success");
  app.tap("我也要邀请小伙伴");
  app.keep("ways");
  visit(app, "当面邀请", "in-person");
});

}  // namespace
}  // namespace velmora
