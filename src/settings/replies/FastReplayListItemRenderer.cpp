/*
 * Draws a row of the quick reply list in one of three forms, chosen by the record's isNew and
 * isAddNew flags. A label shows stored replies and the add button; a text field takes its place
 * for a new reply. What is typed goes straight into the record, from which the screen later
 * collects it.
 */
#include "settings/replies/FastReplayListItemRenderer.h"

#include "model/RepliesAndGuides.h"
#include "runtime/Frames.h"
#include "settings/parts/SettingsStyles.h"

namespace velmora {
namespace {

constexpr double REPLY_MARGIN = 20;
constexpr Style FastReplyContentNormalStyle{.color = 0x000000, .size = 34, .fontName = fonts::LIGHT};
constexpr Style AddNewFastReplyStyle{.color = 0xF0A422, .size = 35, .fontName = fonts::LIGHT};

}  // namespace

FastReplayListItemRenderer::FastReplayListItemRenderer()
    : SlidingRow({.height = 87, .indent = 60, .buttonWidth = 100, .narrows = true, .lineLeft = REPLY_MARGIN}),
      input_(content->add<TextInput>(views::SettingInputStyle, "请输入回复内容")) {
  for (Element* part : std::initializer_list<Element*>{text_.get(), input_.get()}) part->setSides(REPLY_MARGIN);
  text_->setVerticalCenter(0);
  input_->setPercentHeight(100);
  input_->setPaddingLeft(0);
  input_->addEventListener(EventObject::CHANGE,
                           [this](EventObject&) { record<FastReplyListData>().info = input_->text(); });
  // A tap into the text field only places the cursor. Stop the event here, or the list would mark the row for deletion.
  input_->addEventListener(TouchEvent::CLICK, [](EventObject& event) { event.stopPropagation(); });
}

void FastReplayListItemRenderer::showRecord() {
  const auto& reply = record<FastReplyListData>();
  mark->setSource(reply.isAddNew ? "resource3_0/icon/addFastReplyIcon.png" : "resource3_0/icon/delFastReplyIcon.png");
  text_->setVisible(!reply.isNew);
  text_->setStyle(reply.isAddNew ? AddNewFastReplyStyle : FastReplyContentNormalStyle);
  text_->setText(reply.info);
  input_->setVisible(reply.isNew);
  // The exchange stores the current record and returns the one that got the focus before. If both
  // are the same, the row is only being redrawn, so the text and the cursor are left alone. For
  // rows that are not new, the exchange does not run.
  if (!reply.isNew || std::exchange(focusedFor_, data()).lock() == data()) return;
  input_->setText(reply.info);
  Frames::next(bound([this] { input_->setFocus(); }));
}

}  // namespace velmora
