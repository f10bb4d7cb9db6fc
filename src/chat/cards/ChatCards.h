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
    // For a field that travels as a number: the words for 1, 2 and so on. Another text is left out.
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

// --- Posts. They travel to the partner, and come from partners the same way.

class PostChatVo : public AttributeCard {
 public:
  // What put the card into the chat.
  static constexpr char FROM_LIST[] = "1", FROM_FOOTPRINT[] = "2", FROM_RECOMMENDATION[] = "3", FROM_CAR[] = "4";

  QString postUrl;
  QString post_m_Url;  // for phones
  QString picUrl;      // empty for a default picture
  QString sendType;
  QString showRead = "0";  // anything else once the partner has read it

  // What a tap opens; empty unless it is an address of the web, for it may come from anyone.
  QUrl page() const;
};

class PostsFCChatVo : public PostChatVo {
 public:
  QString communityName;
  QString price;
  QString area;
  QString houseType;
  QString concession = "-1";  // of the agent's fee: "-1" none, "0" no fee, else that many tenths of it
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

// --- Made on this device, and never sent

// The partner looked at one of the merchant's posts.
class UiyFKZJChatVo : public AttributeCard {
 public:
  // Null also for a message that holds one but is shown as something else.
  static std::shared_ptr<UiyFKZJChatVo> in(const MsgItem& message);

  QString businessType;      // "房源", "招聘" or "二手车"
  QString isAnswered = "0";  // anything else once the merchant has answered

  bool isOpen() const { return isAnswered == u"0"; }

 protected:
  const char* bellType() const override { return "20"; }
  const std::vector<Field>& fields() const override;
};

// A customer who was recommended to the merchant; the title is what he wrote.
class UiyYHTJChatVo : public AttributeCard {
 protected:
  const char* bellType() const override { return "21"; }
  const std::vector<Field>& fields() const override;
};

// The partner looks for a kind of house; the title says where and for how much.
class UiyZNTJChatVo : public AttributeCard {
 public:
  QString houseType;  // "二手房" or "租房"

 protected:
  const char* bellType() const override { return "22"; }
  const std::vector<Field>& fields() const override;
};

// A house-requirement order.
class UiyZFDJJChatVo : public AttributeCard {
 public:
  qint32 distance = 0;  // m
  qint32 leftTime = 0;

 protected:
  const char* bellType() const override { return "23"; }
  const std::vector<Field>& fields() const override;
  void readMore(const pugi::xml_node& content) override;
  void writeMore(pugi::xml_node content) const override;
};

}  // namespace velmora
