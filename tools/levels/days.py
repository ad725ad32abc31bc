#!/usr/bin/env python3
"""Sixty days of three players, by the game's own numbers. README.md beside it says more.

    days.py [DAYS] [SEED]
"""
import json
import pathlib
import random
import subprocess
import sys

from levels import GAME, PER_PAGE, PROGRAM, TOP_HERO, WORLDS

CONTENT = GAME / "content"
HOUR = 3600
DAY = 24 * HOUR
# Measured in the game: a move with what follows, and all that lies between two levels.
MOVE_SECONDS = 4.5
BETWEEN_SECONDS = 20
# Name, seconds a day, sessions a day, the simulator's player, tries for three stars once a level is won.
PLAYERS = [("ten minutes", 600, 1, "casual", 0), ("half an hour", 1800, 2, "greedy", 0),
           ("devoted", 3600, 3, "thoughtful", 1)]


def read(path):
    return json.loads((CONTENT / path).read_text())


def find(node, key):
    """The first value of that name, however deep."""
    if isinstance(node, dict) and key in node:
        return node[key]
    parts = node.values() if isinstance(node, dict) else node if isinstance(node, list) else ()
    return next((found for part in parts if (found := find(part, key)) is not None), None)


class Numbers:
    """What the content says."""
    roster = find(read("campaign/Campaign.template.json"), "Heroes")
    heroes = read("heroes/heroes.assets.json")
    after_level = read("ui/windows/afterlevel/AfterLevelWindow.template.json")
    stars_for_gift = find(after_level, "StarsNeededForGift")
    level_gift = find(after_level, "GlobalProgressBarController")
    star_gift = find(after_level, "AfterLevelGiftController")
    campaign_screen = read("scenes/SkarnCampaignMenu.scene.json")
    page_gift = find(campaign_screen, "CampaignPageProgressController")
    rating_after = find(campaign_screen, "LevelForRateApp")
    own_rewards = {(own["WorldIndex"], own["LevelIndex"]): own["NewReward"]
                   for own in find(read("scenes/SkarnLevel.scene.json"), "RewardOverrides")}
    bundles = find(read("offers/Offers.template.json"), "HexSpecialOfferManager")
    reminders = [(read("services/reminders.assets.json")[each["Notification"]], each.get("ChanceToSkip", 0))
                 for each in find(read("services/LiveServices.template.json"), "NotificationPresetsByPriority")]
    achievements = read("campaign/achievements.assets.json")["Achievements"]["Achievements"]
    achievement_gems = [reward["Value"] for reward in
                        find(read("campaign/Campaign.template.json"), "PerAchievementLevelRewards")]
    shop = read("offers/offers.assets.json")["ShopOffers"]["VirtualCurrencyOffers"]
    # Gems for coins, the smallest first.
    coins_for_gems = [(offer["Rewards"][0]["Value"], offer["Price"]["Value"]) for offer in shop
                      if offer["OfferID"].startswith("coins_")]
    # What one potion costs, by currency.
    potion = {offer["Price"]["CurrencyDefinition"]: offer["Price"]["Value"] / offer["Rewards"][0]["Value"]
              for offer in shop if offer["Rewards"][0]["CurrencyDefinition"] == "ManaPotions"}


class Person:
    def __init__(self, name, seconds, sessions, skill, again, seed, simulator):
        self.name, self.seconds, self.sessions, self.skill, self.again = name, seconds, sessions, skill, again
        self.simulator, self.luck, self.random = simulator, seed * 1_000_000, random.Random(seed)
        self.now = 0.0
        self.levels = {Numbers.roster[0]: 1}
        self.pieces = dict.fromkeys(Numbers.roster, 0)
        self.playing = Numbers.roster[0]
        self.coins = self.gems = 0
        self.stars = {}
        self.gift_stars = 0
        self.page_gifts = [0] * len(WORLDS)
        self.gift_rests_until = 0.0
        self.steps_done = set()
        self.bundle, self.bundle_ends, self.bundles_shown = None, 0.0, {}
        self.rating_shown = -DAY
        self.last_purchase = 0.0
        self.heroes_at = {}
        self.count = dict.fromkeys(
            ["tries", "first", "three", "hard", "hard first", "hard three", "land", "coins", "spent coins", "spent gems",
             "pieces", "potions", "level gifts", "star gifts", "page gifts", "all stars", "lost stars", "ratings",
             "bundles", "reminders"], 0)
        self.longest_wait = 0.0
        self.complete_on = None

    # --- Getting and spending ---

    def get(self, coins=0, pieces=0, gems=0):
        self.coins += coins
        self.count["coins"] += coins
        self.pieces[self.playing] += pieces
        self.count["pieces"] += pieces
        self.gems += gems

    def prices(self):
        """What may be bought, as coins, pieces, hero."""
        for name in Numbers.roster:
            hero = Numbers.heroes[name]
            steps = hero["LevelUpCost"]["CostPerLevel"]
            if name not in self.levels:
                yield hero["UnlockPrimaryCost"]["Value"], 0, name
            elif self.levels[name] < len(steps):
                yield steps[self.levels[name]]["CoinCost"], steps[self.levels[name]]["FragmentCost"], name

    def spend(self):
        """Whatever is cheapest comes next; its hero plays, and gets the pieces."""
        while goals := sorted(self.prices()):
            coins, pieces, hero = goals[0]
            if hero in self.levels:
                self.playing = hero
            if self.pieces[hero] < pieces:
                return
            for amount, price in Numbers.coins_for_gems:
                if self.coins < coins <= self.coins + amount and self.gems >= price:
                    self.gems -= price
                    self.count["spent gems"] += price
                    self.get(coins=amount)
            if self.coins < coins:
                return
            self.coins -= coins
            self.count["spent coins"] += coins
            self.pieces[hero] -= pieces
            self.levels[hero] = self.levels.get(hero, 0) + 1
            self.longest_wait = max(self.longest_wait, self.now - self.last_purchase)
            self.last_purchase = self.now
        self.complete_on = self.complete_on or self.now / DAY

    def achieve(self):
        counts = {"WonLevels": len(self.stars), "ConvertedTiles": self.count["land"],
                  "UnlockedHeroes": len(self.levels), "UpgradedHeroes": sum(self.levels.values()),
                  "CollectedCoins": self.count["coins"], "SpentCoins": self.count["spent coins"],
                  "SpentGems": self.count["spent gems"], "CollectedFragments": self.count["pieces"],
                  "OpenedGifts": sum(self.count[kind + " gifts"] for kind in ("level", "star", "page"))}
        for achievement in Numbers.achievements:
            for step, gems in zip(achievement["Levels"], Numbers.achievement_gems):
                needed = step["Requirements"][0]
                what = needed["$type"].removesuffix("Requirement")
                what += needed.get("ActivatedObjectId", needed.get("HeroId", ""))
                if step["AndroidID"] not in self.steps_done and \
                        counts.get(what, self.count.get(what, 0)) >= needed["ActivationVal"]:
                    self.steps_done.add(step["AndroidID"])
                    self.get(gems=gems)

    # --- Levels ---

    def next_level(self):
        """Page by page through all worlds."""
        done = [sum(1 for level in self.stars if level[0] == world) for world in range(len(WORLDS))]
        world = min(range(len(WORLDS)), key=lambda each: (done[each] // PER_PAGE, each))
        return world, done[world]

    def play(self):
        world, index = level = self.next_level()
        if index % PER_PAGE == 0:
            self.heroes_at[world, index // PER_PAGE] = self.levels[self.playing]
        for attempt in range(100):
            self.luck += 1
            self.simulator.stdin.write(f"{world + 1} {index + 1} {self.playing} {self.levels[self.playing]} "
                                       f"{self.skill} 1 {self.luck}\n")
            self.simulator.stdin.flush()
            played = json.loads(self.simulator.stdout.readline())
            turns = min(played["turns"][0], played["one"])
            stars = sum(played["turns"][0] <= played[limit] for limit in ("three", "two", "one"))
            self.now += turns * MOVE_SECONDS + BETWEEN_SECONDS
            self.count["tries"] += 1
            if attempt == 0:
                self.count["first"] += stars > 0
                self.count["three"] += stars == 3
                if index % 4 == 3 and index >= 3 * PER_PAGE:
                    self.count["hard"] += 1
                    self.count["hard first"] += stars > 0
                    self.count["hard three"] += stars == 3
            self.finish(level, stars, played)
            if stars == 3 or self.stars.get(level, 0) and attempt >= self.again:
                return

    def finish(self, level, stars, played):
        old = self.stars.get(level, 0)
        new = max(0, stars - old)
        for thing in played["things"]:
            kind = "ActivatedObjects" + {"g": "geyser", "v": "volcano", "o": "oracle"}.get(thing, "runestone")
            self.count[kind] = self.count.get(kind, 0) + (stars > 0)
        casts = "SpellsCasted" + Numbers.heroes[self.playing]["HeroId"]
        self.count[casts] = self.count.get(casts, 0) + played["casts"]
        if new:
            self.stars[level] = stars
            self.count["land"] += played["land"]
            own = Numbers.own_rewards.get(level) if old == 0 else None
            if not own:
                self.get(coins=new * played["coins"])
            elif own["CurrencyDefinition"] == "Gems":
                self.get(gems=own["Value"])
            else:
                self.count["potions"] += own["Value"]
            if old == 0:
                self.gift_for_levels()
            self.gift_for_stars(new)
            self.gift_for_page(level)
        self.achieve()
        self.spend()
        self.windows()

    def gift_for_levels(self):
        won, gift = len(self.stars), Numbers.level_gift
        if won % gift["ProgressIntervals"]:
            return
        more = [won // each["LevelsForIncrease"] * each["CurrencyIncrease"]
                for each in (gift["CoinsPerLevel"], gift["FragmentsPerLevel"])]
        self.get(gift["GiftWindowArgs"]["CoinAmount"] + more[0], gift["GiftWindowArgs"]["FragmentAmount"] + more[1])
        self.count["level gifts"] += 1

    def gift_for_stars(self, new):
        gift, taken = Numbers.star_gift, self.count["star gifts"]
        rests = self.now < self.gift_rests_until
        self.gift_stars += 0 if rests else new
        self.count["all stars"] += new
        self.count["lost stars"] += new if rests else 0
        if self.gift_stars < Numbers.stars_for_gift:
            return
        more = gift["AdditionPerOpenedGift"]
        self.get(gift["GiftInputArgs"]["CoinAmount"] + taken * more["CoinAdditionPerGift"],
                 gift["GiftInputArgs"]["FragmentAmount"] + taken // 5 * more["FragmentAdditionPerFiveGifts"])
        self.count["star gifts"] += 1
        self.gift_stars -= Numbers.stars_for_gift
        minutes = min(gift["MaxTimerDuration"], gift["PerGiftTimerIncrement"] * max(0, taken - 1))
        self.gift_rests_until = self.now + 60 * minutes

    def gift_for_page(self, level):
        page = [self.stars.get((level[0], level[1] // PER_PAGE * PER_PAGE + index), 0) for index in range(PER_PAGE)]
        if sum(page) == 3 * PER_PAGE:
            gift, taken = Numbers.page_gift, self.page_gifts[level[0]]
            self.get(gift["GiftInputArgs"]["CoinAmount"] + taken * gift["AdditionalCoinsPerClaimedGift"],
                     gift["GiftInputArgs"]["FragmentAmount"] + taken * gift["AdditionalFragmentsPerClaimedGift"])
            self.page_gifts[level[0]] += 1
            self.count["page gifts"] += 1

    def potions(self):
        """Those that came by themselves, and all that could be swapped for what is left."""
        purse = {"Coins": self.coins, "Gems": self.gems} | {
            Numbers.heroes[hero]["FragmentCurrency"]: amount for hero, amount in self.pieces.items()}
        return self.count["potions"] + sum(int(amount // Numbers.potion[what]) for what, amount in purse.items())

    # --- What comes by itself ---

    def can_use(self, bundle):
        return any(self.levels.get(hero, TOP_HERO) < TOP_HERO for hero in Numbers.roster
                   if Numbers.heroes[hero]["FragmentCurrency"] in bundle["RandomCurrency"])

    def windows(self):
        if not self.offer_bundle() and self.count["tries"] > Numbers.rating_after and \
                self.now > self.rating_shown + DAY and self.count["ratings"] < 2:  # Asked a second time, they rate.
            self.rating_shown = self.now
            self.count["ratings"] += 1

    def offer_bundle(self):
        config = Numbers.bundles["Config"]
        shared = config["SharedParameters"]
        if sum(1 for level in self.stars if level[0] == 0) < Numbers.bundles["FirstOfferAfterLevelCount"]:
            return False
        if self.now < self.bundle_ends:
            if self.now < self.bundles_shown[self.bundle] + shared["MinShowDelayHours"] * HOUR:
                return False
        elif self.now < max(self.bundles_shown.values(), default=-DAY * 365) + shared["MinDelayHours"] * HOUR:
            return False
        else:
            ready = [bundle for bundle in config["SpecialOffersGenerators"] if self.can_use(bundle) and self.now >=
                     self.bundles_shown.get(bundle["OfferID"], -DAY * 365) + bundle["HourDelayIfExpired"] * HOUR]
            if not ready:
                return False
            self.bundle, self.bundle_ends = ready[0]["OfferID"], self.now + ready[0]["HourDuration"] * HOUR
        self.bundles_shown[self.bundle] = self.now
        self.count["bundles"] += 1
        return True

    def leave_until(self, later):
        for reminder, skipped in Numbers.reminders:
            comes = self.now + reminder["ScheduleSetup"]["FirstTriggerInSeconds"]
            self.count["reminders"] += comes < later and self.random.random() >= skipped
        self.now = later

    def live(self, days):
        for day in range(days):
            for session in range(self.sessions):
                hour = 19 - 3 * (self.sessions - 1 - session) + self.random.uniform(-1.5, 1.5)
                self.leave_until(max(self.now, day * DAY + hour * HOUR))
                end = self.now + self.seconds / self.sessions
                while self.now < end:
                    self.play()
        self.longest_wait = max(self.longest_wait, 0 if self.complete_on else self.now - self.last_purchase)


def main(days=60, seed=1):
    people = []
    for player in PLAYERS:
        with subprocess.Popen([PROGRAM, "play"], stdin=subprocess.PIPE, stdout=subprocess.PIPE, text=True,
                              cwd=GAME) as simulator:
            person = Person(*player, int(seed), simulator)
            person.live(int(days))
            simulator.stdin.close()
        people.append(person)
    share = lambda part, whole: f"{part / max(1, whole):.0%}"
    rows = {
        "levels won": lambda p: len(p.stars),
        "tries": lambda p: p.count["tries"],
        "won at the first try": lambda p: share(p.count["first"], len(p.stars)),
        "... with three stars": lambda p: share(p.count["three"], len(p.stars)),
        "fourth column, from page 4": lambda p: share(p.count["hard first"], p.count["hard"]),
        "... with three stars ": lambda p: share(p.count["hard three"], p.count["hard"]),
        "heroes, their levels": lambda p: f"{len(p.levels)}, {sum(p.levels.values())}",
        "all at the top on day": lambda p: f"{p.complete_on:.0f}" if p.complete_on else "-",
        "longest wait in days": lambda p: f"{p.longest_wait / DAY:.1f}",
        "coins earned, left": lambda p: f"{p.count['coins']}, {p.coins}",
        "pieces earned, left": lambda p: f"{p.count['pieces']}, {sum(p.pieces.values())}",
        "potions for each level": lambda p: f"{p.potions() / len(p.stars):.2f}",
        "gifts: levels, stars, pages": lambda p: ", ".join(
            str(p.count[kind + " gifts"]) for kind in ("level", "star", "page")),
        "stars lost to a resting gift": lambda p: share(p.count["lost stars"], p.count["all stars"]),
        "windows: rating, bundles": lambda p: f"{p.count['ratings']}, {p.count['bundles']}",
        "reminders": lambda p: p.count["reminders"],
        "hero's level at pages 1, 2, 3...": lambda p: " ".join(
            str(p.heroes_at.get((0, page), "")) for page in range(8)),
    }
    print(f"{'':32}" + "".join(f"{p.name:>18}" for p in people))
    for name, value in rows.items():
        print(f"{name:32}" + "".join(f"{value(p):>18}" for p in people))


if __name__ == "__main__":
    main(*sys.argv[1:])
