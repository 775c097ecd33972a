namespace Eightfold.Engine;

/// <summary>A unit's drawing (content/rigs/NAME.svg) joined with the motion set that it names.</summary>
public sealed class SkeletonData : IAsset<SkeletonData>
{
    /// <summary>Pixels for one unit of the drawing in the world, and for a large figure in the user interface.</summary>
    private const float WorldDensity = 0.75f;
    private const float UiDensity = 1.5f;

    private readonly Atlas _atlas;
    private readonly Dictionary<string, Clip> _clips;
    private RigSheet? _worldSheet;
    private RigSheet? _uiSheet;

    private SkeletonData(AssetStore assets, Rig rig, MotionSet motion)
    {
        (_atlas, Rig, Motion) = (assets.Atlas, rig, motion);
        Plan = new FigurePlanner(rig, motion).Build();
        var builder = new ClipBuilder(motion, rig.Name);
        _clips = builder.BuildAll();
        Ready = builder.Pose("ready");
    }

    /// <summary>The names of all it can play.</summary>
    public IReadOnlyCollection<string> Animations => _clips.Keys;

    public bool IsReady => WorldSheet.Sprite.Texture is not null;

    internal Rig Rig { get; }

    internal MotionSet Motion { get; }

    internal FigurePlan Plan { get; }

    /// <summary>The unit at rest.</summary>
    internal float[] Ready { get; }

    internal RigSheet WorldSheet => _worldSheet ??= new RigSheet(_atlas, Rig, WorldDensity);

    internal RigSheet UiSheet => _uiSheet ??= new RigSheet(_atlas, Rig, UiDensity);

    public static SkeletonData? Load(AssetStore assets, string name)
    {
        if (Rig.Load(assets, name) is not { } rig) return null;
        var motion = assets.Get<MotionSet>(rig.Motion)
            ?? throw new ContentException(rig.File, 1, $"its motion set \"{rig.Motion}\" can't be read");
        return new SkeletonData(assets, rig, motion);
    }

    /// <summary>Null when it has no animation of that name.</summary>
    internal Clip? Clip(string name) => _clips.GetValueOrDefault(name);
}
