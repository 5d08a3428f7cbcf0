#include "core/HashString.h"

#include <algorithm>
#include <array>
#include <vector>

namespace VX {
namespace {

// The bits from 20 on are the slot, counted from 1, those below the place in it.
constexpr int kSlots = 509, kPlaceBits = 20;

std::array<std::vector<std::string>, kSlots>& Slots() {
    static std::array<std::vector<std::string>, kSlots> slots;
    return slots;
}

// By the length and at most five characters: the first, the last and those at the quarters between.
size_t SlotOf(std::string_view text) {
    const size_t n = text.size();
    size_t hash = n << 16;
    if (n <= 5) {
        for (const char character : text) hash ^= uint8_t(character);
    } else {
        for (const size_t place : {size_t(0), n / 4, n / 2, (n + n / 2) / 2, n - 1}) hash ^= uint8_t(text[place]);
    }
    return hash % kSlots;
}

}  // namespace

int HashString::ComputeHash(std::string_view text) {
    if (!text.data()) return -1;
    if (text.empty()) return 0;
    const size_t slot = SlotOf(text);
    auto& texts = Slots()[slot];
    const auto found = std::ranges::find(texts, text);
    const auto place = found - texts.begin();
    if (found == texts.end()) texts.emplace_back(text);
    return int((slot + 1) << kPlaceBits) + int(place);
}

std::optional<std::string> HashString::GetString(int hash) {
    if (hash == 0) return "";
    const int slot = (hash >> kPlaceBits) - 1;
    const size_t place = size_t(hash & ((1 << kPlaceBits) - 1));
    if (slot < 0 || slot >= kSlots || place >= Slots()[size_t(slot)].size()) return std::nullopt;
    return Slots()[size_t(slot)][place];
}

}  // namespace VX
