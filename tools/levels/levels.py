#!/usr/bin/env python3
"""Chooses the levels of all worlds, or tells how they play. README.md beside it says more.

    levels.py make [FOLDER]                 writes the pages of levels into content/campaign or another folder
    levels.py again WORLD-LEVEL...          chooses only these anew, and those with the land of an earlier one
    levels.py check [FIRST LAST]            the pages FIRST to LAST of the game, counted from 0; by default the first one
    levels.py heroes                        how strong each hero is at each level
"""
import json
import pathlib
import subprocess
import sys

HERE = pathlib.Path(__file__).resolve().parent
GAME = HERE.parent.parent
PROGRAM = GAME / "build" / "play" / "levels"
CAMPAIGN = GAME / "content" / "campaign"

# As the simulator calls them.
WORLDS = {"1": "EmberSummit", "2": "SingingSprings", "3": "LanternHollow", "4": "GlassCrown"}
PER_PAGE = 20
# The level that a player's fox has by then: on the first page of each world, on the pages after it, and from then on.
# days.py tells.
FIRST_HEROES = {"1": 1, "2": 2, "3": 2, "4": 3}
LATER_HEROES = [3, 3, 3]
TOP_HERO = 4
# Who else has joined by then, and is a little behind.
LATER_FRIENDS = ["Hedgehog2,Owl1", "Hedgehog3,Owl2,Rabbit1", "Hedgehog3,Owl3,Rabbit3,Frog2,Ram1"]
TOP_FRIENDS = "Hedgehog4,Owl4,Rabbit4,Frog4,Ram4,Stag4"
# So many pages of each world have levels of their own; endless ones follow.
PAGES = 36
# Those have the last pages of the rhythm. Each place on a page has one seed for all of them.
ENDLESS_PAGES = 8
WATER_WORLD = "2"
# Its first page and those with three colours have colours of their own.
LAST_WORLD = "4"
LAST_COLOURS = ["Blossom", "Root", "Night"]
THINGS = {"g": "PlaceGeyser", "v": "PlaceVolcano", "o": "PlaceOracle", "1": "PlaceRunestoneOne",
          "3": "PlaceRunestoneTriangle", "6": "PlaceRunestoneAll"}
WATER = ["center", "river", "riverLake", "squares"]

# What a level should feel like: how often a casual player wins it and gets three stars, and how often somebody who
# thinks ahead gets three stars.
FEELS = {"teach": (1, .85, 1), "easy": (.98, .55, .97), "normal": (.93, .34, .85), "hard": (.82, .12, .45)}
# By column, right behind the first page and from level 400 on; on the way everything gets a little harder.
FIRST_FEELS = [(.99, .55, .92), (.97, .42, .82), (.95, .38, .78), (.86, .18, .55)]
LAST_FEELS = [(.97, .44, .88), (.94, .33, .74), (.92, .3, .7), (.82, .13, .48)]
LAST_FEELS_FROM = 400

# What the pages behind the first ones are about, over and over; each world begins two further on. A page is five rows of
# four levels: width, height, biomes, heights and things. X is the thing that comes to the fore, the others are Y, Z, W
# and the oracle O.
# Each row begins with one height, to breathe after the hard level before it. Three heights are slow: few levels have
# them, and small ones. The first level has X, since a lesson on it may come before.
PAGES_ABOUT = {
    "a bit of all": """
        9 10 4 1 X       7 9 4 2 Y        7 8 3 3 X        8 9 4 2 XY
        9 11 4 1 Y       8 9 3 2 XO       7 9 4 2 XX       8 10 4 2 Y
        8 10 4 1 XY      8 9 4 2 Z        7 8 3 3 YO       9 10 4 2 XX
        9 12 4 1 XX      8 9 3 2 ZX       8 9 4 2 XYO      8 10 4 2 ZY
        9 11 4 1 XO      7 10 4 2 YY      8 9 4 2 XZ       9 11 4 2 XYO""",
    "wide land": """
        10 11 4 1 XY     8 10 3 2 X       9 10 4 2 YX      9 11 4 2 XX
        10 12 4 1 Y      9 10 4 1 Z       9 11 3 2 OXX     9 11 4 2 YZ
        10 13 4 1 XX     8 10 4 2 W       9 10 3 2 XY      10 11 4 2 XO
        10 12 4 1 ZY     8 9 3 2 YY       9 11 4 2 XZ      10 11 3 2 WYX
        10 13 4 1 XYZ    9 12 4 1 OY      9 11 3 2 XXY     10 12 4 2 XXYY""",
    "one thing sets off the next": """
        9 10 4 1 XXX     7 9 3 2 YY       8 10 4 2 XXY     8 10 4 2 XXX
        9 11 4 1 YYY     7 8 4 2 XX       8 9 3 3 XXZZ     9 10 4 2 ZZXX
        9 12 4 1 XXXX    8 9 4 2 ZZY      8 10 4 2 YYYY    9 10 4 2 XXYY
        9 11 4 1 XYZ     7 9 3 2 XXO      8 9 3 3 YYYX     9 11 4 2 XXXO
        10 11 4 1 ZZYY   8 10 4 2 XXX     8 10 4 2 XYZW    9 11 4 2 XXYYZ""",
    "lakes": """
        9 10 4 1 X       8 9 3 2 Y        8 10 4 2 X       8 10 4 2 YX
        9 11 4 1 YX      7 10 4 2 X       8 9 3 2 ZO       9 10 4 2 XX
        9 12 4 1 Y       8 10 4 2 XZ      8 9 3 3 X        9 11 4 2 YY
        10 11 4 1 XX     8 9 4 2 W        8 10 4 2 XYO     9 10 4 2 XZ
        9 12 4 1 ZX      8 10 3 2 YY      9 10 4 2 XX      9 12 4 2 XYX""",
    "eyes in the fog": """
        9 11 4 1 XO      8 9 3 2 OY       8 10 4 2 OX      9 10 4 2 OOX
        9 10 4 1 OOY     7 9 4 2 XX       8 10 3 2 OOZ     8 10 4 2 OXY
        10 11 4 1 OX     8 10 4 2 OOX     8 9 3 3 OOY      9 11 4 2 OW
        9 12 4 1 OOXX    8 9 4 2 Z        8 10 4 2 OOYY    9 10 4 2 OXX
        10 11 4 1 OOZ    8 10 3 2 OXY     8 9 4 2 OOX      9 11 4 2 OOXY""",
    "steep land": """
        9 10 4 1 XY      7 8 3 3 X        8 9 4 2 YY       8 10 4 2 XX
        9 12 4 1 X       7 8 3 3 ZO       8 9 3 2 XY       8 9 3 3 WX
        9 11 4 1 YY      7 9 3 3 XX       8 10 4 2 Z       9 10 4 2 XY
        10 11 4 1 XZ     8 9 3 2 YO       7 9 3 3 XYZ      8 10 4 2 XX
        9 12 4 1 XXY     8 10 3 2 XX      8 10 4 2 YZ      8 10 3 3 XXYO""",
    "everything together": """
        9 12 4 1 XYZ     7 8 4 2 X        8 10 4 2 WXO     8 10 4 2 XYZ
        9 10 4 1 ZX      8 10 4 2 XXZ     7 9 3 3 ZY       9 11 4 2 OWX
        10 11 4 1 XYZW   7 9 4 2 YY       8 10 3 2 XYW     9 10 4 2 XYZO
        10 12 4 1 YYZZ   8 9 3 2 WX       8 10 4 2 XZZ     9 11 4 2 XXYZ
        9 11 4 1 XW      8 9 3 3 XYZO     9 10 4 2 YXW     10 11 4 2 XXYYZO""",
    "rivers": """
        9 12 4 1 XY      8 9 4 2 X        8 10 3 2 YO      9 10 4 2 XX
        9 11 4 1 Z       8 9 3 2 XX       8 10 4 2 YX      8 11 4 2 XYO
        10 11 4 1 XX     8 10 4 2 Y       8 9 3 3 XZ       9 11 4 2 W
        9 11 4 1 OX      8 9 4 2 YY       9 10 3 2 XX      9 11 4 2 ZXY
        10 11 4 1 YYX    8 10 4 2 XO      8 10 3 2 ZW      9 12 4 2 XXYO""",
}
# Every so many pages other things come to the fore, as X, Y, Z, W. One that is new in a world has a lesson before the
# first level of that page, in Campaign.template.json; so has water.
THINGS_CHANGE_AFTER = 4
MIXES = {"1": ["v11v", "gv1v", "3vg1", "61v3"], "2": ["gv1v", "3gv1", "6g1v", "v3g6"],
         "3": ["3gv1", "63gv", "v316", "g63v"], "4": ["6v3g", "36gv", "16vg", "v631"]}
# On these all worlds have water; the kinds take turns.
WET_PAGES = {"lakes": [0, 3, 0, 2, 0], "rivers": [1, 2, 1, 3, 2]}
WATER_KINDS = [0, 1, 3, 2, 0]


def ask(task, orders):
    """What the simulator answers to these lines."""
    answer = subprocess.run([PROGRAM, task], input="\n".join(orders) + "\n", stdout=subprocess.PIPE, text=True, cwd=GAME,
                            check=True)
    return [json.loads(line) for line in answer.stdout.splitlines()]


def fox_by(world, page):
    if page == 0:
        return FIRST_HEROES[world]
    return LATER_HEROES[page - 1] if page <= len(LATER_HEROES) else TOP_HERO


def heroes_by(world, page):
    """All that may play a level."""
    if page == 0:
        # Somebody who never made the fox stronger must get through as well.
        friends = "Fox1"
    else:
        friends = LATER_FRIENDS[page - 1] if page <= len(LATER_FRIENDS) else TOP_FRIENDS
    return f"Fox{fox_by(world, page)},{friends}"


# --- Choosing ---


def first_pages():
    """Of chosen.txt the levels of the first pages, and the turns that it fixes, by world and level."""
    lines = [line.split() for line in (HERE / "chosen.txt").read_text().splitlines() if line and line[0] != "#"]
    fixed = {f"{world}-{level}": int(turns) for mark, world, level, turns in (l for l in lines if l[0] == "=")}
    pages = {world: [] for world in WORLDS}
    for world, _, w, h, b, t, water, things, feel in (line for line in lines if line[0] != "="):
        pages[world].append(dict(w=int(w), h=int(h), b=int(b), t=int(t), water=int(water), things=things, feel=feel))
    return pages, fixed


def rhythm(world):
    """The pages behind the first one, until they come again."""
    about = list(PAGES_ABOUT)
    begin = 2 * (int(world) - 1)
    pages = []
    for page in range(THINGS_CHANGE_AFTER * len(MIXES[world])):
        name = about[(begin + page) % len(about)]
        mix = MIXES[world][page // THINGS_CHANGE_AFTER]
        words = PAGES_ABOUT[name].split()
        levels = []
        for index in range(PER_PAGE):
            w, h, b, t, things = words[5 * index:5 * index + 5]
            things = things.translate(str.maketrans("XYZWO", mix + "o"))
            # The last world's own colours are three.
            colours = min(int(b), 3) if world == LAST_WORLD and page % 2 else int(b)
            kinds = WET_PAGES.get(name, WATER_KINDS if world == WATER_WORLD else [-1])
            # Equal things side by side: they are counted.
            things = "".join(sorted(things, key=things.index))
            levels.append(dict(w=int(w), h=int(h), b=colours, t=int(t), water=kinds[(index + page) % len(kinds)],
                               things=things))
        pages.append(levels)
    return pages


def order(world, number, levels, seed=0):
    """Asks for a seed with which these maps suit a place in the world, counted from 0. One that is there stays if its
    land is new."""
    if "feel" in levels[0]:
        feel = FEELS[levels[0]["feel"]]
    else:
        way = min(1, number / LAST_FEELS_FROM)
        feel = (first + way * (last - first) for first, last in zip(FIRST_FEELS[number % 4], LAST_FEELS[number % 4]))
    maps = ("{w} {h} {b} {t} {water} {things}".format(**level) for level in levels)
    return " ".join([world, str(number), str(seed), *(f"{wish:.3f}" for wish in feel),
                     heroes_by(world, number // PER_PAGE), *maps])


def with_own_seeds(first, pages):
    """All levels of a world but the endless ones."""
    return sum([first] + [pages[page % len(pages)] for page in range(PAGES - 1)], [])


def choose(first_page):
    """By world, seeds and turns for all levels with their own, page by page, and for the endless ones."""
    orders = []
    for world in WORLDS:
        pages = rhythm(world)
        orders += [order(world, number, [level])
                   for number, level in enumerate(with_own_seeds(first_page[world], pages))]
        orders += [order(world, PAGES * PER_PAGE + index, levels)
                   for index, levels in enumerate(zip(*pages[-ENDLESS_PAGES:]))]
    # One simulator for all worlds: it knows which lands they have.
    answers = iter(ask("choose", orders))
    chosen = {}
    for world, name in WORLDS.items():
        own = [next(answers) for _ in range(PAGES * PER_PAGE)]
        lacking = [f"{world}-{number}" for number, answer in enumerate(own, 1) if answer["lacks"]]
        print(f"{name}: on average {sum(answer['loss'] for answer in own) / len(own):.3f} from what levels should feel "
              f"like; without what they should begin with: {', '.join(lacking) or 'none'}", flush=True)
        levels = [{"seed": answer["seed"], "three": answer["three"][0]} for answer in own]
        chosen[world] = [levels[start:start + PER_PAGE] for start in range(0, len(levels), PER_PAGE)], \
            [next(answers) for _ in range(PER_PAGE)]
    return chosen


# --- Writing ---


def special_objects(things):
    result = []
    for thing in things.replace("-", ""):
        if result and result[-1]["NewPreset"] == THINGS[thing]:
            result[-1]["Count"] += 1
        else:
            result.append({"NewPreset": THINGS[thing], "Count": 1})
    return result


def settings(level):
    result = {"MapTypeSettings": {"RectSize": {"Width": level["w"], "Height": level["h"]}}}
    if "seed" in level:
        result["Seed"] = level["seed"]
    result |= {"NumberOfBiomes": level["b"], "NumberOfHeights": level["t"]}
    if "three" in level:
        result |= {"OverrideCompletionTurns": True, "CompletionTurns": level["three"]}
    if level["water"] >= 0:
        result |= {"WaterObstaclesEnabled": True, "WaterObstacleType": WATER[level["water"]]}
    if things := special_objects(level["things"]):
        result["SpecialObjects"] = things
    return result


def to_text(value, depth=0):
    """JSON as the rest of the content is written."""
    pad, end = "    " * (depth + 1), "\n" + "    " * depth
    if isinstance(value, dict):
        members = [f"{json.dumps(key)}: {to_text(item, depth + 1)}" for key, item in value.items()]
        if depth < 2 or "MapTypeSettings" in value:
            return "{\n" + ",\n".join(pad + member for member in members) + end + "}"
        return "{ " + ", ".join(members) + " }"
    if isinstance(value, list):
        elements = [to_text(item, depth + 1) for item in value]
        if value and isinstance(value[0], dict) and (depth == 2 or len(value) > 2):
            return "[\n" + ",\n".join(pad + element for element in elements) + end + "]"
        return "[" + ", ".join(elements) + "]"
    return json.dumps(value)


def page_of(levels, colours):
    page = {"$type": "BaseLevelDefinition"}
    if colours and max(level["b"] for level in levels) <= len(colours):
        page["PreferredBiomes"] = colours
    return page | {"BaseLevels": [settings(level) for level in levels]}


def make(folder=CAMPAIGN):
    folder = pathlib.Path(folder)
    folder.mkdir(parents=True, exist_ok=True)
    first_page, fixed = first_pages()
    chosen = choose(first_page)
    for key, name in WORLDS.items():
        (first, *late), endless = chosen[key]
        for number, level in enumerate(sum(late, first), 1):
            level["three"] = fixed.get(f"{key}-{number}", level["three"])
        pages = rhythm(key)
        for index, answer in enumerate(endless):
            for page, turns in zip(pages[-ENDLESS_PAGES:], answer["three"]):
                page[index]["three"] = turns
        colours = LAST_COLOURS if key == LAST_WORLD else []
        sources = [f"{name}Rhythm{number}" for number in range(1, len(pages) + 1)]
        assets = {f"{name}Page0": page_of([level | found for level, found in zip(first_page[key], first)], colours)}
        assets |= {asset: page_of(page, colours) for asset, page in zip(sources, pages)}
        for number, levels in enumerate(late, 1):
            assets[f"{name}Page{number}"] = {
                "$type": "ModifiedLevelDefinition",
                "SourcePageDefinition": sources[(number - 1) % len(sources)],
                "LevelModifications": [{"LevelNumber": index, "OverrideSeed": True, "NewSeed": level["seed"],
                                        "OverrideCompletionTurns": True, "NewCompletionTurns": level["three"]}
                                       for index, level in enumerate(levels)],
            }
        assets[f"{name}Endless"] = {
            "$type": "InfinityLevelDefinition",
            "SourcePageDefinitions": sources[-ENDLESS_PAGES:],
            "MinimumLevelNumber": PAGES * PER_PAGE,
            "LevelCountPerPage": PER_PAGE,
            "LevelModifications": [{"LevelNumber": index, "OverrideSeed": True, "NewSeed": answer["seed"]}
                                   for index, answer in enumerate(endless)],
        }
        (folder / f"{name}.assets.json").write_text(to_text(assets) + "\n")


def again(*which):
    first_page, fixed = first_pages()
    files = {world: CAMPAIGN / f"{name}.assets.json" for world, name in WORLDS.items()}
    assets = {world: json.loads(file.read_text()) for world, file in files.items()}
    levels, orders, anew = [], [], []
    for world, name in WORLDS.items():
        for number, level in enumerate(with_own_seeds(first_page[world], rhythm(world))):
            page, index = divmod(number, PER_PAGE)
            new, kind = ("New", "LevelModifications") if page else ("", "BaseLevels")
            present = assets[world][f"{name}Page{page}"][kind][index]
            title = f"{world}-{number + 1}"
            levels.append((title, present, new + "Seed", new + "CompletionTurns"))
            orders.append(order(world, number, [level], present[new + "Seed"]))
            if title in which:
                anew.append((levels[-1], order(world, number, [level])))
    # Asked for behind all others, which includes themselves, they get another land than they have.
    levels += [level for level, _ in anew]
    orders += [wanted for _, wanted in anew]
    for (title, present, seed, turns), answer in zip(levels, ask("choose", orders)):
        if "three" in answer:
            present[seed], present[turns] = answer["seed"], fixed.get(title, answer["three"][0])
            print(f"{title}: {answer['loss']:.3f} from what it should feel like")
    for world, file in files.items():
        file.write_text(to_text(assets[world]) + "\n")


# --- Checking ---


def play(orders):
    """The simulator's answers to (world, level, hero, hero's level, player, plays)."""
    return ask("play", [" ".join(map(str, order)) + " 1" for order in orders])


def check(first=0, last=0):
    players = ["pressing", "casual", "thoughtful"]

    def rate(answers, limit):
        return sum(turns <= each[limit] for each in answers for turns in each["turns"]) / \
            sum(len(each["turns"]) for each in answers)

    def rates(levels):
        return "   ".join(f"{rate(answers, 'one'):4.0%} {rate(answers, 'three'):4.0%}" for answers in zip(*levels))

    for world, name in WORLDS.items():
        for page in range(int(first), int(last) + 1):
            heroes = [(hero[:-1], hero[-1]) for hero in heroes_by(world, page).split(",")]
            print(f"\n{name}: what it begins with: cells, colours to win, * a thing in sight; turns for 3, 2, 1 stars; with "
                  f"the fox of level {heroes[0][1]} % won and with three stars, {', '.join(players)} player; % won with "
                  f"the hero who finds it hardest, {', '.join(players[1:])} player")
            numbers = range(page * PER_PAGE + 1, (page + 1) * PER_PAGE + 1)
            answers = iter(play([(world, number, *hero, player, 200)
                                 for number in numbers for hero in heroes for player in players]))
            by_hero = [[[next(answers) for _ in players] for _ in heroes] for _ in numbers]
            for number, levels in zip(numbers, by_hero):
                r = levels[0][0]
                water = WATER[r["water"]] if r["water"] >= 0 else ""
                cells, colours, thing = r["begins"]
                least = " ".join(f"{min(rate([level[i]], 'one') for level in levels):4.0%}" for i in (1, 2))
                print(f"{number:4}  {r['w']}x{r['h']} {r['b']}/{r['t']} {water + ' ' + r['things']:17} {cells:2}/{colours}"
                      f"{' *'[thing]}  {r['three']:3} {r['two']:3} {r['one']:3}   {rates(levels[:1])}   {least}")
            with_fox = [levels[0] for levels in by_hero]
            print(f"{'all':>49}   {rates(with_fox)}\n{'fourth column':>49}   {rates(with_fox[3::4])}")
            print(f"Moves for the last twentieth of the land, {players[1]} player: "
                  f"{sum(answers[1]['sweeping'] for answers in with_fox) / len(with_fox):.1f}")


def heroes():
    """Over the same levels, always taking the largest gain."""
    assets = json.loads((GAME / "content/heroes/heroes.assets.json").read_text())
    roster = [name for name, hero in assets.items() if not hero.get("OnlyInLessons")]
    levels = [(world, number) for world in WORLDS for number in (*range(42, 61, 2), *range(101, 121, 2))]
    turns = {(hero, at): sum(sum(answer["turns"]) for answer in
                             play([(*level, hero, at, "greedy", 30) for level in levels]))
             for hero in roster for at in range(1, TOP_HERO + 1)}
    print(f"Turns at levels 1 to {TOP_HERO}, against those of the first hero at level 1")
    for hero in roster:
        print(f"{hero:10}", *(f"{turns[hero, at] / turns[roster[0], 1]:5.0%}" for at in range(1, TOP_HERO + 1)))


if __name__ == "__main__":
    tasks = {"make": make, "again": again, "check": check, "heroes": heroes}
    if len(sys.argv) < 2 or sys.argv[1] not in tasks:
        sys.exit(__doc__)
    tasks[sys.argv[1]](*sys.argv[2:])
