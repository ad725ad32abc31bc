#include "tutorial/TutorialTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "tutorial/HexManaChunksTutorialManager.h"
#include "tutorial/TutorialCellHighlighter.h"
#include "tutorial/TutorialScreenController.h"

namespace skarn
{

void RegisterTutorialTypes(engine::TypeRegistry& types)
{
    types.AddEnum<TutorialStepEnd>("TutorialStepEnd", {{"Continue", TutorialStepEnd::Continue},
                                                       {"Move", TutorialStepEnd::Move},
                                                       {"MapWon", TutorialStepEnd::MapWon},
                                                       {"Spell", TutorialStepEnd::Spell}});
    types.Add<ChangeHeightState>("ChangeHeightState");
    types.Add<ContinueConvertingState>("ContinueConvertingState");
    types.Add<ConvertObjectState>("ConvertObjectState");
    types.Add<ConvertUsingButton>("ConvertUsingButton");
    types.Add<DescribeManaState>("DescribeManaState");
    types.Add<FinalTutorialState>("FinalTutorialState");
    types.Add<FirstMoveState>("FirstMoveState");
    types.Add<HexManaChunksTutorialManager>("HexManaChunksTutorialManager");
    types.Add<IntroState>("IntroState");
    types.Add<ShowHeightsState>("ShowHeightsState");
    types.Add<ShowObjectState>("ShowObjectState");
    types.Add<ShowOwnedLandState>("ShowOwnedLandState");
    types.Add<ShowWaterState>("ShowWaterState");
    types.Add<TutorialCellHighlighter>("TutorialCellHighlighter");
    types.Add<TutorialGameController>("TutorialGameController");
    types.Add<TutorialGameStateController>("TutorialGameStateController");
    types.Add<TutorialHintsController>("TutorialHintsController");
    types.Add<TutorialPreset>("TutorialPreset");
    types.Add<TutorialProgressChunkController>("TutorialProgressChunkController");
    types.Add<TutorialProgressController>("TutorialProgressController");
    types.Add<TutorialScreenController>("TutorialScreenController");
    types.Add<UseManaPotionState>("UseManaPotionState");
}

} // namespace skarn
