#pragma once

#include "localserver/calls/Terms.h"
#include "localserver/zp/HireService.h"
#include "localserver/zp/JobCatalog.h"

namespace localserver {

// The passport cookie that a command takes along, if he has one: lists that are the same for everybody need none.
enum class CommandCookie { HIS, NONE };

// The terms of a command of the recruitment server, which the IM server posts there for whoever is logged in.
Terms commandTerms(World& world, const QString& command, CommandCookie cookie = CommandCookie::HIS);

// All that this command has told him: the rows of its lists, and each result that is no list. With a question, only
// what answered one that had its values.
QList<QJsonValue> toldByCommand(const Asked& asked, const QString& command, const HireService::Values& question = {});

Judge hisKind();  // HireService::Kind
Judge hisJob();
Judge anyResume();
Judge option(const JobCatalog::Options& options);
Judge placeIn(const QStringList& choices);  // of a choice; 0 is "不限"
Judge phoneOfOffice();                      // a mobile, a fixed line or a service number
// Of the form of a job or a shop: the coordinates are missing, or near its business area.
std::function<QString(const Asked&)> positionNear(const QString& businessArea);

}  // namespace localserver
