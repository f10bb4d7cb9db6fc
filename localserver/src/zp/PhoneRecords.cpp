/*
 * Serves the list of looks at a recruiter's phone number, one page at a time. Looks known to
 * MessageStream come first, newest on top, followed by up to 45 made-up ones. These are not
 * stored: recordsOf() builds them anew for each request from the résumés, the recruiter's posts
 * and the start time.
 */
#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>

#include "localserver/Ids.h"
#include "localserver/line/Paging.h"
#include "localserver/web/WebServices.h"
#include "localserver/zp/MessageStream.h"
#include "localserver/zp/Resumes.h"
#include "user/Profile.pb.h"

namespace localserver {
namespace {

// Lists the people who have looked at a recruiter's phone number. Those since the start of the server come from
// MessageStream, the older ones are made up here.
class PhoneRecords {
 public:
  explicit PhoneRecords(World& world)
      : people_(world.get<People>()), resumes_(world.get<Resumes>()), stream_(world.get<MessageStream>()) {
    WebServices& web = world.get<WebServices>();
    web.http.on("/zhaopin/transimit/getphonenumber", web.loggedIn([this](const HttpRequest& request) {
      const Person& recruiter = *people_.find(request.value("uid").toULongLong());
      QList<QJsonObject> all = recordsOf(recruiter);
      // looksAt() has the oldest first, so prepending one by one puts the newest on top.
      for (QJsonObject look : stream_.looksAt(recruiter)) {
        look["ruserId"] = look["ruserid"];
        all.prepend(look);
      }
      QJsonArray rows;
      for (const QJsonObject& row : pageOf(all, request.value("p").toUInt(), PAGE_SIZE)) rows.append(row);
      const QJsonDocument answer(QJsonObject{{"resultcode", 0}, {"resultmsg", ""}, {"result", rows}});
      return answered(QString::fromUtf8(answer.toJson(QJsonDocument::Compact)));
    }));
  }

 private:
  static constexpr int COUNT = 45, PAGE_SIZE = 20, WITH_PHONE = 4, WITHOUT_PHONE = 5;
  // This is 5 h 21 min 40 s, so 45 records reach back about ten days.
  static constexpr qint64 APART_MS = 19'300'000;

  QList<QJsonObject> recordsOf(const Person& recruiter) {
    QList<QJsonObject> records;
    if (recruiter.recruiter.isEmpty() || recruiter.posts.isEmpty()) return records;
    for (const Resume& resume : resumes_.all()) {
      // Counts the records so far, not the résumés, so skipped résumés leave no gap. The id, the
      // time and the kind of record follow from it.
      const qsizetype place = records.size();
      if (place == COUNT) break;
      if (!resume.isNear()) continue;
      // The places 1, 5, 9 and so on up to 41 become visitors without a résumé.
      QJsonObject record = place % 4 == 1 ? visitor(place) : seeker(recruiter, resume);
      record["id"] = qint64(ids::CALLS[quint64(place)]);
      record["sortid"] = started_ - (place + 1) * APART_MS;
      record["applyposition"] = recruiter.posts[place % recruiter.posts.size()].text.section(' ', 1, 1);
      records.append(record);
    }
    return records;
  }

  QJsonObject seeker(const Person& recruiter, const Resume& resume) const {
    QJsonObject record = resumes_.row(recruiter, resume);
    record["type"] = WITH_PHONE;
    record["phone"] = resume.phone;
    return record;
  }

  QJsonObject visitor(qsizetype place) {
    namespace user = velmora::proto::user;
    // Place 1 gives 31890157. Number and uid depend on the place alone, so recruiters share these
    // visitors, and the check below adds each just once.
    const QString number = QString::number(30'517'246 + place * 1'372'911);
    Person person;
    person.uid = ids::CALLERS[quint64(place)];
    person.profile = {{user::USER_FILED_USER_NAME, "fk" + number},
                      {user::USER_FIELD_NICK_NAME, "访客" + number},
                      {user::USER_FIELD_MOBILE_STATUS, "1"}};
    if (!people_.find(person.uid)) people_.add(person);
    return {{"type", WITHOUT_PHONE}, {"name", "访客" + number}, {"ruserId", qint64(person.uid)}};
  }

  People& people_;
  Resumes& resumes_;
  MessageStream& stream_;
  // Fixed at construction, so that the made-up times do not move from one request to the next.
  const qint64 started_ = World::clock();
};

const World::Member<PhoneRecords> phoneRecords;

}  // namespace
}  // namespace localserver
