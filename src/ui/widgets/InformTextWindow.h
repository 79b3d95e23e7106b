#pragma once
#include "engine/Graphics.h"
#include "types/InventoryType.h"
#include "ui/framework/UIUtil.h"

struct ItemElement;

/// Short texts at the upper edge of the screen: toasts, which pass, and texts that stay until they are taken away.
class InformTextWindow : public Component {
 public:
  static constexpr const char* UI_PATH = "UGUI/InformTextWindow/InformTextWindow";
  static constexpr float CONTENT_LIFE_TIME = 3;  ///< seconds
  static constexpr size_t CONTENT_DISP_MAX = 5, CONTENT_POOL_MAX = 5;

  static InformTextWindow* instance();
  static bool existInstance() { return _instance.alive(); }
  /// Where news begin, below a battle's clock and goals.
  static float BelowHeader();
  /// Something is shown or waits to be.
  static bool isAnyExist();

  /// With the duplication check, a text that is shown or waits already is not shown again.
  static void ShowText(std::string message, bool isDuplicationCheck = false,
                       Color textColor = UIUtil::DefaultBaseColor2, float dispTime = CONTENT_LIFE_TIME);
  static void ShowText(std::string message, bool isDuplicationCheck, float dispTime) {
    ShowText(std::move(message), isDuplicationCheck, UIUtil::DefaultBaseColor2, dispTime);
  }

  /// Gives the key by which the text is taken away.
  static int32_t ShowPersistentText(std::string message, bool isDuplicationCheck = false,
                                    Color textColor = UIUtil::DefaultBaseColor2);
  /// The text is asked for in every frame.
  static int32_t ShowPersistentText(Function<std::string()> getmessage, bool isDuplicationCheck = false,
                                    Color textColor = UIUtil::DefaultBaseColor2);
  static void DeletePersistentText(int32_t keyIndex);
  /// -1 when there is none.
  static int32_t GetPersistentTextKey(std::string_view message);
  static void ClearAllText();

  /// For an item that was picked up: a line in the chat, and a toast for rare ones.
  static void ShowGainItemWindow(const ItemElement* element, int32_t relicItemValue, int32_t itemCnt,
                                 InventoryType inventoryType);
  /// For an item that was made.
  static void ShowGainItemWindow(const ItemElement* element, int32_t itemCnt);

  void OnCreated() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  struct Element {
    std::optional<std::string> rawText;
    Function<std::string()> getText;
    Color textColor;
    std::optional<float> dispTime;  ///< absent for texts that stay
  };
  struct DispContent {
    Element element;
    Ref<SceneObject> place;  ///< in the column
    Ref<Label> text;
    float passTime = 0, lifeTime = 0;
    int32_t keyNo = 0;
    bool deleted = false;
  };
  void ChoosePlace();
  DispContent GenerateContents(Element element);
  int32_t ShowPersistent(Element element);
  bool RemoveCheckOrUpdate(DispContent& content);
  void UpdateText(DispContent& content);
  void Release(DispContent& content);

  static inline Ref<InformTextWindow> _instance;
  Ref<SceneObject> parentTrans;
  Ref<Label> originText;
  std::vector<DispContent> contentList, persistentContentList;
  std::vector<Ref<SceneObject>> pool;
  std::vector<Element> requestList;
  int32_t contentKeyNo = 0;
  size_t allCount = 0;
  bool isJam = false;
};
