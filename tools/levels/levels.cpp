#include "engine/base/Context.h"
#include "level/turns/LevelRewards.h"
#include "level/turns/StarTurns.h"
#include "MapSource.h"
#include "Players.h"
#include "skarn/GameContent.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <functional>
#include <iostream>
#include <map>
#include <sstream>
#include <thread>

using namespace simulator;

namespace
{

/// On all processors.
void ForAll(int count, const std::function<void(int)>& work)
{
    std::atomic<int> next = 0;
    std::vector<std::jthread> workers;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        workers.emplace_back(
            [&]
            {
                for (int index = next++; index < count; index = next++)
                    work(index);
            });
}

constexpr std::pair<char, Thing> Letters[] = {
    {'g', Thing::Geyser},       {'v', Thing::Volcano},           {'o', Thing::Oracle},
    {'1', Thing::RunestoneOne}, {'3', Thing::RunestoneTriangle}, {'6', Thing::RunestoneAll}};

Thing ThingOf(char c)
{
    for (const auto& [letter, thing] : Letters)
        if (letter == c)
            return thing;
    throw std::invalid_argument("no such thing");
}

/// "gvv": a geyser and two volcanoes; "-" is none.
std::vector<Placed> ThingsOf(const std::string& text)
{
    std::vector<Placed> things;
    for (const char c : text)
        if (c != '-')
        {
            const Thing what = ThingOf(c);
            if (!things.empty() && things.back().What == what)
                ++things.back().Count;
            else
                things.push_back({what, 1});
        }
    return things;
}

std::string TextOf(const std::vector<Placed>& things)
{
    std::string text;
    for (const Placed& each : things)
        for (const auto& [letter, thing] : Letters)
            if (thing == each.What)
                text.append(static_cast<std::size_t>(each.Count), letter);
    return text;
}

struct Numbers
{
    Cast Hero;
    ThingNumbers Things;
    int OwnBiome = 255;
    bool Mana = true;
};

struct Outcome
{
    /// Thinking has both players that look ahead.
    std::vector<int> Casual, Thinking, Pressing;
    int Best = 0;
    double Casts = 0, Start = 0, BySpells = 0, ByThings = 0, Steps = 0;
};

Outcome Measure(const Map& map, const Numbers& numbers, int plays, int width, std::uint64_t seed)
{
    const Game game{map, numbers.Hero, numbers.Things, numbers.Mana, numbers.OwnBiome};
    Outcome out;
    for (int i = 0; i < plays; ++i)
    {
        Random random(seed * 1000 + static_cast<std::uint64_t>(i));
        State end;
        out.Casual.push_back(PlayLevel(game, Player::Casual, random, 100));
        out.Thinking.push_back(PlayLevel(game, Player::Thoughtful, random, 100));
        out.Thinking.push_back(PlayLevel(game, Player::Good, random, 100, &end));
        out.Pressing.push_back(PlayLevel(game, Player::Pressing, random, 100));
        out.Casts += 1.0 * end.Casts / plays;
        out.Steps += 1.0 * end.Steps / plays;
        out.BySpells += 1.0 * end.BySpells / plays;
        out.ByThings += 1.0 * end.ByThings / plays;
    }
    if (width > 0)
        out.Best = NearBest(game, width);
    Random random(seed);
    out.Start = Start(game, random).OwnedLand;
    return out;
}

double Mean(const std::vector<int>& values)
{
    double sum = 0;
    for (const int v : values)
        sum += v;
    return sum / static_cast<double>(values.size());
}

Numbers ReadNumbers(const std::string& text, Numbers numbers)
{
    std::istringstream in(text);
    std::string word;
    while (in >> word)
    {
        const auto at = word.find('=');
        const std::string key = word.substr(0, at);
        const int value = std::atoi(word.c_str() + at + 1);
        if (key == "cost")
            numbers.Hero.Cost = value;
        else if (key == "count")
            numbers.Hero.Count = value;
        else if (key == "reach")
            numbers.Hero.Reach = value;
        else if (key == "more")
            numbers.Hero.MoreProjectiles = value;
        else if (key == "atonce")
            numbers.Hero.AtOnce = value;
        else if (key == "start")
            numbers.Hero.StartMana = value;
        else if (key == "gp")
            numbers.Things.GeyserProjectiles = value;
        else if (key == "gr")
            numbers.Things.GeyserRange = value;
        else if (key == "ot")
            numbers.Things.OracleTargets = value;
        else if (key == "rl")
            numbers.Things.RunestoneLength = value;
        else if (key == "own")
            numbers.OwnBiome = value;
        else if (key == "mana")
            numbers.Mana = value;
        else
            throw std::invalid_argument(word);
    }
    return numbers;
}

/// Reads lines "width height biomes heights water things seeds [numbers]" and prints means over the seeds.
void Explore()
{
    MapSource source;
    std::string line;
    std::printf("  w  h b t w things  | start casual good  best | C    cas/C good/C best/C | casts spells things\n");
    while (std::getline(std::cin, line))
    {
        std::istringstream in(line);
        MapOrder order;
        int water = -1, seeds = 20;
        std::string things, rest;
        if (!(in >> order.Width >> order.Height >> order.Biomes >> order.Heights >> water >> things >> seeds))
            continue;
        std::getline(in, rest);
        const Numbers numbers = ReadNumbers(rest, {{}, source.Things()});
        order.Water = static_cast<WaterKind>(water);
        order.Things = ThingsOf(things);
        std::vector<std::unique_ptr<Map>> maps;
        for (order.Seed = 1; order.Seed <= seeds; ++order.Seed)
            maps.push_back(source.Make(order, numbers.Things.RunestoneLength));
        std::vector<Outcome> outcomes(maps.size());
        ForAll(seeds, [&](int i) { outcomes[i] = Measure(*maps[i], numbers, 12, 60, i + 1); });
        double casual = 0, good = 0, best = 0, start = 0, casts = 0, spells = 0, byThings = 0;
        for (const Outcome& o : outcomes)
        {
            casual += Mean(o.Casual) / seeds;
            good += Mean(o.Thinking) / seeds;
            best += 1.0 * o.Best / seeds;
            start += o.Start / seeds;
            casts += o.Casts / seeds;
            spells += o.BySpells / seeds;
            byThings += o.ByThings / seeds;
        }
        const int c = source.CompletionTurns(water < 0 ? 1 : 2, order, 0, 1);
        std::printf("%3d %2d %d %d %d %-7s | %4.1f %5.1f %5.1f %5.1f | %3d %5.2f %5.2f %5.2f | %4.1f %4.1f %4.1f %s\n",
                    order.Width, order.Height, order.Biomes, order.Heights, water, things.c_str(), start, casual, good,
                    best, c, casual / c, good / c, best / c, casts, spells, byThings, rest.c_str());
        std::fflush(stdout);
    }
}

/// The first levels of all know no spells.
bool HasMana(int world, int level)
{
    return world > 1 || level > 3;
}

/// How often a level is won and gets three stars when three stars need `c` turns.
struct Rates
{
    double Win = 0, Three = 0;
    Rates(const std::vector<int>& turns, int c)
    {
        const int limit = skarn::StarTurns{c}.One();
        for (const int t : turns)
        {
            Win += t <= limit;
            Three += t <= c;
        }
        Win /= static_cast<double>(turns.size());
        Three /= static_cast<double>(turns.size());
    }
};

/// What a level should feel like: the casual player's wins and three stars, and the three stars of who thinks ahead.
struct Feel
{
    double Win, Three, Thinking;
};
/// Of the casual player and of those who think ahead, on any level. Played again it may be a few per cent less.
constexpr double LeastWins = 0.78, LeastThinkingWins = 0.95;

Feel FeelOf(const std::string& name)
{
    if (name == "teach")
        return {1, .85, 1};
    if (name == "easy")
        return {.98, .55, .97};
    if (name == "normal")
        return {.93, .3, .88};
    if (name == "hard")
        return {.8, .1, .45};
    throw std::invalid_argument("unknown feel " + name);
}

void PrintRates(const Outcome& o, const Map& map, int c)
{
    const Rates casual(o.Casual, c), good(o.Thinking, c);
    std::printf("\"land\":%d,\"start\":%.0f,\"three\":%d,\"two\":%d,\"one\":%d,\"casualTurns\":%.1f,"
                "\"goodTurns\":%.1f,\"best\":%d,\"casualWin\":%.3f,\"casual3\":%.3f,\"goodWin\":%.3f,"
                "\"good3\":%.3f,\"casts\":%.1f,\"steps\":%.1f",
                map.Land, o.Start, c, skarn::StarTurns{c}.Two(), skarn::StarTurns{c}.One(), Mean(o.Casual),
                Mean(o.Thinking), o.Best, casual.Win, casual.Three, good.Win, good.Three, o.Casts, o.Steps);
}

void PrintOrder(const MapOrder& order)
{
    std::printf("\"w\":%d,\"h\":%d,\"b\":%d,\"t\":%d,\"water\":%d,\"things\":\"%s\",\"seed\":%d,", order.Width,
                order.Height, order.Biomes, order.Heights, static_cast<int>(order.Water), TextOf(order.Things).c_str(),
                order.Seed);
}

/// Reads lines "world level width height biomes heights water things hero feel turns firstSeed seeds" and picks for
/// each the seed and the turns for three stars that come closest to the feel, and roughly to the wished turns. A world
/// uses no seed twice.
void Design()
{
    MapSource source;
    std::string line;
    std::vector<std::pair<int, int>> used;
    while (std::getline(std::cin, line))
    {
        std::istringstream in(line);
        std::string things, feel;
        int world = 1, level = 0, water = -1, hero = 1, wishedTurns = 10, first = 1, seeds = 40;
        MapOrder order;
        if (!(in >> world >> level >> order.Width >> order.Height >> order.Biomes >> order.Heights >> water >> things >>
              hero >> feel >> wishedTurns >> first >> seeds))
            continue;
        order.Water = static_cast<WaterKind>(water);
        order.Things = ThingsOf(things);
        Numbers numbers{source.Hero(hero), source.Things()};
        numbers.Mana = HasMana(world, level);
        std::vector<std::unique_ptr<Map>> maps;
        for (order.Seed = first; order.Seed < first + seeds; ++order.Seed)
            maps.push_back(source.Make(order));
        std::vector<Outcome> outcomes(maps.size());
        ForAll(seeds, [&](int i) { outcomes[i] = Measure(*maps[i], numbers, 300, 60, i + 1); });
        const Feel wish = FeelOf(feel);
        struct Choice
        {
            double Loss;
            int Seed, Turns;
        };
        std::vector<Choice> choices;
        for (int i = 0; i < seeds; ++i)
        {
            const Outcome& o = outcomes[i];
            if (std::ranges::find(used, std::pair{world, first + i}) != used.end() || o.Start > 0.17 * maps[i]->Land)
                continue;
            for (int c = std::max(o.Best, 2); c < 40; ++c)
            {
                const Rates casual(o.Casual, c), good(o.Thinking, c), pressing(o.Pressing, c);
                if (casual.Win < LeastWins)
                    continue;
                const double loss =
                    4 * std::pow(casual.Win - wish.Win, 2) + 1.5 * std::pow(casual.Three - wish.Three, 2) +
                    std::pow(good.Three - wish.Thinking, 2) + 4 * std::pow(good.Win - 1, 2) -
                    0.1 * (Mean(o.Casual) - Mean(o.Thinking)) / c +
                    0.6 * std::pow(1.0 * (c - wishedTurns) / wishedTurns, 2) +
                    std::max(0.0, pressing.Three - good.Three) + (feel == "teach" ? 0 : 0.25 * pressing.Three);
                choices.push_back({loss, i, c});
            }
        }
        std::ranges::sort(choices, {}, &Choice::Loss);
        // Somebody who never made the hero stronger must get through as well.
        Outcome weak;
        int bestSeed = -1, bestTurns = 0;
        for (const Choice& choice : choices)
        {
            bestSeed = choice.Seed;
            bestTurns = choice.Turns;
            Numbers weakNumbers = numbers;
            weakNumbers.Hero = source.Hero(1);
            weak = Measure(*maps[bestSeed], weakNumbers, 300, 60, 7);
            if (Rates(weak.Casual, bestTurns).Win > (feel == "hard" ? .4 : .7) &&
                Rates(weak.Thinking, bestTurns).Win > .95)
                break;
        }
        used.emplace_back(world, first + bestSeed);
        order.Seed = first + bestSeed;
        std::printf("{\"world\":\"%d\",\"level\":%d,", world, level);
        PrintOrder(order);
        PrintRates(outcomes[bestSeed], *maps[bestSeed], bestTurns);
        std::printf(",\"weakWin\":%.3f,\"weakGoodWin\":%.3f,\"weakBest\":%d}\n", Rates(weak.Casual, bestTurns).Win,
                    Rates(weak.Thinking, bestTurns).Win, weak.Best);
        std::fflush(stdout);
    }
}

/// Reads lines "world level hero level-of-hero player plays luck" and answers each at once with what the level has and
/// the turns that the player needs each time.
void Answer()
{
    constexpr std::pair<const char*, Player> Players[] = {{"pressing", Player::Pressing},
                                                          {"greedy", Player::Greedy},
                                                          {"casual", Player::Casual},
                                                          {"thoughtful", Player::Thoughtful},
                                                          {"good", Player::Good}};
    struct Level
    {
        MapOrder Order;
        std::unique_ptr<Map> Made;
        int Three = 0;
    };
    MapSource source;
    std::map<std::pair<int, int>, Level> levels;
    int world = 1, number = 1, heroLevel = 1, plays = 1;
    std::string hero, player;
    std::uint64_t luck = 1;
    while (std::cin >> world >> number >> hero >> heroLevel >> player >> plays >> luck)
    {
        Level& level = levels[{world, number}];
        if (!level.Made)
        {
            const auto settings = source.World(world).GetLevelSettings(number - 1);
            level.Order = source.OrderOf(*settings);
            level.Made = source.Make(level.Order);
            level.Three = settings->CompletionTurns;
        }
        const Game game{*level.Made, source.Hero(heroLevel, hero), source.Things(), HasMana(world, number)};
        const auto* who = std::ranges::find(Players, player, [](const auto& each) { return each.first; });
        if (who == std::end(Players))
            throw std::invalid_argument("no such player");
        std::vector<State> ends(static_cast<std::size_t>(plays));
        const auto play = [&](int i)
        {
            Random random(luck * 1'000'003 + static_cast<std::uint64_t>(i));
            PlayLevel(game, who->second, random, 100, &ends[static_cast<std::size_t>(i)]);
        };
        if (plays > 1)
            ForAll(plays, play);
        else
            play(0);
        const skarn::StarTurns stars{level.Three};
        std::printf("{");
        PrintOrder(level.Order);
        std::printf("\"three\":%d,\"two\":%d,\"one\":%d,\"coins\":%d,\"land\":%d,\"turns\":[", stars.Three, stars.Two(),
                    stars.One(), skarn::LevelRewards::PerStar(world - 1, number), level.Made->Land);
        for (int i = 0; i < plays; ++i)
            std::printf(i ? ",%d" : "%d", ends[static_cast<std::size_t>(i)].Turns);
        double casts = 0;
        for (const State& end : ends)
            casts += end.Casts;
        std::printf("],\"casts\":%.2f}\n", casts / plays);
        std::fflush(stdout);
    }
}

/// One level of a page, without seed and turns.
struct RhythmLevel
{
    int World = 1, Index = 0;
    MapOrder Order;
};

std::istream& operator>>(std::istream& in, RhythmLevel& level)
{
    int water = -1;
    std::string things;
    in >> level.World >> level.Index >> level.Order.Width >> level.Order.Height >> level.Order.Biomes >>
        level.Order.Heights >> water >> things;
    level.Order.Water = static_cast<WaterKind>(water);
    level.Order.Things = ThingsOf(things);
    return in;
}

/// By column, right behind the first page and from level 400 on. Every fourth level is hard; on the way everything gets
/// a little harder.
Feel LateFeel(int number)
{
    constexpr Feel First[] = {{.99, .55, .92}, {.96, .42, .82}, {.94, .38, .78}, {.84, .16, .55}},
                   Last[] = {{.97, .47, .88}, {.92, .34, .74}, {.89, .3, .7}, {.78, .1, .45}};
    constexpr double LastNumber = 400;
    const Feel &from = First[number % 4], &to = Last[number % 4];
    const double way = std::min(1.0, number / LastNumber);
    return {std::lerp(from.Win, to.Win, way), std::lerp(from.Three, to.Three, way),
            std::lerp(from.Thinking, to.Thinking, way)};
}

/// The turns for three stars with which thinking pays on a map: who only presses what is lit wins as often, but not
/// with three stars.
struct LateTurns
{
    double Loss = 1e9;
    int Three = 0;

    /// The heroes take turns, each so many times. Only many plays tell for whom of them a level is too hard.
    LateTurns(const Map& map, const std::vector<Cast>& heroes, const ThingNumbers& things, int number, int playsEach)
    {
        const bool isSure = playsEach >= 50;
        Random luck(1);
        if (Start({map, heroes.front(), things}, luck).OwnedLand > 0.2 * map.Land)
            return;
        const auto turns = [&](Player player)
        {
            std::vector<int> needed;
            for (int i = 0; i < playsEach; ++i)
                for (const Cast& hero : heroes)
                {
                    Random random(static_cast<std::uint64_t>(playsEach) * 1000 + needed.size());
                    needed.push_back(PlayLevel({map, hero, things}, player, random, 100));
                }
            return needed;
        };
        const auto pressingTurns = turns(Player::Pressing), greedyTurns = turns(Player::Greedy),
                   casualTurns = turns(Player::Casual);
        // Two ways to think ahead, so that no level suits only one of them.
        auto thinkingTurns = turns(Player::Thoughtful);
        std::ranges::copy(turns(Player::Good), std::back_inserter(thinkingTurns));
        const auto isHardFor = [&](const std::vector<int>& all, int c, double least)
        {
            for (std::size_t hero = 0; isSure && hero < heroes.size(); ++hero)
            {
                std::vector<int> own;
                for (std::size_t i = hero; i < all.size(); i += heroes.size())
                    own.push_back(all[i]);
                if (Rates(own, c).Win < least)
                    return true;
            }
            return false;
        };
        const Feel wish = LateFeel(number);
        for (int c = 4; c <= 40; ++c)
        {
            if (isHardFor(casualTurns, c, LeastWins) || isHardFor(thinkingTurns, c, LeastThinkingWins))
                continue;
            const Rates pressing(pressingTurns, c), greedy(greedyTurns, c), casual(casualTurns, c),
                thinking(thinkingTurns, c);
            const double loss = 4 * std::pow(casual.Win - wish.Win, 2) + 2 * std::pow(casual.Three - wish.Three, 2) +
                                std::pow(thinking.Three - wish.Thinking, 2) + 4 * std::pow(pressing.Win - 1, 2) +
                                0.25 * (pressing.Three + greedy.Three);
            if (loss < Loss)
                Loss = loss, Three = c;
        }
    }
};

/// Reads lines "number heroes hero-level count", the first from 0, with `count` rhythm levels, and prints a seed that
/// suits all of them and the turns of each for three stars.
void Late()
{
    // So many seeds stay in each round, and so often each hero plays them.
    constexpr std::pair<int, int> Rounds[] = {{150, 3}, {40, 8}, {5, 100}};
    struct Choice
    {
        std::vector<std::unique_ptr<Map>> Made;
        int Seed = 0;
        std::vector<int> Turns;
        double Loss = 0;
    };
    MapSource source;
    const ThingNumbers things = source.Things();
    int number = 0, joined = 1, heroLevel = 1, count = 1;
    while (std::cin >> number >> joined >> heroLevel >> count)
    {
        std::vector<RhythmLevel> levels(static_cast<std::size_t>(count));
        for (RhythmLevel& level : levels)
            std::cin >> level;
        std::vector<Choice> choices;
        for (int i = 0; i < Rounds[0].first; ++i)
        {
            Choice& choice = choices.emplace_back();
            choice.Seed = number + 1 + 1000 * i;
            for (RhythmLevel& level : levels)
            {
                level.Order.Seed = choice.Seed;
                choice.Made.push_back(source.Make(level.Order));
            }
        }
        const std::vector<Cast> heroes = source.Heroes(heroLevel, joined);
        const auto measure = [&](Choice& choice, int playsEach)
        {
            choice.Turns.clear();
            choice.Loss = 0;
            for (const auto& map : choice.Made)
            {
                const LateTurns turns(*map, heroes, things, number, playsEach);
                choice.Turns.push_back(turns.Three);
                choice.Loss += turns.Loss;
            }
        };
        for (const auto& [left, playsEach] : Rounds)
        {
            choices.resize(static_cast<std::size_t>(left));
            ForAll(left, [&](int i) { measure(choices[i], playsEach); });
            std::ranges::sort(choices, {}, &Choice::Loss);
        }
        const Choice& chosen = choices.front();
        std::printf("{\"seed\":%d,\"three\":[", chosen.Seed);
        for (int i = 0; i < count; ++i)
            std::printf(i ? ",%d" : "%d", chosen.Turns[i]);
        std::printf("]}\n");
        std::fflush(stdout);
    }
}

} // namespace

int main(int argc, char** argv)
{
    engine::Context::Reset();
    skarn::OpenGameContent();
    const std::string task = argc > 1 ? argv[1] : "";
    if (task == "explore")
        Explore();
    else if (task == "design")
        Design();
    else if (task == "play")
        Answer();
    else if (task == "late")
        Late();
    else
        std::fprintf(stderr, "levels explore|design|play|late < orders\n");
    engine::Context::Reset();
}
