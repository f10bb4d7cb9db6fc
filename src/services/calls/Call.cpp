/*
 * Sends a call through `send_` and turns the received text into data: readText() delivers the
 * text, start() parses it and opens the envelope, and then the reader runs.
 */
#include "services/calls/Call.h"

#include "runtime/DLogger.h"
#include "services/changes/Changes.h"

namespace velmora {
namespace {

void traceFailure(const QString& name, const Failure& failure) {
  DLogger::log(name + '.' + QString::number(failure.serverCode ? failure.serverCode : failure.code), DLogger::WARN);
}

}  // namespace

Call Call::changing() const {
  DLogger::log(name_ + " changes", DLogger::DEBUG);
  return with(&Call::manner_, {Changes::LISTENING_MS, true});
}

void Call::readText(const Reply<QString>& reply) const {
  DLogger::log(name_);
  // Copies the name, since the Call may be a temporary that is gone when the answer comes.
  send_(manner_, [name = name_, reply](const Outcome<QString>& text) {
    if (!text) traceFailure(name, text.failure());
    reply(text);
  });
}

void Call::confirm(const Reply<Nothing>& reply) const {
  // Goes through read(), so that a refusal found in the envelope still reaches `reply` as a
  // failure.
  read([](const Json&) { return Nothing(); }, reply);
}

void Call::start(const std::optional<Envelope>& envelope, const Reply<Json>& reply) const {
  readText([name = name_, envelope, reply](const Outcome<QString>& text) {
    // readText() has logged this failure already.
    if (!text) return reply(text.failure());
    const Json page = Json::parse(*text);
    if (!page.hasValue()) {
      DLogger::log(name + ".json error", DLogger::WARN);
      return reply(Failure{ResultCode::FAIL_SERVER});
    }
    const Outcome<Json> data = envelope ? envelope->open(page) : page;
    if (!data) traceFailure(name, data.failure());
    reply(data);
  });
}

}  // namespace velmora
