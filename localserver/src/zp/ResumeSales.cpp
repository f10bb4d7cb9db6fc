/*
 * Sells phone numbers for points and points for money. A client normally sends "downloadconfirm1"
 * to learn whether and how it can pay, then "downloadresume", which spends the point and files the
 * résumé; "buyresumepackage" refills the points from the Till. The points of each recruiter are
 * shared by all these steps through pointsOf. The other commands report what is left, reveal a
 * number already obtained and delete filed résumés.
 */
#include "localserver/zp/ResumeSales.h"

#include <QtCore/QJsonArray>

#include "localserver/pay/Till.h"
#include "localserver/zp/MessageStream.h"

namespace localserver {
namespace {

// Codes for the refusals of confirm. Each comes with an object of its own shape: the phone number,
// a message, or the packages with the balance. DOWNLOADED here is not the list
// FiledResume::DOWNLOADED.
enum SaleVerdict { HAVE_NO_JOB = -97, DOWNLOADED = -98, INSUFFICIENT_BALANCE = -99 };
// Sent by confirm as "downType". ResumeTerms expects the client to repeat it, but download does
// not read it and chooses the kind of point anew.
enum DownType { FOR_GIVEN_POINT = 1, FOR_BOUGHT_POINT = 2 };

// A client names a package by initnum, which must therefore be unique; points is what it adds and
// yuan what it costs.
struct PointPackage {
  int initnum, points, yuan;
};
constexpr PointPackage POINT_PACKAGES[] = {{1020, 20, 300}, {1038, 38, 500}, {1100, 100, 1000}};

QJsonArray packageRows() {
  QJsonArray rows;
  for (const PointPackage& package : POINT_PACKAGES)
    rows.append(QJsonObject{{"money", package.yuan}, {"num", package.points}, {"initnum", package.initnum}});
  return rows;
}

}  // namespace

// A missing or non-numeric "rid" turns into 0 and is looked up as such.
const Resume& resumeNamedIn(const Resumes& resumes, const HireService::Values& values) {
  const Resume* const resume = resumes.find(values.value("rid").toLongLong());
  if (!resume) throw HireService::Refusal{"简历不存在或已删除"};
  return *resume;
}

ResumeSales::ResumeSales(World& world) : world_(world), resumes_(world.get<Resumes>()) {
  using Values = HireService::Values;
  HireService& hire = world.get<HireService>();
  hire.onCommand("getremains", [this](Person& recruiter, const Values&) {
    // The first call of pointsOf for a recruiter creates his entry, with 2 given points and none
    // bought. So even a mere question opens the account.
    return QJsonObject{{"freeresume", pointsOf(recruiter).given},
                       {"resumeremain", pointsOf(recruiter).bought},
                       {"balanceremain", world_.get<Till>().yuanOf(recruiter)}};
  });
  hire.onCommand("cangetphone", [this](Person& recruiter, const Values& values) {
    const Resume& resume = resumeNamedIn(resumes_, values);
    const bool isHis = resumes_.isKnown(recruiter, resume.id);
    return QJsonObject{{"canPreview", isHis ? "true" : "false"}, {"phoneNumber", isHis ? resume.phone : ""}};
  });
  hire.onCommand("downloadconfirm1", [this](Person& recruiter, const Values& values) {
    return confirm(recruiter, resumeNamedIn(resumes_, values));
  });
  hire.onCommand("downloadresume", [this](Person& recruiter, const Values& values) {
    return download(recruiter, resumeNamedIn(resumes_, values));
  });
  hire.onCommand("buyresumepackage", [this](Person& recruiter, const Values& values) {
    buy(recruiter, values.value("initnum").toInt());
    return QJsonObject();
  });
  // Removes the résumé from the list that the command names, or from both lists if it names none. Also removes the card
  // with this résumé that the message tab has if the job seeker has looked at the recruiter's phone number.
  hire.onCommand("delresume", [this](Person& recruiter, const Values& values) {
    // This is the id of the résumé itself, while the "rid" of "resumeread" is the id of a filed
    // copy.
    const qint64 id = resumeNamedIn(resumes_, values).id;
    const int named = values.value("type").toInt();
    for (const int list : {FiledResume::DOWNLOADED, FiledResume::RECEIVED})
      if (named == 0 || named == list) resumes_.remove(recruiter, id, list);
    world_.get<MessageStream>().forget(recruiter, id);
    return QJsonObject();
  });
}

// Spends nothing. The order of the checks matters: a recruiter who already has the number gets it
// back even if he has no open job and no points.
QJsonObject ResumeSales::confirm(const Person& recruiter, const Resume& resume) {
  using Refusal = HireService::Refusal;
  if (resumes_.isKnown(recruiter, resume.id))
    throw Refusal{"您已获得该简历的联系方式，无需重复下载", DOWNLOADED, QJsonObject{{"phone", resume.phone}}};
  if (world_.get<Jobs>().openOf(recruiter).isEmpty())
    throw Refusal{"", HAVE_NO_JOB, QJsonObject{{"msgContent", "发布职位后才能下载简历，现在去发布？"}}};
  // Tested before the points, so that nobody is asked to buy points for a résumé that cannot be
  // had.
  if (resume.closed) return {{"canDown", "false"}, {"msgContent", "求职者已关闭该简历，暂时无法下载"}};

  const Points& points = pointsOf(recruiter);
  if (points.given + points.bought == 0)
    throw Refusal{"", INSUFFICIENT_BALANCE,
                  QJsonObject{{"paylist", packageRows()}, {"balanceremain", world_.get<Till>().yuanOf(recruiter)}}};
  // Given points go first, and the number shown is that before the download. With 2 given and 20
  // bought, the text says 2 and the type is 1; after two downloads it says 20 and the type is 2.
  const QString cost = points.given ? QString("下载将使用1个赠送简历点，您还有%1个。").arg(points.given)
                                    : QString("下载将使用1个简历点，您还有%1个。").arg(points.bought);
  return {{"canDown", "true"}, {"downType", points.given ? FOR_GIVEN_POINT : FOR_BOUGHT_POINT}, {"msgContent", cost}};
}

QJsonObject ResumeSales::download(const Person& recruiter, const Resume& resume) {
  // A repeated download skips the payment and succeeds again, so one résumé never costs two
  // points.
  if (!resumes_.isKnown(recruiter, resume.id)) {
    Points& points = pointsOf(recruiter);
    const bool isFree = points.given > 0;
    // Checks again what confirm has checked, because the résumé may have been closed or the points
    // spent since then.
    if (resume.closed || (!isFree && points.bought == 0))
      return {{"success", "false"}, {"msgContent", resume.closed ? "求职者已关闭该简历" : "简历点不足，下载失败"}};
    // isFree was fixed before the point is taken, so the résumé is filed by the kind of point that
    // paid for it. ResumeLists picks the date of a row by this.
    --(isFree ? points.given : points.bought);
    world_.get<MessageStream>().tellOfDownload(recruiter, resumes_.download(recruiter, resume, isFree));
  }
  return {{"success", "true"}, {"phoneNumber", resume.phone}, {"msgContent", "下载成功，快联系求职者吧！"}};
}

void ResumeSales::buy(const Person& recruiter, int initnum) {
  const auto* const package = std::ranges::find(POINT_PACKAGES, initnum, &PointPackage::initnum);
  if (package == std::end(POINT_PACKAGES)) throw HireService::Refusal{"该简历包已下架"};
  // The price is passed in hundredths of a yuan: 300 becomes 30000. The debit must come before the
  // points are added, since a refusal here leaves them unchanged.
  if (!world_.get<Till>().debit(recruiter, package->yuan * 100)) throw HireService::Refusal{"账户余额不足"};
  pointsOf(recruiter).bought += package->points;
}

const World::Member<ResumeSales> resumeSales;

}  // namespace localserver
