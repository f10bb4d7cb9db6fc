/*
 * Selects jobs from a fixed table to suit a kind of shop, and publishes those that the recruiter
 * picks. readyMadeJobsFor() makes the selection, both for the command here and for JobPublishing.
 * publish() does not consult the table: it takes title, salary and text from the request and puts
 * new jobs into Jobs. JobPublishing makes up their form values from these when it first needs
 * them.
 */
#include "localserver/zp/ReadyMadeJobs.h"

#include <QtCore/QJsonDocument>

#include "localserver/Ids.h"
#include "localserver/zp/HireService.h"
#include "localserver/zp/JobCatalog.h"
#include "localserver/zp/Jobs.h"

namespace localserver {
namespace {

struct ReadyMadeJob {
  const char* shopTypes;  // the kinds of shop that need such a worker, one digit for each kind
  const char* title;
  int salary;  // an id of JobCatalog::SALARIES
  const char* description;
};

// The order matters: a row's index decides its jobid, and the first two rows for a kind of shop
// are ticked. For "9" these are 网店客服 and 网店美工, while 打包员 is left unticked.
constexpr ReadyMadeJob READY_MADE_JOBS[] = {
    {"1456", "服务员", 4, "负责迎客、点单和清台，吃苦耐劳，有健康证，包吃包住。"},
    {"9", "网店客服", 4, "在线解答买家咨询，处理订单和售后，打字每分钟60字以上。"},
    {"3", "发型师", 6, "三年以上剪烫染经验，底薪加提成。"},
    {"7", "健身教练", 6, "持有教练证书，能带团课和私教课。"},
    {"8", "家政保姆", 5, "照顾老人或孩子，会做家常菜，可住家。"},
    {"12356", "收银员", 4, "负责收银和对账，会用收银系统，做事细心。"},
    {"14", "厨师长", 7, "管理后厨，把控出品和成本，五年以上掌勺经验。"},
    {"1", "传菜员", 3, "把菜品及时送到餐桌，无需经验。"},
    {"1", "面点师", 5, "制作包子、馒头和各式点心，能上早班。"},
    {"14", "洗碗工", 3, "清洗餐具，保持后厨整洁。"},
    {"1", "送餐员", 5, "配送三公里内的外卖，提供电动车。"},
    {"2", "理货员", 4, "补货、陈列和盘点，检查商品的保质期。"},
    {"2", "促销员", 4, "向顾客介绍商品，底薪加提成。"},
    {"3", "美容师", 5, "做面部和身体护理，可带薪培训。"},
    {"3", "美发助理", 3, "洗发，协助烫染，有师傅带教。"},
    {"3467", "前台接待", 4, "接待来客，接听电话，办理登记和预约。"},
    {"5", "调酒师", 5, "调制鸡尾酒，管理吧台，能上夜班。"},
    {"7", "会籍顾问", 5, "接待参观，办理会员卡，维护老会员。"},
    {"8", "钟点工", 1, "上门打扫卫生，时间自由，按单结算。"},
    {"9", "网店美工", 5, "拍摄商品，制作详情页和活动海报。"},
    {"9", "打包员", 4, "拣货、打包和发货，长白班。"},
    {"45678", "保洁员", 3, "打扫营业区域和卫生间，55岁以下。"},
    {"2456", "保安", 4, "维护店内秩序，巡查消防设施，退伍军人优先。"},
    {"12357", "店长", 1, "全面负责门店的经营和排班，两年以上同岗位经验，薪资面议。"},
};

// Proposes jobs for a kind of shop, and publishes such jobs.
class ReadyMadeJobs {
 public:
  explicit ReadyMadeJobs(World& world) : jobs_(world.get<Jobs>()) {
    HireService& hire = world.get<HireService>();
    hire.onCommand("getcompanyjoblist", &ReadyMadeJobs::propose);
    hire.onCommand("batchpublishjob", std::bind_front(&ReadyMadeJobs::publish, this));
  }

 private:
  using Values = HireService::Values;

  static QJsonValue propose(Person&, const Values& values) {
    const QString type = values.value("type");
    if (type.size() != 1) throw HireService::Refusal{"请先选择店铺类型"};
    return readyMadeJobsFor(type);
  }

  // Newlines are replaced last, since the markup put in for them would be escaped otherwise.
  static QString markupOf(QString text) {
    return text.replace('<', "&lt;").replace('>', "&gt;").replace('\n', "<br />");
  }

  QJsonValue publish(Person& recruiter, const Values& values) {
    // Text that is not a JSON array gives an empty array, and so the same refusal as an empty
    // choice.
    const QJsonArray wanted = QJsonDocument::fromJson(values.value("jobs").toUtf8()).array();
    if (wanted.isEmpty()) throw HireService::Refusal{"请选择要发布的职位"};
    QStringList ids;
    for (const QJsonValue& one : wanted) {
      // Each job is prepended, so the last one in the request ends up first in the list, while the
      // answer keeps the order of the request.
      jobs_.of(recruiter).prepend({.id = ++lastId_,
                                   .title = one["jobtitle"].toString(),
                                   .refreshed = World::now(),
                                   .salary = JobCatalog::nameOf(JobCatalog::SALARIES, one["salid"].toString().toInt()),
                                   .description = markupOf(one["jobinfo"].toString())});
      ids.append(QString::number(lastId_));
    }
    // createqy stays as it is, so a form published later can still set the company's name.
    recruiter.recruiter["hasPost"] = 1;
    return QJsonObject{{"Jobid", ids.join(',')}};
  }

  Jobs& jobs_;
  quint64 lastId_ = ids::JOBS[700'000];
};

const World::Member<ReadyMadeJobs> readyMadeJobs;

}  // namespace

QJsonArray readyMadeJobsFor(const QString& type) {
  constexpr int TICKED = 2;
  // Exactly one character is needed, because contains() would find an empty type in each row, and
  // "45" in "1456".
  if (type.size() != 1) return {};
  QJsonArray rows;
  // The loop must go by reference: the row's index is worked out from its address in the table.
  for (const ReadyMadeJob& job : READY_MADE_JOBS)
    if (QLatin1String(job.shopTypes).contains(type))
      rows.append(QJsonObject{{"jobid", int(ids::JOB_PROPOSALS[quint64(&job - READY_MADE_JOBS)])},
                              {"jobtitle", job.title},
                              {"sal", JobCatalog::nameOf(JobCatalog::SALARIES, job.salary)},
                              {"salid", job.salary},
                              {"jobinfo", job.description},
                              {"isSelect", rows.size() < TICKED}});
  return rows;
}

}  // namespace localserver
