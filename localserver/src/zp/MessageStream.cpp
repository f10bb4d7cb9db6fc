/*
 * Merges two sources into the cards of a recruiter's message tab: looks at the phone number, which
 * are kept in looks_, and the résumés filed in Resumes. New cards come from apply() and
 * lookAtPhone(), which the timer reaches through live() and bringNext(); once the card exists,
 * tell() pushes a notice about it. A card's sortid is its time in milliseconds. It orders the tab
 * and tells cardsSince() which cards the client already has.
 */
#include "localserver/zp/MessageStream.h"

#include <QtCore/QJsonArray>

#include "localserver/Ids.h"
#include "localserver/zp/HireService.h"
#include "localserver/zp/JobCatalog.h"

namespace localserver {
namespace {

enum StreamCardType { GIVEN_CARD = 3, LOOK_WITH_RESUME = 4, LOOK_WITHOUT_RESUME = 5 };
// The times count seconds online: cards are due after 20, 110, 200 seconds and so on.
constexpr int MOST_STREAM_CARDS = 40, FIRST_CARD_AFTER_S = 20, NEXT_CARD_EVERY_S = 90;

// The XML elements of a notice about a job seeker. The second text is the key in the job seeker's card whose value the
// element contains.
constexpr std::pair<const char*, const char*> NOTICE_FIELDS[] = {{"resumeID", "resumeid"},
                                                                 {"url", "url"},
                                                                 {"userName", "name"},
                                                                 {"sex", "sex"},
                                                                 {"age", "age"},
                                                                 {"phone", "phone"},
                                                                 {"experience", "experience"},
                                                                 {"currentposition", "currentposition"},
                                                                 {"applyposition", "applyposition"},
                                                                 {"senddate", "senddate"},
                                                                 {"updatedate", "updatedate"},
                                                                 {"educational", "educational"},
                                                                 {"type", "type"},
                                                                 {"business", "business"},
                                                                 {"sortId", "sortid"},
                                                                 {"uid", "ruserid"}};

}  // namespace

MessageStream::MessageStream(World& world)
    : world_(world),
      people_(world.get<People>()),
      chat_(world.get<ChatServer>()),
      resumes_(world.get<Resumes>()),
      jobs_(world.get<Jobs>()) {
  HireService& hire = world.get<HireService>();
  hire.onCommand("messageresumelist", [this](Person& recruiter, const HireService::Values& values) {
    return cardsSince(recruiter, values.value("sortid").toLongLong());
  });
  hire.onCommand("getresumebyphone", [this](Person& recruiter, const HireService::Values& values) {
    return callerCard(recruiter, values.value("phone"));
  });
  // The timer is started only with the option lively. visit() relies on this and takes an active
  // timer as the sign for it.
  life_.callOnTimeout([this] { live(); });
  if (world.options.lively) life_.start(std::chrono::seconds(1));
}

void MessageStream::live() {
  // The order of the conditions matters: stays_ grows only while the recruiter is online and has
  // an open job. Time offline pauses the count but does not reset it.
  for (const Person* const person : people_.all())
    if (recruiterOf(person->uid) && chat_.friends.isOnline(person->uid) &&
        ++stays_[person->uid] % NEXT_CARD_EVERY_S == FIRST_CARD_AFTER_S)
      bringNext(person->uid);
}

void MessageStream::bringNext(quint64 recruiter) {
  // The turn passes even if no card results, so a failed application does not hold up the looks.
  const int turn = turns_[recruiter]++ % 3;
  turn == 0 ? apply(recruiter) : lookAtPhone(recruiter, turn == 1);
}

// Whoever is returned has at least one open job. lookAtPhone() needs this, as it divides by the
// number of jobs.
const Person* MessageStream::recruiterOf(quint64 uid) {
  const Person* const person = people_.find(uid);
  return person && !person->recruiter.isEmpty() && !jobs_.openOf(*person).isEmpty() ? person : nullptr;
}

// Lets the job seeker visit the page of the job, but only if customers are simulated (World::Options::lively).
void MessageStream::visit(const Person& recruiter, const Job& job, quint64 seeker) {
  if (!life_.isActive()) return;
  const QString page = world_.webAddress() + "/post/" + QString::number(job.id);
  chat_.peers.visit(seeker, recruiter.uid, {job.id, JobCatalog::ALL_CATEGORIES, job.title}, page);
}

QString MessageStream::apply(quint64 recruiter) {
  const Person* const him = recruiterOf(recruiter);
  const auto filed = him ? resumes_.apply(*him) : std::nullopt;
  if (!filed) return {};
  visit(*him, filed->job, filed->resume->uid);
  tell(recruiter, "003", card(*filed));
  return filed->resume->name;
}

QString MessageStream::lookAtPhone(quint64 recruiter, bool withResume) {
  const Person* const him = recruiterOf(recruiter);
  if (!him) return {};
  QList<QJsonObject>& looks = looks_[recruiter];
  const QList<Job> jobs = jobs_.openOf(*him);
  // The jobs take turns: with 3 open jobs, the looks 0 to 3 go to the jobs 0, 1, 2 and 0.
  const Job& job = jobs[looks.size() % jobs.size()];
  const auto seeker = std::ranges::find_if(resumes_.all(), [&](const Resume& one) {
    const auto isHis = [&](const QJsonObject& look) { return look["ruserid"] == qint64(one.uid); };
    return one.isNear() && !resumes_.filed(*him, one.id) && std::ranges::none_of(looks, isHis);
  });
  if (seeker == resumes_.all().end()) return {};
  // The row is needed in both cases, because ruserid is read from it even when the card shows no
  // résumé. Such a card carries the job's id as its resumeid.
  QJsonObject look = resumes_.row(*him, *seeker);
  if (withResume)
    look["phone"] = seeker->phone;
  else
    look = {{"name", seeker->name},
            {"ruserid", look["ruserid"].toInteger()},
            {"resumeid", qint64(job.id)},
            {"infoid", qint64(job.id)}};
  // The size before the append serves as a running number. Looks are not removed from the list, so
  // it does not repeat for this recruiter.
  look["id"] = qint64(ids::LOOKS[quint64(looks.size())]);
  look["type"] = withResume ? LOOK_WITH_RESUME : LOOK_WITHOUT_RESUME;
  look["applyposition"] = job.work();
  look["sortid"] = World::clock();
  looks.append(look);
  // `job` belongs to a copy of the list, so the view has to be counted on the job in Jobs. It is
  // found there, as the copy was taken in this call.
  ++jobs_.find(*him, job.id)->allViews;
  visit(*him, job, seeker->uid);
  tell(recruiter, "004", look, "zpCheckPhone");
  return seeker->name;
}

void MessageStream::tell(quint64 recruiter, const char* tid, const QJsonObject& card, const QString& dataType) {
  QString elements = dataType.isEmpty() ? "" : "<dataType>" + dataType + "</dataType>";
  // toVariant() turns numbers into text too, where QJsonValue::toString() would give an empty
  // string. A key that the card lacks gives an empty element.
  for (const auto& [element, key] : NOTICE_FIELDS)
    elements += QString("<%1>%2</%1>").arg(element, card[key].toVariant().toString().toHtmlEscaped());
  chat_.messages.push(recruiter, velmora::proto::msg::PUSH_PERSONAL_MSG,
                      QString(R"(<push tid="%1">%2</push>)").arg(tid, elements));
}

QJsonObject MessageStream::card(const FiledResume& filed) const {
  QJsonObject row = resumes_.row(filed);
  row["sortid"] = filed.time.toMSecsSinceEpoch();
  if (filed.free) row["type"] = GIVEN_CARD;
  return row;
}

QJsonArray MessageStream::cardsSince(const Person& recruiter, qint64 sortId) {
  const auto timeOf = [](const QJsonObject& row) { return row["sortid"].toInteger(); };
  // This is a copy: forgotten cards leave the tab but stay in looks_, for looksAt() and for the
  // numbering of new looks.
  QList<QJsonObject> all = looks_[recruiter.uid];
  all.removeIf([&](const QJsonObject& look) {
    return forgotten_.contains({recruiter.uid, look["resumeid"].toInteger()});
  });
  for (const FiledResume& filed : resumes_.filedBy(recruiter)) all.append(card(filed));
  std::ranges::stable_sort(all, std::greater(), timeOf);
  QJsonArray rows;
  // The comparison is strict, so a client that sends its newest sortid does not get that card
  // again.
  for (const QJsonObject& row : all.mid(0, MOST_STREAM_CARDS))
    if (timeOf(row) > sortId) rows.append(row);
  return rows;
}

// An unknown number gives Undefined. If the résumé is already filed with this recruiter, the filed
// card is used, with its own time and type.
QJsonValue MessageStream::callerCard(const Person& recruiter, const QString& phone) {
  const Resume* const resume = resumes_.findByPhone(phone);
  if (!resume) return QJsonValue::Undefined;
  const FiledResume* const filed = resumes_.filed(recruiter, resume->id);
  QJsonObject row = filed ? card(*filed) : resumes_.row(recruiter, *resume);
  row["phone"] = phone;
  row["ruserId"] = row.take("ruserid");
  return row;
}

const World::Member<MessageStream> messageStream;

}  // namespace localserver
