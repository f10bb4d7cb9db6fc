/*
 * Translates between the texts of a job record and the values that the form works with. Places
 * travel both ways: areaOf() reads the comma-separated ids and names by position, and
 * setLocality() writes them back in the same order. Descriptions only go from markup to plain
 * text, and option lists are paired by index.
 */
#include "zp/jobs/form/JobValues.h"

#include <QtCore/QRegularExpression>

namespace velmora {
namespace {

// An id of 0 or less becomes an empty item, so a place with only city 3 is written as "3,,".
// areaOf() skips such empty items.
QString localityIdText(int id) {
  return id > 0 ? QString::number(id) : QString();
}

// Replaces HTML entities in a single pass, so that "&amp;lt;" becomes "&lt;". Unknown ones stay as they are.
QString withoutEntities(const QString& text) {
  // Group 1 is a name, group 2 a decimal number, group 3 a hexadecimal one. The digit limits keep
  // every number within 32 bits.
  static const QRegularExpression ENTITY("&(?:([a-z]{2,4})|#([0-9]{1,7})|#x([0-9a-f]{1,6}));",
                                         QRegularExpression::CaseInsensitiveOption);
  static const QHash<QString, char32_t> SIGNS{{"nbsp", U' '}, {"gt", U'>'},   {"lt", U'<'},
                                              {"amp", U'&'},  {"quot", U'"'}, {"apos", U'\''}};
  QString plain;
  qsizetype done = 0;
  for (const QRegularExpressionMatch& entity : ENTITY.globalMatch(text)) {
    // An unknown name gives 0, which `isSign` rejects, so the entity is copied unchanged.
    char32_t sign = SIGNS.value(entity.captured(1).toLower());
    if (entity.hasCaptured(2)) sign = entity.captured(2).toUInt();
    if (entity.hasCaptured(3)) sign = entity.captured(3).toUInt(nullptr, 16);
    // Accepts the line feed and valid code points from the space upwards: "&#10;" is replaced,
    // "&#9;" stays as text.
    const bool isSign =
        sign == U'\n' || (sign >= U' ' && sign <= QChar::LastValidCodePoint && !QChar::isSurrogate(sign));
    plain += text.mid(done, entity.capturedStart() - done);
    plain += isSign ? QString::fromUcs4(&sign, 1) : entity.captured();
    done = entity.capturedEnd();
  }
  return plain + text.mid(done);
}

}  // namespace

QString JobValues::plainText(QString html) {
  constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;
  static const QRegularExpression BREAK("<br ?/?>", ANY_CASE), TAG("<[^<>]*+>");
  // White space is required before attributes, so that a tag such as "<pre>" does not count as a
  // paragraph.
  static const QRegularExpression PARAGRAPH(R"(</?p(?:\s[^<>]*+)?>)", ANY_CASE);
  QStringList paragraphs = html.replace(BREAK, "\n").split(PARAGRAPH);
  paragraphs.removeIf([](const QString& one) { return one.trimmed().isEmpty(); });
  // Tags go before entities are decoded. In the other order, "&lt;b&gt;" would turn into a tag and
  // vanish instead of being shown as "<b>".
  return withoutEntities(paragraphs.join('\n').remove(TAG));
}

JobOptions JobValues::optionsOf(const QString& ids, const QString& names) {
  const QStringList allIds = ids.split('|'), allNames = names.split('|');
  JobOptions options;
  // An item without an id is skipped together with its name: "1||7" with "a|b|c" gives 1/a and
  // 7/c. An empty text splits into one empty item, so it gives no options.
  for (qsizetype i = 0; i < std::min(allIds.size(), allNames.size()); ++i)
    if (!allIds[i].isEmpty()) options.append({allIds[i], allNames[i]});
  return options;
}

QStringList JobValues::eachOf(const JobOptions& options, QString ZPJobListItemVO::*part) {
  QStringList parts;
  for (const ZPJobListItemVO& option : options) parts += option.*part;
  return parts;
}

ZPWorkAreaVo JobValues::areaOf(const ZPPublishJobVO& job) {
  const QStringList ids = job.displocalids.split(','), names = job.displocalnames.split(',');
  const auto take = [&](qsizetype level, int& id, QString& name) {
    // A missing, empty or non-numeric id reads as 0 and leaves the area's values as they are.
    if (ids.value(level).toInt() <= 0) return;
    id = ids[level].toInt();
    name = names.value(level);
  };
  ZPWorkAreaVo area;
  take(0, area.cityId, area.cityName);
  area.dispLocalId = area.cityId;  // if the job has no district, the city's id is used in its place
  take(1, area.dispLocalId, area.dispLocalName);
  // The last item counts as the business area, wherever it stands: "3,8,21" gives 21, "3,8" gives
  // 8, and "3,8," leaves it unset.
  take(ids.size() - 1, area.commerialGroupId, area.commerialGroupName);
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
  job.longitude = area.longitudeText();
  job.latitude = area.latitudeText();
}

bool JobValues::hasLocality(const ZPPublishJobVO& job) {
  // True if there is any character besides the commas: ",," has 2 commas in 2 characters and names
  // no place, "3,," has 2 in 3.
  return job.displocalids.count(',') < job.displocalids.size();
}

bool JobValues::hasBusinessArea(const ZPPublishJobVO& job) {
  return areaOf(job).hasBusinessArea();
}

}  // namespace velmora
