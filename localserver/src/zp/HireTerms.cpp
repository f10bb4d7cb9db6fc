#include "localserver/zp/HireTerms.h"

#include <QtCore/QJsonArray>

#include "hire/Hire.pb.h"
#include "localserver/places/Places.h"
#include "localserver/web/WebSessions.h"
#include "localserver/zp/Jobs.h"
#include "localserver/zp/Resumes.h"

namespace localserver {
namespace {

constexpr double FARTHEST_FROM_AREA = 1;  // in degrees of latitude or longitude

QString complaintUnless(bool right, const QString& complaint) {
  return right ? QString() : complaint;
}

}  // namespace

Terms commandTerms(World& world, const QString& command, CommandCookie cookie) {
  Terms terms(world, "hire." + command);
  terms.holds([cookie](const Asked& asked) {
    using namespace velmora::proto::hire;
    CHireHttpRequestReq request;
    if (asked.call.carrier.isEmpty() || !request.ParseFromString(asked.call.body.toStdString())) return QString();
    if (request.method() != HIRE_HTTP_REQUEST_POST) return QString("it is not posted");
    if (cookie == CommandCookie::NONE) return complaintUnless(!request.has_cookie(), "nobody asked for a cookie");
    if (request.cookie().empty()) return QString();  // the client may have received no cookie from the passport service
    const QByteArray shown = QByteArray::fromStdString(request.cookie());
    return complaintUnless(asked.world.get<WebSessions>().hasCookie(QByteArray::number(asked.call.uid), shown),
                           "the cookie \"" + shown + "\" is not his");
  });
  return terms;
}

QList<QJsonValue> toldByCommand(const Asked& asked, const QString& command, const HireService::Values& question) {
  QList<QJsonValue> rows;
  for (const auto& [values, result] : asked.world.get<HireService>().toldTo(asked.call.uid, command)) {
    const auto hasPart = [&](const QString& key) { return values.value(key) == question.value(key); };
    if (!std::ranges::all_of(question.uniqueKeys(), hasPart)) continue;
    if (!result.isArray()) rows += result;
    for (const QJsonValue& row : result.toArray()) rows += row;
  }
  return rows;
}

Judge hisKind() {
  return [](const Asked& asked, const QString& value) {
    const int kind = value.toInt();
    const bool isHis = asked.merchant && kind == HireService::kindOf(*asked.merchant);
    // Also accept the kind that the client was told before. Publishing a first job makes the merchant a recruiter, but
    // the client learns this only at the next login.
    const QList<QJsonValue> told = toldByCommand(asked, "getuserinfo2");
    const bool wasHis =
        told.isEmpty()
            ? kind == HireService::NO_RECRUITER
            : std::ranges::any_of(told, [&](const QJsonValue& profile) { return profile["isvip"].toInt() == kind; });
    return complaintUnless(isHis || wasHis, "not the kind of recruiter that he is");
  };
}

Judge hisJob() {
  return [](const Asked& asked, const QString& value) {
    return complaintUnless(asked.merchant && asked.world.get<Jobs>().find(*asked.merchant, value.toULongLong()),
                           "no job of his");
  };
}

Judge anyResume() {
  return [](const Asked& asked, const QString& value) {
    return complaintUnless(asked.world.get<Resumes>().find(value.toLongLong()), "no résumé");
  };
}

Judge option(const JobCatalog::Options& options) {
  return [options](auto&, const QString& value) {
    return complaintUnless(!JobCatalog::nameOf(options, value.toInt()).isEmpty(), "none of the options");
  };
}

Judge placeIn(const QStringList& choices) {
  return integer(0, choices.size() - 1);
}

Judge phoneOfOffice() {
  return like(R"((0\d{2,3})?-?[2-9]\d{6,7}(-\d{1,5})?|(\(\d{3}\))?1[34578]\d{9}|[48]00\d{7}(-\d{1,6})?|95013\d{6,8})");
}

std::function<QString(const Asked&)> positionNear(const QString& businessArea) {
  return [businessArea](const Asked& asked) {
    const QString latitude = asked.call.value("latitude"), longitude = asked.call.value("longitude");
    if (latitude.isEmpty() && longitude.isEmpty()) return QString();
    const Locality* const area = asked.world.get<Places>().locality(asked.call.value(businessArea).toInt());
    return complaintUnless(area && std::abs(area->latitude - latitude.toDouble()) < FARTHEST_FROM_AREA &&
                               std::abs(area->longitude - longitude.toDouble()) < FARTHEST_FROM_AREA,
                           latitude + ", " + longitude + " is far from its business area");
  };
}

}  // namespace localserver
