#include "Day.h"

#include <QtCore/QCryptographicHash>
#include <QtCore/QMutex>

#include "driver/Sight.h"
#include "localserver/car/CarMarket.h"
#include "localserver/people/UserService.h"
#include "localserver/shop/Appointments.h"
#include "localserver/web/WebServices.h"
#include "localserver/zp/Resumes.h"
#include "runtime/Clock.h"
#include "user/Profile.pb.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

using testing::IsEmpty;
using testing::Not;

class OneMerchant : public Day, public testing::WithParamInterface<int> {};

TEST_P(OneMerchant, DoesHisDaysWork) {
  walk(ROADS[GetParam()]);
}

INSTANTIATE_TEST_SUITE_P(Day, OneMerchant, testing::Range(0, int(std::size(ROADS))),
                         [](const auto& one) { return ROADS[one.param].merchant.account; });

// Collects everything that is written to Qt's log while this object exists. Also makes the app log the name of each
// message on the IM connection.
class ConsoleLines {
 public:
  ConsoleLines() {
    lines.clear();
    QLoggingCategory::setFilterRules("velmora.im.debug=true");
  }
  ~ConsoleLines() {
    QLoggingCategory::setFilterRules("velmora.im.debug=false");
    qInstallMessageHandler(former_);
  }

  inline static QStringList lines;

 private:
  static void keep(QtMsgType, const QMessageLogContext&, const QString& text) {
    static QMutex mutex;  // the network's thread writes log lines, too
    const QMutexLocker lock(&mutex);
    lines += text;
  }

  const QtMessageHandler former_ = qInstallMessageHandler(keep);
};

// One phone that several merchants use in turn. Records the texts that the phone shows and sends.
class SharedPhone : public Day {
 protected:
  // The traces of a merchant on the screens, in requests and in the database, as lines of text.
  struct Traces {
    QStringList screens, requests, database;
  };

  SharedPhone() {
    server.get<localserver::HttpServer>().onRequest = [this](const localserver::HttpRequest& request) {
      headers_ += request.path + ' ' + request.headers.values().join(' ');
    };
    glance_.repeat(GLANCE_MS, [this] {
      // Not recorded: the login form offers all accounts of this phone, so other merchants may be seen there.
      if (screen() == "LoginView") return;
      const Sight sight(stage());
      for (const Sight::Thing& thing : sight.things()) seen_.insert(screen() + ": " + thing.text);
    });
  }
  ~SharedPhone() override { server.get<localserver::HttpServer>().onRequest = nullptr; }

  void forgetTraces() {
    server.calls.forget();
    seen_.clear();
    headers_.clear();
  }
  // Returns what was shown and sent since the last call of forgetTraces(), and the merchant's whole database.
  Traces tracesOf(const Merchant& merchant) {
    Traces traces{seen_.values(), headers_, {}};
    for (const localserver::Call& call : server.calls.asked())
      traces.requests += call.name + ' ' + call.values.values().join(' ') + ' ' + QUrl::fromPercentEncoding(call.body);
    // The database files are read as bytes, with their journals, so that deleted data is found, too.
    for (const QFileInfo& part : QDir(folder.path()).entryInfoList({QString::number(merchant.uid) + '*'}))
      if (QFile file(part.filePath()); file.open(QFile::ReadOnly)) traces.database += QString::fromUtf8(file.readAll());
    return traces;
  }

  QStringList identityOf(const Merchant& merchant) {
    using namespace proto::user;
    const localserver::Person& him = person(merchant.uid);
    QStringList marks{QString::number(him.uid), him.profile[USER_FIELD_NICK_NAME], him.profile[USER_FIELD_REAL_NAME],
                      him.profile[USER_FIELD_MOBILE], QString::fromStdString(him.membership.company())};
    for (const localserver::Post& post : him.posts) marks << QString::number(post.id) << post.text;
    marks.removeAll("");
    return marks;
  }

  static QStringList cookiesIn(const QStringList& requests) {
    QStringList secrets;
    for (const auto& cookie : QRegularExpression("&K=(\\w{32})").globalMatch(requests.join('\n')))
      secrets += cookie.captured(1);
    secrets.removeDuplicates();
    return secrets;
  }

  // Returns those of `marks` (texts that identify a merchant) that occur in `lines`, each with the text around it.
  static std::vector<std::string> found(const QStringList& marks, const QStringList& lines) {
    constexpr int AROUND = 60;
    const QString all = lines.join('\n');
    std::vector<std::string> hits;
    for (const QString& mark : marks)
      if (const qsizetype at = all.indexOf(mark); at >= 0)
        hits.push_back((mark + " in " + all.mid(std::max<qsizetype>(at - AROUND, 0), 3 * AROUND)).toStdString());
    return hits;
  }

 private:
  static constexpr int GLANCE_MS = 200;

  Timer glance_;
  QSet<QString> seen_;
  QStringList headers_;
};

TEST_F(SharedPhone, NoMerchantMeetsAFormerOneAndTheLogKeepsNoSecret) {
  const ConsoleLines console;
  QStringList former, cookies;
  for (const Road& road : ROADS) {
    SCOPED_TRACE(road.merchant.account);
    forgetTraces();
    walk(road);
    // Usage reports must carry the uid of the merchant who caused them. Only the report that the app was installed has
    // no uid.
    wait(ReportLog::AUTO_UPLOAD_TIMER_SECONDS + 1);
    QStringList reports = std::exchange(server.get<localserver::WebServices>().reports, {});
    reports.removeIf([](const QString& line) { return line.contains("&k=installed&"); });
    EXPECT_THAT(reports, Not(IsEmpty()));
    EXPECT_EQ(reports.filter("&uid=" + QString::number(road.merchant.uid) + '&'), reports);
    const Traces traces = tracesOf(road.merchant);
    const QStringList hisCookies = cookiesIn(traces.requests);
    const QStringList his = identityOf(road.merchant) + std::exchange(owned, {}) + hisCookies;
    EXPECT_THAT(found(former, traces.screens), IsEmpty());
    EXPECT_THAT(found(former, traces.requests), IsEmpty());
    EXPECT_THAT(found(former, traces.database), IsEmpty());
    // The merchant's own texts are found everywhere, which shows that the searches work.
    for (const QStringList& lines : {traces.screens, traces.requests, traces.database})
      EXPECT_THAT(found(his, lines), Not(IsEmpty()));
    EXPECT_THAT(hisCookies, Not(IsEmpty()));
    former += his;
    cookies += hisCookies;
  }

  for (const localserver::Resume& resume : server.get<localserver::Resumes>().all()) customersPhones += resume.phone;
  for (const auto& order : server.get<localserver::Appointments>().of(demo::SHOP.uid)) customersPhones += order.phone;
  // The log has the trace of the IM connection, so the searches below cover it, too.
  EXPECT_THAT(console.lines.filter("passport_login"), Not(IsEmpty()));
  const QStringList written = log.lines + console.lines;
  const QString password = demo::BROKER.password;
  EXPECT_THAT(found({password, QCryptographicHash::hash(password.toUtf8(), QCryptographicHash::Md5).toHex()}, written),
              IsEmpty());
  EXPECT_THAT(found(cookies, written), IsEmpty());
  EXPECT_THAT(found(customersPhones, written), IsEmpty());
}

// A merchant makes a change at the server, such as a publication. The answer comes only when the next merchant is
// logged in, who must not see anything of this change.
TEST_F(SharedPhone, WhatIsUnderWayWhenTheMerchantChangesReachesNobodyElse) {
  const struct {
    Merchant merchant;
    const char* call;
    std::function<void()> begin;
  } actions[] = {{demo::BROKER, "/promote",
                  [this] {
                    tap("二手房管理");
                    tap(icon("guideList.png"));
                    tap("百子湾后现代城");
                    tap("优先推送");
                    tap("3天");
                  }},
                 {demo::RECRUITER, "hire.publishjob",
                  [this] {
                    tap("收下了");
                    tap("管理");
                    tap("职位管理");
                    publishJob(own("夜班收银员"));
                  }},
                 {demo::SHOP, "/yellowpage/transimit/sellercomfirm", [this] { tap(Target("确认").nth(0)); }},
                 {demo::OTHER, "/service/fabu/velmora",
                  [this] {
                    for (const char* choice : {"发布", "房产", "合租"}) tap(choice);
                    tap(Target("北京").nth(0));
                    tap("请选择卧室");
                    tap("确定");
                    type("面积:", "18");
                    type("租金:", own("2930"));
                    tap("发布");
                  }},
                 {demo::DEALER, nullptr, {}}};
  QStringList former;
  const char* held = nullptr;
  for (const auto& [merchant, call, begin] : actions) {
    SCOPED_TRACE(merchant.account);
    forgetTraces();
    logIn(merchant);
    if (held) server[held].release();
    wait(20);
    if (call) {
      server[call].next().hold();
      begin();
      waitUntil([&] { return server[call].held() == 1; });
    }
    const Traces traces = tracesOf(merchant);
    for (const QStringList& lines : {traces.screens, traces.requests, traces.database})
      EXPECT_THAT(found(former, lines), IsEmpty());
    former += identityOf(merchant) + std::exchange(owned, {}) + cookiesIn(traces.requests);
    held = call;
    if (!call) break;
    server.get<localserver::UserService>().kickOut(merchant.uid);
    see("你已在其他地方登录");
    back();
  }
}

}  // namespace
}  // namespace velmora
