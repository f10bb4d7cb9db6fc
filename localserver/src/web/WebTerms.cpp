#include <QtCore/QCryptographicHash>
#include <QtCore/QUrl>

#include "localserver/calls/Terms.h"
#include "localserver/chat/OrdersService.h"
#include "localserver/line/IMServer.h"
#include "localserver/people/People.h"
#include "localserver/web/WebSessions.h"

namespace localserver {
namespace {

constexpr qint64 A_MINUTE = 60'000, A_DAY = 24 * 60 * A_MINUTE;
const QString DIGEST = "[0-9a-f]{32}";

// Accepts the uid of any user who is logged in. The sender of the call is not known, because clients send no cookie to
// the picture and voice servers.
Judge someoneLoggedIn() {
  return [](const Asked& asked, const QString& value) {
    const quint64 uid = value.toULongLong();
    const bool isThere = uid && !asked.world.get<IMServer>().sessions(uid).empty();
    return isThere || asked.world.get<WebSessions>().isLoggedIn(value.toUtf8()) ? "" : "not logged in";
  };
}

// Accepts the uid under which a recording is stored: that of the receiver of a voice message, or that of a customer who
// has spoken an order for a home.
Judge keeperOfVoices() {
  return either(someoneLoggedIn(), [](const Asked& asked, const QString& value) {
    return asked.world.get<OrdersService>().hasOrderOf(value.toULongLong()) ? "" : "has no voice";
  });
}

Judge millisecondsOf(qint64 past) {
  return [=](const Asked& asked, const QString& value) {
    const qint64 age = asked.world.clock() - value.toLongLong();
    return age >= -A_MINUTE && age <= past ? "" : "not the time in milliseconds";
  };
}

Judge digestOfBody() {
  return [](const Asked& asked, const QString& value) {
    return value == QCryptographicHash::hash(asked.call.body, QCryptographicHash::Md5).toHex() ? "" : "not its digest";
  };
}

Terms upload(World& world, const QString& name, const QString& suffix) {
  return Terms(world, name)
      .has("sid", someoneLoggedIn())
      .has("did", somebody())
      .has("dtp", is("1"))
      .has("tm", millisecondsOf(A_DAY))
      .has("md5", digestOfBody())
      .has("name", like(DIGEST + suffix))
      .has("len",
           [](const Asked& asked, const QString& value) {
             return value == QString::number(asked.call.body.size()) ? "" : "not its length";
           })
      .holds([](const Asked& asked) {
        return asked.call.value("name").startsWith(asked.call.value("md5")) ? "" : "the name is another picture's";
      });
}

// Returns what is wrong with one event of a usage report; empty if nothing is. Checks only the ten fields with which
// all events begin.
QString eventLine(const Asked& asked, const QString& line) {
  const std::pair<const char*, Judge> pairs[] = {{"t", oneOf({"android", "ios"})},
                                                 {"k", like(R"(\S+)")},
                                                 {"v", like(R"(\d+(\.\d+)+)")},
                                                 {"uid", either(like("0?"), somebody())},
                                                 {"os", text(100)},
                                                 {"fpv", text(100)},
                                                 {"mac", text(64, 0)},  // empty on a device without a network card
                                                 // The time of the event, which may be sent up to a week later.
                                                 {"token", millisecondsOf(7 * A_DAY)},
                                                 {"industryid", integer(-1, 10)},
                                                 {"isvip", oneOf({-1, 0, 1})}};
  const QStringList given = line.split('&');
  for (qsizetype i = 0; i < std::ssize(pairs); ++i) {
    const auto& [name, judge] = pairs[i];
    if (given.value(i).section('=', 0, 0) != name) return QString("%1 is missing in %2").arg(name, line);
    if (const QString wrong = judge(asked, given[i].section('=', 1)); !wrong.isEmpty())
      return QString("%1 in %2: %3").arg(name, line, wrong);
  }
  return {};
}

// Returns a judge for a value that clients escape twice. The server has decoded it once; the judge decodes it again.
Judge escaped(const Judge& judge) {
  return
      [=](const Asked& asked, const QString& value) { return judge(asked, QUrl::fromPercentEncoding(value.toUtf8())); };
}

QString nearby(const Asked& asked) {
  const QStringList parts = asked.call.name.split('/', Qt::SkipEmptyParts);
  if (parts.size() != 5) return "a place is a longitude and a latitude";
  const QString wrong = longitude()(asked, parts[3]);
  return wrong.isEmpty() ? latitude()(asked, parts[4]) : wrong;
}

struct WebTerms {
  explicit WebTerms(World& world) {
    const Judge againstCaches = integer(0, INT64_MAX);
    const Judge typedNumber = escaped(text(50, 11));  // a phone number; it may have other characters between its digits
    Terms(world, "/server/server_new.xml").has("time", againstCaches);

    Terms(world, "/upload/auth").has("uid", someoneLoggedIn()).holds([](const Asked& asked) {
      const QByteArray uid = asked.call.value("uid").toUtf8();
      return asked.world.get<WebSessions>().hasTicket(uid, asked.call.body) ? "" : "not his ticket";
    });
    upload(world, "/upload", "\\.jpg");
    // Accept any user's uid, even after a logout: the client requests pictures one after another, so the last requests
    // may arrive late.
    Terms(world, "/download").has("did", somebody()).has("dtp", is("1")).has("md5", like(DIGEST));
    upload(world, "/voiceupload", "\\.(amr|wav)").has("vtp", oneOf({1, 3})).holds([](const Asked& asked) {
      const bool isAmr = asked.call.value("name").endsWith(".amr");
      return isAmr == (asked.call.value("vtp") == "1") ? "" : "the name is of another kind of sound";
    });
    Terms(world, "/voicedownload")
        .has("did", keeperOfVoices())
        .has("dtp", is("1"))
        .has("md5", like(DIGEST))
        .has("vtp", oneOf({1, 3}));
    // Pictures of posts are uploaded to "/", and downloaded from "/p1/" and "/bidding/".
    Terms(world, "/");
    for (const char* folder : {"/p1/", "/bidding/"}) Terms(world, folder).may("postsourceid", oneOf({20, 21}));

    Terms(world, "/logreport/batup").holds([](const Asked& asked) {
      const QString text = QString::fromUtf8(qUncompress(QByteArray::fromHex("00001000") + asked.call.body));
      if (!text.endsWith('\n')) return QString("no report");
      for (const QString& line : text.chopped(1).split('\n'))
        if (const QString wrong = eventLine(asked, line); !wrong.isEmpty()) return wrong;
      return QString();
    });
    Terms(world, "/logreport/up")
        .changes()
        .has("t", oneOf({"android", "ios"}))
        .has("k", oneOf({"setting_invitation_data", "setting_invited_data"}))
        .has("v", like(R"(\d+(\.\d+)+)"))
        .has("uid", someoneLoggedIn())
        .has("os", text(200))
        .has("fpv", text(100))
        .has("mac", text(100, 0))
        .has("token", millisecondsOf(A_MINUTE))
        .has("imei", text(100, 0))
        .may("name", escaped([](const Asked& asked, const QString& value) {
               const Person* const merchant = asked.world.get<People>().findAccount(value);
               return merchant && asked.call.value("uid").toULongLong() == merchant->uid ? "" : "not his account";
             }))
        .may("tel", typedNumber)
        .may("mytel", typedNumber)
        .may("histel", typedNumber)
        .holds([](const Asked& asked) {
          const bool isOwn = asked.call.value("k") == "setting_invitation_data";
          const QStringList own{"name", "tel"}, invited{"mytel", "histel"};
          const auto has = [&](const QString& name) { return asked.call.values.contains(name); };
          return std::ranges::all_of(isOwn ? own : invited, has) && std::ranges::none_of(isOwn ? invited : own, has)
                     ? ""
                     : "not the numbers of this event";
        })
        .holds([](const Asked& asked) {
          const QString his = asked.call.value("histel");
          return his.isEmpty() || his != asked.call.value("mytel") ? "" : "nobody invites himself";
        });

    Terms(world, "/ag/coord/convert")
        .has("from", is("2"))
        .has("to", is("4"))
        .has("x", longitude())
        .has("y", latitude());
    for (const char* folder : {"/api/map/zbForVelmora/", "/api/map/zb/"}) Terms(world, folder).holds(nearby);
    Terms(world, "/geocoder/v2/")
        .has("ak", text(100, 0))
        .has("output", is("xml"))
        .has("location", [](const Asked& asked, const QString& value) {
          const QString wrong = latitude()(asked, value.section(',', 0, 0));
          return wrong.isEmpty() ? longitude()(asked, value.section(',', 1)) : wrong;
        });
    for (const char* files : {"/config/", "/help/", "/template/", "/mobile/static/", "/316.html", "/reg/"})
      Terms(world, files).may("time", againstCaches).may("rand", againstCaches).may("random", integer(0, 99));
  }
};

const World::Member<WebTerms> webTerms;

}  // namespace
}  // namespace localserver
