namespace Eightfold.Engine.Tests;

/// <summary>
/// Units without a drawing whose animations stay as they are, so that the game's own can change without a test failing.
/// </summary>
internal static class Figures
{
    public static readonly string Folder = Path.Combine(TestWorld.ContentFolder, "../tests/Engine.Tests/Skeletons/Figures");

    public static SkeletonData Get(string unit) => new AssetStore(Folder).Get<SkeletonData>(unit)!;

    public static Skeleton Make(string unit, Transform? parent = null) =>
        new SceneObject(unit, parent).Add<Skeleton>(skeleton => skeleton.Data = Get(unit));
}
