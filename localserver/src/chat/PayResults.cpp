/*
 * Builds the XML documents that tell a merchant how a payment ended, and keeps them in results_ by
 * charge id. report() creates and pushes a document, repeat() pushes the stored one again, and
 * succeedAfterAll() edits it first. wasTold() checks a receipt against the same documents, so they
 * must stay stored after the push.
 */
#include "localserver/chat/PayResults.h"

#include <QtCore/QRegularExpression>
#include <QtCore/QXmlStreamWriter>

#include "localserver/chat/ChatServer.h"

namespace localserver {
namespace {

constexpr quint32 PAY_RESULT_PUSH = 4;

}  // namespace

PayResults::PayResults(World& world) : messages_(world.get<ChatServer>().messages) {}

QString PayResults::report(quint64 merchant, const QString& orderId, double yuan, bool succeeded) {
  const QString chargeId = ids::PAYMENTS[++lastPayment_], amount = QString::number(yuan, 'f', 2);
  // Creates the entry before results_.size() is used as the message_id below, so the first payment
  // gets 1. As entries are not removed, the number stays unique.
  Result& result = results_[chargeId];
  result.merchant = merchant;
  // The writer fills the stored document in place, which is why repeat() needs just the charge id.
  QXmlStreamWriter xml(&result.document);
  xml.writeStartElement("msg");
  xml.writeTextElement("title", succeeded ? "充值成功" : "充值失败");
  xml.writeTextElement("body",
                       QString(succeeded ? "您充值的%1元已到账。" : "您的%1元充值没有完成，未扣款。").arg(amount));
  xml.writeStartElement("root");
  xml.writeTextElement("result", succeeded ? "success" : "fail");
  xml.writeTextElement("total_fee", amount);
  xml.writeTextElement("pay_charge_id", chargeId);
  xml.writeTextElement("order_id", orderId);
  xml.writeTextElement("account_id", QString::number(merchant));
  xml.writeTextElement("message_id", QString::number(results_.size()));
  // Also closes the elements "root" and "msg", which are still open here.
  xml.writeEndDocument();
  repeat(chargeId);
  return chargeId;
}

void PayResults::repeat(const QString& chargeId) {
  // The charge id must come from report(); at() throws for an unknown one.
  const Result& result = results_.at(chargeId);
  messages_.push(result.merchant, PAY_RESULT_PUSH, result.document);
}

void PayResults::succeedAfterAll(const QString& chargeId) {
  // The message_id and charge id stay as they were. From now on wasTold() accepts a receipt for
  // this message that says "success", and no longer one that says "fail".
  results_.at(chargeId).document.replace("<result>fail<", "<result>success<");
  repeat(chargeId);
}

bool PayResults::wasTold(quint64 merchant, const QString& receipt) const {
  // Captures both elements with their tags, so that the search in the document compares whole
  // values: a receipt for message 1 does not match the document of message 12.
  static const QRegularExpression form(QRegularExpression::anchoredPattern(
      R"(\s*<root>\s*(<result>\w+</result>)\s*(<message_id>\d+</message_id>)\s*</root>\s*)"));
  const auto parts = form.match(receipt);
  return parts.hasMatch() && std::ranges::any_of(results_, [&](const auto& one) {
           const Result& result = one.second;
           return result.merchant == merchant && result.document.contains(parts.captured(1)) &&
                  result.document.contains(parts.captured(2));
         });
}

const World::Member<PayResults> payResults;

}  // namespace localserver
