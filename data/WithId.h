#pragma once

namespace VX {

// Matches the record with that id: LIST(PlayerGift, gifts).Find(WithId(7))
inline auto WithId(int id) {
    return [id](const auto& record) { return record.id() == id; };
}

}  // namespace VX
