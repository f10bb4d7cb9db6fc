#include "zp/jobs/form/JobValues.h"

#include <QtCore/QLocale>
#include <QtCore/QRegularExpression>

namespace velmora {
namespace {

enum LocalityLevel { CITY_LEVEL, DISTRICT_LEVEL, BUSINESS_LEVEL };

QString localityIdText(int id) {
  return id > 0 ? QString::number(id) : QString();
}

QString coordinateText(double degrees) {
  return QString::number(degrees, 'f', QLocale::FloatingPointShortest);
}

}  // namespace

QString JobValues::shownSalary(const ZPPublishJobVO& job) {
  return job.salstring.isEmpty() || job.salstring == "面议" ? job.salstring : job.salstring + "/月";
}

QString JobValues::shownWelfare(const ZPPublishJobVO& job) {
  return job.welfarestring.split('|', Qt::SkipEmptyParts).join('/');
}

QString JobValues::plainText(QString html) {
  constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;
  static const QRegularExpression BREAK("<br ?/?>", ANY_CASE), TAG("<[^<>]*+>");
  static const QRegularExpression PARAGRAPH(R"(</?p(?:\s[^<>]*+)?>)", ANY_CASE);
  QStringList paragraphs = html.replace(BREAK, "\n").split(PARAGRAPH);
  paragraphs.removeIf([](const QString& one) { return one.trimmed().isEmpty(); });
  return paragraphs.join('\n')
      .remove(TAG)
      .replace("&nbsp;", " ", Qt::CaseInsensitive)
      .replace("&gt;", ">", Qt::CaseInsensitive)
      .replace("&lt;", "<", Qt::CaseInsensitive);
}

JobOptions JobValues::optionsOf(const QString& ids, const QString& names) {
  const QStringList allIds = ids.split('|'), allNames = names.split('|');
  JobOptions options;
  for (qsizetype i = 0; i < std::min(allIds.size(), allNames.size()); ++i)
    if (!allIds[i].isEmpty()) options.append({allIds[i], allNames[i]});
  return options;
}

QString JobValues::joined(const JobOptions& options, QString ZPJobListItemVO::*part) {
  QStringList parts;
  for (const ZPJobListItemVO& option : options) parts += option.*part;
  return parts.join('|');
}

ZPWorkAreaVo JobValues::areaOf(const ZPPublishJobVO& job) {
  const QStringList ids = job.displocalids.split(','), names = job.displocalnames.split(',');
  const auto take = [&](LocalityLevel level, int& id, QString& name) {
    if (ids.value(level).toInt() <= 0) return;
    id = ids[level].toInt();
    name = names.value(level);
  };
  ZPWorkAreaVo area;
  take(CITY_LEVEL, area.cityId, area.cityName);
  area.dispLocalId = area.cityId;  // until a district is known, the city stands for it
  take(DISTRICT_LEVEL, area.dispLocalId, area.dispLocalName);
  take(BUSINESS_LEVEL, area.commerialGroupId, area.commerialGroupName);
  area.longitude = job.longitude.toDouble();
  area.latitude = job.latitude.toDouble();
  area.address = job.address;
  if (!job.addressid.isEmpty()) area.addressId = job.addressid;
  area.ispromotion = job.ispromotion != 0;
  return area;
}

void JobValues::setLocality(ZPPublishJobVO& job, const ZPWorkAreaVo& area) {
  job.displocalids =
      QStringList{localityIdText(area.cityId), localityIdText(area.dispLocalId), localityIdText(area.commerialGroupId)}
          .join(',');
  job.displocalnames = QStringList{area.cityName, area.dispLocalName, area.commerialGroupName}.join(',');
  job.longitude = area.hasPosition() ? coordinateText(area.longitude) : QString();
  job.latitude = area.hasPosition() ? coordinateText(area.latitude) : QString();
}

bool JobValues::hasLocality(const ZPPublishJobVO& job) {
  return job.displocalids.count(',') < job.displocalids.size();
}

bool JobValues::hasBusinessArea(const ZPPublishJobVO& job) {
  return job.displocalids.section(',', -1).toInt() > 0 && !job.displocalnames.section(',', -1).isEmpty();
}

}  // namespace velmora
