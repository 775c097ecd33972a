namespace Eightfold.Engine;

/// <summary>
/// An animated unit: a drawing in parts, and the motion set of its kind. Animations play on twelve tracks at once, and
/// higher tracks override lower ones. As a UI element, the unit stands on the lower edge and fills the height.
/// </summary>
public sealed class Skeleton : Renderer, ITinted
{
    public const int TrackCount = 12;

    /// <summary>Area of the placeholder for a missing unit.</summary>
    private static readonly Area PlaceholderArea = new(-0.5f, 0, 1, 1.8f);

    private SkeletonData? _data;
    private SkeletonTracks _tracks;

    public Skeleton() => _tracks = new SkeletonTracks(this);

    /// <summary>Drawing and animations of the unit. A new value resets the skeleton, with empty tracks and no listeners.</summary>
    public SkeletonData? Data
    {
        get => _data;
        set
        {
            if (_data == value) return;
            if (_data is not null) Release();
            _data = value;
            _tracks = new SkeletonTracks(this);
            Body = value is null ? null : new SkeletonBody(this, value, _tracks);
        }
    }

    /// <summary>Tint of the whole unit.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Tint of the dark areas, for the flash when a unit is hit. Its alpha is the strength.</summary>
    public Color DarkTint { get; set; } = new(0, 0, 0, 0);

    public float Alpha { get; set; } = 1;

    /// <summary>Colour of the glowing shapes; null for that of the drawing.</summary>
    public Color? Glow { get; set; }

    /// <summary>Effective glow colour, which may be that of the drawing.</summary>
    public Color EffectiveGlow => Body?.Appearance.Glow ?? Glow ?? Color.White;

    /// <summary>Slope of the ground below the unit, as rise per unit forwards. The feet adapt to it.</summary>
    public float Slope { get; set; }

    public float TimeScale { get; set; } = 1;

    /// <summary>Whether the animations continue at normal speed while the game is paused or in slow motion.</summary>
    public bool UsesRealTime { get; set; }

    /// <summary>Raised when an animation starts.</summary>
    public Listeners<TrackEntry> Started { get; } = new();

    /// <summary>Raised for each event that an animation contains.</summary>
    public Listeners<SkeletonEvent> EventReached { get; } = new();

    /// <summary>Raised when an animation has finished, and after each pass of a loop.</summary>
    public Listeners<TrackEntry> Completed { get; } = new();

    /// <summary>Raised once for each started entry when it leaves its track: replaced, followed by the next one or cleared.</summary>
    public Listeners<TrackEntry> Ended { get; } = new();

    public override Area? Bounds => Body?.Appearance.Bounds is { Width: > 0 } bounds ? bounds : null;

    /// <summary>Whether the textures of all skins are loaded. They are ready a moment later than the unit.</summary>
    public bool IsSkinReady => Body?.Appearance.IsSkinReady != false;

    /// <summary>Current pose and look; null without data.</summary>
    internal SkeletonBody? Body { get; private set; }

    /// <summary>Whether the skeleton hasn't been updated since its activation.</summary>
    internal bool IsNew { get; private set; }

    /// <summary>After-images, drawn behind the unit.</summary>
    internal AfterImages? AfterImages { get; set; }

    /// <summary>Plays an animation immediately. Whatever was playing or queued on the track is removed.</summary>
    public TrackEntry Play(int track, string name, bool loop = false) => _tracks.Play(GetEntry(track, name, loop));

    /// <summary>
    /// Plays an animation when everything on the track has finished, plus a delay in seconds. A loop is finished at the
    /// end of its current pass.
    /// </summary>
    public TrackEntry Queue(int track, string name, bool loop = false, float delay = 0)
    {
        var entry = GetEntry(track, name, loop);
        entry.DelayFrames = delay * 60;
        return _tracks.Queue(entry);
    }

    /// <summary>Stops the animation on a track and clears its queue.</summary>
    public void Clear(int track) => _tracks.Clear(track);

    /// <summary>Clears the entry's track, but only if the entry is still playing.</summary>
    public void Clear(TrackEntry entry)
    {
        if (CurrentEntry(entry.TrackIndex) == entry) _tracks.Clear(entry.TrackIndex);
    }

    public void ClearAll() => _tracks.ClearAll();

    /// <summary>Clears a track and blends to the remaining animations over some seconds.</summary>
    public void FadeOut(int track, float seconds)
    {
        _tracks.BlendFrames = seconds * 60;
        _tracks.Clear(track);
    }

    /// <summary>Returns the current entry on a track, or null.</summary>
    public TrackEntry? CurrentEntry(int track) => _tracks[track];

    /// <summary>Returns the name of the current animation on a track; empty for none.</summary>
    public string CurrentAnimation(int track) => _tracks[track]?.Name ?? "";

    /// <summary>Returns the length of an animation in seconds, at normal speed; 0 if it doesn't exist.</summary>
    public float GetLengthSeconds(string name) => _data?.GetLengthSeconds(name) ?? 0;

    /// <summary>Resets the unit to its rest pose, without blending.</summary>
    public void ResetPose(PoseReset parts = Engine.PoseReset.All)
    {
        if ((parts & Engine.PoseReset.Pose) != 0) Body?.Reset();
        Body?.Appearance.Reset(parts);
    }

    /// <summary>Updates the pose immediately, instead of later in the frame.</summary>
    public void UpdatePose()
    {
        _tracks.Advance(0, 0);
        Body?.Advance(0);
    }

    /// <summary>
    /// Applies skins: alternative drawings for some parts, from the unit's own file or from content/skins
    /// ("weapons/fang"). Later ones override earlier ones. Without any, the unit has its default look.
    /// </summary>
    public void ApplySkins(params ReadOnlySpan<string> skins) => Body?.Appearance.ApplySkins(skins);

    /// <summary>Starts loading the images of the current look, for a unit that appears later.</summary>
    public void Preload() => Body?.Appearance.UpdateImages();

    /// <summary>Finds a part by its name ("head", "weapon", "handFront"), or null.</summary>
    public SkeletonPart? Part(string name) => Body?.Part(name);

    /// <summary>All parts, in the order of the drawing.</summary>
    public IReadOnlyList<SkeletonPart> Parts => Body?.Parts ?? [];

    /// <summary>Units in a fight wait in object pools until they appear. They would be invisible at first if their images were loaded only then.</summary>
    protected internal override void OnCreated()
    {
        if (Transform is not UiTransform) Preload();
    }

    protected internal override void OnActivated()
    {
        IsNew = true;
        World.Skeletons.Add(this);
    }

    protected internal override void OnDeactivated() => World.Skeletons.Remove(this);

    protected internal override void OnTeardown() => Release();

    internal override void OnAttached()
    {
        if (Transform is UiTransform && Object.Get<SkeletonGraphic>() is null) Object.Add<SkeletonGraphic>();
    }

    internal void Advance()
    {
        IsNew = false;
        var frames = (UsesRealTime ? 1 : World.Time.Delta * 60) * TimeScale;
        Body?.MeasureMovement(frames);
        _tracks.Advance(frames, Body?.LocomotionSpeedFactor ?? 1);
        Body?.Advance(frames);
    }

    protected internal override void Draw(Batch batch)
    {
        if (Transform is not UiTransform) Draw(batch, Color);
    }

    internal void Draw(Batch batch, Color tint)
    {
        AfterImages.OrNull()?.Draw(batch);
        if (Body is { } body) body.Appearance.Draw(batch, tint.Fade(Alpha));
        else SpriteShapes.DrawStretched(batch, World.Assets.Atlas.PlaceholderSprite, Transform.ToWorld2D,
            Transform is UiTransform ? Rect.Area : PlaceholderArea,
            uint.MaxValue);
    }

    private void Release()
    {
        _tracks.Stop();
        Started.Clear();
        EventReached.Clear();
        Completed.Clear();
        Ended.Clear();
        foreach (var part in Parts) part.AttachedRenderer = null;
    }

    private TrackEntry GetEntry(int track, string name, bool loop)
    {
        var entry = _tracks.TakeFromPool(track, name) ?? CreateEntry(track, name);
        entry.Reset(loop);
        return entry;
    }

    private TrackEntry CreateEntry(int track, string name)
    {
        var clip = _data?.Clip(name);
        if (clip is null && name != "" && _data is { } data) World.Assets.LogOnce($"{data.Rig.File}: \"{name}\" is no animation of this unit");
        return new TrackEntry { Clip = clip, Name = name, TrackIndex = track };
    }
}

/// <summary>Options for <see cref="Skeleton.ResetPose"/>: what to reset.</summary>
[Flags]
public enum PoseReset
{
    Pose = 1,

    /// <summary>Sprites, colours and visibility of the parts.</summary>
    Parts = 2,
    DrawOrder = 4,
    All = Pose | Parts | DrawOrder,
}

public readonly record struct SkeletonEvent(TrackEntry Entry, string Name);
