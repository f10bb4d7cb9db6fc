/*
 * Follows one job from an empty form to its publication and a later change. The server is prepared
 * before the login, so that the first form opens without its template and the second with it. The
 * form is then left half done, kept as a draft and opened again, and the steps after that rely on
 * this draft.
 */
#include "Gallery.h"
#include "localserver/zp/HireService.h"

namespace velmora {
namespace {

const GalleryTour jobFormTour("zp-job-form", [](Tour& app) {
  app.server.get<localserver::People>().find(demo::RECRUITER.uid)->recruiter["createqy"] = 0;
  app.server["hire.canpublishjob"].say(R"({"resultcode":0,"result":{"canpublish":true}})");
  // Just the next request for a template fails; the one made when the form is opened again gets
  // its answer.
  app.server["/template/"].next().fail();
  app.logIn(demo::RECRUITER);
  app.tap("管理");
  app.tap("发布");
  app.keep("no-template");
  app.tap(icon("back.png"));
  app.tap("发布");
  app.keep("new");
  app.type("职位名称：", "前厅服务员");
  app.tap("薪资水平：");
  app.tap("5000-8000");
  app.type("职位简介：", "负责点单、上菜和收台，早晚两班轮换。\n持健康证，有连锁餐饮经验者优先。");
  app.tap("立即发布");
  app.keep("objection");
  app.type("公司名称：", "浦江餐饮管理有限公司");
  app.tap("返回");
  app.keep("draft");
  app.tap("保存");
  app.tap("发布");
  app.keep("filled");
  // From here on this command is answered with a null value, which has to be arranged before the
  // tap that publishes.
  app.server.get<localserver::HireService>().onCommand("getjobseekerlist", [](auto&, auto&) { return QJsonValue(); });
  app.tap("立即发布");
  app.keep("published");
  app.tap("管理职位");
  app.tap("修改");
  app.keep("edit");
});

}  // namespace
}  // namespace velmora
