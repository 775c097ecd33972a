namespace Eightfold.Engine;

/// <summary>
/// A unit that moves: a drawing in parts and the motion set of its kind. It plays on twelve tracks at once, higher
/// over lower. On an element of the user interface it stands on the lower edge and fills the height.
/// </summary>
public sealed class Skeleton : Renderer
{
    public const int TrackCount = 12;

    /// <summary>What it shows and can play. A new one starts afresh: empty tracks and no listeners.</summary>
    public SkeletonData? Data { get; set; }

    /// <summary>Multiplies the whole picture.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Tints the dark parts: how a unit flashes when hit. Its alpha says how much.</summary>
    public Color Dark { get; set; } = new(0, 0, 0, 0);

    public float Alpha { get; set; } = 1;

    /// <summary>The colour of all that shines on it; null for the drawing's own.</summary>
    public Color? Glow { get; set; }

    public float TimeScale { get; set; } = 1;

    /// <summary>Goes on while the game is paused or slowed.</summary>
    public bool RealTime { get; set; }

    /// <summary>An animation begins.</summary>
    public Listeners<TrackEntry> Started { get; } = new();

    /// <summary>An event that stands in the animation is reached.</summary>
    public Listeners<SkeletonEvent> Happened { get; } = new();

    /// <summary>An animation was played through; told each time a loop comes round.</summary>
    public Listeners<TrackEntry> Completed { get; } = new();

    /// <summary>An entry left its track: replaced, followed by the next or cleared. Told once for each that started.</summary>
    public Listeners<TrackEntry> Ended { get; } = new();

    /// <summary>Plays at once; what the track played or had queued is gone.</summary>
    public TrackEntry Set(int track, string name, bool loop = false) => throw new NotImplementedException();

    /// <summary>
    /// Plays when what is on the track (and queued there) has played through, so many seconds later. Behind a loop
    /// that is the end of the round it is in.
    /// </summary>
    public TrackEntry Queue(int track, string name, bool loop = false, float delay = 0) => throw new NotImplementedException();

    /// <summary>Ends what plays on a track and forgets what is queued there.</summary>
    public void Clear(int track) { }

    /// <summary>The same, if this entry still has its track.</summary>
    public void Clear(TrackEntry entry) { }

    public void ClearAll() { }

    /// <summary>Clears a track and lets its pose go over so many seconds.</summary>
    public void Empty(int track, float mix) { }

    /// <summary>What plays on a track, or null.</summary>
    public TrackEntry? Current(int track) => null;

    /// <summary>The name of what plays on a track; empty for nothing.</summary>
    public string Playing(int track) => "";

    /// <summary>Seconds that an animation takes at normal speed; 0 when there is none of that name.</summary>
    public float Length(string name) => 0;

    /// <summary>Goes back to the unit as it is drawn, without a blend.</summary>
    public void SetupPose(SetupPose what = Engine.SetupPose.All) { }

    /// <summary>Brings the pose up to date now, not at its turn in the frame.</summary>
    public void ApplyNow() { }

    /// <summary>Puts on skins of the drawing, or of a drawing of their own ("weapons/fang"); later ones cover earlier ones.</summary>
    public void Wear(params ReadOnlySpan<string> skins) { }

    /// <summary>A part by its name ("head", "weapon", "handFront"), or null.</summary>
    public SkeletonPart? Part(string name) => null;

    protected internal override void Draw(Batch batch) { }
}

/// <summary>What <see cref="Skeleton.SetupPose"/> puts back.</summary>
[Flags]
public enum SetupPose
{
    Pose = 1,

    /// <summary>Sprites, colours and visibility of the parts.</summary>
    Parts = 2,
    DrawOrder = 4,
    All = Pose | Parts | DrawOrder,
}

/// <summary>An event of an animation.</summary>
public readonly record struct SkeletonEvent(TrackEntry Entry, string Name);
