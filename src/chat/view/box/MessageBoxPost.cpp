/*
 * Fills one card layout for the posts of several trades. wordsOf() picks the texts by the card's
 * dynamic type, and headLine() picks the reason for sending by its sendType; commitProperties()
 * puts both into labels made once in the constructor. measure() and layoutContents() share
 * pictureTop(), so the height and the picture's row move together when there is no head line. The
 * message's msgBellData must be a PostChatVo, since card() casts without a check.
 */
#include "chat/view/box/MessageBoxPost.h"

#include "chat/cards/ChatCards.h"
#include "chat/cards/Concession.h"
#include "platform/DeviceLinks.h"
#include "utils/Thumbnail.h"

namespace velmora {
namespace {

constexpr Style PostsChatHeadLabelStyle{.color = 0x40352D, .size = 34, .fontName = fonts::LIGHT, .maxLines = 2};
constexpr Style PostsChatTitleLabelStyle{
    .color = 0x40352D, .size = 32, .fontName = fonts::LIGHT, .lineHeight = 36, .maxLines = 2};
constexpr Style PostsChatReadLabelStyle{.color = 0x99928D, .size = 30, .fontName = fonts::LIGHT};
constexpr Style OWN_FACTS{.color = 0x807873, .size = 32, .fontName = fonts::LIGHT, .lineHeight = 36};
constexpr Style PARTNERS_FACTS{.color = 0xF0EBE6, .size = 32, .fontName = fonts::LIGHT, .lineHeight = 36};

constexpr double FRAME_WIDTH = 140, FRAME_HEIGHT = 110, CARD_GAP = 10;

// The texts on a card that differ between the trades.
struct TradeWords {
  const char* thanks;  // the head line for a partner who has viewed the post
  QString facts = {};
};

TradeWords wordsOf(const PostChatVo& card) {
  if (const auto* const house = dynamic_cast<const PostsFCChatVo*>(&card))
    return {"感谢您看了我的房产信息，欢迎咨询~", house->communityName + ' ' + house->price};
  if (const auto* const job = dynamic_cast<const PostsZPChatVo*>(&card))
    return {"感谢您看了我的招聘信息，欢迎咨询~", job->jobType + ' ' + job->updateTime + "更新"};
  if (const auto* const car = dynamic_cast<const PostsESCChatVo*>(&card))
    return {"感谢您看了我的二手车信息，欢迎咨询~", car->info + '/' + car->price};
  // Other trades get general thanks and no facts, which also lowers the title in layoutContents().
  return {"感谢您看了我的信息，欢迎咨询~"};
}

QString headLine(const QString& sendType, const char* thanks) {
  if (sendType == PostChatVo::FROM_LIST || sendType == PostChatVo::FROM_RECOMMENDATION) return "我为您推荐：";
  if (sendType == PostChatVo::FROM_FOOTPRINT) return thanks;
  // An unknown sendType gives an empty line, and pictureTop() then leaves out its row.
  return sendType == PostChatVo::FROM_CAR ? "我看了您的：" : "";
}

}  // namespace

MessageBoxPost::MessageBoxPost()
    : head_(add<Label>(PostsChatHeadLabelStyle)),
      title_(add<Label>(PostsChatTitleLabelStyle)),
      facts_(add<Label>()),
      read_(add<Label>(PostsChatReadLabelStyle, "已读")),
      defaultPicture_(add<BitmapImage>("resource3_0/chatBox/default.png")),
      picture_(add<Picture>()),
      mark_(add<ConcessionMark>()) {
  picture_->setLoader(&ImageCatchLoader::getInstance());
  picture_->setScaleMode(Picture::ZOOM);
  addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    // A card without a page ignores the tap.
    if (const QUrl page = card().page(); !page.isEmpty()) DeviceLinks::open(page);
  });
}

const PostChatVo& MessageBoxPost::card() const {
  return static_cast<const PostChatVo&>(*data()->msgBellData);
}

void MessageBoxPost::commitProperties() {
  MessageBoxBase::commitProperties();
  if (!data()) return;
  const TradeWords words = wordsOf(card());
  head_->setText(headLine(card().sendType, words.thanks));
  // Fix the width before measuring, because the head line may wrap to a second line and
  // pictureTop() depends on its height.
  head_->setWidth(room());
  title_->setText(card().title);
  facts_->setStyle(data()->isOutgoing ? OWN_FACTS : PARTNERS_FACTS);
  facts_->setText(words.facts);
  // With ownerW 500 and padding 20, room() is 440, which leaves 440 - 140 - 10 = 290 beside the
  // picture.
  for (const auto& beside : {title_, facts_}) beside->setWidth(room() - FRAME_WIDTH - CARD_GAP);
  // Only the value "0" hides the label; an empty value shows it.
  read_->setVisible(card().showRead != u"0");
  picture_->setSource(cardPicture(card().picUrl));
  const auto* const house = dynamic_cast<const PostsFCChatVo*>(&card());
  // Other trades pass an empty value, which replaces the concession of a card shown before.
  mark_->setConcession(house ? Concession::granted(house->concession) : std::nullopt);
  invalidateLayout();
}

double MessageBoxPost::pictureTop() const {
  return padding + (head_->text().isEmpty() ? 0 : getElementPreferredHeight(*head_) + CARD_GAP);
}

void MessageBoxPost::measure() {
  setMeasuredSize(ownerW, pictureTop() + FRAME_HEIGHT + padding);
}

void MessageBoxPost::layoutContents(double width, double height) {
  // Without a message there is no isOutgoing to read for the label's side below.
  if (!data()) return;
  for (const auto& label : {head_, title_, facts_, read_})
    setElementSize(*label, getElementPreferredWidth(*label), getElementPreferredHeight(*label));
  // For a box 500 wide, left is (500 - 440) / 2 = 30 and beside is 30 + 140 + 10 = 180.
  const double left = (width - room()) / 2, top = pictureTop(), beside = left + FRAME_WIDTH + CARD_GAP;
  setElementPosition(*head_, left, padding);
  for (Element* const frame : std::initializer_list<Element*>{defaultPicture_.get(), picture_.get()}) {
    setElementSize(*frame, FRAME_WIDTH, FRAME_HEIGHT);
    setElementPosition(*frame, left, top);
  }
  setElementSize(*mark_, ConcessionMark::SIDE, ConcessionMark::SIDE);
  setElementPosition(*mark_, left, top);
  // A title without facts moves down by 10, away from the picture's top edge. Facts end level with
  // its bottom edge.
  setElementPosition(*title_, beside, facts_->text().isEmpty() ? top + CARD_GAP : top);
  setElementPosition(*facts_, beside, top + FRAME_HEIGHT - facts_->height());
  // The label "已读" tells that the partner has read the card. It stands beside the card, towards the middle of the
  // list.
  const double readLeft = data()->isOutgoing ? -read_->width() : width;
  // This lies outside the box, and measure() does not count it: a label 60 wide stands at -60 for
  // an outgoing card.
  setElementPosition(*read_, readLeft, (height - read_->height()) / 2);
}

}  // namespace velmora
