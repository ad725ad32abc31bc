#include "progress/GameLoadFinalization.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"
#include "foundation/display/FrameRateSetter.h"
#include "foundation/loading/IScreens.h"
#include "progress/GlobalData.h"

namespace skarn
{

engine::Routine GameLoadFinalization::LoadingRoutine()
{
    std::int32_t& count = GlobalData::ApplicationData().AppOpenCount;
    count = static_cast<std::int32_t>(static_cast<std::uint32_t>(count) + 1);
    GlobalData::ApplicationDS().Save();

    if (auto* screens = vexa::AGame::Service<vexa::IScreens>(); screens && !screens->Preloaded())
        co_await screens->LoadingRoutine();
    vexa::FrameRateSetter::SetDefaultFrameRate(DefaultFrameRate);
}

float GameLoadFinalization::GetLoadingProgress() const
{
    const auto* screens = vexa::AGame::Service<vexa::IScreens>();
    return screens ? screens->GetLoadingProgress() : 1;
}

void GameLoadFinalization::Describe(engine::TypeDescription<GameLoadFinalization>& type)
{
    type.Field("DefaultFrameRate", &GameLoadFinalization::DefaultFrameRate);
}

} // namespace skarn
