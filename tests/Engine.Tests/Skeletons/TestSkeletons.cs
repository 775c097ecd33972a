namespace Eightfold.Engine.Tests;

/// <summary>Skeletons with fixed copies of some animations, so that changes to the game's content don't break tests. They have no artwork.</summary>
internal static class TestSkeletons
{
    public static readonly string Folder = Path.Combine(TestWorld.ContentFolder, "../tests/Engine.Tests/Skeletons/Figures");

    public static SkeletonData LoadData(string unit) => new AssetStore(Folder).Get<SkeletonData>(unit)!;

    public static Skeleton Create(string unit, Transform? parent = null) =>
        new SceneObject(unit, parent).Add<Skeleton>(skeleton => skeleton.Data = LoadData(unit));
}
