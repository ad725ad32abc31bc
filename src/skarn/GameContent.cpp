#include "skarn/GameContent.h"

#include "campaign/CampaignTypes.h"
#include "core/CoreTypes.h"
#include "core/GameVersion.h"
#include "economy/EconomyTypes.h"
#include "effects/EffectsTypes.h"
#include "engine/app/Application.h"
#include "engine/app/EngineTypes.h"
#include "engine/base/Files.h"
#include "engine/content/Content.h"
#include "engine/describe/TypeRegistry.h"
#include "engine/device/Device.h"
#include "foundation/display/FrameRateSetter.h"
#include "foundation/FoundationTypes.h"
#include "foundation/remote/RemoteConfigFetcher.h"
#include "foundation/remote/RemoteConfigFile.h"
#include "foundation/saving/SavingSettings.h"
#include "graphics/GraphicsTypes.h"
#include "hexmap/HexmapTypes.h"
#include "level/LevelTypes.h"
#include "mapgen/MapgenTypes.h"
#include "meshes/MeshesTypes.h"
#include "money/MoneyTypes.h"
#include "offers/OffersTypes.h"
#include "progress/ProgressTypes.h"
#include "services/ServicesTypes.h"
#include "tutorial/TutorialTypes.h"
#include "ui/level/LevelUITypes.h"
#include "ui/turns/TurnsUITypes.h"
#include "ui/UiTypes.h"
#include "view/ViewTypes.h"

namespace skarn
{

void OpenGameContent()
{
    engine::TypeRegistry& types = engine::TypeRegistry::Get();
    engine::RegisterEngineTypes(types);
    vexa::RegisterCoreTypes(types);
    vexa::RegisterFoundationTypes(types);
    pellmore::RegisterEffectsTypes(types);
    vexa::RegisterMeshesTypes(types);
    vexa::RegisterEconomyTypes(types);
    RegisterProgressTypes(types);
    vexa::RegisterHexmapTypes(types);
    vexa::RegisterMapgenTypes(types);
    RegisterGraphicsTypes(types);
    vexa::RegisterViewTypes(types);
    RegisterServicesTypes(types);
    RegisterLevelTypes(types);
    RegisterLevelUITypes(types);
    RegisterTurnsUITypes(types);
    RegisterMoneyTypes(types);
    RegisterOffersTypes(types);
    RegisterCampaignTypes(types);
    RegisterGameUiTypes(types);
    RegisterTutorialTypes(types);
    engine::Content::Get().Open(engine::ContentFolder());
    // Without one of these words the game could not open what the player has: better no start.
    for (const char* save : {"_uxr", "SStats", "SHeroes", "_CRC", "casy", "_ach"})
        vexa::SavingSettings::Get().WordOf(save);
    engine::Content::Get().Add("BuildVersion", vexa::GameVersion::Parse(engine::Device::Get().ProductVersion()));
    vexa::RemoteConfigFetcher::SetService(
        std::make_unique<vexa::RemoteConfigFile>(engine::ContentFolder() / "remote.json"));
    engine::Application::Get().AtStart("Remote values", &vexa::RemoteConfigFetcher::Fetch);
    vexa::FrameRateSetter::ApplyAtStart();
}

} // namespace skarn
