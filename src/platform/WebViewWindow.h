#pragma once
#include "engine/WebView.h"

class UIPanel;

/// A web page laid over a part of the screen.
class WebViewWindow : public Component {
 public:
  /// Without an address the stored one is opened. The page shows once it has loaded.
  void OpenWebView(const std::string& url = {});
  void CloseWebView();
  bool isOpen() const { return view.alive(); }

  const std::string& URL() const { return m_URL; }
  /// Also loads it, if the view is open.
  void URL(const std::string& url);
  /// Loads an address without storing it.
  void GetURL(const std::string& url);
  void PostURL(const std::string& url, const std::string& data);
  void PostURL(const std::string& data) { PostURL(m_URL, data); }
  void ReloadPage();
  void GoBackPage();
  void GoForwardPage();
  bool CanGoBackPage() const { return view && view->CanGoBackPage(); }
  bool CanGoForwardPage() const { return view && view->CanGoForwardPage(); }
  /// They receive "true" or "false" whenever the open view's history changes.
  using StateHandler = Function<void(const std::string&)>;
  void SetTransitionStateSetFunc(StateHandler back, StateHandler forward);
  void SetLoadedFunc(Function<void(const std::string& url)> loaded) { onLoaded = std::move(loaded); }
  Event<const std::string&> onPageStarted;

  // --- the place: in parts of the screen, or in pixels. (0, 0) is the middle; a position is twice the way from there.
  Vector2 Pos() const { return m_pos; }
  void SetPos(float x, float y) { m_pos = {x, y}, Arrange(); }
  Vector2 Size() const { return m_size; }
  void SetSize(float x, float y) { m_size = {x, y}, Arrange(); }
  // These leave the numbers as they are …
  void IsPosParCtrl(bool parts) { m_isPosParCtrl = parts, Arrange(); }
  void IsSizeParCtrl(bool parts) { m_isSizeParCtrl = parts, Arrange(); }
  // … and these the place.
  void ChangePosParCtrl(bool parts);
  void ChangeSizeParCtrl(bool parts);
  struct Margins {
    int32_t left, right, top, bottom;
    bool operator==(const Margins&) const = default;
  };
  Margins GetMargins() const;
  void SetMargins(float left, float top, float right, float bottom);

  bool IsShow() const { return m_isShow; }
  void IsShow(bool show);
  bool IsOpenStart = false;  ///< opens with the window
  bool IsPriorityUI = true;  ///< hides while another panel has the focus
  bool showLodingIndicator = false;
  /// What the page is shown with, while it is open.
  WebView* webViewObject() const { return view.get(); }

  void OnCreated() override;
  Task OnStarted() override;
  void OnUpdate() override;
  void OnDestroyed() override { CloseWebView(); }
  void Widgets(Template& t) override;

  /// Opens what stands behind a "dunmerebrowser://" link outside the client.
  static void OpenOutside(const std::string& link);

 private:
  void CreateWebView();
  void Arrange();
  void Loaded();
  Ref<WebView> view;
  Ref<UIPanel> parentPanel;
  std::string m_URL;
  Vector2 m_pos, m_size{1, 1};
  bool m_isPosParCtrl = true, m_isSizeParCtrl = true, m_isShow = false, m_isLoaded = false, covered = false;
  StateHandler onSetGoBack, onSetGoForward;
  Function<void(const std::string&)> onLoaded;
};
