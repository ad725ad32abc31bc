#pragma once

#include "core/DefaultGame.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/describe/TypeRegistry.h"
#include "hexmap/HexmapTypes.h"
#include "hexmap/TestWorld.h"

#include <gtest/gtest.h>

namespace vexa::test
{

class LevelTest : public testing::Test
{
protected:
    void SetUp() override
    {
        engine::Context::Reset();
        RegisterHexmapTypes(engine::TypeRegistry::Get());
        engine::SceneObject::Create("game").AddComponent<DefaultGame>();
        Bus = std::make_unique<vexa::MapEventAggregator>();
        Sequencer = std::make_unique<vexa::MapSequencer>();
        AGame::RegisterService<IMapEventAggregator>(Bus.get());
        AGame::RegisterService<IMapSequencer>(Sequencer.get());
        World = &engine::SceneObject::Create("world").AddComponent<TestWorld>();
    }
    void TearDown() override { engine::Context::Reset(); }

    void Load(int columns, int rows)
    {
        World->MakeRecords(columns, rows);
        World->LoadWorld({Bus.get(), Sequencer.get()});
    }
    void Frame(double seconds = 0.1) { engine::FrameLoop::Get().Run(seconds); }

    std::unique_ptr<vexa::MapEventAggregator> Bus;
    std::unique_ptr<vexa::MapSequencer> Sequencer;
    TestWorld* World = nullptr;
};

} // namespace vexa::test
