#pragma once
#include "net/messages/Equipment.h"
#include "ui/framework/FrameWindowAbstract.h"

struct BuffAffectInfo;
struct ChrStatResponsePacket;

/// A titled group of lines, and the lines: a name, a number, and perhaps the highest that it can become.
class CorrectionEffectCellGroup;

/// A page with everything that makes the character stronger.
class CorrectionEffectCellListContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* templatePath = "UGUI/CorrectionEffect/CorrectionEffectCellListContentView";
  Ref<CorrectionEffectCellGroup> groupTemplate;
  Ref<Label> _attentionText;
  void OnCreated() override;
  void Widgets(Template& t) override;
};

class CorrectionEffectCellListContentViewController
    : public FrameContentViewControllerAbstract<CorrectionEffectCellListContentView> {
 public:
  enum class EffectType : int32_t { BaseStatus, Status, RandomStatus, BattleSupport, DamageEffect };
  static constexpr std::array allEffectTypes{EffectType::BaseStatus, EffectType::Status, EffectType::RandomStatus,
                                             EffectType::BattleSupport, EffectType::DamageEffect};

  static CorrectionEffectCellListContentViewController* Create();
  /// Adds these groups, in this order.
  void UpdateContent(std::vector<EffectType> showTypes = {allEffectTypes.begin(), allEffectTypes.end()}) {
    StartTask(Fill(std::move(showTypes)));
  }

 private:
  Task Fill(std::vector<EffectType> showTypes);
};
