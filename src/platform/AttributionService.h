#pragma once

/// Tells the marketing service what players buy and reach.
class AttributionService : public Component {
 public:
  Task Initialize();
  void SendPurchase(double price, const std::string& contentType, const std::string& contentId,
                    const std::string& currency);
  /// Only certain kinds of achievements count.
  void SendAchieve(int32_t achieveNo);

 private:
  using Values = std::vector<std::pair<std::string, std::string>>;
  void SendEvent(std::string name, Values values);
  bool debug = false;
};
