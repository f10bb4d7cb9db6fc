#include "localserver/zp/Companies.h"

#include "localserver/zp/JobCatalog.h"

namespace localserver {

const CompanyOptions Companies::TRADES{
    244, {"餐饮业",         "酒店/旅游",       "批发/零售",        "生活服务",       "美容/保健",
          "娱乐休闲/体育",  "快速消费品",      "互联网/电子商务",  "计算机软件",     "计算机硬件",
          "通信/电信",      "电子技术/半导体", "财务/审计",        "金融/银行",      "保险",
          "贸易/进出口",    "服装/纺织/皮革",  "家具/家电/工艺品", "办公用品及设备", "机械/设备/重工",
          "汽车及零配件",   "制药/生物工程",   "医疗/护理/卫生",   "广告/创意",      "公关/市场推广/会展",
          "文体/影视/艺术", "印刷/包装",       "房地产开发",       "建筑/建材",      "家居/室内设计/装潢",
          "物业管理",       "中介/专业服务",   "教育/培训",        "交通/运输/物流", "能源/环保",
          "农/林/牧/渔",    "其他行业"}};
const CompanyOptions Companies::NATURES{
    1476,
    {"私营", "国有", "股份制", "外商独资/办事处", "中外合资/合作", "上市公司", "事业单位", "非营利机构", "个体经营"}};
const CompanyOptions Companies::SIZES{1, {"1-49人", "50-99人", "100-499人", "500-999人", "1000人以上"}};

namespace {

QString benefitsNamed(const QString& ids) {
  QStringList names;
  for (const QString& id : ids.split('|', Qt::SkipEmptyParts))
    names << JobCatalog::nameOf(JobCatalog::WELFARE, id.toInt());
  return names.join('|');
}

}  // namespace

QJsonArray CompanyOptions::rows() const {
  QJsonArray rows;
  for (const QString& name : names) rows.append(QJsonObject{{"id", firstId + int(rows.size())}, {"name", name}});
  return rows;
}

QString CompanyOptions::namesOf(const QString& ids) const {
  QStringList found;
  for (const QString& id : ids.split(',', Qt::SkipEmptyParts)) found << names.value(id.toInt() - firstId);
  return found.join(',');
}

Companies::Companies(World& world) : places_(world.get<Places>()) {
  HireService& hire = world.get<HireService>();
  hire.onCommand("getcompanyinfo", [this](Person& recruiter, const auto&) { return profileOf(recruiter); });
  hire.onCommand("setcominfo", [this](Person& recruiter, const auto& values) { return save(recruiter, values); });
  hire.onCommand("getcompanyindustry", [](Person&, const auto&) { return TRADES.rows(); });
  hire.onCommand("getnob", [](Person&, const auto&) { return NATURES.rows(); });
  hire.onCommand("getcompanysize", [](Person&, const auto&) { return SIZES.rows(); });
}

Companies::Saved& Companies::savedBy(const Person& recruiter) {
  const auto [place, isNew] = saved_.try_emplace(recruiter.uid);
  if (isNew && recruiter.recruiter["createqy"] == 1)
    place->second = {{"typeid", "1"},
                     {"entTrade", "244,247"},
                     {"entType", "1476"},
                     {"sizeid", "3"},
                     {"welfareid", "1|2|3"},
                     {"summary", "浦江餐饮创立于2006年，主营本帮菜，在上海有十二家直营门店和一座中央厨房。"},
                     {"address", "浦东新区陆家嘴环路958号3楼"},
                     {"longitude", "121.5105"},
                     {"latitude", "31.2397"},
                     {"localid", "1411"},
                     {"sqid", "1571"}};
  return place->second;
}

QJsonValue Companies::save(Person& recruiter, const HireService::Values& values) {
  if (!places_.locality(values.value("sqid").toInt())) throw HireService::Refusal{"请选择公司所在的商圈"};
  Saved& saved = savedBy(recruiter);
  for (const QString& key : values.uniqueKeys()) saved[key] = values.value(key);
  recruiter.recruiter["createqy"] = 1;
  if (values.contains("entname")) recruiter.recruiter["companyname"] = values.value("entname");
  if (values.contains("phone")) recruiter.recruiter["phone"] = values.value("phone");
  if (values.value("identical") == "1") onWelfareForAllJobs(recruiter, saved["welfareid"]);
  return QJsonValue::Null;
}

Locality Companies::localityOf(int id) const {
  const Locality* const found = places_.locality(id);
  return found ? *found : Locality();
}

int Companies::cityOf(const Person& recruiter) {
  const Locality* place = places_.locality(savedBy(recruiter).value("sqid").toInt());
  while (place && place->parent) place = places_.locality(place->parent);
  return (place ? *place : places_.localities().first()).id;
}

QJsonObject Companies::profileOf(const Person& recruiter) {
  const Saved& saved = savedBy(recruiter);
  const Locality district = localityOf(saved["localid"].toInt()), area = localityOf(saved["sqid"].toInt());
  const Locality city = district.parent ? localityOf(district.parent) : district;
  QJsonObject profile{{"name", recruiter.recruiter["companyname"]},
                      {"industryid", saved["entTrade"]},
                      {"industry", TRADES.namesOf(saved["entTrade"])},
                      {"propertyid", saved["entType"]},
                      {"property", NATURES.namesOf(saved["entType"])},
                      {"size", SIZES.namesOf(saved["sizeid"])},
                      {"welfare", benefitsNamed(saved["welfareid"])},
                      {"cityid", city.id},
                      {"cityname", city.name},
                      {"plocalid", district.id},
                      {"localname", district.name},
                      {"sqid", area.id},
                      {"sqname", area.name}};
  for (const char* key : {"typeid", "sizeid", "welfareid", "identical", "summary", "address", "longitude", "latitude"})
    profile[key] = saved[key];
  return profile;
}

const World::Member<Companies> companies;

}  // namespace localserver
