#pragma once

#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "zp/ZPTalentSelectionVo.h"
#include "zp/parts/TapArea.h"

namespace velmora {

using OnTalent = std::function<void(const ZPTalentPtr&)>;

// A recommended job seeker in two lines, between the mark of his invitation and the button to talk to him.
class TalentRow : public Pressable<RecordRow<ZPTalentSelectionVo>> {
 protected:
  enum Form { INVITABLE, INVITED };  // the second leaves room for mark and button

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

// In the list of the recommended: he can be ticked until he is invited, and talked to afterwards.
class ZPTalentSelectionItemRenderer : public TalentRow {
 public:
  ZPTalentSelectionItemRenderer(const OnTalent& check, const OnTalent& talk);

 private:
  void show(const ZPTalentSelectionVo& talent) override;

  const std::shared_ptr<TickArea> checkBox_;
};

// How far the feedback has counted the invitations. Its rows share it.
struct InvitationCount {
  int currentIndex = 0;
  bool timeComplete = false;
};

// In the feedback: his mark comes when he is counted, the button when all are.
class ZPFeedbackItemRenderer : public TalentRow {
 public:
  ZPFeedbackItemRenderer(std::shared_ptr<const InvitationCount> count, const OnTalent& talk)
      : TalentRow(talk), count_(std::move(count)) {}

 private:
  void show(const ZPTalentSelectionVo& talent) override;

  const std::shared_ptr<const InvitationCount> count_;
};

}  // namespace velmora
