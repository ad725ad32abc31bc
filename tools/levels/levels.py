#!/usr/bin/env python3
"""Chooses the levels of all worlds, or tells how they play. README.md beside it says more.

    levels.py make [FOLDER]                 writes the pages of levels into content/campaign or another folder
    levels.py check [FIRST LAST]            the pages FIRST to LAST of the game, counted from 0; by default the first one
"""
import json
import pathlib
import subprocess
import sys

HERE = pathlib.Path(__file__).resolve().parent
GAME = HERE.parent.parent
PROGRAM = GAME / "build" / "play" / "levels"
CAMPAIGN = GAME / "content" / "campaign"

# As the simulator calls them, each with the level that the hero has by then.
WORLDS = {"1": ("EmberSummit", 1), "2": ("SingingSprings", 2), "3": ("LanternHollow", 2), "4": ("GlassCrown", 3)}
WATER_WORLD = "2"
# Its first two pages have three colours of their own.
LAST_WORLD = "4"
LAST_COLOURS = ["Blossom", "Root", "Night"]
THINGS = {"g": "PlaceGeyser", "v": "PlaceVolcano", "o": "PlaceOracle", "1": "PlaceRunestoneOne",
          "3": "PlaceRunestoneTriangle", "6": "PlaceRunestoneAll"}
WATER = ["center", "river", "riverLake", "squares"]

# The pages behind the chosen levels. Width, height, biomes, heights and things: X is the thing that the world is about,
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
# The turns for three stars, measured in those that a casual player with a hero of level 2 needs.
EASY = 1.08


def ask(task, orders):
    """The lines that the simulator answers to these lines."""
    answer = subprocess.run([PROGRAM, task], input=orders, stdout=subprocess.PIPE, text=True, cwd=GAME, check=True)
    return answer.stdout.splitlines()


# --- Choosing ---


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


def better_seeds(world, preset, difficulty, pages):
    """For the levels of the rhythm pages that play badly with the seed of their number."""
    per_page = preset["LevelPerPage"]
    orders = f"{world} {per_page} {per_page * (len(pages) + 1) - 1} 2 {difficulty} {len(pages)}\n"
    answers = map(json.loads, ask("swap", orders + rhythm_orders(sum(pages, []))))
    return {answer["level"]: answer["seed"] for answer in answers if not answer["own"]}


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
    chosen = [json.loads(line) for line in ask("design", (HERE / "chosen.txt").read_text())]
    for key, (name, _) in WORLDS.items():
        preset = presets[name]
        per_page = preset["LevelPerPage"]
        difficulty, pages = tune_rhythm(key)
        seeds = better_seeds(key, preset, difficulty, pages)
        colours = LAST_COLOURS if key == LAST_WORLD else []
        assets = {f"{name}Page0": page_of([level for level in chosen if level["world"] == key], colours)}
        for letter, page in zip("AB", pages):
            assets[f"{name}Rhythm{letter}"] = page_of(page, colours)
        for number, letter in enumerate("AB", 1):
            assets[f"{name}Page{number}"] = {
                "$type": "ModifiedLevelDefinition",
                "SourcePageDefinition": f"{name}Rhythm{letter}",
                "LevelModifications": [{"LevelNumber": level % per_page, "OverrideSeed": True, "NewSeed": seed}
                                       for level, seed in seeds.items() if level // per_page == number],
            }
        assets[f"{name}Endless"] = {
            "$type": "InfinityLevelDefinition",
            "SourcePageDefinitions": [f"{name}RhythmA", f"{name}RhythmB"],
            "MinimumLevelNumber": 3 * per_page,
            "LevelCountPerPage": per_page,
        }
        (folder / f"{name}.assets.json").write_text(to_text(assets) + "\n")
        if difficulty != preset["DefaultDifficultyModifier"]:
            print(f"worlds.assets.json: {name} now needs \"DefaultDifficultyModifier\": {difficulty}")


# --- Checking ---


def check(first=0, last=0):
    presets = json.loads((CAMPAIGN / "worlds.assets.json").read_text())
    for key, (name, hero) in WORLDS.items():
        per_page = presets[name]["LevelPerPage"]
        order = f"{key} {int(first) * per_page + 1} {(int(last) + 1) * per_page} {2 if int(last) > 0 else hero}\n"
        print(f"\n{name}: turns for 3, 2, 1 stars; % won and with three stars, casual and good player")
        for r in map(json.loads, ask("check", order)):
            water = WATER[r["water"]] if r["water"] >= 0 else ""
            description = f"{r['w']}x{r['h']} {r['b']}/{r['t']} {water} {r['things']}"
            print(f"{r['level']:4}  {description:22} {r['three']:3} {r['two']:3} {r['one']:3}   "
                  f"{r['casualWin']:4.0%} {r['casual3']:4.0%}   {r['goodWin']:4.0%} {r['good3']:4.0%}")


if __name__ == "__main__":
    tasks = {"make": make, "check": check}
    if len(sys.argv) < 2 or sys.argv[1] not in tasks:
        sys.exit(__doc__)
    tasks[sys.argv[1]](*sys.argv[2:])
