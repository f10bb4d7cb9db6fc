#pragma once

#include <QtCore/QVariant>
#include <optional>

#include "imsocket/client/ServerReqBase.h"

namespace google::protobuf {
class Message;
}

namespace velmora {

// Carries the members of an item into a protocol message, or out of one. The item says once which member is which
// field, and that serves both ways:
//
//   void fields(Wire& wire) { wire("gid", gid)("add_uid", addUid); }
//
// The member's type and the field's type settle the rest:
// - A number or truth value is always written, and read as 0 where it is absent. Signed or not, the bits stay.
// - A null text or byte string is an absent field; an empty one is present.
// - A text stands for a number by its decimal digits, and is left out when it is none; for bytes by its UTF-8.
// - A list is a repeated field, a record with fields() of its own a nested message, and an optional one may be absent.
// - The verification code of ServerReqBase and ServerRespBase goes along wherever the message has a place for it.
class Wire {
 public:
  using Message = google::protobuf::Message;

  // False when the item is not fit to be sent.
  template <class Item>
  [[nodiscard]] static bool write(Item item, Message& message) {
    Wire wire(message, &message, 0, {});
    wire.record(item);
    if constexpr (std::is_base_of_v<ServerReqBase, Item>) wire.answerChallenge(item);
    return !wire.dropped_;
  }
  // The code and the body are those of the envelope in which the message came.
  template <class Item>
  static std::optional<Item> read(const Message& message, int code, QByteArrayView body) {
    Wire wire(message, nullptr, code, body);
    Item item;
    if constexpr (std::is_base_of_v<ServerRespBase, Item>) wire.takeChallenge(item);
    wire.record(item);
    return wire.dropped_ ? std::nullopt : std::optional(std::move(item));
  }

  // Throws std::logic_error for a field that the message does not have.
  template <class Member>
  Wire& operator()(const char* field, Member& member) {
    if constexpr (isValue<Member>) {
      value(field, SINGLE, member);
    } else if constexpr (requires { member.has_value(); }) {
      if (reading() && has(field)) member.emplace();
      if (member) element(field, SINGLE, *member);
    } else {
      if (reading()) member.resize(count(field));
      for (int index = 0; auto& element : member) this->element(field, index++, element);
    }
    return *this;
  }
  // A text that stands for bytes by their hex digits.
  Wire& hex(const char* field, QString& text);

  // A text that is never null: where the field is absent, it reads as 0 or as empty.
  Wire& given(const char* field, QString& text);

  // For conversions that are more than a list of fields.
  bool reading() const { return !out_; }
  bool has(const char* field) const;
  bool knows(const char* field) const;  // whether the message could have it
  int code() const { return code_; }
  template <class Message>
  const Message& as() const {
    return dynamic_cast<const Message&>(message_);
  }
  bool succeeded() const;
  QByteArrayView body() const { return body_; }
  // There is no item after all: nothing is sent, or the answer comes without content.
  void drop() { dropped_ = true; }

 private:
  static constexpr int SINGLE = -1;
  template <class T>
  static constexpr bool isValue =
      std::is_arithmetic_v<T> || std::is_same_v<T, QString> || std::is_same_v<T, QByteArray>;

  Wire(const Message& message, Message* out, int code, QByteArrayView body)
      : message_(message), out_(out), code_(code), body_(body) {}

  template <class Record>
  void record(Record& item) {
    if constexpr (requires { item.fields(*this); })
      item.fields(*this);
    else if constexpr (!std::is_empty_v<Record> && !addsNothing<Record, ServerReqBase> &&
                       !addsNothing<Record, ServerRespBase>)
      fields(*this, item);  // a record of the modules below, which know no wire
  }
  template <class Record, class Base>
  static constexpr bool addsNothing = std::is_base_of_v<Base, Record> && sizeof(Record) == sizeof(Base);

  template <class Element>
  void element(const char* field, int index, Element& element) {
    if constexpr (isValue<Element>) {
      value(field, index, element);
    } else {
      Wire inner = nested(field, index);
      inner.record(element);
      if (inner.dropped_ && !reading()) removeLast(field);
    }
  }
  template <class Number>
  void value(const char* field, int index, Number& number) {
    using Wide = std::conditional_t<std::is_floating_point_v<Number>, double, qint64>;
    if (reading())
      number = Number(get(field, index).value<Wide>());
    else
      put(field, Wide(number));
  }
  void value(const char* field, int index, QString& text);
  void value(const char* field, int index, QByteArray& bytes);

  // Whole numbers travel as qint64, texts and bytes as QByteArray. An absent field gives an invalid value.
  QVariant get(const char* field, int index) const;
  void put(const char* field, const QVariant& value);
  int count(const char* field) const;
  Wire nested(const char* field, int index) const;
  void removeLast(const char* field);
  void answerChallenge(ServerReqBase& request);
  void takeChallenge(ServerRespBase& answer);

  const Message& message_;
  Message* const out_;  // the same message, while it is written
  const int code_;
  const QByteArrayView body_;
  bool dropped_ = false;
};

}  // namespace velmora
