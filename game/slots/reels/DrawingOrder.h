#pragma once

// The sorting orders of what lies on a machine's reels. From 100 on come messages, bars and popups, which nothing here may cover.
namespace Com::Velquor::Corvane::DrawingOrder {

constexpr int PayLine = 10, Anticipation = 15, AnimatedSymbol = 20;
// The cells of a respin grid: at rest, holding a symbol that overlaps its neighbours, and while being collected.
constexpr int Cell = 30, HeldCell = 31, CellOnTop = 40;
constexpr int AboveReels = 90;

}
