#include "Rules.h"

#include <algorithm>

namespace simulator
{

namespace
{

/// One move with everything that it sets off.
class Turn
{
public:
    Turn(const Game& game, State& state, Random& random) : _game(game), _map(game.M), _state(state), _random(random) {}

    /// Takes the cells of a biome that connect to the region at its height.
    void TakeBiome(int biome)
    {
        std::uint8_t queue[Map::MaxCells];
        int count = 0;
        Cells queued = Border(_map, _state) & Matching(biome);
        queued.Each([&](int i) { queue[count++] = static_cast<std::uint8_t>(i); });
        Spread(queue, count, queued, biome);
    }

    /// Takes these cells whatever they are, and the region's own biome behind them.
    void Force(const std::uint8_t* cells, int n)
    {
        std::uint8_t queue[Map::MaxCells];
        int count = 0;
        Cells queued;
        for (int i = 0; i < n; ++i)
            if (!_state.Owned.Has(cells[i]) && !queued.Has(cells[i]))
                queue[count++] = cells[i], queued.Add(cells[i]);
        Spread(queue, count, queued, _game.OwnBiome);
    }

    /// What the taken things do, the last one first; what they set off comes before the rest.
    void RunThings()
    {
        while (_waitingCount > 0)
        {
            const Waiting next = _waiting[--_waitingCount];
            const int before = _state.Owned.Count();
            Act(next);
            _state.ByThings += _state.Owned.Count() - before;
        }
    }

    void AddMana(int mana)
    {
        while (mana > 0 && !IsWon(_game, _state) && _game.Hero.What != Spell::None)
        {
            _state.Mana += mana;
            if (_state.Mana < _game.Hero.Cost)
                return;
            const int before = _state.Owned.Count();
            int casts = _state.Mana / _game.Hero.Cost;
            _state.Mana %= _game.Hero.Cost;
            for (; casts > 0; --casts)
                CastSpell();
            mana = _state.Owned.Count() - before;
            _state.BySpells += mana;
        }
    }

    int Combo = 0;

private:
    struct Waiting
    {
        Thing What;
        std::uint8_t Cell;
        bool IsFirst = true;
        std::uint8_t More = 0, Reach = 0;
    };

    Cells Matching(int biome) const
    {
        const auto& atHeight = _map.Of[_state.Height];
        const Cells own = _game.OwnBiome < 8 ? atHeight[_game.OwnBiome] : Cells{};
        return biome < 8 ? atHeight[biome] | own : own;
    }

    void Take(int cell)
    {
        _state.Owned.Add(cell);
        _state.OwnedLand += !_map.IsWater(cell);
        if (_map.On[cell] != Thing::None)
            Push({_map.On[cell], static_cast<std::uint8_t>(cell)});
        else if (_state.Spawned.Has(cell))
            Push(SpawnedOn(cell));
    }

    Waiting SpawnedOn(int cell) const
    {
        return {_game.Hero.Spawns, static_cast<std::uint8_t>(cell), true,
                static_cast<std::uint8_t>(_game.Hero.MoreProjectiles), static_cast<std::uint8_t>(_game.Hero.Reach)};
    }

    void Push(Waiting thing)
    {
        const int projectiles = thing.What == Thing::Geyser ? _game.Numbers.GeyserProjectiles + thing.More : 1;
        for (int i = 0; i < projectiles && _waitingCount < MaxWaiting; ++i)
        {
            thing.IsFirst = i == projectiles - 1;
            _waiting[_waitingCount++] = thing;
        }
    }

    void Spread(std::uint8_t* queue, int count, Cells& queued, int biome)
    {
        const Cells matching = Matching(biome) - _state.Owned;
        for (int i = 0; i < count; ++i)
        {
            Take(queue[i]);
            for (const std::uint8_t next : _map.Next[queue[i]])
                if (next != Map::None && !queued.Has(next) && matching.Has(next))
                    queue[count++] = next, queued.Add(next);
        }
    }

    /// One of these cells at the border if there is one, else any that is seen; None when there is none.
    int RandomTarget(const Cells& cells)
    {
        const Cells near = Border(_map, _state) & cells;
        const Cells& targets = near.IsEmpty() ? (_state.Far & _map.Dry & cells) - _state.Owned : near;
        if (targets.IsEmpty())
            return Map::None;
        int target = Map::None, left = _random.Below(targets.Count());
        targets.Each([&](int cell) { target = left-- == 0 ? cell : target; });
        return target;
    }

    Cells Around(int cell, int steps) const
    {
        Cells around;
        around.Add(cell);
        for (; steps > 0; --steps)
            around |= _map.Beside(around);
        return around;
    }

    /// Along a line; owned cells and water are passed over.
    int Line(int from, int direction, int length, std::uint8_t* out) const
    {
        int taken = 0;
        for (int cell = _map.Next[from][direction]; cell != Map::None && taken < length;
             cell = _map.Next[cell][direction])
            if (!_state.Owned.Has(cell) && !_map.IsWater(cell))
                out[taken++] = static_cast<std::uint8_t>(cell);
        return taken;
    }

    void Act(const Waiting& thing)
    {
        std::uint8_t cells[Map::MaxCells];
        int count = 0;
        switch (thing.What)
        {
        case Thing::Geyser:
        {
            const int target = RandomTarget(Around(thing.Cell, _game.Numbers.GeyserRange + thing.Reach));
            if (target == Map::None)
                return;
            Combo += thing.IsFirst;
            cells[count++] = static_cast<std::uint8_t>(target);
            break;
        }
        case Thing::Volcano:
            ++Combo;
            for (const std::uint8_t next : _map.Next[thing.Cell])
                if (next != Map::None && !_map.IsWater(next))
                    cells[count++] = next;
            break;
        case Thing::Oracle:
            Reveal();
            return;
        default:
        {
            ++Combo;
            const int length = _game.Numbers.RunestoneLength + thing.Reach;
            // One that was just put there has seen what is owned by now.
            const int first = _state.Spawned.Has(thing.Cell)
                                  ? BestDirection(_map, _state.Owned, thing.Cell, length, _game.Numbers.RunestoneLooks)
                                  : _map.Facing[thing.Cell];
            const int step = thing.What == Thing::RunestoneOne ? 6 : thing.What == Thing::RunestoneTriangle ? 2 : 1;
            for (int d = step == 2 ? first % 2 : step == 6 ? first : 0; d < 6; d += step)
                count += Line(thing.Cell, d, length, cells + count);
        }
        }
        Force(cells, count);
    }

    void Reveal()
    {
        std::uint8_t hidden[Map::MaxCells];
        int count = 0;
        const Cells seen = _state.Owned | _state.Far | _map.Beside(_state.Owned);
        for (int i = 0; i < _map.Count; ++i)
            if (!seen.Has(i))
                hidden[count++] = static_cast<std::uint8_t>(i);
        for (int left = _game.Numbers.OracleTargets; left > 0 && count > 0; --left)
        {
            const int pick = _random.Below(count);
            const int cell = hidden[pick];
            hidden[pick] = hidden[--count];
            ++Combo;
            _state.Far.Add(cell);
            for (const std::uint8_t next : _map.Next[cell])
                if (next != Map::None)
                    _state.Far.Add(next);
        }
    }

    void CastSpell()
    {
        ++_state.Casts;
        const Cast& hero = _game.Hero;
        std::uint8_t cells[Map::MaxCells];
        switch (hero.What)
        {
        case Spell::None:
            return;
        case Spell::Fireball:
            for (int i = 0; i < hero.Count && !IsWon(_game, _state); ++i)
            {
                const int target = RandomTarget(_map.Dry);
                if (target == Map::None)
                    return;
                int count = 0;
                Around(target, hero.Reach).Each([&](int cell) { cells[count++] = static_cast<std::uint8_t>(cell); });
                Force(cells, count);
                RunThings();
            }
            return;
        case Spell::Shot:
            for (int i = 0; i < hero.Count && !IsWon(_game, _state); ++i)
                Shoot();
            return;
        default:
            for (int i = 0; i < hero.Count; ++i)
            {
                const int target = RandomTarget(_map.Dry - _map.Things - _state.Spawned);
                if (target == Map::None)
                    return;
                _state.Spawned.Add(target);
                if (hero.AtOnce)
                {
                    cells[0] = static_cast<std::uint8_t>(target);
                    Force(cells, 1);
                    RunThings();
                }
            }
        }
    }

    /// Along the line from the hero that takes most; when none takes anything, the hero leaps to the border.
    void Shoot()
    {
        std::uint8_t best[Map::MaxCells], line[Map::MaxCells];
        int bestCount = 0, bestScore = 0;
        const int offset = _random.Below(6);
        for (int i = 0; i < 6; ++i)
        {
            // What lies behind owned cells counts too, and so does water right beside the hero, but not alone.
            const int direction = (i + offset) % 6;
            const int count = Line(_state.Hero, direction, _game.Hero.Reach, line);
            const int first = _map.Next[_state.Hero][direction];
            const int score = count > 0 ? std::min(_game.Hero.Reach, count + _map.IsWater(first)) : 0;
            if (score > bestScore)
                bestScore = score, bestCount = count, std::copy_n(line, count, best);
        }
        if (bestCount == 0)
        {
            const int border = RandomTarget(_map.Beside(_state.Owned));
            if (border == Map::None)
                return;
            _state.Hero = *std::ranges::find_if(_map.Next[border], [this](std::uint8_t next)
                                                { return next != Map::None && _state.Owned.Has(next); });
            for (const std::uint8_t next : _map.Next[_state.Hero])
                if (next != Map::None && !_map.IsWater(next))
                    best[bestCount++] = next;
        }
        Force(best, bestCount);
        RunThings();
    }

    static constexpr int MaxWaiting = 200;

    const Game& _game;
    const Map& _map;
    State& _state;
    Random& _random;
    Waiting _waiting[MaxWaiting];
    int _waitingCount = 0;
};

} // namespace

void Map::FillSets()
{
    Steps = {{{1, {}},
              {-1, {}},
              {Width, {}},
              {-Width, {}},
              {Width + 1, {}},
              {Width - 1, {}},
              {1 - Width, {}},
              {-1 - Width, {}}}};
    for (int i = 0; i < Count; ++i)
    {
        if (!IsWater(i))
        {
            Dry.Add(i);
            Of[Level[i]][Biome[i]].Add(i);
        }
        if (On[i] != Thing::None)
            Things.Add(i);
        if (On[i] == Thing::Oracle)
            Oracles.Add(i);
        for (const std::uint8_t next : Next[i])
            for (auto& [by, from] : Steps)
                if (next != None && next - i == by)
                    from.Add(i);
    }
}

int BestDirection(const Map& map, const Cells& owned, int stone, int length, const LookOrder& order)
{
    int best = 0, bestScore = 0;
    for (const int d : order)
    {
        const int beside = map.Next[stone][d];
        if (beside == Map::None)
            continue;
        if (bestScore == 0)
            best = d;
        // One cell is no line.
        if (map.Next[beside][d] == Map::None)
            continue;
        int score = 0;
        for (int cell = beside; cell != Map::None && score < length; cell = map.Next[cell][d])
            score += !owned.Has(cell) && map.Biome[cell] != map.Biome[stone];
        if (score > bestScore)
            best = d, bestScore = score;
    }
    return best;
}

State Start(const Game& game, Random& random)
{
    State state;
    const Map& map = game.M;
    state.Hero = static_cast<std::uint8_t>(map.Hero);
    state.Height = map.Level[map.Hero];
    std::uint8_t queue[Map::MaxCells];
    int count = 0;
    queue[count++] = static_cast<std::uint8_t>(map.Hero);
    state.Owned.Add(map.Hero);
    for (int i = 0; i < count; ++i)
        for (const std::uint8_t next : map.Next[queue[i]])
            if (next != Map::None && !state.Owned.Has(next) && map.Level[next] == state.Height &&
                map.Biome[next] == map.Biome[map.Hero])
                queue[count++] = next, state.Owned.Add(next);
    state.OwnedLand = count;
    Turn(game, state, random).AddMana(game.Hero.StartMana);
    return state;
}

Beginning::Beginning(const Map& map)
{
    Random random(1);
    const State state = Start({map, {.What = Spell::None}, {}}, random);
    Own = state.Owned;
    Land = state.OwnedLand;
    const Cells border = Border(map, state);
    for (const Cells& colour : map.Of[state.Height])
        Colours += !(border & colour).IsEmpty();
    HasThing = !(border & map.Things).IsEmpty();
}

bool Play(const Game& game, State& state, int move, Random& random)
{
    const int before = state.Owned.Count();
    const int turns = state.Turns;
    const bool isSweeping = 20 * (game.M.Land - state.OwnedLand) <= game.M.Land;
    Turn turn(game, state, random);
    if (move >= game.M.Biomes)
    {
        const int height = state.Height + (move == Up(game) ? 1 : -1);
        if (height < 0 || height >= game.M.Heights)
            return false;
        state.Height = height;
        ++state.Turns;
        ++state.Steps;
        if (game.OwnBiome != 255)
            turn.TakeBiome(game.OwnBiome);
    }
    else
    {
        turn.TakeBiome(move);
        if (state.Owned.Count() == before)
            return false;
        state.Turns += move != game.OwnBiome;
    }
    state.Sweeping += isSweeping * (state.Turns - turns);
    turn.RunThings();
    if (game.Mana)
        turn.AddMana(state.Owned.Count() - before + turn.Combo);
    return true;
}

} // namespace simulator
