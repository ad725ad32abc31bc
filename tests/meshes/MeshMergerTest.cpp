#include "meshes/merging/MeshMerger.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/object/Scene.h"
#include "meshes/merging/MergedMesh.h"
#include "meshes/modifications/CachedMeshModifications.h"
#include "meshes/modifications/MeshModifications.h"
#include "meshes/modifications/MeshModificationWrapper.h"

#include <glm/ext/matrix_transform.hpp>
#include <gtest/gtest.h>

namespace vexa
{
namespace
{

using engine::Mesh;
using engine::SceneObject;

glm::mat4 At(float x, float y = 0, float z = 0)
{
    return glm::translate(glm::mat4(1), {x, y, z});
}

/// Any number of vertices at (number, 0, 0), in triangles.
std::unique_ptr<Mesh> MakeMesh(std::size_t vertices, bool colored = false)
{
    auto mesh = std::make_unique<Mesh>("Part");
    std::vector<glm::vec3> points;
    std::vector<std::uint32_t> indices;
    for (std::size_t i = 0; i < vertices; ++i)
    {
        points.emplace_back(i, 0, 0);
        indices.push_back(static_cast<std::uint32_t>(i));
    }
    mesh->SetVertices(points);
    mesh->SetIndices(indices);
    mesh->SetNormals(std::vector(vertices, glm::vec3(0, 1, 0)));
    mesh->SetUv(0, std::vector(vertices, glm::vec2(1)));
    if (colored)
        mesh->SetColors(std::vector(vertices, engine::Color32(1, 2, 3, 4)));
    mesh->SetFromContent();
    return mesh;
}

class MeshMergerTest : public testing::Test
{
protected:
    void SetUp() override
    {
        engine::Context::Reset();
        Merger = &SceneObject::Create("Merger").AddComponent<MeshMerger>();
    }
    void TearDown() override { engine::Context::Reset(); }

    static void Frame() { engine::FrameLoop::Get().Run(0.02); }
    MergedMeshID Add(const Mesh& mesh, float x, std::shared_ptr<const IMeshModification> change = nullptr)
    {
        return Merger->EnqueueMesh(&Material, mesh, At(x), std::move(change));
    }
    const Mesh& Merged(std::size_t container = 0) const
    {
        return *Merger->GetMergedMeshForMaterial(&Material).at(container)->SharedMesh;
    }
    std::vector<float> Places() const
    {
        std::vector<float> places;
        for (const std::uint32_t index : Merged().Indices())
            places.push_back(Merged().Vertices().at(index).x);
        return places;
    }

    engine::Material Material;
    MeshMerger* Merger = nullptr;
};

TEST_F(MeshMergerTest, MeshesComeAndGo)
{
    const auto one = MakeMesh(1), two = MakeMesh(2);
    Add(*one, 10);
    const MergedMeshID b = Add(*two, 20);
    Add(*one, 30);
    const MergedMeshID d = Add(*two, 40);
    EXPECT_EQ(b.ID(), 2u);
    Frame();
    EXPECT_EQ(Places(), (std::vector<float>{10, 20, 21, 30, 40, 41}));

    // Out and in at the same time; what stays closes the gaps.
    EXPECT_TRUE(Merger->EnqueueMeshRemoval(b));
    EXPECT_TRUE(Merger->EnqueueMeshRemoval(d));
    EXPECT_FALSE(Merger->EnqueueMeshRemoval(d));
    EXPECT_FALSE(Merger->EnqueueMeshRemoval(MergedMeshID::GetInvalid()));
    Add(*one, 50);
    Frame();
    EXPECT_EQ(Places(), (std::vector<float>{10, 30, 50}));

    // At rest nothing is written.
    const std::uint32_t version = Merged().Version();
    Frame();
    EXPECT_EQ(Merged().Version(), version);

    // One that leaves before it was ever seen does not stay for ever.
    Merger->EnqueueMeshRemoval(Add(*one, 60));
    Frame();
    Frame();
    EXPECT_EQ(Places(), (std::vector<float>{10, 30, 50}));
}

TEST_F(MeshMergerTest, LargeOnesShareMeshesWhereTheyFit)
{
    const auto large = MakeMesh(40000), middle = MakeMesh(30000), small = MakeMesh(20000), full = MakeMesh(65534),
               tooLarge = MakeMesh(65535);
    Add(*large, 0);
    Add(*middle, 0);
    Add(*small, 0);
    Add(*full, 0);
    Frame();
    EXPECT_EQ(Merged(0).Vertices().size(), 60000u);
    EXPECT_EQ(Merged(1).Vertices().size(), 30000u);
    EXPECT_EQ(Merged(2).Vertices().size(), 65534u);
    EXPECT_THROW(Add(*tooLarge, 0), std::invalid_argument);
}

/// Whatever a mesh brings or lacks, every list keeps an entry for each vertex.
TEST_F(MeshMergerTest, ListsStayTogether)
{
    const auto plain = MakeMesh(2), colored = MakeMesh(1, true);
    const MergedMeshID first = Add(*plain, 0);
    Add(*colored, 5, std::make_shared<MeshUV123Modification>(glm::vec2(1), glm::vec2(0.5f, 0), 7.0f));
    Add(*plain, 9);
    Frame();
    Merger->EnqueueMeshRemoval(first);
    Frame();
    EXPECT_EQ(Merged().Colors().at(0), engine::Color32(1, 2, 3, 4));
    EXPECT_EQ(Merged().Uv(1), (std::vector<glm::vec2>{{5, 0}, {0, 0}, {0, 0}}));
    EXPECT_EQ(Merged().Uv(2), (std::vector<glm::vec2>{{0.5f, 7}, {0, 0}, {0, 0}}));
}

/// Moving the merger's object moves its land: with vertices in the world's space at once, else from then on.
TEST_F(MeshMergerTest, VerticesLieInTheChosenSpace)
{
    const auto point = MakeMesh(1);
    for (const bool local : {true, false})
    {
        Merger->ApplyWorldToLocalMatrix = local;
        Merger->GetTransform().SetLocalPosition({10, 0, 0});
        Add(*point, 12);
        Frame();
        EXPECT_EQ(Merged().Vertices().back().x, local ? 2 : 12);
    }
}

TEST_F(MeshMergerTest, ModificationsWriteTheirChannels)
{
    const glm::vec2 scale(0.25f, 0.5f), offset(0.5f, 0);
    using Channel = std::vector<glm::vec2>;
    const struct
    {
        std::shared_ptr<const IMeshModification> Change;
        Channel Uv0, Uv1, Uv2;
    } cases[] = {
        {std::make_shared<MeshUVModification>(scale, offset, 2), {{0.75f, 0.5f}}, {}, {}},
        {std::make_shared<MeshUVScaleModification>(scale, offset, 2), {scale}, {}, {offset}},
        {std::make_shared<MeshUV1AndUV2Modification>(scale, offset), {{0.75f, 0.5f}}, {{3, 9}}, {}},
        {std::make_shared<MeshUV2Modification>(), {{1, 1}}, {{3, 9}}, {}},
        {MeshUV123Modification(scale, offset, 1).CopyWithYOffset(7), {scale}, {{3, 9}}, {{0.5f, 7}}},
    };
    const auto point = MakeMesh(1);
    for (std::size_t i = 0; i < std::size(cases); ++i)
    {
        SCOPED_TRACE(i);
        const glm::mat4 place = At(3, 7, 9), toContainer = At(-1);
        MeshArrays arrays;
        SubMeshDetail record;
        cases[i].Change->Apply(*point, record, arrays, place, toContainer);
        EXPECT_EQ(arrays.Uvs, cases[i].Uv0);
        EXPECT_EQ(arrays.Uvs2, cases[i].Uv1.empty() ? Channel() : Channel({{2, 9}}));
        EXPECT_EQ(arrays.Uvs3, cases[i].Uv2);

        const auto alone = point->Copy();
        if (i == 3)
        {
            EXPECT_THROW(cases[i].Change->Apply(*alone), std::logic_error);
            continue;
        }
        cases[i].Change->Apply(*alone, &place);
        EXPECT_EQ(alone->Uv(0), cases[i].Uv0);
        EXPECT_EQ(alone->Uv(1), cases[i].Uv1);
        EXPECT_EQ(alone->Uv(2), cases[i].Uv2);
    }
}

TEST_F(MeshMergerTest, ChangedCopiesAreShared)
{
    const auto source = MakeMesh(1);
    const auto make = [&]() -> MeshModificationWrapper&
    {
        SceneObject& object = SceneObject::Create("Part");
        object.AddComponent<engine::MeshFilter>().SharedMesh = source.get();
        return object.AddComponent<MeshModificationWrapper>();
    };
    MeshModificationWrapper &first = make(), &second = make();
    EXPECT_FALSE(CachedMeshModifications::TrySetCachedModifiedMeshAdvanced(first, 1));
    CachedMeshModifications::CacheModifiedMeshAdvanced(*source, source->Copy(), 1);
    EXPECT_TRUE(CachedMeshModifications::TrySetCachedModifiedMeshAdvanced(first, 1));
    EXPECT_TRUE(CachedMeshModifications::TrySetCachedModifiedMeshAdvanced(second, 1));
    EXPECT_FALSE(CachedMeshModifications::TrySetCachedModifiedMeshAdvanced(second, 2));

    const auto shown = [](const MeshModificationWrapper& wrapper)
    { return wrapper.GetSceneObject().GetComponent<engine::MeshFilter>()->SharedMesh.Get(); };
    EXPECT_EQ(shown(first), shown(second));
    // Who still shows a copy keeps it.
    CachedMeshModifications::ClearCacheAdvanced();
    second.RestoreOriginalMesh();
    EXPECT_NE(shown(first), nullptr);
    EXPECT_EQ(shown(second), source.get());
}

TEST_F(MeshMergerTest, MergesOnceByMaterial)
{
    const auto mesh = MakeMesh(2);
    engine::Material other;
    SceneObject& root = SceneObject::Create("Root");
    for (engine::Material* material : {&Material, &other, &Material})
    {
        SceneObject& object = SceneObject::Create("Part", &root);
        object.AddComponent<engine::MeshFilter>().SharedMesh = mesh.get();
        object.AddComponent<engine::MeshRenderer>().SetSharedMaterial(material);
    }
    auto& merged = root.AddComponent<MergedMesh>();
    merged.MergeChildrenAndDeactivate();
    ASSERT_EQ(merged.GetMergedMeshes().size(), 2u);
    const Mesh& first = *merged.GetMergedMeshes().front()->SharedMesh;
    EXPECT_EQ(first.Indices(), (std::vector<std::uint32_t>{0, 1, 2, 3}));
    EXPECT_EQ(first.BoneWeights().back().Bones[0], 1);
    EXPECT_FALSE(root.Child(0).ActiveSelf());
    // What was merged before is no source.
    merged.MergeChildren();
    EXPECT_EQ(first.Vertices().size(), 4u);
    merged.Clear();
    Frame();
    EXPECT_EQ(root.ChildCount(), 3u);
}

} // namespace
} // namespace vexa
