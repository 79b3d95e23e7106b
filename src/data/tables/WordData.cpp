#include "data/tables/WordData.h"

#include "core/LoadedText.h"
#include "data/tables/GlobalResources.h"

namespace {

bool StartsCharacter(char byte) { return (byte & 0xC0) != 0x80; }
size_t Characters(std::string_view text) { return std::ranges::count_if(text, StartsCharacter); }

/// Where a character stands in the text's bytes.
size_t ByteOf(std::string_view text, size_t character) {
  size_t at = 0;
  while (at < text.size() && (!StartsCharacter(text[at]) || character-- > 0)) ++at;
  return at;
}

}  // namespace

void WordOKElement::Columns(TableRow& row) { row.text(OKWord, "OKWord"); }

WordOKData::WordOKData() : DataAbstract("WordOKs") {}

const WordOKElement* WordOKData::Find(std::string_view name) {
  return Find([=](const WordOKElement& element) { return element.OKWord == name; });
}

void WordNGChatElement::Columns(TableRow& row) { row.text(NGWord, "NGWord"); }

WordNGChatData::WordNGChatData() : DataAbstract("WordNGChats") {}

const WordNGChatElement* WordNGChatData::Find(std::string_view str) {
  return Find([=](const WordNGChatElement& element) { return str.find(element.NGWord) != str.npos; });
}

std::string WordNGChatData::ChangeString(std::string text) {
  // Allowed words are taken out, and put back once the others are masked, which leaves as many characters as before.
  std::vector<std::pair<size_t, const std::string*>> allowed;
  for (auto* element : gr().wordOKData.elements()) {
    const std::string& word = element->OKWord;
    if (word.empty()) continue;
    for (size_t at; (at = text.find(word)) != text.npos; text.erase(at, word.size())) {
      allowed.emplace_back(Characters(std::string_view(text).substr(0, at)), &word);
    }
  }
  for (auto* element : elements()) {
    const std::string& word = element->NGWord;
    if (!word.empty()) ReplaceAll(text, word, std::string(Characters(word), '*'));
  }
  for (; !allowed.empty(); allowed.pop_back()) {
    text.insert(ByteOf(text, allowed.back().first), *allowed.back().second);
  }
  return text;
}

void WebViewUrlElement::Columns(TableRow& row) {
  row.text(url, "url");
  row.boolean(back_btn_enable, "back_btn_enable");
}

WebViewUrlData::WebViewUrlData() : DataParseAllDicAbstract("WebViewUrl") {}
