#pragma once

#include <QtCore/QVariant>
#include <optional>

#include "imsocket/client/ServerReqBase.h"

namespace google::protobuf {
class Message;
}

namespace velmora {

// Converts between a request or an answer and its protocol message. The request or answer lists its members in
// fields(), which is used for both directions:
//
//   void fields(Wire& wire) { wire("gid", gid)("add_uid", addUid); }
//
// The types of the member and of the message's field decide the conversion:
// - A number or bool is always written. An absent field is read as 0.
// - A null QString or QByteArray, or an empty std::optional, stands for an absent field.
// - In a numeric field, a QString is written as a number, or as 0 if it is empty. It is left out if it is no number.
// - A list is a repeated field. A type with its own fields() is a nested message; put it in a list or a std::optional.
// - The verification code of ServerReqBase and ServerRespBase needs no entry in fields().
class Wire {
 public:
  using Message = google::protobuf::Message;

  // Writes the item to the message. Returns false if the item called drop(): the message must not be sent.
  template <class Item>
  [[nodiscard]] static bool write(Item item, Message& message) {
    Wire wire(message, &message, 0, {});
    wire.record(item);
    if constexpr (std::is_base_of_v<ServerReqBase, Item>) wire.answerChallenge(item);
    return !wire.dropped_;
  }
  // Reads an item; nullopt if its fields() has called drop(). `code` and `body` are those of the message's envelope.
  template <class Item>
  static std::optional<Item> read(const Message& message, int code, QByteArrayView body) {
    Wire wire(message, nullptr, code, body);
    Item item;
    if constexpr (std::is_base_of_v<ServerRespBase, Item>) wire.takeChallenge(item);
    wire.record(item);
    return wire.dropped_ ? std::nullopt : std::optional(std::move(item));
  }

  // Writes the member to the field, or reads it from there. Throws std::logic_error if the message's type has no such
  // field, but not for an empty value, which is not written.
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
  // Converts between hex digits in the text and bytes in the field.
  Wire& hex(const char* field, QString& text);

  // Like operator(), but reads an absent field as an empty text, or as "0" if it is numeric, and not as null.
  Wire& given(const char* field, QString& text);

  // The functions below are for a fields() that does more than convert members, such as check the result code.
  bool reading() const { return !out_; }
  bool has(const char* field) const;
  bool knows(const char* field) const;  // whether the message's type has this field
  int code() const { return code_; }
  template <class Message>
  const Message& as() const {
    return dynamic_cast<const Message&>(message_);
  }
  bool succeeded() const;
  QByteArrayView body() const { return body_; }
  // Call it in fields() to reject the item:
  // - A request is not sent, and its callback is not called. If a nested part of the request calls drop(), the request
  //   is sent without this part.
  // - An answer reaches the caller without content. In a nested part of an answer, drop() has no effect.
  // - A notification is treated like one that does not decode (see Service::Unreadable).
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
      // Calls the free function fields(Wire&, Record&). It exists mostly for types whose own module does not know Wire.
      fields(*this, item);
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

  // Returns a whole number as qint64, a text or bytes as QByteArray; an invalid QVariant if the field is absent.
  QVariant get(const char* field, int index) const;
  void put(const char* field, const QVariant& value);
  int count(const char* field) const;
  Wire nested(const char* field, int index) const;
  void removeLast(const char* field);
  void answerChallenge(ServerReqBase& request);
  void takeChallenge(ServerRespBase& answer);

  const Message& message_;
  Message* const out_;  // the message that is written, the same as message_; null when reading
  const int code_;
  const QByteArrayView body_;
  bool dropped_ = false;
};

}  // namespace velmora
