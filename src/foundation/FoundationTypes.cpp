#include "foundation/FoundationTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "foundation/display/DynamicResolution.h"
#include "foundation/loading/HalvorneLoader.h"
#include "foundation/loading/LoaderDisplay.h"
#include "foundation/loading/LoadScene.h"
#include "foundation/loading/RegisterScreenAndWindowManagers.h"
#include "foundation/logic/CameraPositionTranslator.h"
#include "foundation/logic/LogicNodes.h"
#include "foundation/pools/RegisterGlobalSceneObjectPools.h"
#include "foundation/saving/JsonTypeBinderFixer.h"
#include "foundation/saving/SavingSettings.h"
#include "foundation/sequencing/RegisterISequencer.h"
#include "foundation/sounds/AnimatorTriggerSounds.h"
#include "foundation/sounds/ButtonSound.h"
#include "foundation/texts/UniversalTranslation.h"
#include "foundation/values/MaskedNumbers.h"
#include "foundation/values/ValueTypes.h"
#include "foundation/variables/Variables.h"

namespace vexa
{

void RegisterFoundationTypes(engine::TypeRegistry& types)
{
    types.Add<GameLoader>("GameLoader");
    types.Add<HalvorneLoader>("HalvorneLoader");
    types.Add<LoadScene>("LoadScene");
    types.Add<LoaderDisplay>("LoaderDisplay");
    types.Add<RegisterScreenAndWindowManagers>("RegisterScreenAndWindowManagers");
    types.Add<SceneLoadList>("SceneLoadList");
    types.AddEnum<engine::LoadMode>("LoadMode",
                                    {{"Alone", engine::LoadMode::Alone}, {"Additive", engine::LoadMode::Additive}});
    types.AddEnum<engine::LoadPriority>("LoadPriority", {{"Low", engine::LoadPriority::Low},
                                                         {"BelowNormal", engine::LoadPriority::BelowNormal},
                                                         {"Normal", engine::LoadPriority::Normal},
                                                         {"High", engine::LoadPriority::High}});

    types.Add<SavingSettings>("SavingSettings");
    types.Add<JsonTypeBinderFixer>("JsonTypeBinderFixer");

    types.Add<RegisterISequencer>("RegisterISequencer");
    types.Add<RegisterGlobalSceneObjectPools>("RegisterGlobalSceneObjectPools");
    types.Add<CameraPositionTranslator>("CameraPositionTranslator");
    types.AddAbstract<BaseLogicNode>("BaseLogicNode");
    types.AddEnum<LogicGate>("LogicGate", {{"AND", LogicGate::AND},
                                           {"OR", LogicGate::OR},
                                           {"XOR", LogicGate::XOR},
                                           {"NAND", LogicGate::NAND},
                                           {"NOR", LogicGate::NOR},
                                           {"XNOR", LogicGate::XNOR},
                                           {"TRUE", LogicGate::TRUE},
                                           {"FALSE", LogicGate::FALSE}});

    types.Add<DynamicResolution>("DynamicResolution");

    types.Add<SoundPlayer>("SoundPlayer");
    types.Add<ButtonSound>("ButtonSound");
    types.AddEnum<SoundVariationType>("SoundVariationType", {{"PlaySpecific", SoundVariationType::PlaySpecific},
                                                             {"PlayRandom", SoundVariationType::PlayRandom}});
    types.Add<AnimatorTriggerSounds>("AnimatorTriggerSounds");

    types.Add<ColorStylePreset>("ColorStylePreset");
    types.Add<SpriteStylePreset>("SpriteStylePreset");
    types.Add<UniversalTranslationPreset>("UniversalTranslationPreset");

    types.Add<Size>("Size");
    types.Add<Version>("Version");
    types.Add<Amount>("Amount");
    types.AddEnum<AmountType>("AmountType", {{"Absolute", AmountType::Absolute}, {"Relative", AmountType::Relative}});
    types.Add<MinMaxPair>("MinMaxPair");
    types.Add<SDouble>("SDouble");

    types.AddAbstract<AVariable>("AVariable");
    types.Add<BoolVariable>("BoolVariable");
    types.Add<IntVariable>("IntVariable");
    types.Add<FloatVariable>("FloatVariable");
    types.Add<DoubleVariable>("DoubleVariable");
    types.Add<StringVariable>("StringVariable");
    types.Add<Vector2Variable>("Vector2Variable");
    types.Add<Vector3Variable>("Vector3Variable");
}

} // namespace vexa
