#pragma once

#include <QtCore/QDateTime>
#include <QtCore/QString>

namespace localserver {

// An id that converts to a number and to its decimal text.
struct Id {
  quint64 number;

  constexpr operator quint64() const { return number; }
  operator QString() const { return QString::number(number); }
  friend QString operator+(const Id& id, const char* text) { return QString(id) + text; }
  friend QString operator+(const char* text, const Id& id) { return text + QString(id); }
};

// The ids of one kind of thing. The ranges in namespace `ids` do not overlap, so that an id of one kind never passes
// for one of another.
struct IdRange {
  quint64 first, last;

  constexpr bool has(quint64 id) const { return first <= id && id <= last; }
  constexpr Id operator[](quint64 place) const { return {first + place}; }
};

namespace ids {

// Ids of people. They lie above 2^53, to expose clients that store ids as floating-point numbers: such a client
// confuses neighbouring ids.
inline constexpr IdRange MERCHANTS{9'268'000'000'000'001, 9'268'000'999'999'999},
    CUSTOMERS{9'269'000'000'000'001, 9'269'000'999'999'999},  // people who view posts and write to merchants
    SEEKERS{9'269'100'000'000'001, 9'269'100'999'999'999},    // who look for a job
    CALLERS{9'269'200'000'000'001, 9'269'200'999'999'999},    // who looked at a recruiter's phone number
    SELLERS{9'271'000'000'000'001, 9'271'000'999'999'999};    // who offer a dealer cars to buy

inline constexpr IdRange POSTS{15'900'000'001, 15'999'999'999},  // merchants' posts, except those that offer jobs
    JOBS{18'400'000'001, 18'499'999'999}, RESUMES{81'200'000'001, 81'299'999'999},
    DELIVERIES{7'300'000'001, 7'399'999'999},  // entries in recruiters' lists of received and downloaded résumés
    CALLS{7'400'000'001, 7'449'999'999},       // looks at a recruiter's phone number before the server's start
    LOOKS{7'450'000'001, 7'499'999'999},       // looks at a recruiter's phone number since the server's start
    OWNER_LISTINGS{17'300'000'001, 17'399'999'999}, OFFERED_CARS{16'100'000'001, 16'199'999'999},
    URGENT_OFFERS{16'200'000'001, 16'299'999'999};

// These ids fit into 32 bits, because some are stored as an int.
inline constexpr IdRange BIDS{88'000'001, 88'999'999}, GROUPS{80'001, 89'999}, COUPONS{30'001, 39'999},
    JOB_PROPOSALS{5'001, 5'999}, COMMENTS{52'080'001, 52'999'999};
// Ids of the two kinds of promotion that are paid per click: click promotions and smart promotions. Each has a
// subscription and a creative (the advertisement that is shown), and a smart promotion also has a campaign.
inline constexpr IdRange SUBSCRIPTIONS{63'000'001, 63'999'999}, CAMPAIGNS{61'000'001, 61'999'999},
    CREATIVES{62'000'001, 62'999'999};

// These ids are sent as text.
inline constexpr IdRange HOUSE_ORDERS{410'000'001, 410'999'999}, APPOINTMENTS{420'000'001, 420'999'999},
    PAYMENTS{430'000'001, 430'999'999};

// Returns where to start numbering orders and payments. The number depends on the time: if it were the same after a
// restart of the server, clients would take a new payment for a known one.
inline quint64 countFromNow() {
  return quint64(QDateTime::currentSecsSinceEpoch() % 900'000);
}

}  // namespace ids
}  // namespace localserver
