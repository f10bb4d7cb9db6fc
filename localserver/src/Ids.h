#pragma once

#include <QtCore/QDateTime>
#include <QtCore/QString>

namespace localserver {

// A number that also goes as text.
struct Id {
  quint64 number;

  constexpr operator quint64() const { return number; }
  operator QString() const { return QString::number(number); }
  friend QString operator+(const Id& id, const char* text) { return QString(id) + text; }
  friend QString operator+(const char* text, const Id& id) { return text + QString(id); }
};

// The numbers of one kind of thing. No two kinds share any, so that none passes for another.
struct IdRange {
  quint64 first, last;

  constexpr bool has(quint64 id) const { return first <= id && id <= last; }
  constexpr Id operator[](quint64 place) const { return {first + place}; }
};

namespace ids {

// Beyond 2^53, where a floating-point number no longer tells one from the next.
inline constexpr IdRange MERCHANTS{9'268'000'000'000'001, 9'268'000'999'999'999},
    CUSTOMERS{9'269'000'000'000'001, 9'269'000'999'999'999},  // who write, visit and look for something
    SEEKERS{9'269'100'000'000'001, 9'269'100'999'999'999},    // for a job
    CALLERS{9'269'200'000'000'001, 9'269'200'999'999'999},    // who rang a recruiter
    SELLERS{9'271'000'000'000'001, 9'271'000'999'999'999};    // of cars to buy

inline constexpr IdRange POSTS{15'900'000'001, 15'999'999'999},  // the merchants' own, jobs apart
    JOBS{18'400'000'001, 18'499'999'999}, RESUMES{81'200'000'001, 81'299'999'999},
    DELIVERIES{7'300'000'001, 7'399'999'999},  // a résumé that came to a job
    CALLS{7'400'000'001, 7'449'999'999},       // recorded for a recruiter
    LOOKS{7'450'000'001, 7'499'999'999},       // at a recruiter's job
    OWNER_LISTINGS{17'300'000'001, 17'399'999'999}, OFFERED_CARS{16'100'000'001, 16'199'999'999},
    URGENT_OFFERS{16'200'000'001, 16'299'999'999};

// These have 32 bits.
inline constexpr IdRange BIDS{88'000'001, 88'999'999}, GROUPS{80'001, 89'999}, COUPONS{30'001, 39'999},
    JOB_PROPOSALS{5'001, 5'999}, COMMENTS{52'080'001, 52'999'999};
// Of the two kinds of promotion that are paid by the click.
inline constexpr IdRange SUBSCRIPTIONS{63'000'001, 63'999'999}, CAMPAIGNS{61'000'001, 61'999'999},
    CREATIVES{62'000'001, 62'999'999};

// These go as text.
inline constexpr IdRange HOUSE_ORDERS{410'000'001, 410'999'999}, APPOINTMENTS{420'000'001, 420'999'999},
    PAYMENTS{430'000'001, 430'999'999};

// Where a server begins to count what clients remember, so that after its restart nothing new looks known.
inline quint64 countFromNow() {
  return quint64(QDateTime::currentSecsSinceEpoch() % 900'000);
}

}  // namespace ids
}  // namespace localserver
