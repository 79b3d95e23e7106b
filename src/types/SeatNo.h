#pragma once

/// The number by which the server names a character or monster on a field. Compares as the number it converts to.
struct SeatNo {
  int32_t seatNo = 0;

  SeatNo() = default;
  SeatNo(int32_t no) : seatNo(no) {}
  operator int32_t() const { return seatNo; }
  SeatNo& operator++() { return ++seatNo, *this; }
  SeatNo& operator--() { return --seatNo, *this; }
  SeatNo operator++(int) { return seatNo++; }
  SeatNo operator--(int) { return seatNo--; }
  std::string ToString() const { return std::to_string(seatNo); }
};
