/*
 * Builds an ordinary message's parts from its data and stacks them in one column.
 * commitProperties() makes the pictures and the voice part anew and refills the text. measure()
 * and layoutContents() then walk the same list from parts(), so the bubble's size and the
 * positions inside it agree. Taps leave the box as events sent through tell(), except on a picture
 * that is already shown, which is opened directly.
 */
#include "chat/view/box/MessageBoxCommon.h"

#include "chat/talk/MsgLinkClickEvent.h"
#include "model/Chat.h"
#include "platform/PlatformManager.h"
#include "runtime/DLogger.h"

namespace velmora {
namespace {

constexpr double TEXT_SIZE = 34, LINE_HEIGHT = 50;
constexpr double PARTS_GAP = 12;

// Returns the message's text as HTML. Tags that somebody has typed are shown as text. Only the font colour in the app's
// own note about a discount is applied.
QString shownText(const MsgItem& message) {
  // The pattern accepts six upper-case hex digits and a single digit, so other typed markup stays
  // escaped. Group 1 runs from the word "font" to that digit, and the replacement puts real
  // brackets around it.
  static const QRegularExpression note(R"(此房享受中介费&lt;(font color="#[0-9A-F]{6}">\d)&lt;/font>折优惠)");
  QString html = message.htmlText();
  // A received message with the same words keeps its tag as visible text.
  return message.isOutgoing ? html.replace(note, "此房享受中介费<\\1</font>折优惠") : html;
}

}  // namespace

MessageBoxCommon::MessageBoxCommon() {
  text->addEventListener(TextLabel::LINK, listener(this, &MessageBoxCommon::onLink));
  addEventListener(TouchEvent::CLICK, listener(this, &MessageBoxCommon::onTap));
}

void MessageBoxCommon::commitProperties() {
  MessageBoxBase::commitProperties();
  if (!data()) return;
  showPictures();
  showVoice();
  showText();
  invalidateLayout();
}

void MessageBoxCommon::showText() {
  TextStyle format;
  format.fontName = fonts::LIGHT;
  format.sizePx = TEXT_SIZE;
  format.lineHeightPx = LINE_HEIGHT;
  format.color = data()->isOutgoing ? 0xFF40352D : 0xFFFFFFFF;
  format.wrap = true;
  text->setFormat(format);
  text->setMaxWidth(std::floor(ownerW - 2 * paddingX()));
  text->setHtmlText(shownText(*data()));
  text->setVisible(!data()->text.isEmpty());
}

void MessageBoxCommon::showPictures() {
  // std::exchange() empties the list first, so the indexes taken from pictures.size() below start
  // at 0 again.
  for (const auto& picture : std::exchange(pictures, {})) picture->destroy();
  for (const auto& item : data()->picUrl) {
    const auto picture = add<MsgPicDisplayer>(int(pictures.size()), item, ownerW - 2 * paddingX());
    picture->addEventListener(TouchEvent::CLICK, listener(this, &MessageBoxCommon::onPicture));
    pictures.push_back(picture);
  }
}

void MessageBoxCommon::showVoice() {
  if (voice) voice->destroy();
  voice = nullptr;
  const auto& clip = data()->msgVoiceData;
  if (!clip || clip->voiceMd5.isEmpty()) return;
  // Set the type before the displayer is made: its constructor picks the busy indicator's colour
  // by it.
  clip->voiceType = data()->isOutgoing ? MsgVoiceData::OWN : MsgVoiceData::RECEIVED;
  voice = add<MsgVoiceDisplayer>(clip);
}

// Returns the visible parts, from top to bottom.
std::vector<Element*> MessageBoxCommon::parts() const {
  std::vector<Element*> all;
  // Hidden text is left out, so it adds no gap above the first picture.
  if (text->visible()) all.push_back(text.get());
  for (const auto& picture : pictures) all.push_back(picture.get());
  if (voice) all.push_back(voice.get());
  return all;
}

void MessageBoxCommon::measure() {
  double width = 0, height = 0;
  for (const Element* part : parts()) {
    // The gap goes only between parts: text 50 high and a picture 84 high give 50 + 12 + 84 = 146.
    if (height > 0) height += PARTS_GAP;
    width = std::max(width, part->preferredWidth());
    height += part->preferredHeight();
  }
  if (parts().empty()) width = height = LINE_HEIGHT;  // a smaller bubble has no room for its corners
  setMeasuredSize(std::min(ownerW, std::ceil(width + 2 * paddingX())), std::ceil(height + 2 * paddingY()));
}

void MessageBoxCommon::layoutContents(double, double) {
  double top = paddingY();
  for (Element* part : parts()) {
    setElementSize(*part, part->preferredWidth(), part->preferredHeight());
    setElementPosition(*part, paddingX(), std::round(top));
    top += part->height() + PARTS_GAP;
  }
}

// --- Taps on the voice recording, on links and on pictures

void MessageBoxCommon::onTap(TouchEvent&) {
  if (!voice) return;
  MsgVoiceClickEvent event;
  event.clickMsgVoice = voice;
  tell(std::move(event));
}

void MessageBoxCommon::onLink(LinkEvent& event) {
  event.stopPropagation();
  const QString link = QString(event.href).remove("event:").trimmed();
  DLogger::log("Link点击：" + link);
  if (link.isEmpty()) return;
  const QStringList parts = link.split(',');
  // Exactly two parts send the second as the argument: "a,b" sends a with b, but "a" and "a,b,c"
  // send a alone.
  tell(MsgLinkClickEvent(data(), parts[0], parts.size() == 2 ? std::any(parts[1]) : std::any()));
}

void MessageBoxCommon::onPicture(TouchEvent& event) {
  const auto* const picture = dynamic_cast<MsgPicDisplayer*>(event.currentTarget());
  if (!picture || picture->state() == MsgPicDisplayer::LOADING) return;
  // A missing or broken picture has no file to open, so the tap sends its index instead.
  if (picture->state() != MsgPicDisplayer::SHOWN)
    return tell(MsgLinkClickEvent(data(), MsgLinkType::PIC, picture->index));
  QString file = picture->picUrlItem->url.value();
  if (file.startsWith("file://")) file.remove(0, 7);
  PlatformManager::instance().fileManager().openImage(file);
}

}  // namespace velmora
