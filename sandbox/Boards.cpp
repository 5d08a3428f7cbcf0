// The two boards of prizes, each of which a ticket wins once.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

constexpr int kLottoCells = 16, kFreeDraws = 2, kMostFree = 10, kLottoOffers[] = {1201, 1202},
              kRazurOffers[] = {1301, 1302};
constexpr int64_t kRazurMs = 7 * 24 * 3'600'000LL;
constexpr int kGoldenChest = 30, kCardsInAChest = 4;

// Picks among the cells in state 0 with equal chances and marks the one it returns. At least one
// such cell must be left; the callers see to that by renewing a board as soon as its last cell is
// won.
template <class Cells>
auto& DrawCell(Game& game, Cells& cells) {
    std::vector<int> left;
    for (int i = 0; i < cells.size(); ++i)
        if (cells[i].state() == 0) left.push_back(i);
    auto& won = cells[left[size_t(game.Between(0, int(left.size()) - 1))]];
    won.set_state(1);
    return won;
}

// Also true of a board without cells.
template <class Cells>
bool AllWon(const Cells& cells) {
    return std::ranges::none_of(cells, [](const auto& cell) { return cell.state() == 0; });
}

void QueryLotto(Game& game, const pb::CTS_SHOP_LOTTO_QUERY_MSG&, pb::STC_SHOP_LOTTO_QUERY_MSG& reply) {
    *reply.mutable_shoplotto() = game.Values().shoplotto();
}

void PlayLotto(Game& game, const pb::CTS_SHOP_LOTTO_USE_TICKET_MSG&, pb::STC_SHOP_LOTTO_USE_TICKET_MSG& reply) {
    auto& lotto = *game.Values().mutable_shoplotto();
    if (lotto.ticket() < 1) throw Refusal{pb::SHOP_LOTTO_TICKET_LIMIT};
    lotto.set_ticket(lotto.ticket() - 1);
    auto& cell = DrawCell(game, *lotto.mutable_grids());
    for (const auto& award : cell.awards()) game.Give(award);
    *reply.mutable_grid() = cell;
    reply.set_ticket(lotto.ticket());
    // The reply already has its copy of the drawn cell, still marked as won. Resetting the cells
    // before that copy would show it as open. The awards stay the same for the next pass.
    if (AllWon(lotto.grids()))
        for (auto& each : *lotto.mutable_grids()) each.set_state(0);
    *reply.mutable_shoplotto() = lotto;
}

// The table must have rows, since its last one is read for the id and the number of rounds. The
// round comes by value because the board, which holds the old one, is cleared first.
void SetUpRazur(Game& game, int round) {
    auto& board = *game.Values().mutable_razur();
    board.Clear();
    const auto& rows = game.tables.CfgRazurAward.items();
    const int rounds = rows.back().round();
    board.set_id(rows.back().razurId());
    board.set_round(round);
    board.set_lefttime(kRazurMs);
    board.set_shopid1(kRazurOffers[0]);
    board.set_shopid2(kRazurOffers[1]);
    for (const auto& row : rows) {
        // Rounds of the table repeat while the board's own number goes on rising: with 3 rounds in
        // the table, round 4 uses the rows of (4 - 1) % 3 + 1 = 1.
        if (row.round() != (round - 1) % rounds + 1) continue;
        auto& cell = *board.add_awards();
        cell.set_id(row.id());
        cell.mutable_item()->set_id(row.dropId());
        cell.mutable_item()->set_count(row.dropId() == pb::BELONG_GOLD_COIN ? game.CoinsOf(15'000)
                                       : row.dropId() == kGoldenChest       ? 1
                                                                            : 5);
    }
}

// A chest is shown with the cards that are in it.
void Win(Game& game, const pb::RazurAward& cell, pb::STC_RAZUR_SPIN_MSG& reply) {
    *reply.add_awards() = cell;
    // The chest itself is never given, only its cards. A single chest thus adds five entries to
    // the reply: its own cell and four copies of it, each with a card as the item.
    if (cell.item().id() != kGoldenChest) return game.Give(cell.item());
    const auto cards = game.DrawCards(kCardsInAChest * int(cell.item().count()));
    game.GiveCards(cards);
    for (const int id : cards) {
        auto& card = *reply.add_awards() = cell;
        card.mutable_item()->set_id(id);
        card.mutable_item()->set_count(1);
    }
}

// A new board when its level is reached, and when the time of the last one is over or nothing is left on it.
void ChangeRazur(Game& game, int64_t) {
    auto& board = *game.Values().mutable_razur();
    // The check for rows also protects the setup below, which reads the last row.
    const bool isOpen = game.Village().level() >= game.tables.Param(GlobalParam::RazurLevel) &&
                        !game.tables.CfgRazurAward.items().empty();
    if (!isOpen || (board.lefttime() > 0 && !AllWon(board.awards()))) return;
    // A player who never had a board has round 0 and no time left, and so starts with round 1.
    SetUpRazur(game, board.round() + 1);
    pb::STC_RAZUR_QUERY_MSG push;
    *push.mutable_razur() = board;
    game.Push(push);
}

void QueryRazur(Game& game, const pb::CTS_RAZUR_QUERY_MSG&, pb::STC_RAZUR_QUERY_MSG& reply) {
    *reply.mutable_razur() = game.Values().razur();
}

void PlayRazur(Game& game, const pb::CTS_RAZUR_SPIN_MSG& request, pb::STC_RAZUR_SPIN_MSG& reply) {
    auto& board = *game.Values().mutable_razur();
    if (request.bet() < 1 || board.awards().empty()) throw Refusal{pb::PARAMETER_ERROR};
    game.Pay(pb::BELONG_RAZUR_CARD, request.bet(), pb::RAZUR_CARD_LIMIT);
    const int round = board.round();
    for (int i = 0; i < request.bet(); ++i) {
        Win(game, DrawCell(game, *board.mutable_awards()), reply);
        // Renewed within the loop, so that a bet may run over the end of a board. With two cells
        // left, a bet of 3 takes both and draws the third from the next round. The won cell must
        // be handled before this, as the setup clears it away.
        if (AllWon(board.awards())) SetUpRazur(game, board.round() + 1);
    }
    // Clients get the whole board only if the round has changed; otherwise the won cells tell
    // enough.
    if (board.round() != round) *reply.mutable_razur() = board;
}

void MakeBoards(Game& game) {
    auto& lotto = *game.Values().mutable_shoplotto();
    lotto.set_shopid1(kLottoOffers[0]);
    lotto.set_shopid2(kLottoOffers[1]);
    lotto.set_ticket(1);
    // Cells get the ids 101 to 116, and the prizes of the numbers 1 to 16.
    for (int i = 1; i <= kLottoCells; ++i) {
        auto& cell = *lotto.add_grids();
        cell.set_id(100 + i);
        *cell.add_awards() = game.Prize(i);
    }
    game.Values().set_razurcard(1);
}

// With free draws on both boards, unless they pile up.
void BeginDay(Game& game) {
    auto& lotto = *game.Values().mutable_shoplotto();
    lotto.set_cantickettimes(std::numeric_limits<int>::max());  // whoever has tickets can use them
    // Tops up to 10 at most: 3 tickets get 2 more, 9 get 1, and 12 get none but lose none either.
    // The call pushes the lotto, so the limit above has to be set first.
    game.GiveLottoTickets(std::clamp(kMostFree - lotto.ticket(), 0, kFreeDraws));
    game.Give(pb::BELONG_RAZUR_CARD, std::clamp(kMostFree - game.Values().razurcard(), 0, kFreeDraws));
}

const Topic boards([](Rules& rules) {
    rules.Answer(QueryLotto);
    rules.Answer(PlayLotto);
    rules.Answer(QueryRazur);
    rules.Answer(PlayRazur);
    rules.NewPlayer(MakeBoards);
    rules.NewDay(BeginDay);
    rules.Meanwhile(ChangeRazur);
});

}  // namespace

void Game::GiveLottoTickets(int count) {
    auto& lotto = *Values().mutable_shoplotto();
    lotto.set_ticket(lotto.ticket() + count);
    pb::STC_SHOP_LOTTO_TICKET_NOTIFY_MSG push;
    *push.mutable_shoplotto() = lotto;
    Push(push);
}

}  // namespace VX::sandbox
