/*
 * Checks typed requests, whose argument and answer types are fixed in the Request constant. Static
 * assertions cover what must and must not compile, and the tests cover what happens when the token
 * runs. A handler either returns its answer or takes a Reply and answers later. The fixture writes
 * each answer, value or failure, into one list, so its order and length show whether a request was
 * answered twice.
 */
#include <gmock/gmock.h>

#include "mvc/BeanBase.h"

namespace velmora {
namespace {

constexpr Request<qint64, QString> NAME_OF{"name_of"};
// The second value is this request's own time-out in milliseconds.
constexpr Request<qint64, QString> NAME_OF_LATER{"name_of_later", 100};
constexpr Request<> FORGET{"forget"};

struct Names : AbstractLogicModel {
  Names() {
    // The three forms of handler: a method that returns an answer, one that is given a Reply, and
    // one without argument or answer.
    serve(NAME_OF, &Names::nameOf);
    serve(NAME_OF_LATER, [this](qint64, auto answer) { call(answer); });
    serve(FORGET, [this] { known.clear(); });
  }
  Outcome<QString> nameOf(qint64 id) {
    if (!known.contains(id)) return Failure{ResultCode::FAIL_SERVER_DATA, "查无此人"};
    return known[id];
  }
  template <class Data>
  void call(Reply<Data> reply) {
    // Moving the reply out lets it be used after the handler has returned. A second request
    // replaces it.
    later = std::move(reply);
  }
  using AbstractLogicModel::serve;

  QHash<qint64, QString> known{{42, "王女士"}};
  Reply<QString> later;
};

// Tests whether the expression compiles. Heard is the parameter of the callback, so a callback for
// the wrong answer type can be tried as well.
template <class Given, class Heard = const Outcome<QString>&>
constexpr bool CAN_SEND = requires(Given given, void (*reply)(Heard)) {
  HandleToken::make(NAME_OF, given, reply);
};
// An int may widen to qint64, but a double must not be cut down to one.
static_assert(CAN_SEND<qint64> && CAN_SEND<int>);
static_assert(!CAN_SEND<QString> && !CAN_SEND<double> && !CAN_SEND<qint64, const Outcome<int>&>);

template <class Handler>
constexpr bool CAN_SERVE = requires(Names names, Handler* handler) {
  names.serve(NAME_OF, handler);
};
// Without a Reply the return value is the answer, so a handler that returns nothing and takes no
// Reply is refused.
static_assert(CAN_SERVE<QString(qint64)> && CAN_SERVE<void(qint64, Reply<QString>)>);
static_assert(!CAN_SERVE<QString(QString)> && !CAN_SERVE<int(qint64)> && !CAN_SERVE<void(qint64)> &&
              !CAN_SERVE<void(qint64, Reply<int>)>);

class Requests : public testing::Test {
 protected:
  void ask(const Request<qint64, QString>& request, int id) {
    HandleToken::make(request, id, [this](const Outcome<QString>& name) {
      // A failure is written as its code followed by its text, so 800001 and 查无此人 become one
      // entry.
      heard << (name ? *name : QString::number(name.failure().code) + name.failure().text);
    })->req(names);
  }
  std::shared_ptr<Names> names = std::make_shared<Names>();
  QStringList heard;
};

TEST_F(Requests, AreAnsweredWithWhatTheHandlerReturns) {
  ask(NAME_OF, 42);
  HandleToken::make(FORGET, {}, [&](const Outcome<Nothing>& done) { heard << (done ? "done" : "failed"); })->req(names);
  // The same id fails now because FORGET has emptied the names in between.
  ask(NAME_OF, 42);
  // Passes the default time-out to show that answered requests do not report again.
  Clock::instance().advance(HandleToken::TIMEOUT_MS);
  EXPECT_EQ(heard, (QStringList{"王女士", "done", "800001查无此人"}));
}

TEST_F(Requests, TakeTheFirstAnswerOfACallOrTheirOwnTimeOut) {
  ask(NAME_OF_LATER, 1);
  names->later(QString("李先生"));
  // The call has its answer already, so this one is dropped.
  names->later(QString("again"));
  ask(NAME_OF_LATER, 2);
  // Reaches the time-out of the second call, heard as "9" with no text; the answer after it comes
  // too late and is not heard.
  Clock::instance().advance(100);
  names->later(QString("late"));
  EXPECT_EQ(heard, (QStringList{"李先生", "9"}));
}

TEST_F(Requests, OfTheSameTextAndOtherTypesAreNotTakenForEachOther) {
  // The text matches a served request but the argument is a QString, so the token is refused with
  // an error instead of being read as a qint64.
  EXPECT_THROW(HandleToken::make(Request<QString, QString>("name_of"), "42")->req(names), MVCError);
}

}  // namespace
}  // namespace velmora
