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
        Cells queued;
        for (int i = 0; i < _map.Cells; ++i)
            if (!_state.Owned.Has(i) && Matches(i, biome) && TouchesOwned(_map, _state, i))
                queue[count++] = static_cast<std::uint8_t>(i), queued.Add(i);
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

    bool Matches(int cell, int biome) const
    {
        return _map.Level[cell] == _state.Height && (_map.Biome[cell] == biome || _map.Biome[cell] == _game.OwnBiome);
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
        for (int i = 0; i < count; ++i)
        {
            Take(queue[i]);
            for (const std::uint8_t next : _map.Next[queue[i]])
                if (next != Map::None && !queued.Has(next) && !_state.Owned.Has(next) && Matches(next, biome))
                    queue[count++] = next, queued.Add(next);
        }
    }

    /// One at the border if there is one, else any that is seen; 255 when there is none.
    template <class Filter>
    int RandomTarget(Filter filter)
    {
        std::uint8_t near[Map::MaxCells], far[Map::MaxCells];
        int nearCount = 0, farCount = 0;
        for (int i = 0; i < _map.Cells; ++i)
        {
            if (_state.Owned.Has(i) || _map.IsWater(i) || !filter(i))
                continue;
            if (TouchesOwned(_map, _state, i))
                near[nearCount++] = static_cast<std::uint8_t>(i);
            else if (_state.Far.Has(i))
                far[farCount++] = static_cast<std::uint8_t>(i);
        }
        return nearCount ? near[_random.Below(nearCount)] : farCount ? far[_random.Below(farCount)] : Map::None;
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
            const int range = _game.Numbers.GeyserRange + thing.Reach;
            const int target = RandomTarget([&](int i) { return _map.Distance[thing.Cell][i] <= range; });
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
            const int first = _state.Spawned.Has(thing.Cell) ? BestDirection(_map, _state.Owned, thing.Cell, length)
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
        for (int i = 0; i < _map.Cells; ++i)
            if (!IsSeen(_map, _state, i))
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
                const int target = RandomTarget([](int) { return true; });
                if (target == Map::None)
                    return;
                int count = 0;
                for (int cell = 0; cell < _map.Cells; ++cell)
                    if (_map.Distance[target][cell] <= hero.Reach)
                        cells[count++] = static_cast<std::uint8_t>(cell);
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
                const int target =
                    RandomTarget([&](int c) { return _map.On[c] == Thing::None && !_state.Spawned.Has(c); });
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
            const int border = RandomTarget([this](int cell) { return TouchesOwned(_map, _state, cell); });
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

int BestDirection(const Map& map, const Cells& owned, int stone, int length)
{
    int best = 0, bestScore = 0;
    for (int d = 0; d < 6; ++d)
    {
        int score = 0;
        for (int cell = map.Next[stone][d]; cell != Map::None && score < length; cell = map.Next[cell][d])
            score += !owned.Has(cell) && !map.IsWater(cell) && map.Biome[cell] != map.Biome[stone];
        if (score > bestScore)
            best = d, bestScore = score;
    }
    return best;
}

bool TouchesOwned(const Map& map, const State& state, int cell)
{
    for (const std::uint8_t next : map.Next[cell])
        if (next != Map::None && state.Owned.Has(next))
            return true;
    return false;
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

bool Play(const Game& game, State& state, int move, Random& random)
{
    const int before = state.Owned.Count();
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
    turn.RunThings();
    if (game.Mana)
        turn.AddMana(state.Owned.Count() - before + turn.Combo);
    return true;
}

} // namespace simulator
