#pragma once

#include <QtCore/QUrl>
#include <memory>

#include "chat/message/BaseChatVo.h"

namespace velmora {

struct MsgItem;

// A card whose fields are attributes of its "content" element, in a fixed order that other clients rely on.
class AttributeCard : public BaseChatVo {
 public:
  bool xmlToVo(const pugi::xml_node& bell) override;
  void voToXml(pugi::xml_node message) const override;

 protected:
  struct Field {
    const char* attribute;
    QString BaseChatVo::*text = nullptr;
    // If this is not empty, the field is written as a number: 1 for the first of these texts, 2 for the second, and so
    // on. Any other text is not written.
    std::vector<const char*> words = {};
  };
  template <class Card>
  static Field field(const char* attribute, QString Card::*text, std::vector<const char*> words = {}) {
    return {attribute, static_cast<QString BaseChatVo::*>(text), std::move(words)};
  }

  virtual const char* bellType() const = 0;
  virtual const std::vector<Field>& fields() const = 0;
  virtual void readMore(const pugi::xml_node& /*content*/) {}
  virtual void writeMore(pugi::xml_node /*content*/) const {}
};

// --- Cards of posts. The merchant and the partner can send them to each other.

class PostChatVo : public AttributeCard {
 public:
  // Values of sendType: the occasion for the card. A card with FROM_FOOTPRINT answers the partner's visit to a post;
  // the app sends some of these by itself.
  static constexpr char FROM_LIST[] = "1", FROM_FOOTPRINT[] = "2", FROM_RECOMMENDATION[] = "3", FROM_CAR[] = "4";

  QString postUrl;
  QString post_m_Url;  // the page for phones
  QString picUrl;      // if empty, the card shows a default picture
  QString sendType;
  QString showRead = "0";  // "0" until the partner has read the card; any other text means that it was read

  // Returns the web page that a tap on the card opens. Empty if the card contains another kind of address, since a
  // stranger may have sent it.
  QUrl page() const;
};

class PostsFCChatVo : public PostChatVo {
 public:
  QString communityName;
  QString price;
  QString area;
  QString houseType;
  // The discount on the agent's fee: "-1" none, "0" no fee, else how many tenths of the fee are still to be paid. Read
  // it with Concession::granted(), because a received card may contain any text, or none.
  QString concession = "-1";
  QString cateID;

 protected:
  const char* bellType() const override { return "1"; }
  const std::vector<Field>& fields() const override;
};

class PostsZPChatVo : public PostChatVo {
 public:
  QString updateTime;
  QString jobType;

 protected:
  const char* bellType() const override { return "2"; }
  const std::vector<Field>& fields() const override;
};

class PostsESCChatVo : public PostChatVo {
 public:
  QString info;  // three facts of the car, joined by "/"
  QString price;

 protected:
  const char* bellType() const override { return "3"; }
  const std::vector<Field>& fields() const override;
};

class PostsOtherChatVo : public PostChatVo {
 protected:
  const char* bellType() const override { return "4"; }
  const std::vector<Field>& fields() const override;
};

// --- Cards that are made on this device, and never sent

// A footprint: the partner has viewed one of the merchant's posts.
class UiyFKZJChatVo : public AttributeCard {
 public:
  // Returns the footprint in this message; null if there is none, or if it cannot be read.
  static std::shared_ptr<UiyFKZJChatVo> in(const MsgItem& message);

  QString businessType;      // "房源", "招聘" or "二手车"; empty in all footprints that this version makes
  QString isAnswered = "0";  // "0" until the merchant has answered

  bool isOpen() const { return isAnswered == u"0"; }

 protected:
  const char* bellType() const override { return "20"; }
  const std::vector<Field>& fields() const override;
};

// A selected customer, whom the site has picked for the merchant. The title is the customer's message.
class UiyYHTJChatVo : public AttributeCard {
 protected:
  const char* bellType() const override { return "21"; }
  const std::vector<Field>& fields() const override;
};

// A recommended customer, who is looking for a house. The title says where and at what price.
class UiyZNTJChatVo : public AttributeCard {
 public:
  QString houseType;  // "二手房" or "租房"

 protected:
  const char* bellType() const override { return "22"; }
  const std::vector<Field>& fields() const override;
};

// A house-requirement order: a customer asks agents to offer a house.
class UiyZFDJJChatVo : public AttributeCard {
 public:
  qint32 distance = 0;  // how many metres the order is away from the merchant; 0 if unknown
  qint32 leftTime = 0;

 protected:
  const char* bellType() const override { return "23"; }
  const std::vector<Field>& fields() const override;
  void readMore(const pugi::xml_node& content) override;
  void writeMore(pugi::xml_node content) const override;
};

}  // namespace velmora
