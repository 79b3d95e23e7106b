#include "engine/Xml.h"

#include <pugixml.hpp>
#include <sstream>

namespace engine {
namespace {

/// A text from outside can't exhaust the stack.
bool IsTooDeep(pugi::xml_document& document) {
  struct Walker : pugi::xml_tree_walker {
    bool for_each(pugi::xml_node&) override { return depth() <= 200; }
  } walker;
  return !document.traverse(walker);
}

XmlElement Read(pugi::xml_node node) {
  XmlElement element{node.name(), node.text().get()};
  for (auto attribute : node.attributes()) element.attributes.emplace_back(attribute.name(), attribute.value());
  for (auto child : node.children()) {
    if (child.type() == pugi::node_element) element.children.push_back(Read(child));
  }
  return element;
}

void Write(const XmlElement& element, pugi::xml_node parent) {
  auto node = parent.append_child(element.name.c_str());
  for (auto& [name, value] : element.attributes) node.append_attribute(name.c_str()) = value.c_str();
  if (!element.text.empty()) node.text() = element.text.c_str();
  for (auto& child : element.children) Write(child, node);
}

}  // namespace

const std::string* XmlElement::Attribute(std::string_view wanted) const {
  auto found = std::ranges::find(attributes, wanted, [](auto& attribute) { return std::string_view(attribute.first); });
  return found == attributes.end() ? nullptr : &found->second;
}

const XmlElement* XmlElement::Child(std::string_view wanted) const {
  auto found = std::ranges::find(children, wanted, [](auto& child) { return std::string_view(child.name); });
  return found == children.end() ? nullptr : &*found;
}

std::optional<XmlElement> XmlElement::Parse(std::string_view text) {
  pugi::xml_document document;
  if (!document.load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_ws_pcdata_single)) return {};
  if (IsTooDeep(document)) return {};
  return Read(document.document_element());
}

std::string XmlElement::ToText() const {
  pugi::xml_document document;
  Write(*this, document);
  std::ostringstream text;
  document.save(text, "  ");
  return text.str();
}

}  // namespace engine
