namespace Eightfold.Engine;

/// <summary>A unit's drawing (content/rigs/NAME.svg) with the motion set that it names.</summary>
public sealed class SkeletonData : IAsset<SkeletonData>
{
    public static SkeletonData? Load(AssetStore assets, string name) => null;

    /// <summary>The names of all it can play.</summary>
    public IReadOnlyCollection<string> Animations => [];
}
