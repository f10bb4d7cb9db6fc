#include "car/sourcing/detail/OfferedCar.h"

#include "utils/Thumbnail.h"
#include "utils/WebLink.h"

namespace velmora {
namespace {

// Returns the seller's input for a field as text. For an empty field, the server may send false or 0; both become an
// empty text.
QString said(const Json& value) {
  return value.value() == false || value.value() == 0 ? QString() : value.text();
}

QString saidIn(const Json& value, const char* unit) {
  return said(value).isEmpty() ? QString() : said(value) + unit;
}

QString saidOrOpen(const Json& value) {
  return said(value).isEmpty() ? "未填写" : said(value);
}

// Parses "2014-03-05 21:40:00", also with slashes or without the time.
QDateTime momentOf(const Json& value) {
  const QString text = value.text().trimmed().replace('/', '-');
  if (const QDateTime moment = QDateTime::fromString(text, Qt::ISODate); moment.isValid()) return moment.toLocalTime();
  return QDate::fromString(text.section(' ', 0, 0), "yyyy-M-d").startOfDay();
}

struct Happening {
  QDateTime moment;
  std::optional<double> price;  // nullopt if the seller has only refreshed the post, without a new price
  QString from = {};
};

Happening happeningOf(const Json& record) {
  return {momentOf(record["d"]), record["p"].number(), record["from"].text()};
}

// Returns the entries of the car's history, newest first. The server's first record is the publication. It always
// becomes the last entry, whatever its date.
QList<CarHistory::Entry> historyOf(const Json& record) {
  QList<Happening> all = record["tjjl"].list(happeningOf);
  if (all.isEmpty()) all.append({momentOf(record["addDate"]), record["price"].number()});
  all += record["refresh"].list(happeningOf);
  std::stable_sort(all.begin() + 1, all.end(), [](const auto& a, const auto& b) { return a.moment < b.moment; });

  QList<CarHistory::Entry> entries;
  double price = 0;
  for (const Happening& one : all) {
    if (one.price.value_or(0) != 0) price = *one.price;
    const char* const state = entries.isEmpty() ? "发布" : one.price ? "改价" : "刷新";
    entries.prepend({state, one.moment.toString("yyyy-MM-dd"),
                     QString::number(price, 'f', QLocale::FloatingPointShortest) + "万", one.from});
  }
  return entries;
}

}  // namespace

std::optional<OfferedCar> OfferedCar::of(const Json& record) {
  if (!record.isObject()) return std::nullopt;
  OfferedCar car;
  car.photoUrls = record["pic"].list([](const Json& path) { return fullPictureOf(path.text()); });
  car.photoUrls.removeAll(QString());
  car.brand = said(record["brand"]);
  car.series = said(record["cxi"]);
  car.carInfo = car.brand + ' ' + car.series + ' ' + said(record["cxing"]);
  car.price = saidIn(record["price"], "万");
  car.guidePrice = saidIn(record["gPrice"], "万");
  car.licensePlate = saidOrOpen(record["spsj"]);
  car.mileage = saidIn(record["xslc"], "万公里");
  car.effluentStandard = said(record["pfbz"]);
  car.basicData = said(record["pl"]) + ' ' + said(record["bsx"]) + ' ' + said(record["ys"]);
  car.annualSurvey = saidOrOpen(record["njdq"]);
  car.insurance = saidOrOpen(record["qxdq"]);
  car.businessInsurance = saidOrOpen(record["syxdq"]);
  car.accident = saidOrOpen(record["zdsg"]);
  car.maintain = saidOrOpen(record["by"]);
  if (const QString words = said(record["czzs"]); !words.isEmpty()) car.ownerDescription = "      " + words;
  car.ownerName = said(record["lxr"]);
  car.ownerStyle = record["isBiz"].flag() ? "(商家)" : "(个人)";
  car.phoneNumber = said(record["phone"]);
  car.mUrl = webLink(said(record["phoneUrl"])).toString();
  car.changedPrice = record["tjjl"].items().size() > 1;
  car.historyArr = historyOf(record);
  return car;
}

}  // namespace velmora
