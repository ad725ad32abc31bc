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
LATER_HEROES = [3, 3]
TOP_HERO = 4
# So many pages of each world have levels of their own; endless ones follow.
PAGES = 20
WATER_WORLD = "2"
# Its first two pages have three colours of their own.
LAST_WORLD = "4"
LAST_COLOURS = ["Blossom", "Root", "Night"]
THINGS = {"g": "PlaceGeyser", "v": "PlaceVolcano", "o": "PlaceOracle", "1": "PlaceRunestoneOne",
          "3": "PlaceRunestoneTriangle", "6": "PlaceRunestoneAll"}
WATER = ["center", "river", "riverLake", "squares"]

# The pages behind the first ones. Width, height, biomes, heights and things: X is the thing that the world is about,
# Y its second one, O the oracle.
RHYTHM = [
    "7 9 4 2 X, 8 10 4 1 XY, 8 9 3 2 O, 8 10 4 2 X, 8 10 3 2 Y, 7 8 3 3 X, 8 10 4 2 OY, 9 11 4 2 X, "
    "9 11 4 1 XX, 8 10 4 2 Y, 8 9 3 3 O, 8 10 4 2 XX, 8 10 4 2 X, 9 11 3 2 XY, 8 10 3 3 Y, 9 11 4 2 OX, "
    "8 9 3 3 X, 9 11 4 2 YY, 8 10 4 2 O, 9 12 4 3 XY",
    "8 10 4 1 Y, 8 9 3 3 Y, 8 10 4 2 XY, 9 11 4 2 O, 8 10 3 2 X, 9 11 4 2 X, 8 10 3 3 O, 9 11 3 3 XY, "
    "8 11 4 2 Y, 9 12 4 1 XY, 9 11 3 2 OX, 8 10 4 3 Y, 9 11 4 2 XX, 8 10 3 3 X, 9 11 4 2 OY, 9 12 4 2 Y, "
    "9 11 3 3 X, 9 12 4 2 XY, 8 10 4 3 X, 10 13 4 3 OXY",
]
RHYTHM_THINGS = {"1": "v1o", "2": "gvo", "3": "3go", "4": "6vo"}
RHYTHM_WATER = [0, 1, 3, 2, 0]
# On endless pages: the turns for three stars in the first column, measured in those that a casual player needs.
EASY = 1.42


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
        for letter, thing in zip("XYO", RHYTHM_THINGS[world]):
            things = things.replace(letter, thing)
        # The last world's second palette has three colours.
        colours = min(int(b), 3) if world == LAST_WORLD and page == 1 else int(b)
        water = RHYTHM_WATER[(index + page) % 5] if world == WATER_WORLD else -1
        result.append(dict(world=world, index=index, w=int(w), h=int(h), b=colours, t=int(t), water=water,
                           things=things, share=0))
    return result


def rhythm_orders(levels):
    return "".join("{world} {index} {w} {h} {b} {t} {water} {things} {share}\n".format(**level) for level in levels)


def tune_rhythm(world):
    """The world's difficulty, and its rhythm pages with the share by which each level corrects the turns that the game
    works out."""
    pages = [rhythm_page(world, page) for page in range(len(RHYTHM))]
    levels = sum(pages, [])
    wished = []
    for line in ask("rhythm", rhythm_orders(levels)):
        _, _, turns, formula = line.split()
        wished.append(EASY * float(turns) / (float(formula) / 100 / 1.2))
    difficulty = int(1.2 / max(wished) * 100) / 100
    for level, wish in zip(levels, wished):
        level["share"] = round((1.2 - wish * difficulty) / 2, 2)
    return difficulty, pages


def late_pages(world, pages):
    """For each page behind the first one the seeds and turns of its levels."""
    orders = "".join(f"{page * PER_PAGE + level['index']} {hero_by(world, page)} {rhythm_orders([level])}"
                     for page in range(1, PAGES) for level in pages[(page - 1) % len(pages)])
    levels = [json.loads(answer) for answer in ask("late", orders)]
    return [levels[start:start + PER_PAGE] for start in range(0, len(levels), PER_PAGE)]


# --- Writing ---


def special_objects(things, share):
    """In their order; the first one carries the share."""
    result = []
    for thing in things.replace("-", ""):
        if result and result[-1]["NewPreset"] == THINGS[thing]:
            result[-1]["Count"] += 1
        else:
            result.append({"NewPreset": THINGS[thing], "Count": 1})
    if share:
        result[0]["Ratio"] = share
    return result


def settings(level, share=0):
    result = {"MapTypeSettings": {"RectSize": {"Width": level["w"], "Height": level["h"]}}}
    if "seed" in level:
        result["Seed"] = level["seed"]
    result |= {"NumberOfBiomes": level["b"], "NumberOfHeights": level["t"]}
    if "three" in level:
        result |= {"OverrideCompletionTurns": True, "CompletionTurns": level["three"]}
    if level["water"] >= 0:
        result |= {"WaterObstaclesEnabled": True, "WaterObstacleType": WATER[level["water"]]}
    if things := special_objects(level["things"], share):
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
    return page | {"BaseLevels": [settings(level, level.get("share", 0)) for level in levels]}


def make(folder=CAMPAIGN):
    folder = pathlib.Path(folder)
    folder.mkdir(parents=True, exist_ok=True)
    presets = json.loads((CAMPAIGN / "worlds.assets.json").read_text())
    first_pages, fixed = wishes()
    chosen = [json.loads(line) for line in ask("design", first_pages)]
    for key, name in WORLDS.items():
        difficulty, pages = tune_rhythm(key)
        first = [level for level in chosen if level["world"] == key]
        late = late_pages(key, pages)
        for number, level in enumerate(sum(late, first), 1):
            level["three"] = fixed.get((key, number), level["three"])
        colours = LAST_COLOURS if key == LAST_WORLD else []
        assets = {f"{name}Page0": page_of(first, colours)}
        for letter, page in zip("AB", pages):
            assets[f"{name}Rhythm{letter}"] = page_of(page, colours)
        for number, levels in enumerate(late, 1):
            assets[f"{name}Page{number}"] = {
                "$type": "ModifiedLevelDefinition",
                "SourcePageDefinition": f"{name}Rhythm{'BA'[number % 2]}",
                "LevelModifications": [{"LevelNumber": index, "OverrideSeed": True, "NewSeed": level["seed"],
                                        "OverrideCompletionTurns": True, "NewCompletionTurns": level["three"]}
                                       for index, level in enumerate(levels)],
            }
        assets[f"{name}Endless"] = {
            "$type": "InfinityLevelDefinition",
            "SourcePageDefinitions": [f"{name}RhythmA", f"{name}RhythmB"],
            "MinimumLevelNumber": PAGES * PER_PAGE,
            "LevelCountPerPage": PER_PAGE,
        }
        (folder / f"{name}.assets.json").write_text(to_text(assets) + "\n")
        if difficulty != presets[name]["DefaultDifficultyModifier"]:
            print(f"worlds.assets.json: {name} now needs \"DefaultDifficultyModifier\": {difficulty}")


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
