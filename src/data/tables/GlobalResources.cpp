#include "data/tables/GlobalResources.h"

#include "data/tables/ConstData.h"

template <class Table>
Table& GlobalResources::Add() {
  return static_cast<Table&>(*tables.emplace_back(std::make_unique<Table>()));
}

GlobalResources& GlobalResources::instance() {
  static GlobalResources resources;
  return resources;
}

GlobalResources::GlobalResources() : constData(Add<ConstData>()) {}
