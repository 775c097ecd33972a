using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A unit that moves: a drawing in parts and the motion set of its kind. It plays on twelve tracks at once, higher
/// over lower. On an element of the user interface it stands on the lower edge and fills the height.
/// </summary>
public sealed class Skeleton : Renderer, ITinted
{
    public const int TrackCount = 12;

    /// <summary>Where a unit would stand that can't be found.</summary>
    private static readonly Area Nobody = new(-0.5f, 0, 1, 1.8f);

    private SkeletonData? _data;
    private Tracks _tracks;

    public Skeleton() => _tracks = new Tracks(this);

    /// <summary>What it shows and can play. A new one starts afresh: empty tracks and no listeners.</summary>
    public SkeletonData? Data
    {
        get => _data;
        set
        {
            if (_data == value) return;
            if (_data is not null) Forget();
            _data = value;
            _tracks = new Tracks(this);
            Body = value is null ? null : new SkeletonBody(this, value, _tracks);
        }
    }

    /// <summary>Multiplies the whole picture.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Tints the dark parts: how a unit flashes when hit. Its alpha says how much.</summary>
    public Color Dark { get; set; } = new(0, 0, 0, 0);

    public float Alpha { get; set; } = 1;

    /// <summary>The colour of all that shines on it; null for the drawing's own.</summary>
    public Color? Glow { get; set; }

    /// <summary>The same, be it the drawing's own.</summary>
    public Color Shine => Body?.Look.Glow ?? Glow ?? Color.White;

    /// <summary>The rise of the ground that it stands on for each unit ahead: its feet follow.</summary>
    public float Slope { get; set; }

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

    public override Area? Bounds => Body?.Look.Bounds is { Width: > 0 } bounds ? bounds : null;

    /// <summary>It looks as it should: pictures of what it wears come a moment later than it does.</summary>
    public bool IsDressed => Body?.Look.IsDressed != false;

    /// <summary>Null while there is no data.</summary>
    internal SkeletonBody? Body { get; private set; }

    /// <summary>What it leaves behind, drawn before it.</summary>
    internal AfterImages? Images { get; set; }

    /// <summary>Plays at once; what the track played or had queued is gone.</summary>
    public TrackEntry Set(int track, string name, bool loop = false) => _tracks.Set(Entry(track, name, loop));

    /// <summary>
    /// Plays when what is on the track (and queued there) has played through, so many seconds later. Behind a loop
    /// that is the end of the round it is in.
    /// </summary>
    public TrackEntry Queue(int track, string name, bool loop = false, float delay = 0)
    {
        var entry = Entry(track, name, loop);
        entry.Delay = delay * 60;
        return _tracks.Queue(entry);
    }

    /// <summary>Ends what plays on a track and forgets what is queued there.</summary>
    public void Clear(int track) => _tracks.Clear(track);

    /// <summary>The same, if this entry still has its track.</summary>
    public void Clear(TrackEntry entry)
    {
        if (Current(entry.Track) == entry) _tracks.Clear(entry.Track);
    }

    public void ClearAll() => _tracks.ClearAll();

    /// <summary>Clears a track and lets its pose go over so many seconds.</summary>
    public void Empty(int track, float mix)
    {
        _tracks.Mix = mix * 60;
        _tracks.Clear(track);
    }

    /// <summary>What plays on a track, or null.</summary>
    public TrackEntry? Current(int track) => _tracks[track];

    /// <summary>The name of what plays on a track; empty for nothing.</summary>
    public string Playing(int track) => _tracks[track]?.Name ?? "";

    /// <summary>Seconds that an animation takes at normal speed; 0 when there is none of that name.</summary>
    public float Length(string name) => _data?.Length(name) ?? 0;

    /// <summary>Goes back to the unit at rest, without a blend.</summary>
    public void SetupPose(SetupPose what = Engine.SetupPose.All)
    {
        if ((what & Engine.SetupPose.Pose) != 0) Body?.Reset();
        Body?.Look.Reset(what);
    }

    /// <summary>Brings the pose up to date now, not at its turn in the frame.</summary>
    public void ApplyNow()
    {
        _tracks.Advance(0, 0);
        Body?.Advance(0);
    }

    /// <summary>
    /// Puts on skins: other drawings for some parts, from the unit's own file or from content/skins ("weapons/fang").
    /// Later ones cover earlier ones; without any it looks as it is drawn.
    /// </summary>
    public void Wear(params ReadOnlySpan<string> skins) => Body?.Look.Wear(skins);

    /// <summary>A part by its name ("head", "weapon", "handFront"), or null.</summary>
    public SkeletonPart? Part(string name) => Body?.Part(name);

    /// <summary>All of them, in the order of the drawing.</summary>
    public IReadOnlyList<SkeletonPart> Parts => Body?.Parts ?? [];

    protected internal override void OnActivated() => World.Skeletons.Add(this);

    protected internal override void OnDeactivated() => World.Skeletons.Remove(this);

    protected internal override void OnTeardown() => Forget();

    internal override void OnAttached()
    {
        if (Transform is UiTransform && Object.Get<SkeletonGraphic>() is null) Object.Add<SkeletonGraphic>();
    }

    internal void Advance()
    {
        var frames = (RealTime ? 1 : World.Time.Delta * 60) * TimeScale;
        Body?.Travel(frames);
        _tracks.Advance(frames, Body?.Stride ?? 1);
        Body?.Advance(frames);
    }

    protected internal override void Draw(Batch batch)
    {
        if (Transform is not UiTransform) Draw(batch, Color);
    }

    internal void Draw(Batch batch, Color tint)
    {
        Images.OrNull()?.Draw(batch);
        if (Body is { } body) body.Look.Draw(batch, tint.Fade(Alpha));
        else SpriteShapes.Simple(batch, World.Assets.Atlas.Missing, Transform.ToPlane, Transform is UiTransform ? Rect.Area : Nobody, uint.MaxValue);
    }

    private void Forget()
    {
        _tracks.Stop();
        Started.Clear();
        Happened.Clear();
        Completed.Clear();
        Ended.Clear();
        foreach (var part in Parts) part.Above = null;
    }

    private TrackEntry Entry(int track, string name, bool loop)
    {
        var entry = _tracks.Take(track, name) ?? MakeEntry(track, name);
        entry.Renew(loop);
        return entry;
    }

    private TrackEntry MakeEntry(int track, string name)
    {
        var clip = _data?.Clip(name);
        if (clip is null && name != "" && _data is { } data) World.Assets.Tell($"{data.Rig.File}: \"{name}\" is no animation of this unit");
        return new TrackEntry { Clip = clip, Name = name, Track = track };
    }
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
