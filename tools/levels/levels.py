#!/usr/bin/env python3
"""Chooses the levels of all worlds, or tells how they play. README.md beside it says more.

    levels.py make [FOLDER]                 writes the pages of levels into content/campaign or another folder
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
# The level that a player's hero has by then: on the first page of each world, on the pages after it, and from then on.
# days.py tells.
FIRST_HEROES = {"1": 1, "2": 2, "3": 2, "4": 3}
LATER_HEROES = [3, 3, 3]
TOP_HERO = 4
# So many heroes have joined by the second page; on each further one there is one more.
HEROES_ON_PAGE_1 = 4
# So many pages of each world have levels of their own; endless ones follow.
PAGES = 36
WATER_WORLD = "2"
# Its first page and those with three colours have colours of their own.
LAST_WORLD = "4"
LAST_COLOURS = ["Blossom", "Root", "Night"]
THINGS = {"g": "PlaceGeyser", "v": "PlaceVolcano", "o": "PlaceOracle", "1": "PlaceRunestoneOne",
          "3": "PlaceRunestoneTriangle", "6": "PlaceRunestoneAll"}
WATER = ["center", "river", "riverLake", "squares"]

# The pages behind the first ones, over and over. Width, height, biomes, heights and things: X is the thing that the
# world is about, Y its second one, O the oracle, Z and W come from earlier worlds. Each page has something of its own.
RHYTHM = [
    # A bit of all.
    "7 9 4 2 X, 8 10 4 1 XY, 8 9 3 2 O, 8 10 4 2 X, 8 10 3 2 Y, 7 8 3 3 X, 8 10 4 2 OY, 9 11 4 2 X, "
    "9 11 4 1 XX, 8 10 4 2 Y, 8 9 3 3 O, 8 10 4 2 XX, 8 10 4 2 X, 9 11 3 2 XY, 8 10 3 3 Y, 9 11 4 2 OX, "
    "8 9 3 3 X, 9 11 4 2 YY, 8 10 4 2 O, 9 12 4 3 XY",
    "8 10 4 1 Y, 8 9 3 3 Y, 8 10 4 2 XY, 9 11 4 2 O, 8 10 3 2 X, 9 11 4 2 X, 8 10 3 3 O, 9 11 3 3 XY, "
    "8 11 4 2 Y, 9 12 4 1 XY, 9 11 3 2 OX, 8 10 4 3 Y, 9 11 4 2 XX, 8 10 3 3 X, 9 11 4 2 OY, 9 12 4 2 Y, "
    "9 11 3 3 X, 9 12 4 2 XY, 8 10 4 3 X, 10 13 4 3 OXY",
    # One thing sets off the next.
    "8 10 4 2 XXX, 7 9 3 2 Z, 9 11 4 2 YYY, 8 10 4 2 ZX, 9 12 4 1 XXXX, 7 8 4 2 X, 9 11 3 3 ZZZ, 9 11 4 2 XZ, "
    "9 11 4 2 XXYY, 7 9 4 2 W, 10 12 4 2 YYYY, 8 10 3 3 XX, 10 12 4 1 XYZ, 8 9 4 2 Y, 9 12 3 3 XXXO, 9 11 4 2 ZY, "
    "9 12 4 2 ZZXX, 7 9 3 3 Z, 10 12 4 2 XXXYY, 10 13 4 3 XXYYZZ",
    # Small, with little help.
    "6 7 4 2 Z, 6 8 3 3 X, 7 8 4 2 O, 7 9 4 3 X, 6 8 4 2 Y, 7 8 3 3 Z, 7 7 4 2 W, 7 10 4 2 Z, "
    "6 7 3 3 X, 7 9 4 2 Y, 7 8 4 3 O, 8 9 4 2 X, 6 9 4 2 ZO, 7 8 4 2 X, 7 9 3 3 Y, 8 9 4 3 W, "
    "6 8 4 3 X, 7 9 4 2 Z, 8 8 3 3 OY, 8 10 4 3 XZ",
    # Wide land.
    "10 12 4 1 ZY, 8 9 3 2 Z, 10 12 3 2 OXX, 10 12 4 2 X, 8 10 4 1 W, 10 13 3 2 XZ, 9 11 4 2 ZO, 10 12 4 2 YY, "
    "11 13 4 1 XXZ, 8 9 4 2 Y, 10 13 3 2 OYY, 10 12 3 3 XZ, 8 11 4 1 X, 11 13 3 2 ZZY, 9 11 4 2 WX, 10 13 4 2 OX, "
    "11 14 4 1 XYZ, 8 10 3 3 Z, 11 13 4 2 XXYY, 11 14 3 3 OXYZ",
    # Eyes in the fog.
    "8 10 3 2 OO, 9 11 4 1 OZ, 8 9 4 2 OW, 9 11 4 2 OO, 8 10 4 2 XZ, 9 11 3 3 OO, 8 11 4 2 OZ, 9 12 4 2 OX, "
    "9 11 4 1 OOX, 8 9 4 2 Z, 9 11 4 2 OOY, 8 10 4 3 OO, 9 12 3 2 OZX, 8 10 3 3 OW, 9 11 4 2 OOO, 10 12 4 2 OYZ, "
    "8 10 4 2 ZW, 10 12 3 3 OOX, 9 12 4 2 OOZ, 10 13 4 3 OOXY",
    # Steep land.
    "7 8 3 3 W, 8 10 4 1 YZ, 8 9 3 3 XZ, 8 9 4 3 Y, 8 10 3 3 OZ, 9 11 4 1 W, 8 11 3 3 XX, 8 10 4 3 Z, "
    "7 9 3 3 YO, 9 12 4 1 ZZ, 9 11 3 3 XW, 9 10 4 3 XX, 8 10 3 3 ZZ, 10 11 4 1 XO, 9 11 4 3 YY, 9 11 4 3 OZ, "
    "8 9 3 3 XY, 10 12 4 1 W, 9 12 3 3 XYZ, 10 12 4 3 XXZ",
    # Everything together.
    "8 10 4 2 XYZ, 6 8 4 2 X, 9 11 4 2 WXO, 9 11 3 3 YZ, 11 13 4 1 XYZW, 7 8 3 3 Y, 9 11 4 2 XXZ, 9 12 4 2 OWX, "
    "9 11 3 2 ZWY, 6 9 3 3 W, 10 12 4 2 XYZO, 9 11 4 3 XW, 10 13 4 1 YYZZ, 7 9 4 2 Z, 10 12 3 3 XYW, 10 12 4 2 XZZ, "
    "9 12 4 2 XXYZ, 7 10 4 2 O, 11 13 4 2 XYZWO, 11 14 4 3 XXYYZO",
]
# Only what a lesson before or in that world has shown.
RHYTHM_THINGS = {"1": "v1o1v", "2": "gvo1v", "3": "3gov1", "4": "6vo3g"}
RHYTHM_WATER = [0, 1, 3, 2, 0]


def ask(task, orders):
    """The lines that the simulator answers to these lines."""
    answer = subprocess.run([PROGRAM, task], input=orders, stdout=subprocess.PIPE, text=True, cwd=GAME, check=True)
    return answer.stdout.splitlines()


def hero_by(world, page):
    if page == 0:
        return FIRST_HEROES[world]
    return LATER_HEROES[page - 1] if page <= len(LATER_HEROES) else TOP_HERO


# --- Choosing ---


def wishes():
    """The lines of chosen.txt for the first pages, and the turns that it fixes, by world and level."""
    lines = [line.split() for line in (HERE / "chosen.txt").read_text().splitlines() if line and line[0] != "#"]
    fixed = {(world, int(level)): int(turns) for mark, world, level, turns in (l for l in lines if l[0] == "=")}
    return "".join(" ".join(line) + "\n" for line in lines if line[0] != "="), fixed


def rhythm_page(world, page):
    texts = RHYTHM[page].split(", ")
    # Worlds share seeds; begun at another row of four, their maps still differ.
    start = 4 * (int(world) - 1)
    result = []
    for index, text in enumerate(texts[start:] + texts[:start]):
        w, h, b, t, things = text.split()
        for letter, thing in zip("XYOZW", RHYTHM_THINGS[world]):
            things = things.replace(letter, thing)
        # The last world's second palette has three colours.
        colours = min(int(b), 3) if world == LAST_WORLD and page % 2 else int(b)
        water = RHYTHM_WATER[(index + page) % 5] if world == WATER_WORLD else -1
        # Equal things side by side: they are counted.
        things = "".join(sorted(things, key=things.index))
        result.append(dict(world=world, index=index, w=int(w), h=int(h), b=colours, t=int(t), water=water,
                           things=things))
    return result


def late_order(world, page, levels):
    heroes = HEROES_ON_PAGE_1 + page - 1
    return f"{page * PER_PAGE + levels[0]['index']} {heroes} {hero_by(world, page)} {len(levels)}\n" + "".join(
        "{world} {index} {w} {h} {b} {t} {water} {things}\n".format(**level) for level in levels)


def late_pages(world, pages):
    """For each page behind the first one the seeds and turns of its levels."""
    orders = "".join(late_order(world, page, [level]) for page in range(1, PAGES)
                     for level in pages[(page - 1) % len(pages)])
    levels = [{"seed": found["seed"], "three": found["three"][0]} for found in map(json.loads, ask("late", orders))]
    return [levels[start:start + PER_PAGE] for start in range(0, len(levels), PER_PAGE)]


def endless_seeds(world, pages):
    """For each place on a page one that suits this level of all pages, which get their turns with it."""
    places = list(zip(*pages))
    found = [json.loads(answer) for answer in ask("late", "".join(late_order(world, PAGES, each) for each in places))]
    for levels, answer in zip(places, found):
        for level, turns in zip(levels, answer["three"]):
            level["three"] = turns
    return [answer["seed"] for answer in found]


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
    first_pages, fixed = wishes()
    chosen = [json.loads(line) for line in ask("design", first_pages)]
    for key, name in WORLDS.items():
        pages = [rhythm_page(key, page) for page in range(len(RHYTHM))]
        first = [level for level in chosen if level["world"] == key]
        late = late_pages(key, pages)
        for number, level in enumerate(sum(late, first), 1):
            level["three"] = fixed.get((key, number), level["three"])
        seeds = endless_seeds(key, pages)
        colours = LAST_COLOURS if key == LAST_WORLD else []
        rhythm = [f"{name}Rhythm{number}" for number in range(1, len(pages) + 1)]
        assets = {f"{name}Page0": page_of(first, colours)}
        assets |= {asset: page_of(page, colours) for asset, page in zip(rhythm, pages)}
        for number, levels in enumerate(late, 1):
            assets[f"{name}Page{number}"] = {
                "$type": "ModifiedLevelDefinition",
                "SourcePageDefinition": rhythm[(number - 1) % len(rhythm)],
                "LevelModifications": [{"LevelNumber": index, "OverrideSeed": True, "NewSeed": level["seed"],
                                        "OverrideCompletionTurns": True, "NewCompletionTurns": level["three"]}
                                       for index, level in enumerate(levels)],
            }
        assets[f"{name}Endless"] = {
            "$type": "InfinityLevelDefinition",
            "SourcePageDefinitions": rhythm,
            "MinimumLevelNumber": PAGES * PER_PAGE,
            "LevelCountPerPage": PER_PAGE,
            "LevelModifications": [{"LevelNumber": index, "OverrideSeed": True, "NewSeed": seed}
                                   for index, seed in enumerate(seeds)],
        }
        (folder / f"{name}.assets.json").write_text(to_text(assets) + "\n")


# --- Checking ---


def play(orders):
    """The simulator's answers to (world, level, hero, hero's level, player, plays)."""
    return [json.loads(line) for line in ask("play", "".join(" ".join(map(str, order)) + " 1\n" for order in orders))]


def check(first=0, last=0):
    players = ["pressing", "casual", "thoughtful"]
    rate = lambda level, limit: sum(turns <= level[limit] for turns in level["turns"]) / len(level["turns"])
    rates = lambda levels: "   ".join(f"{sum(rate(level[i], 'one') for level in levels) / len(levels):4.0%} "
                                      f"{sum(rate(level[i], 'three') for level in levels) / len(levels):4.0%}"
                                      for i in range(len(players)))
    for world, name in WORLDS.items():
        for page in range(int(first), int(last) + 1):
            hero = hero_by(world, page)
            print(f"\n{name}, fox of level {hero}: turns for 3, 2, 1 stars; % won and with three stars, "
                  f"{', '.join(players)} player")
            numbers = range(page * PER_PAGE + 1, (page + 1) * PER_PAGE + 1)
            answers = play([(world, number, "Fox", hero, player, 300) for number in numbers for player in players])
            levels = list(zip(*[iter(answers)] * len(players)))
            for number, level in zip(numbers, levels):
                r = level[0]
                water = WATER[r["water"]] if r["water"] >= 0 else ""
                description = f"{r['w']}x{r['h']} {r['b']}/{r['t']} {water} {r['things']}"
                print(f"{number:4}  {description:22} {r['three']:3} {r['two']:3} {r['one']:3}   {rates([level])}")
            print(f"{'all':>40}   {rates(levels)}\n{'fourth column':>40}   {rates(levels[3::4])}")


def heroes():
    """Over the same levels, always taking the largest gain."""
    roster = json.loads((CAMPAIGN / "Campaign.template.json").read_text())["SkarnHeroManager"]["Heroes"]
    levels = [(world, number) for world in WORLDS for number in (*range(42, 61, 2), *range(101, 121, 2))]
    turns = {(hero, at): sum(sum(answer["turns"]) for answer in
                             play([(*level, hero, at, "greedy", 30) for level in levels]))
             for hero in roster for at in range(1, TOP_HERO + 1)}
    print(f"Turns at levels 1 to {TOP_HERO}, against those of the first hero at level 1")
    for hero in roster:
        print(f"{hero:10}", *(f"{turns[hero, at] / turns[roster[0], 1]:5.0%}" for at in range(1, TOP_HERO + 1)))


if __name__ == "__main__":
    tasks = {"make": make, "check": check, "heroes": heroes}
    if len(sys.argv) < 2 or sys.argv[1] not in tasks:
        sys.exit(__doc__)
    tasks[sys.argv[1]](*sys.argv[2:])
