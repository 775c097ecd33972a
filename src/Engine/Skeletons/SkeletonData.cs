namespace Eightfold.Engine;

/// <summary>A unit's drawing (content/rigs/NAME.svg) joined with the motion set that it names.</summary>
public sealed class SkeletonData : IAsset<SkeletonData>
{
    private readonly Task<Dictionary<string, Clip>> _clips;

    private SkeletonData(Rig rig, MotionSet motion, Action<string> report)
    {
        (Rig, Motion) = (rig, motion);
        Plan = new FigurePlanner(rig, motion).Build();
        var builder = new ClipBuilder(motion, rig.Name);
        Ready = builder.Pose(motion.Poses["ready"] is null && motion.OwnOf(rig.Name, "poses")["ready"] is null ? "neutral" : "ready");
        // The most work by far, and a scene has several units: each gets a thread.
        _clips = Task.Run(() => builder.BuildAll(report));
    }

    /// <summary>What it can wear of its own.</summary>
    public IEnumerable<string> Skins => Rig.Skins.Keys;

    /// <summary>The names of all it can play.</summary>
    public IReadOnlyCollection<string> Animations => _clips.Result.Keys;

    /// <summary>Before that it can be shown all the same, but for a hitch.</summary>
    public bool IsReady => Rig.Sheet().Sprite.Texture is not null && (_clips.IsCompleted || !World.Painter.Graphics.IsSeen);

    /// <summary>World units that fill the height of an element of the user interface.</summary>
    public float Height => Rig.Height * Scale;

    internal Rig Rig { get; }

    internal MotionSet Motion { get; }

    internal FigurePlan Plan { get; }

    /// <summary>World units for one of the drawing.</summary>
    internal float Scale => Rig.Size / Motion.Rules.Unit;

    /// <summary>The unit at rest.</summary>
    internal float[] Ready { get; }

    public static SkeletonData? Load(AssetStore assets, string name)
    {
        if (assets.Find($"rigs/{name}.svg") is null || assets.Get<Rig>(name) is not { } rig) return null;
        var motion = assets.Get<MotionSet>(rig.Motion)
            ?? throw new ContentException(rig.File, 1, $"its motion set \"{rig.Motion}\" can't be read");
        return new SkeletonData(rig, motion, assets.Tell);
    }

    /// <summary>Seconds that an animation takes at normal speed; 0 when there is none of that name.</summary>
    public float Length(string animation) => (Clip(animation)?.Length ?? 0) / 60;

    /// <summary>It is made to go round and round.</summary>
    public bool Loops(string animation) => Clip(animation)?.Loops == true;

    /// <summary>What others are told while an animation plays, and when, in seconds.</summary>
    public (float Time, string Name)[] Events(string animation) =>
        Clip(animation) is { } clip ? Array.ConvertAll(clip.Events, happening => (happening.Frame / 60, happening.Name)) : [];

    /// <summary>Null when it has no animation of that name.</summary>
    internal Clip? Clip(string name) => _clips.Result.GetValueOrDefault(name);
}
