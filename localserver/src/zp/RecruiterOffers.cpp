/*
 * Gives each recruiter one batch of near job seekers' résumés and shows it on a small web page.
 * The command "getresumefree" picks the résumés, files them through Resumes, tells MessageStream
 * of each and answers with the address of the page, which giftPage then builds from the same map.
 * That map, given_, also decides whether "loadstatistics" still offers the gift. A welcome message
 * with a fixed time is served beside this.
 */
#include "localserver/web/WebServices.h"
#include "localserver/zp/HireService.h"
#include "localserver/zp/MessageStream.h"

namespace localserver {
namespace {

// Serves what the site offers a recruiter: free résumés, once, and a welcome message.
class RecruiterOffers {
 public:
  explicit RecruiterOffers(World& world) : world_(world), resumes_(world.get<Resumes>()) {
    HireService& hire = world.get<HireService>();
    hire.onCommand("loadstatistics", [this](Person& recruiter, const auto&) {
      // Counts only what job seekers sent to him and he has not opened; "resumeread" sets the flag
      // that ends this.
      const auto isNew = [](const FiledResume& one) { return one.list == FiledResume::RECEIVED && !one.read; };
      return QJsonObject{{"freeresume", given_.contains(recruiter.uid) ? 0 : FREE_RESUMES},
                         {"applyresume", int(std::ranges::count_if(resumes_.filedBy(recruiter), isNew))}};
    });
    hire.onCommand("getresumefree", [this](Person& recruiter, const auto&) { return give(recruiter); });

    WebServices& web = world.get<WebServices>();
    web.http.on(GIFT_PAGE, [this](const HttpRequest& request) { return giftPage(request.value("uid").toULongLong()); });
    web.http.on("/zhaopin/getteammsg", web.loggedIn([this](const HttpRequest&) {
      // The time is taken once, at construction, so that repeated calls get the same message and
      // not a newer one each time. The clock counts milliseconds and the answer needs seconds:
      // 1700000000000 becomes 1700000000.
      const QString words = "欢迎使用招聘版：新的应聘简历会第一时间出现在消息里。";
      const qint64 time = started_ / 1000;
      return json({{"datetime", time},
                   {"type", 0},
                   {"message", QString(R"(<div class="date">%1</div><div class="databox"><p class="f30">%2</p></div>)")
                                   .arg(QDateTime::fromSecsSinceEpoch(time).toString("M月d日"), words)},
                   {"resultmsg", words},
                   {"checkdate", time}});
    }));
  }

 private:
  static constexpr int FREE_RESUMES = 3;
  static constexpr char GIFT_PAGE[] = "/zhaopin/freeresume";

  QJsonValue give(const Person& recruiter) {
    // An entry in given_ means that the gift was taken, whatever its size. The next line makes the
    // entry before the search, so a recruiter for whom only one résumé fits, or none, cannot ask
    // again.
    if (given_.contains(recruiter.uid)) return QJsonValue::Undefined;
    QList<const Resume*>& given = given_[recruiter.uid];
    for (const Resume& resume : resumes_.all())
      if (given.size() < FREE_RESUMES && resume.isNear() && !resumes_.isKnown(recruiter, resume.id)) {
        given.append(&resume);
        // The last argument files the résumé as a free one, as ResumeSales does for a given point.
        // No point is spent here.
        world_.get<MessageStream>().tellOfDownload(recruiter, resumes_.download(recruiter, resume, true));
      }
    // giftPage finds the recruiter by this uid, so the address must carry it.
    return QJsonObject{{"url", world_.webAddress() + GIFT_PAGE + "?uid=" + QString::number(recruiter.uid)}};
  }

  HttpResponse giftPage(quint64 recruiter) const {
    // Reads with value(), which adds no entry: merely opening the page must not count as taking
    // the gift. An unknown uid gets a page with 0 résumés.
    const QList<const Resume*> given = given_.value(recruiter);
    QString page = QString(R"(<!doctype html><meta name="viewport" content="width=device-width">)"
                           R"(<link rel="stylesheet" href="/help/help.css">)"
                           R"(<body style="--accent:#4fb06d"><header><h1>已领取%1份免费简历</h1></header><ol>)")
                       .arg(given.size());
    for (const Resume* const resume : given)
      page +=
          QString("<li><h2>%1</h2>%2岁　%3</li>").arg(resume->name, QString::number(resume->age), resume->wantedJob);
    return {.body = (page + "</ol><footer>它们已放入您下载的简历。</footer>").toUtf8(),
            .type = "text/html; charset=utf-8"};
  }

  World& world_;
  Resumes& resumes_;
  // The pointers lead to the elements of resumes_.all(), so those must stay where they are for as
  // long as this map is used.
  QMap<quint64, QList<const Resume*>> given_;  // the free résumés that each recruiter has received
  const qint64 started_ = World::clock();
};

const World::Member<RecruiterOffers> recruiterOffers;

}  // namespace
}  // namespace localserver
