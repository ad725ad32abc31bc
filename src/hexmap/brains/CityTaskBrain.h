#pragma once

#include "engine/base/Random.h"
#include "engine/object/Routine.h"
#include "hexmap/turns/AGameStateController.h"

namespace vexa
{

class ABaseUnit;
class BaseCity;
class Research;

/// Something that a computer player would like to buy.
struct AIPurchaseTask
{
    static constexpr int LowImportance = 100;
    static constexpr int MediumImportance = 200;

    /// Goes before everything that has none.
    bool HasPriority;
    int Importance;
    UseTechnologyOnCellEvent Params;
    std::vector<CurrencyAmountInt> Cost;
};

/// The task goes before the first one of less importance, or, with priority, before the first one without.
void AddTaskToOrderedList(std::vector<AIPurchaseTask>& list, AIPurchaseTask task);

/// Decides what is done on the land of the cities.
class BasicCityTaskBrain : public engine::Asset
{
public:
    int ProcessFirstXTasks = 5;
    /// What the player keeps. Without a currency nothing is bought.
    CurrencyAmountInt MinimumCurrencyLeft;

    /// For all cities of the current player, the best first.
    virtual std::vector<AIPurchaseTask> GetCityTasks(AGameStateController& controller, engine::Random& random) const;
    /// Asks for the first of them, as far as the money goes.
    virtual engine::Routine ProcessCityTasks(engine::Ref<AGameStateController> controller,
                                             std::vector<AIPurchaseTask> aiTasks) const;
    /// Does its player see an enemy so near?
    virtual bool CheckIfCityIsInDanger(AGameStateController& controller, const BaseCity& city, int cellDistance) const;

    static void Describe(engine::TypeDescription<BasicCityTaskBrain>& type);

protected:
    virtual bool IsUnitConsideredDangerous(const ABaseUnit& unit, const BaseCity& forCity, int cellDistance) const;
};

/// Buys the cheapest research.
class BasicResearchTaskBrain : public engine::Asset
{
public:
    /// What the player keeps, when it is of the research's currency.
    CurrencyAmountInt MinimumCurrencyLeft;

    /// Null when there is none.
    virtual Research* PickResearch(AGameStateController& controller) const;
    virtual void PurchaseResearch(AGameStateController& controller, Research& research) const;

    static void Describe(engine::TypeDescription<BasicResearchTaskBrain>& type);
};

} // namespace vexa
