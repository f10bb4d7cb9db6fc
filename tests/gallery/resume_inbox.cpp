// Saves pictures of the recruiter's inbox with its five tabs, and of the résumés for one job.
#include "Gallery.h"
#include "localserver/World.h"
#include "localserver/chat/ChatServer.h"
#include "mvc/Framework.h"
#include "zp/ZPEvents.h"

namespace velmora {
namespace {

const GalleryTour resumeInbox("inbox", [](Tour& app) {
  app.logIn(demo::RECRUITER);
  app.tap("管理");
  app.tap("简历管理");
  app.see("陈小梅");
  app.keep("received");
  app.tap("陈小梅");
  app.keep("resume");
  app.back();
  // The education is chosen before the picture and the job after it, so "screening" shows the
  // choice of jobs with the education already set.
  app.tap("学历");
  app.tap("中专/技校");
  app.tap("职位");
  app.keep("screening");
  app.tap("厨师长");
  app.tap("下载");
  app.keep("downloaded");
  app.tap("分组");
  app.keep("grouped");
  app.tap("电话");
  app.keep("phone");
  // The candidate's message is put into the local server before the talk is opened, so that the
  // talk has a text to show.
  app.server.get<localserver::ChatServer>().customers.say(demo::ZHANG_WEIQIANG, demo::RECRUITER.uid,
                                                          "您好，我做过八年本帮菜，明天下午方便过去面试吗？");
  app.tap("交谈");
  app.see("本帮菜");
  app.keep("talk");
  app.back();
  // Opens the list for one job by its event, with the job's id and title, instead of tapping
  // through the screens.
  Framework::getInstance().broadcast(ZPEvent::SHOW_RESUME_LIST_VIEW, QString(demo::CHEFS_JOB), QString("厨师长"));
  app.see("应聘职位：厨师长");
  app.rest();
  app.keep("job");
});

}  // namespace
}  // namespace velmora
