#pragma once

#include "localserver/calls/Terms.h"
#include "localserver/zp/HireService.h"
#include "localserver/zp/JobCatalog.h"

namespace localserver {

// Whether clients send a command with the merchant's passport cookie (HIS) or without one (NONE). For example, they
// load the options for a job's salary without it.
enum class CommandCookie { HIS, NONE };

// Returns the Terms of a command of the recruitment server. They also check the method and the cookie of the IM request
// that contains the command.
Terms commandTerms(World& world, const QString& command, CommandCookie cookie = CommandCookie::HIS);

// Returns what the server has answered to the merchant's calls of this command, the rows of a list singly. Of several
// calls with the same values, only the last answer counts. With `question`, returns only the answers to calls that had
// these values.
QList<QJsonValue> toldByCommand(const Asked& asked, const QString& command, const HireService::Values& question = {});

Judge hisKind();  // the HireService::Kind of the merchant
Judge hisJob();
Judge anyResume();
Judge option(const JobCatalog::Options& options);
Judge placeIn(const QStringList& choices);  // index of a choice; 0 is "不限" (any)
Judge phoneOfOffice();                      // a mobile, a fixed line or a service number
// Returns a rule: if the form has coordinates, they must be near its business area. `businessArea` is the name of the
// field with the area's id, such as "circleid".
std::function<QString(const Asked&)> positionNear(const QString& businessArea);

}  // namespace localserver
