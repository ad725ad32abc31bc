#pragma once

#include "engine/content/Content.h"
#include "engine/content/Instantiate.h"
#include "services/ServicesGame.h"
#include "skarn/GameContent.h"

#include <gtest/gtest.h>

/// The game's own campaign, wallet and heroes, without a screen.
class CampaignGame : public testing::Test, protected ServicesGame
{
protected:
    CampaignGame() : ServicesGame(false) { Begin(); }

    virtual void Begin()
    {
        skarn::OpenGameContent();
        for (const char* name : {"Economy", "Campaign", "LiveServices"})
            engine::Instantiate(*engine::Content::Get().FindTemplate(name));
        Frames(2);
    }
};
