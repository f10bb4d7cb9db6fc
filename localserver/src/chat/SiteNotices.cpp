/*
 * Gives merchants a first set of system messages and friend requests. In a lively world a timer
 * does so once for every merchant; otherwise nothing happens until send() is called. send()
 * formats each entry of SITE_NOTICES as XML, pushes it through the chat's messages, and then adds
 * the two friend events.
 */
#include "localserver/chat/SiteNotices.h"

namespace localserver {
namespace {

using namespace velmora::proto::msg;

struct SiteNotice {
  EConstPushMsgtype type;
  const char* title;
  const char* body;
  const char* picture = nullptr;
  const char* page = nullptr;
};

// Titles are put into the XML unescaped, so they must not contain "<" or "&". Bodies may contain
// HTML, because send() escapes them.
constexpr SiteNotice SITE_NOTICES[] = {
    {PUSH_SYS_MSG, "关于本周日凌晨系统升级期间暂停发布和刷新信息的通知",
     "本周日 <b>02:00 至 04:00</b> 系统升级，期间不能发布和刷新信息，聊天不受影响。<br>给您带来不便，敬请谅解。"},
    {PUSH_PERSONAL_MSG, "您的资料已通过审核", "您提交的资料已通过审核，认证标志会显示在您发布的每一条信息上。"},
    {PUSH_SYS_MSG, "访客足迹全新上线", "谁看过您的信息，现在一目了然。趁客户在线，先打个招呼吧。",
     "/help/footprint.png", "/help/footprint.html"},
};

}  // namespace

SiteNotices::SiteNotices(World& world) : chat_(world.get<ChatServer>()), http_(world.get<HttpServer>()) {
  if (!world.options.lively) return;
  // Send the notices later, from the event loop: they contain the web server's address, which is not known yet.
  start_.setSingleShot(true);
  start_.callOnTimeout([this, &people = world.get<People>()] {
    for (const Person* const person : people.all())
      if (person->isMerchant()) send(person->uid);
  });
  start_.start(0);
}

void SiteNotices::send(quint64 merchant) {
  // A notice without a picture or page gets an empty element instead of the bare server address.
  const auto address = [this](const char* path) { return path ? http_.address() + path : QString(); };
  for (const SiteNotice& notice : SITE_NOTICES)
    chat_.messages.push(
        merchant, notice.type,
        QString(R"(<msg><title>%1</title><body>%2</body><pic>%3</pic><url type="0">%4</url></msg>)")
            .arg(notice.title, QString(notice.body).toHtmlEscaped(), address(notice.picture), address(notice.page)));
  chat_.friends.addAtOnce(ADMIRER, merchant);
  chat_.friends.ask(ASKER, merchant, "您好，我是朋友介绍来的苏婷，想向您咨询一下");
}

const World::Member<SiteNotices> siteNotices;

}  // namespace localserver
