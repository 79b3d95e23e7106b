#pragma once
#include "data/DataAbstract.h"

struct WordOKElement {
  std::string OKWord;
  void Columns(TableRow& row);
};

/// Words that stay although a forbidden one stands in them.
class WordOKData : public DataAbstract<WordOKElement> {
 public:
  WordOKData();
  using DataAbstract::Find;
  const WordOKElement* Find(std::string_view name);
  bool Contains(std::string_view str) { return Find(str); }
};

struct WordNGChatElement {
  std::string NGWord;
  void Columns(TableRow& row);
};

/// Words that players may not write.
class WordNGChatData : public DataAbstract<WordNGChatElement> {
 public:
  WordNGChatData();
  using DataAbstract::Find;
  /// The first word that stands in the text.
  const WordNGChatElement* Find(std::string_view str);
  bool Contains(std::string_view str) { return Find(str); }
  /// The text with stars in place of forbidden words.
  std::string ChangeString(std::string str);
};

/// A page of the web view.
struct WebViewUrlElement {
  std::string url;
  bool back_btn_enable = false;
  std::string KeyGet() const { return url; }
  void Columns(TableRow& row);
};

class WebViewUrlData : public DataParseAllDicAbstract<std::string, WebViewUrlElement> {
 public:
  WebViewUrlData();
};
