#pragma once

#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "zp/ZPTalentSelectionVo.h"
#include "zp/parts/TapArea.h"

namespace velmora {

using OnTalent = std::function<void(const ZPTalentPtr&)>;

// A recommended job seeker in two lines. At the left is the mark of an invitation, at the right the button to chat.
class TalentRow : public Pressable<RecordRow<ZPTalentSelectionVo>> {
 protected:
  // The row's text leaves room for a tick box (INVITABLE), or for the invitation mark and the chat button (INVITED).
  enum Form { INVITABLE, INVITED };

  explicit TalentRow(const OnTalent& talk);

  void showLines(const ZPTalentSelectionVo& talent, Form form);
  std::function<void()> withTalent(const OnTalent& handler);
  void drawBackground(double, double) override { drawGround(PLAIN, lines_->left().value_or(0)); }

  const std::shared_ptr<BitmapImage> doneMark;
  const std::shared_ptr<TapArea> talkButton;

 private:
  struct Line {
    std::shared_ptr<Label> lead, rest;
  };

  Line addLine(const Style& leadStyle, double gap);

  const std::shared_ptr<VGroup> lines_ = content->add<VGroup>();
  Line first_, second_;
};

// A row of the recommended job seekers. A job seeker can be ticked until they are invited, and chatted with afterwards.
class ZPTalentSelectionItemRenderer : public TalentRow {
 public:
  ZPTalentSelectionItemRenderer(const OnTalent& check, const OnTalent& talk);

 private:
  void show(const ZPTalentSelectionVo& talent) override;

  const std::shared_ptr<TickArea> checkBox_;
};

// The progress of an animation that marks the invited job seekers in a list, one after the other. `timeComplete` is
// true once it has ended. All rows of the list share this object.
struct InvitationCount {
  int currentIndex = 0;
  bool timeComplete = false;
};

// A row of the feedback screen. Its mark appears when the animation reaches the row, its chat button when the animation
// ends.
class ZPFeedbackItemRenderer : public TalentRow {
 public:
  ZPFeedbackItemRenderer(std::shared_ptr<const InvitationCount> count, const OnTalent& talk)
      : TalentRow(talk), count_(std::move(count)) {}

 private:
  void show(const ZPTalentSelectionVo& talent) override;

  const std::shared_ptr<const InvitationCount> count_;
};

}  // namespace velmora
