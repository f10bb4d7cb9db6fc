#include "localserver/zp/JobCatalog.h"

#include <QtCore/QJsonArray>

#include "localserver/places/Places.h"
#include "localserver/zp/HireService.h"

namespace localserver {
namespace {

JobCatalog::Options numberedOptions(const QStringList& names, int firstId = 1, int parent = 0) {
  JobCatalog::Options options;
  for (const QString& name : names) options.append({firstId++, name, parent});
  return options;
}

// The sub-categories of 21 are 2101, 2102 and so on.
JobCatalog::Options categoryTree() {
  constexpr int FIRST_CATEGORY = 21;
  const std::pair<QString, QStringList> tree[] = {
      {"餐饮", {"服务员", "收银员", "厨师长", "店长", "传菜员", "面点师", "送餐员", "洗碗工", "迎宾", "配菜/打荷"}},
      {"家政保洁/安保", {"保洁", "保姆", "月嫂", "钟点工", "保安"}},
      {"美容/美发", {"发型师", "美发助理", "美容师", "美甲师"}},
      {"酒店", {"酒店前台", "客房服务员", "楼面经理"}},
      {"超市/百货/零售", {"店员/营业员", "促销/导购员", "理货员", "防损员"}},
      {"销售", {"销售代表", "电话销售", "销售经理", "渠道专员"}},
      {"客服", {"客服专员", "售后服务", "客服主管"}},
      {"人事/行政/后勤", {"行政前台", "人事专员", "文员", "采购专员"}},
      {"司机/交通服务", {"货运司机", "商务司机", "班车司机"}},
      {"物流/仓储", {"快递员", "仓库管理员", "分拣员"}},
      {"普工/技工", {"普工", "电工", "焊工", "综合维修工"}},
      {"财务/审计/统计", {"会计", "出纳", "财务经理"}},
      {"计算机/互联网/通信", {"软件工程师", "测试工程师", "网络管理员", "新媒体运营"}},
  };
  JobCatalog::Options options;
  int id = FIRST_CATEGORY;
  for (const auto& [name, children] : tree) {
    options.append({id, name, JobCatalog::ALL_CATEGORIES});
    options += numberedOptions(children, id * 100 + 1, id);
    ++id;
  }
  return options;
}

}  // namespace

const JobCatalog::Options JobCatalog::SALARIES = numberedOptions(
    {"面议", "1000-2000", "2000-3000", "3000-5000", "5000-8000", "8000-12000", "12000-20000", "20000-25000"});
const JobCatalog::Options JobCatalog::EDUCATIONS =
    numberedOptions({"不限", "高中", "技校", "中专", "大专", "本科", "硕士", "博士"});
const JobCatalog::Options JobCatalog::EXPERIENCES =
    numberedOptions({"不限", "1年以下", "1-2年", "3-5年", "6-7年", "8-10年", "10年以上"});
const JobCatalog::Options JobCatalog::WELFARE = numberedOptions(
    {"五险一金", "包吃", "包住", "周末双休", "年底双薪", "房补", "话补", "交通补助", "饭补", "加班补助"});
const JobCatalog::Options JobCatalog::CATEGORIES = categoryTree();

JobCatalog::JobCatalog(World& world) {
  using Values = HireService::Values;
  HireService& hire = world.get<HireService>();
  const auto offer = [&](const char* command, const char* id, const char* name, const Options& options) {
    QJsonArray rows;
    for (const Option& option : options) rows.append(QJsonObject{{id, option.id}, {name, option.name}});
    hire.onCommand(command, [rows](Person&, const Values&) { return rows; });
  };
  offer("getsalarylevels", "salid", "salstring", SALARIES);
  offer("postedulist", "eduid", "eduname", EDUCATIONS);
  offer("postwordexperlist", "experid", "expername", EXPERIENCES);
  offer("getwelfare", "welfareid", "welfarestring", WELFARE);

  hire.onCommand("getjobtype", [](Person&, const Values& values) {
    QJsonArray rows;
    for (const Option& option : CATEGORIES)
      if (option.parent == values.value("cid").toInt())
        rows.append(QJsonObject{{"id", option.id}, {"jobtypecontent", option.name}, {"parented", option.parent}});
    return rows;
  });
  hire.onCommand("targetarea", [&places = world.get<Places>()](Person&, const Values& values) {
    QJsonArray rows{QJsonObject{{"districtid", 0}, {"districtname", "不限"}}};
    for (const Locality& part : places.partsOf(values.value("cid").toInt()))
      rows.append(QJsonObject{{"districtid", part.id},
                              {"districtname", part.name},
                              {"latitude", part.latitude},
                              {"longitude", part.longitude}});
    return rows;
  });
}

QString JobCatalog::nameOf(const Options& options, int id) {
  const auto found = std::ranges::find(options, id, &Option::id);
  return found == options.end() ? QString() : found->name;
}

int JobCatalog::salaryFrom(int yuan) {
  int level = 0;
  for (const Option& option : SALARIES)
    if (option.name.section('-', 0, 0).toInt() <= yuan) level = option.id;
  return level;
}

const World::Member<JobCatalog> jobCatalog;

}  // namespace localserver
