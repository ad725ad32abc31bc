#include "view/toasts/DamagedSaveToast.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"
#include "foundation/saving/AJsonDataStorage.h"
#include "view/screens/ScreenManager.h"
#include "view/toasts/InGameNotificationManager.h"

namespace vexa
{

void DamagedSaveToast::OnStarted()
{
    if (auto* screens = AGame::Service<ScreenManager>())
        screens->OnScreenChangedSignal.Add(this, &DamagedSaveToast::OnScreenChanged);
}

void DamagedSaveToast::OnScreenChanged(const std::string&)
{
    auto* toasts = AGame::Service<IInGameNotificationManager>();
    if (toasts && AJsonDataStorage::TakeDamage())
        toasts->ShowNotification(std::make_shared<InGameNotification>(
            UniversalTranslation(TitleTerm, 0), UniversalTranslation(TextTerm, 0), TitleColor, Icon));
}

void DamagedSaveToast::Describe(engine::TypeDescription<DamagedSaveToast>& type)
{
    type.Field("TitleTerm", &DamagedSaveToast::TitleTerm);
    type.Field("TextTerm", &DamagedSaveToast::TextTerm);
    type.Field("Icon", &DamagedSaveToast::Icon);
    type.Field("TitleColor", &DamagedSaveToast::TitleColor);
}

} // namespace vexa
