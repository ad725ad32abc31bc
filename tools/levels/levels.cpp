#include "engine/base/Context.h"
#include "level/turns/LevelRewards.h"
#include "level/turns/StarTurns.h"
#include "MapSource.h"
#include "Players.h"
#include "progress/MainCampaignSO.h"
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
#include <optional>
#include <set>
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

/// "Fox4,Owl1": the fox at level 4 and the owl at level 1.
std::vector<Cast> HeroesOf(const std::string& text, const MapSource& source)
{
    std::vector<Cast> heroes;
    std::istringstream in(text);
    for (std::string each; std::getline(in, each, ',');)
        heroes.push_back(source.Hero(each.back() - '0', each.substr(0, each.size() - 1)));
    return heroes;
}

/// As "width height biomes heights water things"; the seed stays as it is.
std::istream& operator>>(std::istream& in, MapOrder& order)
{
    int water = -1;
    std::string things;
    if (in >> order.Width >> order.Height >> order.Biomes >> order.Heights >> water >> things)
    {
        order.Water = static_cast<WaterKind>(water);
        order.Things = ThingsOf(things);
    }
    return in;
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
        int seeds = 20;
        std::string rest;
        if (!(in >> order >> seeds))
            continue;
        std::getline(in, rest);
        const Numbers numbers = ReadNumbers(rest, {{}, source.Things()});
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
        const int c = source.CompletionTurns(order.Water == WaterKind::Dry ? 1 : 2, order, 0, 1);
        std::printf("%3d %2d %d %d %d %-7s | %4.1f %5.1f %5.1f %5.1f | %3d %5.2f %5.2f %5.2f | %4.1f %4.1f %4.1f %s\n",
                    order.Width, order.Height, order.Biomes, order.Heights, static_cast<int>(order.Water),
                    TextOf(order.Things).c_str(), start, casual, good, best, c, casual / c, good / c, best / c, casts,
                    spells, byThings, rest.c_str());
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

void PrintOrder(const MapOrder& order)
{
    std::printf("\"w\":%d,\"h\":%d,\"b\":%d,\"t\":%d,\"water\":%d,\"things\":\"%s\",\"seed\":%d,", order.Width,
                order.Height, order.Biomes, order.Heights, static_cast<int>(order.Water), TextOf(order.Things).c_str(),
                order.Seed);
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
        const Beginning begins(*level.Made);
        std::printf("\"three\":%d,\"two\":%d,\"one\":%d,\"coins\":%d,\"land\":%d,\"begins\":[%d,%d,%d],\"turns\":[",
                    stars.Three, stars.Two(), stars.One(), skarn::LevelRewards::PerStar(world - 1, number),
                    level.Made->Land, begins.Land, begins.Colours, begins.HasThing);
        for (int i = 0; i < plays; ++i)
            std::printf(i ? ",%d" : "%d", ends[static_cast<std::size_t>(i)].Turns);
        double casts = 0, sweeping = 0;
        for (const State& end : ends)
        {
            casts += end.Casts;
            sweeping += end.Sweeping;
        }
        std::printf("],\"casts\":%.2f,\"sweeping\":%.2f}\n", casts / plays, sweeping / plays);
        std::fflush(stdout);
    }
}

/// What a level should feel like: the casual player's wins and three stars, and the three stars of who thinks ahead.
struct Feel
{
    double Win, Three, Thinking;
};
/// Of the casual player and of those who think ahead, with any hero. Played again it may be a few per cent less.
constexpr double LeastWins = 0.8, LeastThinkingWins = 0.96;

/// How much worse a level is that lacks something it should begin with.
constexpr double LackLoss = 0.2;

/// What is wrong with a map before anybody plays it. Each row of four begins and ends with a thing in sight, each page
/// ends with a level that begins large. None for a map with which a level begins with nothing to choose from, or half
/// won.
std::optional<int> Lacks(const Map& map, int number)
{
    const Beginning begins(map);
    if (begins.Land < 3 || begins.Colours < 2 || begins.Land > 0.2 * map.Land)
        return std::nullopt;
    const int column = number % 4;
    const bool isLast = number % skarn::MainCampaignSO::LevelsPerPage == skarn::MainCampaignSO::LevelsPerPage - 1;
    const bool hasThings = std::ranges::any_of(map.On, [](Thing thing) { return thing != Thing::None; });
    return (hasThings && !begins.HasThing && (column == 0 || column == 3)) + (isLast && begins.Land < 0.1 * map.Land);
}

/// The turns for three stars with which a map comes closest to a feeling, and how far from it that is. Thinking pays:
/// who only presses what is lit wins as often, but not with three stars, and nobody gets them more often than who
/// thinks.
struct BestTurns
{
    double Loss = 1e9;
    int Three = 0;

    /// The heroes take turns, each so many times. Only many plays tell for whom of them a level is too hard.
    BestTurns(const Map& map, const std::vector<Cast>& heroes, const ThingNumbers& things, bool hasMana,
              const Feel& wish, int playsEach)
    {
        const bool isSure = playsEach >= 50;
        double plays = 0, sweeping = 0, byThings = 0;
        const auto turns = [&](Player player)
        {
            std::vector<int> needed;
            for (int i = 0; i < playsEach; ++i)
                for (const Cast& hero : heroes)
                {
                    Random random(static_cast<std::uint64_t>(playsEach) * 1000 + needed.size());
                    State end;
                    needed.push_back(PlayLevel({map, hero, things, hasMana}, player, random, 100, &end));
                    ++plays;
                    sweeping += end.Sweeping;
                    byThings += end.ByThings;
                }
            return needed;
        };
        const auto pressingTurns = turns(Player::Pressing), greedyTurns = turns(Player::Greedy),
                   casualTurns = turns(Player::Casual);
        auto thinkingTurns = turns(Player::Thoughtful);
        // Another way to think ahead, so that no level suits only one of them. It takes most of the time.
        if (isSure)
            std::ranges::copy(turns(Player::Good), std::back_inserter(thinkingTurns));
        const auto ofHero = [&](std::size_t hero, const std::vector<int>& all, int c)
        {
            std::vector<int> own;
            for (std::size_t i = hero; i < all.size(); i += heroes.size())
                own.push_back(all[i]);
            return Rates(own, c);
        };
        const std::size_t sureHeroes = isSure ? heroes.size() : 0;
        const auto isHardFor = [&](const std::vector<int>& all, int c, double least)
        {
            for (std::size_t hero = 0; hero < sureHeroes; ++hero)
                if (ofHero(hero, all, c).Win < least)
                    return true;
            return false;
        };
        for (int c = 4; c <= 40; ++c)
        {
            if (isHardFor(casualTurns, c, LeastWins) || isHardFor(thinkingTurns, c, LeastThinkingWins))
                continue;
            const Rates pressing(pressingTurns, c), greedy(greedyTurns, c), casual(casualTurns, c),
                thinking(thinkingTurns, c);
            double thoughtless = std::max(pressing.Three, greedy.Three) - thinking.Three;
            for (std::size_t hero = 0; hero < sureHeroes; ++hero)
                thoughtless = std::max(
                    thoughtless, std::max(ofHero(hero, pressingTurns, c).Three, ofHero(hero, greedyTurns, c).Three) -
                                     ofHero(hero, thinkingTurns, c).Three);
            const double loss = 4 * std::pow(casual.Win - wish.Win, 2) + 2 * std::pow(casual.Three - wish.Three, 2) +
                                std::pow(thinking.Three - wish.Thinking, 2) + 4 * std::pow(pressing.Win - 1, 2) +
                                (1 - wish.Three) * (0.8 * pressing.Three + 0.7 * greedy.Three) +
                                2 * std::max(0.0, thoughtless);
            if (loss < Loss)
                Loss = loss, Three = c;
        }
        // Moves for the last few cells are dull, and so is a thing that wins nothing. Oracles never do.
        const auto acting =
            std::ranges::count_if(map.On, [](Thing thing) { return thing != Thing::None && thing != Thing::Oracle; });
        Loss += 0.05 * sweeping / plays + 0.1 * std::max(0.0, 1.5 * static_cast<double>(acting) - byThings / plays);
    }
};

/// The lands that levels have. Each size has 256 at most, so another world may have the same one in its colours, if the
/// player begins elsewhere.
class Lands
{
public:
    bool IsNew(int world, const Map& map) const
    {
        return std::ranges::none_of(NamesOf(world, map), [this](const auto& name) { return _taken.contains(name); });
    }
    /// False when it is not new.
    bool Take(int world, const Map& map)
    {
        if (!IsNew(world, map))
            return false;
        for (const std::string& name : NamesOf(world, map))
            _taken.insert(name);
        return true;
    }

private:
    static std::array<std::string, 2> NamesOf(int world, const Map& map)
    {
        std::string land{static_cast<char>(map.Width)}, beginning;
        for (int i = 0; i < map.Count; ++i)
            land += static_cast<char>(map.IsWater(i) ? Map::Water : 8 * map.Level[i] + map.Biome[i]);
        Beginning(map).Own.Each([&beginning](int cell) { beginning += static_cast<char>(cell); });
        return {land + std::to_string(world), land + beginning};
    }

    std::set<std::string> _taken;
};

/// A level, or the levels that share a seed on pages without end.
struct Place
{
    int World = 1, Number = 0;
    /// 0 for one that is to be chosen.
    int Seed = 0;
    Feel Wish{};
    std::vector<Cast> Heroes;
    std::vector<MapOrder> Maps;
};

struct Choice
{
    std::vector<std::unique_ptr<Map>> Made;
    int Seed = 0, Lacks = 0;
    std::vector<int> Turns;
    double Loss = 0;
};

/// One seed that suits all maps of a place, and for each of them the turns for three stars that come closest to the
/// feeling.
Choice ChooseFor(Place& place, MapSource& source, const Lands& lands)
{
    // So many seeds stay in each round, and so often each hero plays them anew: among many, one looks good by luck.
    // The last round shows it, so it has some to choose from.
    constexpr std::pair<std::size_t, int> Rounds[] = {{1280, 3}, {240, 8}, {20, 100}, {5, 300}};
    constexpr int MostSeeds = 10000;
    const ThingNumbers things = source.Things();
    std::vector<Choice> choices;
    std::size_t complete = 0;
    // No level of a world has the seeds of another one.
    for (int i = 0; i < MostSeeds && complete < Rounds[0].first; ++i)
    {
        Choice choice{.Seed = place.World + 4 * (place.Number + 1000 * i)};
        for (MapOrder& order : place.Maps)
        {
            order.Seed = choice.Seed;
            auto map = source.Make(order);
            const auto lacks = Lacks(*map, place.Number);
            // Pages without end come again anyway.
            if (!lacks || (place.Maps.size() == 1 && !lands.IsNew(place.World, *map)))
                break;
            choice.Lacks += *lacks;
            choice.Made.push_back(std::move(map));
        }
        if (choice.Made.size() < place.Maps.size())
            continue;
        complete += choice.Lacks == 0;
        choices.push_back(std::move(choice));
    }
    std::ranges::stable_sort(choices, {}, &Choice::Lacks);
    const auto measure = [&](Choice& choice, int playsEach)
    {
        choice.Turns.clear();
        choice.Loss = LackLoss * choice.Lacks;
        for (const auto& map : choice.Made)
        {
            const BestTurns turns(*map, place.Heroes, things, HasMana(place.World, place.Number + 1), place.Wish,
                                  playsEach);
            choice.Turns.push_back(turns.Three);
            choice.Loss += turns.Loss;
        }
    };
    for (const auto& [left, playsEach] : Rounds)
    {
        choices.resize(std::min(left, choices.size()));
        ForAll(static_cast<int>(choices.size()), [&](int i) { measure(choices[i], playsEach); });
        std::ranges::sort(choices, {}, &Choice::Loss);
    }
    return std::move(choices.at(0));
}

/// Reads lines "world number seed win three thinking heroes", the number from 0, the heroes as "Fox4,Owl1", and behind
/// that one or more maps as "width height biomes heights water things". Answers each with the seed that is there, or
/// with a chosen one and its turns where it is 0 or its land not new.
void Choose()
{
    MapSource source;
    std::vector<Place> places;
    std::string line;
    while (std::getline(std::cin, line))
    {
        std::istringstream in(line);
        Place& place = places.emplace_back();
        std::string names;
        in >> place.World >> place.Number >> place.Seed >> place.Wish.Win >> place.Wish.Three >> place.Wish.Thinking >>
            names;
        place.Heroes = HeroesOf(names, source);
        for (MapOrder order; in >> order;)
            place.Maps.push_back(order);
    }
    // Whoever stays keeps his land.
    Lands lands;
    for (Place& place : places)
        if (place.Seed != 0)
        {
            MapOrder& order = place.Maps.at(0);
            order.Seed = place.Seed;
            if (!lands.Take(place.World, *source.Make(order)))
                place.Seed = 0;
        }
    for (Place& place : places)
    {
        if (place.Seed != 0)
        {
            std::printf("{\"seed\":%d}\n", place.Seed);
            continue;
        }
        const Choice chosen = ChooseFor(place, source, lands);
        for (const auto& map : chosen.Made)
            lands.Take(place.World, *map);
        std::printf("{\"seed\":%d,\"lacks\":%d,\"loss\":%.3f,\"three\":[", chosen.Seed, chosen.Lacks, chosen.Loss);
        for (std::size_t i = 0; i < chosen.Turns.size(); ++i)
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
    else if (task == "play")
        Answer();
    else if (task == "choose")
        Choose();
    else
        std::fprintf(stderr, "levels explore|play|choose < orders\n");
    engine::Context::Reset();
}
