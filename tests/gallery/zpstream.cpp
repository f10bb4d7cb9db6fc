// Saves pictures of the recruiter's message tab.
#include "Gallery.h"
#include "localserver/zp/MessageStream.h"

namespace velmora {
namespace {

// The news is made while the tour runs: the stream and the chat server act as the job seekers, and
// the pictures show what reaches the tab.
const GalleryTour streamTour("zpstream", [](Tour& app) {
  auto& stream = app.server.get<localserver::MessageStream>();
  app.logIn(demo::RECRUITER);
  app.see("收下了");
  app.keep("reward");
  app.tap("收下了");
  app.keep("first");
  stream.apply(demo::RECRUITER.uid);
  stream.lookAtPhone(demo::RECRUITER.uid, true);
  // The returned name leads to the chat here and to the sender's uid below, so it has to be among
  // the resumes.
  const QString name = stream.lookAtPhone(demo::RECRUITER.uid, false);
  app.tap(name);
  const auto& seekers = app.server.get<localserver::Resumes>().all();
  app.server.get<localserver::ChatServer>().customers.say(
      std::ranges::find(seekers, name, &localserver::Resume::name)->uid, demo::RECRUITER.uid,
      "您好，请问明天下午可以来面试吗？");
  app.see("明天下午");
  app.tap("返回");
  app.keep("news");
  app.scrollTo("点此查看更早的求职者");
  app.keep("end");
});

}  // namespace
}  // namespace velmora
