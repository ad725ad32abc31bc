#!/usr/bin/env python3
"""Sixty days of some players, by the game's own numbers. README.md beside it says more.

    days.py [DAYS] [SEED]
"""
from collections import Counter
import json
import math
import pathlib
import random
import subprocess
import sys

from levels import GAME, PER_PAGE, PROGRAM, TOP_HERO, WORLDS

CONTENT = GAME / "content"
HOUR = 3600
DAY = 24 * HOUR
# Measured in the game: a move with what follows, all that lies between two levels, and a video.
MOVE_SECONDS = 4.5
BETWEEN_SECONDS = 20
VIDEO_SECONDS = 30
# Measured in the simulator: what a potion saves that is drunk at the end of a level.
MOVES_PER_POTION = 1.7
# Nobody drinks more for one level, and for a third star nobody takes his last ones.
POTIONS_FOR_A_LEVEL = 2
POTIONS_KEPT = 2
# Name, seconds a day, sessions a day, the simulator's player, tries for three stars once a level is won, and videos a
# session.
PLAYERS = [("ten minutes", 600, 1, "casual", 0, 0), ("... with videos", 600, 1, "casual", 0, 3),
           ("half an hour", 1800, 2, "greedy", 0, 0), ("an hour", 3600, 3, "thoughtful", 1, 0)]


def read(path):
    return json.loads((CONTENT / path).read_text())


def find(node, key):
    """The first value of that name, however deep."""
    if isinstance(node, dict) and key in node:
        return node[key]
    parts = node.values() if isinstance(node, dict) else node if isinstance(node, list) else ()
    return next((found for part in parts if (found := find(part, key)) is not None), None)


def amount(node):
    """Currency and value of an amount as the content writes it."""
    return node["CurrencyDefinition"], node["Value"]


class Numbers:
    """What the content says."""
    heroes = {name: hero for name, hero in read("heroes/heroes.assets.json").items() if not hero.get("OnlyInLessons")}
    roster = list(heroes)
    pieces = {name: hero["FragmentCurrency"] for name, hero in heroes.items()}
    after_level = read("ui/windows/afterlevel/AfterLevelWindow.template.json")
    stars_for_gift = find(after_level, "StarsNeededForGift")
    level_gift = find(after_level, "GlobalProgressBarController")
    star_gift = find(after_level, "AfterLevelGiftController")
    campaign_screen = read("scenes/SkarnCampaignMenu.scene.json")
    page_gift = find(campaign_screen, "CampaignPageProgressController")
    rating_after = find(campaign_screen, "LevelForRateApp")
    own_rewards = find(read("scenes/SkarnLevel.scene.json"), "RewardOverrides")
    bundles = find(read("offers/Offers.template.json"), "HexSpecialOfferManager")
    reminders = [(read("services/reminders.assets.json")[each["Notification"]], each.get("ChanceToSkip", 0))
                 for each in find(read("services/LiveServices.template.json"), "NotificationPresetsByPriority")]
    achievements = read("campaign/achievements.assets.json")["Achievements"]["Achievements"]
    achievement_rewards = [amount(reward) for reward in
                           find(read("campaign/Campaign.template.json"), "PerAchievementLevelRewards")]
    offers = read("offers/offers.assets.json")
    # Price and reward of each swap in the shop, the smallest first.
    swaps = [(amount(offer["Price"]), amount(offer["Rewards"][0]))
             for offer in offers["ShopOffers"]["VirtualCurrencyOffers"]]
    videos = find(read("offers/ShortcutOffer.template.json"), "Offers")
    free_gems = find(read("ui/windows/shop/ShopWindow.template.json"), "TimedOutVideoReward")


class Person:
    def __init__(self, name, seconds, sessions, skill, again, videos, seed, simulator):
        self.name, self.seconds, self.sessions, self.skill, self.again = name, seconds, sessions, skill, again
        self.videos, self.simulator = videos, simulator
        self.luck, self.random = seed * 1_000_000, random.Random(seed)
        self.now = 0.0
        self.levels = {Numbers.roster[0]: 1}
        self.playing = Numbers.roster[0]
        # What he has, ever got and spent, by currency; and where his coins came from.
        self.has, self.got, self.spent, self.coins_from = Counter(), Counter(), Counter(), Counter()
        self.stars = {}
        self.gift_stars = 0
        self.page_gifts = [0] * len(WORLDS)
        self.gift_rests_until = 0.0
        self.steps_done = set()
        self.last_step = 0.0
        # When he bought each.
        self.bundles = {}
        self.videos_left, self.next_video, self.video_timers = 0, 0, {}
        self.rating_shown = -DAY
        self.last_purchase = 0.0
        self.heroes_at = {}
        self.count = Counter()
        self.longest_wait = 0.0
        self.complete_on = None
        # Levels won and potions had by the end of each day.
        self.days = []

    # --- Getting and spending ---

    def get(self, currency, value, source=None):
        self.has[currency] += value
        self.got[currency] += value
        if currency == "Coins":
            self.coins_from[source] += value

    def get_gift(self, coins, pieces):
        self.get("Coins", coins, "gifts")
        self.get(Numbers.pieces[self.playing], pieces)

    def pay(self, currency, value):
        if self.has[currency] < value:
            return False
        self.has[currency] -= value
        self.spent[currency] += value
        return True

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
            if self.has[Numbers.pieces[hero]] < pieces:
                return
            for price, (currency, value) in Numbers.swaps:
                if currency == "Coins" and self.has["Coins"] < coins <= self.has["Coins"] + value and self.pay(*price):
                    self.get("Coins", value, "gems")
            if not self.pay("Coins", coins):
                return
            self.pay(Numbers.pieces[hero], pieces)
            self.levels[hero] = self.levels.get(hero, 0) + 1
            self.longest_wait = max(self.longest_wait, self.now - self.last_purchase)
            self.last_purchase = self.now
        self.complete_on = self.complete_on or self.now / DAY

    def achieve(self):
        pieces = sum(value for currency, value in self.got.items() if currency in Numbers.pieces.values())
        counts = {"WonLevels": len(self.stars), "ConvertedTiles": self.count["land"],
                  "UnlockedHeroes": len(self.levels), "UpgradedHeroes": sum(self.levels.values()),
                  "CollectedCoins": self.got["Coins"], "SpentCoins": self.spent["Coins"],
                  "SpentGems": self.spent["Gems"], "CollectedFragments": pieces,
                  "UsedManaPotions": self.spent["ManaPotions"],
                  "OpenedGifts": sum(self.count[kind + " gifts"] for kind in ("level", "star", "page"))}
        for achievement in Numbers.achievements:
            for step, reward in zip(achievement["Levels"], Numbers.achievement_rewards):
                needed = step["Requirements"][0]
                what = needed["$type"].removesuffix("Requirement")
                what += needed.get("ActivatedObjectId", needed.get("HeroId", ""))
                if step["AndroidID"] not in self.steps_done and \
                        counts.get(what, self.count[what]) >= needed["ActivationVal"]:
                    self.steps_done.add(step["AndroidID"])
                    self.last_step = self.now
                    self.get(*reward)

    # --- Potions ---

    def potion_prices(self):
        return [price for price, (currency, _) in Numbers.swaps if currency == "ManaPotions"]

    def drink(self, moves, kept):
        """Saves so many moves at the end of a level, with potions beyond those that he keeps. Missing ones he swaps for
        coins and gems once no hero needs any."""
        needed = math.ceil(moves / MOVES_PER_POTION)
        if needed > POTIONS_FOR_A_LEVEL:
            return False
        while self.has["ManaPotions"] - kept < needed:
            if not self.complete_on or not any(self.pay(*price) for price in self.potion_prices()):
                return False
            self.get("ManaPotions", 1)
            self.count["swapped potions"] += 1
        return self.pay("ManaPotions", needed)

    def potions(self):
        """All that he ever had, and what he has left in potions."""
        return self.got["ManaPotions"] + sum(self.has[currency] // value for currency, value in self.potion_prices())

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
            turns = played["turns"][0]
            self.now += min(turns, played["one"]) * MOVE_SECONDS + BETWEEN_SECONDS
            self.count["tries"] += 1
            if attempt == 0:
                self.count["first"] += turns <= played["one"]
                self.count["three"] += turns <= played["three"]
                if index % 4 == 3 and index >= 3 * PER_PAGE:
                    self.count["hard"] += 1
                    self.count["hard first"] += turns <= played["one"]
                    self.count["hard three"] += turns <= played["three"]
            for limit, kept in ((played["one"], 0), (played["three"], POTIONS_KEPT)):
                if turns > limit and self.drink(turns - limit, kept):
                    turns = limit
            stars = sum(turns <= played[limit] for limit in ("three", "two", "one"))
            self.finish(level, stars, played)
            if stars == 3 or self.stars.get(level, 0) and attempt >= self.again:
                return

    def finish(self, level, stars, played):
        old = self.stars.get(level, 0)
        new = max(0, stars - old)
        # What heroes put on the map counts in the game, too: whoever plays these is earlier.
        for thing in played["things"]:
            kind = "ActivatedObjects" + {"g": "geyser", "v": "volcano", "o": "oracle"}.get(thing, "runestone")
            self.count[kind] += stars > 0
        self.count["SpellsCasted" + Numbers.heroes[self.playing]["HeroId"]] += played["casts"]
        if new:
            self.stars[level] = stars
            self.count["land"] += played["land"]
            own = self.own_reward(*level) if old == 0 else None
            self.get(*(own or ("Coins", new * played["coins"])), "levels")
            if old == 0:
                self.gift_for_levels()
            self.gift_for_stars(new)
            self.gift_for_page(level)
        self.watch()
        self.achieve()
        self.spend()
        self.windows()

    @staticmethod
    def own_reward(world, index):
        for own in Numbers.own_rewards:
            later = index - own["LevelIndex"]
            if world == own["WorldIndex"] and (later == 0 or own.get("OnLaterPages") and later > 0 == later % PER_PAGE):
                return amount(own["NewReward"])
        return None

    def gift_for_levels(self):
        won, gift = len(self.stars), Numbers.level_gift
        if won % gift["ProgressIntervals"]:
            return
        more = [won // each["LevelsForIncrease"] * each["CurrencyIncrease"]
                for each in (gift["CoinsPerLevel"], gift["FragmentsPerLevel"])]
        self.get_gift(gift["GiftWindowArgs"]["CoinAmount"] + more[0], gift["GiftWindowArgs"]["FragmentAmount"] + more[1])
        self.count["level gifts"] += 1

    def gift_for_stars(self, new):
        gift, taken = Numbers.star_gift, self.count["star gifts"]
        rests = self.now < self.gift_rests_until
        self.gift_stars = min(Numbers.stars_for_gift, self.gift_stars + (0 if rests else new))
        self.count["all stars"] += new
        self.count["lost stars"] += new if rests else 0
        if self.gift_stars < Numbers.stars_for_gift:
            return
        more = gift["AdditionPerOpenedGift"]
        self.get_gift(gift["GiftInputArgs"]["CoinAmount"] + taken * more["CoinAdditionPerGift"],
                      gift["GiftInputArgs"]["FragmentAmount"] + taken // 5 * more["FragmentAdditionPerFiveGifts"])
        self.count["star gifts"] += 1
        self.gift_stars = 0
        minutes = min(gift["MaxTimerDuration"], gift["PerGiftTimerIncrement"] * max(0, taken - 1))
        self.gift_rests_until = self.now + 60 * minutes

    def gift_for_page(self, level):
        page = [self.stars.get((level[0], level[1] // PER_PAGE * PER_PAGE + index), 0) for index in range(PER_PAGE)]
        if sum(page) == 3 * PER_PAGE:
            gift, taken = Numbers.page_gift, self.page_gifts[level[0]]
            self.get_gift(gift["GiftInputArgs"]["CoinAmount"] + taken * gift["AdditionalCoinsPerClaimedGift"],
                          gift["GiftInputArgs"]["FragmentAmount"] + taken * gift["AdditionalFragmentsPerClaimedGift"])
            self.page_gifts[level[0]] += 1
            self.count["page gifts"] += 1

    # --- Videos ---

    def take_video(self, timer, seconds, rewards):
        """False while all rewards of that timer have been taken."""
        ends, taken = self.video_timers.get(timer, (0, 0))
        if self.now >= ends:
            ends, taken = self.now + seconds, 0
        if taken == len(rewards):
            return False
        self.video_timers[timer] = ends, taken + 1
        self.get(*rewards[taken], "videos")
        self.now += VIDEO_SECONDS
        self.videos_left -= 1
        self.count["videos"] += 1
        return True

    def watch(self):
        """At most one after each level: the shop's, or the next that the levels' page offers."""
        gems = [amount(each["CurrencyAmount"]) for each in Numbers.free_gems["RewardDefinition"]["CurrencyRewards"]]
        if self.videos_left == 0 or self.take_video("FreeGems", Numbers.free_gems["TimerDuration"], gems):
            return
        for _ in Numbers.videos:
            offer = Numbers.videos[self.next_video % len(Numbers.videos)]
            self.next_video += 1
            rewards = [amount(each) for each in offer["Rewards"]] if "Rewards" in offer else \
                [(Numbers.pieces[self.playing], value) for value in offer["RewardAmounts"]]
            if self.take_video(offer["TimerPreset"], Numbers.offers[offer["TimerPreset"]]["Duration"], rewards):
                return

    # --- What comes by itself ---

    def windows(self):
        if not self.buy_bundle() and self.count["tries"] > Numbers.rating_after and \
                self.now > self.rating_shown + DAY and self.count["ratings"] < 2:  # Asked a second time, they rate.
            self.rating_shown = self.now
            self.count["ratings"] += 1

    def can_use(self, bundle):
        return any(self.levels.get(hero, TOP_HERO) < TOP_HERO for hero in Numbers.roster
                   if Numbers.pieces[hero] in bundle["RandomCurrency"])

    def buy_bundle(self):
        """One comes only when he can pay it, and he does."""
        config = Numbers.bundles["Config"]
        rested = self.now >= max(self.bundles.values(), default=-DAY * 365) + \
            config["SharedParameters"]["MinDelayHours"] * HOUR
        if not rested or sum(1 for level in self.stars if level[0] == 0) < Numbers.bundles["FirstOfferAfterLevelCount"]:
            return False
        for bundle in config["SpecialOffersGenerators"]:
            last = self.bundles.get(bundle["OfferID"], -DAY * 365)
            if self.can_use(bundle) and self.now >= last + bundle["HourDelayIfExpired"] * HOUR and \
                    self.pay(*amount(bundle["Price"])):
                self.bundles[bundle["OfferID"]] = self.now
                self.count["bundles"] += 1
                self.get(bundle["RandomCurrency"][0], bundle["RandomCurrencyAmount"])
                for reward in bundle["CurrencyRewardDefinition"]["CurrencyRewards"]:
                    self.get(*amount(reward["CurrencyAmount"]), "bundles")
                return True
        return False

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
                self.videos_left = self.videos
                while self.now < end:
                    self.play()
            self.days.append((len(self.stars), self.potions()))
        self.longest_wait = max(self.longest_wait, 0 if self.complete_on else self.now - self.last_purchase)

    # --- What the table tells ---

    def potions_per_level(self, first, last):
        """From one day's end to another's."""
        last = min(last, len(self.days))
        if first >= last:
            return "-"
        (levels_before, potions_before), (levels, potions) = self.days[first - 1], self.days[last - 1]
        return f"{(potions - potions_before) / max(1, levels - levels_before):.2f}"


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
    each = lambda counter, *names: ", ".join(str(counter[name]) for name in names)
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
        "last new achievement on day": lambda p: f"{p.last_step / DAY:.0f}",
        "coins earned, left": lambda p: f"{p.got['Coins']}, {p.has['Coins']}",
        "... by levels, gifts, videos": lambda p: each(p.coins_from, "levels", "gifts", "videos"),
        "pieces left": lambda p: sum(p.has[pieces] for pieces in Numbers.pieces.values()),
        "gems earned, left": lambda p: f"{p.got['Gems']}, {p.has['Gems']}",
        "potions had, swapped, drunk": lambda p: f"{p.got['ManaPotions']}, {p.count['swapped potions']}, "
                                                 f"{p.spent['ManaPotions']}",
        "... for each level, days 12 to 40": lambda p: p.potions_per_level(12, 40),
        "... days 40 to 60": lambda p: p.potions_per_level(40, 60),
        "gifts: levels, stars, pages": lambda p: each(p.count, "level gifts", "star gifts", "page gifts"),
        "stars lost to a resting gift": lambda p: share(p.count["lost stars"], p.count["all stars"]),
        "bundles, videos": lambda p: each(p.count, "bundles", "videos"),
        "asked for a rating, reminders": lambda p: each(p.count, "ratings", "reminders"),
        "hero's level at pages 1, 2, 3...": lambda p: " ".join(
            str(p.heroes_at.get((0, page), "")) for page in range(8)),
    }
    print(f"{'':34}" + "".join(f"{p.name:>18}" for p in people))
    for name, value in rows.items():
        print(f"{name:34}" + "".join(f"{value(p):>18}" for p in people))


if __name__ == "__main__":
    main(*sys.argv[1:])
