#pragma once

#include "localserver/Ids.h"
#include "localserver/World.h"

namespace localserver {

struct Person;

// A call while it is judged, and the merchant who is logged in where it came from; null for nobody.
struct Asked {
  World& world;
  const Call& call;
  Person* merchant;
};

// Says what is wrong with a value, in few words; nothing when it fits.
using Judge = std::function<QString(const Asked& asked, const QString& value)>;

// What the calls of one name carry: each field, its unit, its range, and how it fits what the merchant was told before.
// A field that is missing or unknown, or does not fit, is a complaint (Calls::complaints), and fails a story.
//
//   struct QuotaTerms {
//     explicit QuotaTerms(World& world) {
//       Terms(world, "/promote").has("infoId", hisPost()).has("promotionDays", oneOf({1, 2, 3, 5, 7}));
//     }
//   };
//   const World::Member<QuotaTerms> quotaTerms;
//
// They are written from what the protocol says, never from what a client happens to send.
class Terms {
 public:
  Terms(World& world, const QString& name);

  Terms& has(const QString& field, Judge judge);   // always, and once
  Terms& may(const QString& field, Judge judge);   // once at most
  Terms& each(const QString& field, Judge judge);  // any number of times
  // The page of a list: 1 at first, and none before the one that it follows. The other fields say which list it is.
  Terms& inPages(const QString& field);
  // It does something that its sender pays for, publishes, deletes, answers or orders: twice is once too often.
  Terms& changes();
  // How a page is called: "GET" or "POST".
  Terms& by(const QByteArray& method);
  // What the path says behind the name of these terms.
  Terms& path(Judge judge);
  // What the fields say together; or what the call may not follow on.
  Terms& holds(std::function<QString(const Asked& asked)> rule);
  // The fields by which the business web server knows who asks.
  Terms& loggedIn();

 private:
  struct Field {
    Judge judge;
    qsizetype least, most;
  };
  struct Contract {
    QMap<QString, Field> fields;
    std::vector<std::function<QString(const Asked&)>> rules;
    bool needsLogin = false;

    QStringList judge(const Asked& asked) const;
  };
  Terms& add(const QString& field, const Field& terms);

  World& world_;
  const QString name_;
  const std::shared_ptr<Contract> contract_ = std::make_shared<Contract>();
};

// Calls that are part of the protocol, and that a merchant's client has no use for.
void nobodyAsks(World& world, const QStringList& names);

// Judges. Those of things that are somebody's go by the state of the services.

Judge anything();  // for what only its sender knows the meaning of
Judge is(const QString& text);
Judge oneOf(const QStringList& texts);
inline Judge oneOf(std::initializer_list<const char*> texts) {
  return oneOf(QStringList(texts.begin(), texts.end()));
}
Judge oneOf(const QList<qint64>& numbers);
Judge text(int longest, int shortest = 1);
Judge like(const QString& pattern);       // the whole of it
Judge number(double least, double most);  // decimals too
Judge integer(qint64 least, qint64 most);
Judge yuan(double most);  // with two decimals at most
Judge inMilliseconds();
Judge latitude();  // within China, where none is also a longitude
Judge longitude();
Judge mobile();
Judge webAddress();
Judge oneOfThose(const IdRange& range);  // a thing of this kind, whosever it is
Judge himself();
Judge somebody();  // whom the server knows
Judge hisPost();
Judge categoryOfHis();  // in which he has a post, or a membership
Judge city();
Judge district();
Judge businessArea();
Judge list(const QString& separator, Judge judge);  // of one or more
Judge either(Judge one, Judge other);
Judge both(Judge one, Judge other);

}  // namespace localserver
