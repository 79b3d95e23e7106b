/*
 * Joins a hash map, for finding a key, with a doubly linked list, for walking the entries in the
 * order they came. The hash map owns the entries; the list runs through plain pointers inside
 * them, from `first` to `last`. Adding and erasing must therefore change the map and the links
 * together. An iterator is a bare entry pointer, so it outlasts the adding of other keys but not
 * the erasing of its own entry.
 */
#pragma once
#include <unordered_map>
#include <vector>

namespace engine {

/// A map that is walked in the order in which its keys were added. Values keep their addresses until they are erased.
template <class Key, class Value>
class OrderedMap {
  struct Entry : std::pair<const Key, Value> {
    using std::pair<const Key, Value>::pair;
    Entry *before = nullptr, *after = nullptr;
  };
  template <bool constant>
  struct Walk {
    using value_type = std::pair<const Key, Value>;
    using reference = std::conditional_t<constant, const value_type&, value_type&>;
    using pointer = std::remove_reference_t<reference>*;
    using difference_type = std::ptrdiff_t;
    using iterator_category = std::forward_iterator_tag;
    Entry* at = nullptr;
    reference operator*() const { return *at; }
    pointer operator->() const { return at; }
    Walk& operator++() { return at = at->after, *this; }
    Walk operator++(int) { return Walk{std::exchange(at, at->after)}; }
    bool operator==(const Walk&) const = default;
    operator Walk<true>() const { return {at}; }
  };

 public:
  using key_type = Key;
  using mapped_type = Value;
  using value_type = std::pair<const Key, Value>;
  using iterator = Walk<false>;
  using const_iterator = Walk<true>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<value_type> items) {
    for (auto& [key, value] : items) try_emplace(key, value);
  }
  OrderedMap(const OrderedMap& other) {
    reserve(other.size());
    for (auto& [key, value] : other) try_emplace(key, value);
  }
  // Swapping with the empty new map leaves the source empty and usable.
  OrderedMap(OrderedMap&& other) noexcept { swap(other); }
  // Taking the argument by value serves copying and moving alike: the copy is complete before the
  // old content goes.
  OrderedMap& operator=(OrderedMap other) noexcept { return swap(other), *this; }

  // The entries stay where they are, so the links between them remain right.
  void swap(OrderedMap& other) noexcept {
    std::swap(places, other.places);
    std::swap(first, other.first);
    std::swap(last, other.last);
  }
  size_t size() const { return places.size(); }
  bool empty() const { return places.empty(); }
  void reserve(size_t count) { places.reserve(count); }
  void clear() {
    places.clear();
    first = last = nullptr;
  }

  iterator begin() { return {first}; }
  iterator end() { return {}; }
  const_iterator begin() const { return {first}; }
  const_iterator end() const { return {}; }

  template <class K>
  bool contains(const K& key) const {
    return places.contains(key);
  }
  iterator find(const Key& key) { return {Place(key)}; }
  const_iterator find(const Key& key) const { return {Place(key)}; }
  /// The value, or null.
  Value* Find(const Key& key) {
    Entry* entry = Place(key);
    return entry ? &entry->second : nullptr;
  }
  const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }

  template <class... Args>
  std::pair<iterator, bool> try_emplace(const Key& key, Args&&... args) {
    auto [place, added] = places.try_emplace(key);
    if (added) {
      // The map holds a null pointer for the new key until here. For a known key no entry is made
      // and the arguments stay unused.
      place->second = std::make_unique<Entry>(std::piecewise_construct, std::forward_as_tuple(key),
                                              std::forward_as_tuple(std::forward<Args>(args)...));
      Entry* entry = place->second.get();
      // The former last entry leads to the new one, or `first` does when the map was empty.
      entry->before = last;
      (last ? last->after : first) = entry;
      last = entry;
    }
    return {{place->second.get()}, added};
  }
  Value& operator[](const Key& key) { return try_emplace(key).first->second; }

  size_t erase(const Key& key) {
    auto place = places.find(key);
    if (place == places.end()) return 0;
    // A missing neighbour means that the entry was at an end, so `first` or `last` moves instead.
    Entry* entry = place->second.get();
    (entry->before ? entry->before->after : first) = entry->after;
    (entry->after ? entry->after->before : last) = entry->before;
    places.erase(place);
    return 1;
  }
  iterator erase(iterator at) {
    // `at` must not be the end. The next entry is read first and the key copied, because the call
    // destroys the entry that holds both.
    iterator next{at.at->after};
    erase(Key(at->first));
    return next;
  }

 private:
  Entry* Place(const Key& key) const {
    auto place = places.find(key);
    return place == places.end() ? nullptr : place->second.get();
  }
  std::unordered_map<Key, std::unique_ptr<Entry>> places;
  Entry *first = nullptr, *last = nullptr;
};

}  // namespace engine
