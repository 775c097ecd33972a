namespace Eightfold.Engine;

/// <summary>A unit's drawing (content/rigs/NAME.svg), combined with its motion set.</summary>
public sealed class SkeletonData : IAsset<SkeletonData>
{
    private readonly Task<Dictionary<string, SkeletonClip>> _clips;

    private SkeletonData(Rig rig, MotionSet motion, Action<string> report)
    {
        (Rig, MotionSet) = (rig, motion);
        SolverRig = new SolverRigBuilder(rig, motion).Build();
        var builder = new ClipBuilder(motion, rig.Name);
        RestPose = builder.ResolvePose(motion.Poses["ready"] is null && motion.GetUnitSection(rig.Name, "poses")["ready"] is null ? "neutral" : "ready");
        // Building the clips takes by far the most time, and a scene has several units. So each unit gets a background task.
        _clips = Task.Run(() => builder.BuildAll(report));
    }

    /// <summary>Names of the skins in the unit's own file.</summary>
    public IEnumerable<string> Skins => Rig.Skins.Keys;

    /// <summary>Names of all animations.</summary>
    public IReadOnlyCollection<string> Animations => _clips.Result.Keys;

    /// <summary>Whether textures and animations are loaded. Using the unit earlier works, but may cause a hitch.</summary>
    public bool IsReady => Rig.GetSheet().Sprite.Texture is not null && (_clips.IsCompleted || !World.Painter.Graphics.HasDisplay);

    /// <summary>Height that fills a UI element when the unit is shown in the user interface, in world units.</summary>
    public float Height => Rig.FittedHeight * Scale;

    internal Rig Rig { get; }

    internal MotionSet MotionSet { get; }

    internal SolverRig SolverRig { get; }

    /// <summary>World units per unit of the drawing.</summary>
    internal float Scale => Rig.Scale / MotionSet.Rules.DrawingUnitsPerWorldUnit;

    internal float[] RestPose { get; }

    public static SkeletonData? Load(AssetStore assets, string name)
    {
        if (assets.FindFile($"rigs/{name}.svg") is null || assets.Get<Rig>(name) is not { } rig) return null;
        var motion = assets.Get<MotionSet>(rig.MotionSetName)
            ?? throw new ContentException(rig.File, 1, $"its motion set \"{rig.MotionSetName}\" can't be read");
        return new SkeletonData(rig, motion, assets.LogOnce);
    }

    /// <summary>Returns the length of an animation in seconds, at normal speed; 0 if it doesn't exist.</summary>
    public float GetLengthSeconds(string animation) => (Clip(animation)?.LengthFrames ?? 0) / 60;

    public bool Loops(string animation) => Clip(animation)?.Loops == true;

    /// <summary>Events of an animation, with their times in seconds.</summary>
    public (float Time, string Name)[] Events(string animation) =>
        Clip(animation) is { } clip ? Array.ConvertAll(clip.Events, clipEvent => (clipEvent.Frame / 60, clipEvent.Name)) : [];

    /// <summary>Finds an animation by name, or null.</summary>
    internal SkeletonClip? Clip(string name) => _clips.Result.GetValueOrDefault(name);
}
