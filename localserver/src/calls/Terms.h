#pragma once

#include "localserver/Ids.h"
#include "localserver/World.h"

namespace localserver {

struct Person;

// A call to judge, and the merchant who sent it; null if the sender is not logged in.
struct Asked {
  World& world;
  const Call& call;
  Person* merchant;
};

// Returns in a few words what is wrong with a value; empty if it is right.
using Judge = std::function<QString(const Asked& asked, const QString& value)>;

// Checks the fields of all calls with one name, such as "/promote". A missing, unknown or wrong field becomes a
// complaint (Calls::complaints), and makes a Story fail.
//
//   struct QuotaTerms {
//     explicit QuotaTerms(World& world) {
//       Terms(world, "/promote").has("infoId", hisPost()).has("promotionDays", oneOf({1, 2, 3, 5, 7}));
//     }
//   };
//   const World::Member<QuotaTerms> quotaTerms;
//
// Write the rules from what the protocol says, never from what a client happens to send.
class Terms {
 public:
  Terms(World& world, const QString& name);

  Terms& has(const QString& field, Judge judge);   // in each call, exactly once
  Terms& may(const QString& field, Judge judge);   // at most once
  Terms& each(const QString& field, Judge judge);  // any number of times
  // Requires a page number in this field. Clients must request the pages of a list from page 1 on, and skip none. The
  // other fields say which list it is.
  Terms& inPages(const QString& field);
  // Marks the calls as changes. They spend money, publish, delete, answer or order something, so none may be sent twice
  // by mistake.
  Terms& changes();
  // Requires the HTTP method of a page: "GET" or "POST".
  Terms& by(const QByteArray& method);
  // Judges the end of a page's path. With Terms(world, "/delete/"), that is "123" in a call of "/delete/123".
  Terms& path(Judge judge);
  // Adds a rule that the judge of a single field cannot check: how fields fit together, or how the call fits earlier
  // ones.
  Terms& holds(std::function<QString(const Asked& asked)> rule);
  // Requires "uid" and "source" (the type of the client), which the business web server expects in each call of a
  // logged-in merchant. Calls of others are not judged, because the server refuses them.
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

// Forbids calls that are part of the protocol, but of no use to a merchant's client.
void nobodyAsks(World& world, const QStringList& names);

// The following functions return ready-made judges. Some look the value up: hisPost(), for example, checks whether the
// post belongs to the merchant.

Judge anything();  // for values whose meaning only the sender knows
Judge is(const QString& text);
Judge oneOf(const QStringList& texts);
inline Judge oneOf(std::initializer_list<const char*> texts) {
  return oneOf(QStringList(texts.begin(), texts.end()));
}
Judge oneOf(const QList<qint64>& numbers);
Judge text(int longest, int shortest = 1);
Judge like(const QString& pattern);       // the pattern must match the whole value
Judge number(double least, double most);  // with or without decimals
Judge integer(qint64 least, qint64 most);
Judge yuan(double most);  // with two decimals at most
Judge inMilliseconds();
Judge latitude();  // accepts only latitudes in China: a longitude sent by mistake is never one of them
Judge longitude();
Judge mobile();
Judge webAddress();
Judge oneOfThose(const IdRange& range);  // any id in this range; unlike hisPost(), it does not check the owner
Judge himself();
Judge somebody();  // any merchant or customer whom the server knows
Judge hisPost();
Judge categoryOfHis();  // a category in which the merchant has a post or a membership
Judge city();
Judge district();
Judge businessArea();
Judge list(const QString& separator, Judge judge);  // one or more values, each judged by `judge`
Judge either(Judge one, Judge other);
Judge both(Judge one, Judge other);

}  // namespace localserver
