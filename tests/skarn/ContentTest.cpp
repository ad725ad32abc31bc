#include "engine/content/Content.h"
#include "engine/base/Context.h"
#include "skarn/GameContent.h"

#include <gtest/gtest.h>

TEST(GameContent, EveryFileLoads)
{
    engine::Context::Reset();
    skarn::OpenGameContent();
    for (const std::string& problem : engine::Content::Get().Check())
        ADD_FAILURE() << problem;
    engine::Context::Reset();
}
