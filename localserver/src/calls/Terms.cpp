/*
 * Collects the terms for calls of one name and turns a call that breaks them into complaints. The
 * chained methods of Terms write fields and rules into a contract, which the constructor has
 * already registered with world.calls. Contract::judge() then checks the single values, next how
 * often the fields come, and last the rules, and leaves out what the server's own answers may have
 * caused. The functions in the second half build judges, which return an empty string for a right
 * value.
 */
#include "localserver/calls/Terms.h"

#include <QtCore/QRegularExpression>
#include <QtCore/QUrl>

#include "localserver/people/People.h"
#include "localserver/places/Places.h"
#include "localserver/posts/Posts.h"

namespace localserver {
namespace {

constexpr qsizetype ANY_NUMBER = 1'000'000;
constexpr int LONGEST_VALUE_TOLD = 80, MOST_PAGES = 1000;
const QString MOBILE_CLIENT = "7";

QString unless(bool right, const QString& complaint) {
  return right ? QString() : complaint;
}

// Accepts the id of a place at this depth: 1 is a city, 2 a district, 3 a business area.
Judge place(int depth, const QString& kind) {
  return [=](const Asked& asked, const QString& value) {
    const Places& places = asked.world.get<Places>();
    // Counts the steps up to the top, the place itself included: a district and its city make 2.
    // An unknown id stays at 0, which matches none of the depths.
    int level = 0;
    for (const Locality* one = places.locality(value.toInt()); one; one = places.locality(one->parent)) ++level;
    return unless(level == depth, "no " + kind);
  };
}

// Whether nobody is logged in, and this may be the server's fault: it may have sent a wrong cookie, for example.
bool isMisled(const Asked& asked) {
  return !asked.merchant && asked.world.calls.untruths.mayExplain(asked.call);
}

// Whether the call came on an IM connection on which nobody is logged in. Returns false for a login.
bool comesFromNobody(const Call& call) {
  const bool isOnTheLine = call.method.isEmpty() || !call.carrier.isEmpty();
  return isOnTheLine && call.uid == 0 && call.name != "user.login" && call.name != "user.quick_connect";
}

}  // namespace

Terms::Terms(World& world, const QString& name) : world_(world), name_(name) {
  // The lambda shares the contract, so terms added after this line still count, and the contract
  // outlives a temporary Terms. The world is held by reference and must outlive the lambda. The
  // merchant is looked up anew for each call.
  world.calls.setTerms(name, [&world, contract = contract_](const Call& call) {
    return contract->judge({world, call, world.get<People>().find(call.uid)});
  });
}

Terms& Terms::add(const QString& field, const Field& terms) {
  // A field has one entry: naming it again replaces its judge and its limits.
  contract_->fields[field] = terms;
  return *this;
}

Terms& Terms::has(const QString& field, Judge judge) {
  return add(field, {std::move(judge), 1, 1});
}

Terms& Terms::may(const QString& field, Judge judge) {
  return add(field, {std::move(judge), 0, 1});
}

Terms& Terms::each(const QString& field, Judge judge) {
  return add(field, {std::move(judge), 0, ANY_NUMBER});
}

Terms& Terms::inPages(const QString& field) {
  has(field, integer(1, MOST_PAGES));
  // The rule is stored as a copyable function, so the progress lies behind a shared pointer, and
  // copies of the rule count together.
  const auto reached = std::make_shared<std::map<std::pair<quint64, QStringList>, int>>();
  return holds([=](const Asked& asked) {
    QStringList list;
    // The values come sorted by field name, so a client that sends the same fields in another
    // order does not start a new list.
    for (auto value = asked.call.values.begin(); value != asked.call.values.end(); ++value)
      if (value.key() != field) list += value.key() + '=' + *value;
    const int page = asked.call.value(field).toInt();
    // A new list starts at 0, so page 1 must come first. After pages 1 and 2, page 3 is right, but
    // page 4 is a complaint and leaves the progress at 2. Going back to page 1 is allowed and
    // loses no progress.
    int& last = (*reached)[{asked.call.uid, list}];
    if (page > last + 1) return QString("page %1 follows on page %2").arg(page).arg(last);
    last = std::max(last, page);
    return QString();
  });
}

Terms& Terms::changes() {
  world_.calls.changes.insert(name_);
  return *this;
}

Terms& Terms::by(const QByteArray& method) {
  return holds(
      [=](const Asked& asked) { return unless(asked.call.method == method, "comes by " + asked.call.method); });
}

Terms& Terms::path(Judge judge) {
  // Copies the length of the name, so the rule does not need the Terms object later. For
  // "/delete/", it cuts off 8 characters.
  return holds([=, behind = name_.size()](const Asked& asked) {
    const QString text = asked.call.name.mid(behind), wrong = judge(asked, text);
    return wrong.isEmpty() ? wrong : QString("\"%1\" in the path: %2").arg(text.left(LONGEST_VALUE_TOLD), wrong);
  });
}

Terms& Terms::holds(std::function<QString(const Asked&)> rule) {
  contract_->rules.push_back(std::move(rule));
  return *this;
}

Terms& Terms::loggedIn() {
  // Makes judge() return early if there is no merchant, so the two fields below are demanded of
  // logged-in merchants alone.
  contract_->needsLogin = true;
  return has("uid", himself()).has("source", is(MOBILE_CLIENT));
}

QStringList Terms::Contract::judge(const Asked& asked) const {
  // The server refuses these calls because nobody is logged in, so their fields do not matter.
  if (comesFromNobody(asked.call) || (needsLogin && !asked.merchant)) return {};
  QStringList complaints;
  const Untruths& untruths = asked.world.calls.untruths;
  // Do not judge the id of a post, a coupon or the like after a change whose answer is not sent yet, or was garbled.
  // The client cannot know, for example, whether such a post still exists.
  const auto isUnsure = [&](const QMultiMap<QString, QString>& values) {
    return asked.world.calls.isUnsure({.values = values, .uid = asked.call.uid});
  };
  const auto& values = asked.call.values;
  for (auto value = values.begin(); value != values.end(); ++value) {
    const auto field = fields.constFind(value.key());
    QString wrong;
    if (field == fields.cend())
      wrong = "nobody asked for it";
    else if (!isUnsure({{value.key(), *value}}))
      wrong = field->judge(asked, *value);
    // A value among the untruths is excused, even in a field that nobody asked for.
    if (!wrong.isEmpty() && !untruths.has(*value))
      complaints += QString("%1 is \"%2\": %3").arg(value.key(), value->left(LONGEST_VALUE_TOLD), wrong);
  }
  // If an untruth may explain the whole call, missing and repeated fields and the rules are not
  // judged. Complaints about single values stand.
  if (untruths.mayExplain(asked.call)) return complaints;
  for (auto field = fields.begin(); field != fields.end(); ++field) {
    const qsizetype count = values.count(field.key());
    if (count < field->least) complaints += field.key() + " is missing";
    if (count > field->most) complaints += QString("%1 comes %2 times").arg(field.key()).arg(count);
  }
  // Asks about all values at once, because a rule may combine any of them. Skipped rules also
  // record nothing, so the progress of inPages() stays where it was.
  if (isUnsure(values)) return complaints;
  // Rules run in the order in which they were added, even after complaints about fields, so a rule
  // must cope with wrong or missing values.
  for (const auto& rule : rules)
    if (const QString wrong = rule(asked); !wrong.isEmpty()) complaints += wrong;
  return complaints;
}

void nobodyAsks(World& world, const QStringList& names) {
  for (const QString& name : names)
    Terms(world, name).holds([](auto&) { return "no client of a merchant asks for it"; });
}

Judge anything() {
  return [](auto&, auto&) { return QString(); };
}

Judge is(const QString& text) {
  return [=](auto&, const QString& value) { return unless(value == text, "not " + text); };
}

Judge oneOf(const QStringList& texts) {
  return [=](auto&, const QString& value) { return unless(texts.contains(value), "none of " + texts.join(", ")); };
}

Judge oneOf(const QList<qint64>& numbers) {
  QStringList texts;
  // The numbers are compared as text, so "01" does not pass for 1.
  for (const qint64 number : numbers) texts += QString::number(number);
  return oneOf(texts);
}

Judge text(int longest, int shortest) {
  return [=](auto&, const QString& value) {
    const qsizetype length = value.trimmed().size();
    return unless(length >= shortest && length <= longest, QString("%1 characters").arg(length));
  };
}

Judge like(const QString& pattern) {
  return [=, expression = QRegularExpression(QRegularExpression::anchoredPattern(pattern))](
             auto&, const QString& value) { return unless(expression.match(value).hasMatch(), "not like " + pattern); };
}

Judge number(double least, double most) {
  return [=](auto&, const QString& value) {
    bool isNumber = false;
    const double number = value.toDouble(&isNumber);
    return unless(isNumber && number >= least && number <= most, QString("not from %1 to %2").arg(least).arg(most));
  };
}

Judge integer(qint64 least, qint64 most) {
  return [=](auto&, const QString& value) {
    bool isNumber = false;
    const qint64 number = value.toLongLong(&isNumber);
    return unless(isNumber && number >= least && number <= most,
                  QString("no whole number from %1 to %2").arg(least).arg(most));
  };
}

Judge yuan(double most) {
  // The form is checked first: "12", "12.5" and "12.50" pass, but "12.505", ".5" and "1e2" do not,
  // although number() alone would read all of them.
  return [range = number(0, most), form = like(R"(\d+(\.\d{1,2})?)")](const Asked& asked, const QString& value) {
    const QString wrong = form(asked, value);
    return wrong.isEmpty() ? range(asked, value) : wrong;
  };
}

Judge inMilliseconds() {
  // Admits numbers of 13 digits, which begin in September 2001. A present time in seconds has 10
  // digits and is refused.
  return integer(1'000'000'000'000, 9'999'999'999'999);
}

Judge latitude() {
  return number(3, 54);
}

Judge longitude() {
  return number(73, 136);
}

Judge mobile() {
  return like(R"(1\d{10})");
}

Judge webAddress() {
  return [](auto&, const QString& value) {
    const QUrl url(value);
    return unless(url.isValid() && url.scheme().startsWith("http") && !url.host().isEmpty(), "no web address");
  };
}

Judge oneOfThose(const IdRange& range) {
  return [=](auto&, const QString& value) {
    return unless(range.has(value.toULongLong()), QString("not from %1 to %2").arg(range.first).arg(range.last));
  };
}

Judge himself() {
  return [](const Asked& asked, const QString& value) {
    const bool isHe = asked.merchant && value.toULongLong() == asked.merchant->uid;
    // A wrong id is excused only while nobody is logged in; a logged-in merchant must send his
    // own.
    return unless(isHe || isMisled(asked), "not who is logged in");
  };
}

Judge somebody() {
  return [](const Asked& asked, const QString& value) {
    return unless(asked.world.get<People>().find(value.toULongLong()), "nobody");
  };
}

Judge hisPost() {
  return [](const Asked& asked, const QString& value) {
    const quint64 id = value.toULongLong();
    const auto shown = asked.world.get<Posts>().shown(id);
    // The client may not know yet that the post was deleted or the job closed.
    const bool isGone = !shown && (ids::POSTS.has(id) || ids::JOBS.has(id));
    // For a logged-in merchant, a post that is shown must be his. One that is not shown passes if
    // its id lies in the range of posts or jobs, whoever owned it. Other ids are refused.
    const bool isHis = asked.merchant && (isGone || (shown && shown->first == asked.merchant));
    return unless(isHis || isMisled(asked), "no post of his");
  };
}

Judge categoryOfHis() {
  return [](const Asked& asked, const QString& value) {
    if (!asked.merchant) return QString("nobody is logged in");
    const quint32 category = value.toUInt();
    const bool isPosted = std::ranges::count(asked.merchant->posts, category, &Post::category) > 0;
    const bool isCovered = std::ranges::any_of(asked.merchant->membership.vip_infos(), [&](const auto& membership) {
      return std::ranges::any_of(membership.cate_infos(), [&](const auto& one) { return one.cate_id() == category; });
    });
    return unless(isPosted || isCovered, "no category of his");
  };
}

Judge city() {
  return place(1, "city");
}

Judge district() {
  return place(2, "district");
}

Judge businessArea() {
  return place(3, "business area");
}

Judge list(const QString& separator, Judge judge) {
  return [=](const Asked& asked, const QString& value) {
    // Splitting keeps empty parts, so an empty value gives the judge one empty text. Untruths are
    // excused part by part here, because Contract::judge() looks up the value as a whole. The
    // first wrong part ends the check.
    for (const QString& one : value.split(separator))
      if (const QString wrong = judge(asked, one); !wrong.isEmpty() && !asked.world.calls.untruths.has(one))
        return one + ": " + wrong;
    return QString();
  };
}

Judge either(Judge one, Judge other) {
  return [=](const Asked& asked, const QString& value) {
    const QString wrong = one(asked, value);
    return wrong.isEmpty() || other(asked, value).isEmpty() ? QString() : wrong;
  };
}

Judge both(Judge one, Judge other) {
  return [=](const Asked& asked, const QString& value) {
    // The second judge runs only if the first accepts the value, so it can build on that check.
    const QString wrong = one(asked, value);
    return wrong.isEmpty() ? other(asked, value) : wrong;
  };
}

}  // namespace localserver
