#include "Players.h"

#include <algorithm>
#include <array>
#include <vector>

namespace simulator
{

namespace
{

/// What the player sees: the land at the border, and what an oracle shows beyond.
struct Sight
{
    Cells Border, Known;

    Sight(const Map& map, const State& state)
        : Border(simulator::Border(map, state)), Known(Border | ((state.Far & map.Dry) - state.Owned))
    {
    }
};

/// Things count more than bare land, oracles a little less than other things.
int Worth(const Map& map, const Cells& cells, const State& state)
{
    return cells.Count() + 2 * (cells & (map.Things | state.Spawned)).Count() - (cells & map.Oracles).Count();
}

// What the good player thinks of, found by trying.
/// Each colour left behind on a height that is left.
constexpr double LeftBehind = 3;
/// How much better a cell now is than one a turn later.
constexpr double Haste = 0.05;
/// An unknown cell that comes into sight.
constexpr double Curiosity = 0.4;

/// What the player can plan with: seen cells only.
struct Plan
{
    const Game& G;
    const State& S;
    const Sight& Seen;

    /// Takes the seen cells of a biome at a height that connect to `owned`, which lies beside `border`; returns what
    /// they are worth.
    double Take(Cells& owned, const Cells& border, int biome, int height) const
    {
        const Map& map = G.M;
        const Cells open = (Seen.Known & map.Of[height][biome]) - owned;
        Cells taken = border & open;
        for (Cells last = taken; !last.IsEmpty(); taken |= last)
            last = (map.Beside(last) & open) - taken;
        if (taken.IsEmpty())
            return 0;
        owned |= taken;
        // For each side on which an unknown cell comes into sight.
        const Cells unknown = map.Dry - Seen.Known - S.Owned;
        int sides = 0;
        for (const auto& [by, from] : map.Steps)
            sides += ((taken & from).Moved(by) & unknown).Count();
        return Worth(map, taken, S) + Curiosity * sides;
    }

    /// What it costs to leave a height on which colours remain: one has to come back.
    double Leave(const Cells& owned, int height) const
    {
        const Cells open = Seen.Known - owned;
        return LeftBehind *
               std::ranges::count_if(G.M.Of[height], [&](const Cells& colour) { return !(open & colour).IsEmpty(); });
    }

    double Best(const Cells& owned, int height, int depth) const
    {
        double best = 0;
        if (depth == 0)
            return best;
        const Cells border = G.M.Beside(owned);
        for (int b = 0; b < G.M.Biomes; ++b)
        {
            Cells next = owned;
            const double worth = Take(next, border, b, height);
            if (worth > 0)
                best = std::max(best, worth * (1 + Haste * depth) + Best(next, height, depth - 1));
        }
        if (G.M.Heights > 1 && depth > 1)
            for (const int h : {height - 1, height + 1})
                if (h >= 0 && h < G.M.Heights)
                    best = std::max(best, Best(owned, h, depth - 1) - Leave(owned, height));
        return best;
    }
};

} // namespace

int PressingMove(const Game& game, const State& state, int last)
{
    const Map& map = game.M;
    const Cells border = Border(map, state);
    for (int i = 1; i <= map.Biomes; ++i)
        if (const int next = (last + i) % map.Biomes; !(border & map.Of[state.Height][next]).IsEmpty())
            return next;
    int most = 0, goal = 0;
    for (int height = 0; height < map.Heights; ++height)
        for (const Cells& colour : map.Of[height])
            if (const int land = (border & colour).Count(); land > most)
                most = land, goal = height;
    return goal > state.Height ? Up(game) : Down(game);
}

int CasualMove(const Game& game, const State& state, Random& random, double mistakes, bool counts)
{
    const auto guess = [&](double gain) { return counts ? gain : gain * (0.7 + 0.6 * random.Part()); };
    const Map& map = game.M;
    const Cells border = Border(map, state);
    double gain[3][8] = {};
    for (int h = 0; h < map.Heights; ++h)
        for (int b = 0; b < map.Biomes; ++b)
            gain[h][b] = Worth(map, border & map.Of[h][b], state);
    double value[10] = {};
    for (int b = 0; b < map.Biomes; ++b)
        value[b] = guess(gain[state.Height][b]);
    for (int h = 0; h < map.Heights; ++h)
        if (h != state.Height)
        {
            const int move = h > state.Height ? Up(game) : Down(game);
            const double most = *std::max_element(gain[h], gain[h] + map.Biomes);
            value[move] = std::max(value[move], guess(most) / (std::abs(h - state.Height) + 1));
        }
    const int moves = Moves(game);
    if (random.Part() < mistakes)
    {
        int good[10], count = 0;
        for (int m = 0; m < moves; ++m)
            if (value[m] > 0)
                good[count++] = m;
        return good[random.Below(count)];
    }
    int best = 0;
    double most = -1;
    for (int m = 0; m < moves; ++m)
        if (const double v = value[m] + 0.01 * random.Part(); v > most)
            most = v, best = m;
    return best;
}

int GoodMove(const Game& game, const State& state, Random& random, int depth)
{
    const Sight sight(game.M, state);
    const Plan plan{game, state, sight};
    int best = -1;
    double most = -1e9;
    for (int m = 0; m < Moves(game); ++m)
    {
        double value = 0;
        if (m < game.M.Biomes)
        {
            Cells next = state.Owned;
            const double worth = plan.Take(next, sight.Border, m, state.Height);
            if (worth == 0)
                continue;
            value = worth * (1 + Haste * depth) + plan.Best(next, state.Height, depth - 1);
        }
        else
        {
            const int h = state.Height + (m == Up(game) ? 1 : -1);
            if (h < 0 || h >= game.M.Heights)
                continue;
            value = plan.Best(state.Owned, h, depth - 1);
            // Nothing there: only on the way to a height further on.
            if (value == 0)
                sight.Known.Each(
                    [&](int i)
                    {
                        if (m == Up(game) ? game.M.Level[i] > h : game.M.Level[i] < h)
                            value = 0.1;
                    });
            value -= plan.Leave(state.Owned, state.Height);
        }
        value += 0.01 * random.Part();
        if (value > most)
            most = value, best = m;
    }
    return best;
}

int PlayLevel(const Game& game, Player player, Random& random, int limit, State* seen)
{
    State state = Start(game, random);
    // People differ, and are distracted.
    const double mistakes = 0.5 * random.Part();
    // Nobody begins with the same button each time.
    int last = player == Player::Pressing ? random.Below(game.M.Biomes) : 0;
    const auto choose = [&]
    {
        switch (player)
        {
        case Player::Pressing:
            return PressingMove(game, state, last);
        case Player::Greedy:
            return CasualMove(game, state, random, 0, true);
        case Player::Casual:
            return CasualMove(game, state, random, mistakes);
        default:
            return GoodMove(game, state, random, player == Player::Good ? 3 : 2);
        }
    };
    while (!IsWon(game, state) && state.Turns < limit)
    {
        const int move = choose();
        Play(game, state, move, random);
        if (move < game.M.Biomes)
            last = move;
    }
    if (seen)
        *seen = state;
    return state.Turns;
}

namespace
{

/// How many patches lie between the region and the rest: less is better.
double Remaining(const Game& game, const State& state)
{
    const Map& map = game.M;
    std::uint8_t distance[Map::MaxCells];
    std::uint8_t now[Map::MaxCells], later[Map::MaxCells];
    int nowCount = 0, laterCount = 0;
    std::fill_n(distance, map.Count, std::uint8_t{255});
    for (int i = 0; i < map.Count; ++i)
        if (state.Owned.Has(i))
            distance[i] = 0, now[nowCount++] = static_cast<std::uint8_t>(i);
    double sum = 0;
    int furthest = 0;
    for (int d = 0; nowCount > 0; ++d)
    {
        laterCount = 0;
        for (int i = 0; i < nowCount; ++i)
            for (const std::uint8_t next : map.Next[now[i]])
            {
                if (next == Map::None || distance[next] != 255 || map.IsWater(next))
                    continue;
                const bool same = d > 0 && map.Biome[next] == map.Biome[now[i]] && map.Level[next] == map.Level[now[i]];
                distance[next] = static_cast<std::uint8_t>(same ? d : d + 1);
                if (same)
                    now[nowCount++] = next;
                else
                    later[laterCount++] = next;
            }
        if (laterCount > 0)
            furthest = d + 1;
        std::copy_n(later, laterCount, now);
        nowCount = laterCount;
    }
    // Every patch that is left, as height and biome, needs at least one move of its own.
    bool left[4][8] = {};
    int kinds = 0;
    for (int i = 0; i < map.Count; ++i)
        if (!state.Owned.Has(i) && !map.IsWater(i))
        {
            sum += distance[i];
            if (!left[map.Level[i]][map.Biome[i]])
                left[map.Level[i]][map.Biome[i]] = true, ++kinds;
        }
    return sum + 2.0 * furthest + 2.0 * kinds;
}

} // namespace

int NearBest(const Game& game, int width, std::uint64_t luck)
{
    struct Node
    {
        State S;
        double Rest;
    };
    Random first(luck);
    std::vector<Node> beam{{Start(game, first), 0}}, next;
    for (int turn = 1; turn < 100; ++turn)
    {
        next.clear();
        for (const Node& node : beam)
        {
            if (IsWon(game, node.S))
                return node.S.Turns;
            for (int m = 0; m < Moves(game); ++m)
            {
                Node child = node;
                // The same luck for all positions of a turn, so that no search picks its luck.
                Random random(luck * 1000 + static_cast<std::uint64_t>(turn));
                if (!Play(game, child.S, m, random))
                    continue;
                if (IsWon(game, child.S))
                    return child.S.Turns;
                child.Rest = Remaining(game, child.S);
                next.push_back(child);
            }
        }
        std::ranges::sort(next, {}, &Node::Rest);
        const auto same = [](const Node& a, const Node& b)
        { return a.Rest == b.Rest && a.S.Owned == b.S.Owned && a.S.Height == b.S.Height; };
        next.erase(std::unique(next.begin(), next.end(), same), next.end());
        if (next.size() > static_cast<std::size_t>(width))
            next.resize(static_cast<std::size_t>(width));
        std::swap(beam, next);
    }
    return 100;
}

} // namespace simulator
