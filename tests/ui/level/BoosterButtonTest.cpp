#include "engine/ui/CanvasGroup.h"
#include "engine/ui/widgets/Button.h"
#include "level/PlayedLevel.h"
#include "level/TestSpell.h"
#include "money/displays/CurrencyControllers.h"
#include "ui/level/BoosterButtonController.h"

#include <gtest/gtest.h>

using namespace skarn;

namespace
{

TEST(BoosterButton, TakesTheControlsWhileItPlays)
{
    TestSpell spell;
    PlayedLevel level("o@ a b");
    level.Hero.Spell = &spell;
    const Potions potions(2);
    engine::SceneObject& object = engine::SceneObject::Create("Button");
    auto& button = object.AddComponent<BoosterButtonController>();
    button.Button = &object.AddComponent<engine::Button>();
    button.CanvasGroup = &object.AddComponent<engine::CanvasGroup>();
    button.BoosterCurrencyDisplay = &object.AddComponent<GlobalCurrencyController>();
    button.Initialize(*level.Turns, true);

    button.Button->OnClick.Dispatch();
    button.Button->OnClick.Dispatch();
    EXPECT_FALSE(level.HasControls);
    EXPECT_EQ(potions.Manager->GetBoosterRemaining(potions.Potion), 1);
    level.PlayOut();
    EXPECT_TRUE(level.HasControls);
    EXPECT_EQ(level.Hint.HintType, ShowPlayHintEvent::Type::Biome);
    button.Button->OnClick.Dispatch();
    level.PlayOut();
    EXPECT_EQ(level.TakeLog(), "won; window: 3 stars, 0 points, first try; ");
    EXPECT_FALSE(level.HasControls) << "there is nothing left to do";
    button.Button->OnClick.Dispatch();
    EXPECT_TRUE(level.Turns->IsInState<vexa::GameOverState>());
}

} // namespace
