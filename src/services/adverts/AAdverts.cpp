#include "services/adverts/AAdverts.h"

#include "engine/describe/TypeDescription.h"
#include "engine/object/Scene.h"

namespace vexa
{

void AAdverts::Describe(engine::TypeDescription<AAdverts>& type)
{
    type.Field("SetDontDestroyOnLoad", &AAdverts::SetDontDestroyOnLoad);
}

void AAdverts::OnCreated()
{
    if (SetDontDestroyOnLoad && !GetSceneObject().Parent())
        engine::Scenes::Get().KeepAcrossScenes(GetSceneObject());
}

} // namespace vexa
