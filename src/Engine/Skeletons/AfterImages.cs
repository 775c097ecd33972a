namespace Eightfold.Engine;

/// <summary>Leaves fading after-images of the object's skeleton behind while <see cref="IsEmitting"/> is set, for example during a dash.</summary>
public sealed class AfterImages : SceneComponent
{
    private const int MaxImages = 8;

    /// <summary>Blend factor of an after-image, from additive (0) to opaque (1).</summary>
    private const float BlendFactor = 0.95f;

    private readonly Shape[] _shapes = [.. Enumerable.Range(0, MaxImages).Select(_ => new Shape())];
    private Skeleton? _skeleton;
    private int _next;
    private float _framesToNext;

    /// <summary>Whether new after-images are created. Existing ones fade out in either case.</summary>
    public bool IsEmitting { get; set; }

    /// <summary>Colour of the after-images; null for the skeleton's glow colour.</summary>
    public Color? Color { get; set; }

    /// <summary>Frames between two after-images.</summary>
    public float Interval { get; set; } = 3;

    /// <summary>Seconds until an after-image has faded out.</summary>
    public float FadeSeconds { get; set; } = 0.3f;

    public float Strength { get; set; } = 0.7f;

    protected internal override void OnFirstFrame()
    {
        _skeleton = Object.Get<Skeleton>();
        _skeleton.OrNull()?.AfterImages = this;
    }

    protected internal override void OnLateFrame()
    {
        var delta = World.Time.Delta;
        foreach (var shape in _shapes) shape.SecondsLeft -= delta;
        if (!IsEmitting)
        {
            _framesToNext = 0;
            return;
        }
        _framesToNext -= delta * 60;
        if (_framesToNext > 0 || _skeleton is not { Body: { } body }) return;
        _framesToNext = Interval;
        var next = _shapes[_next++ % MaxImages];
        next.Count = body.Look.Capture(next.Parts);
        next.Bounds = body.Look.Bounds;
        next.SecondsLeft = FadeSeconds;
        next.Glow = Color ?? body.Look.Glow;
    }

    protected internal override void OnDeactivated()
    {
        foreach (var shape in _shapes) shape.SecondsLeft = 0;
    }

    internal void Draw(Batch batch)
    {
        foreach (var shape in _shapes)
        {
            if (shape.SecondsLeft <= 0 || !World.Skeletons.Offscreen.Begin(batch, shape.Bounds)) continue;
            foreach (var part in shape.Parts.AsSpan(0, shape.Count))
                if (part.Sheet.Texture is { } texture)
                    batch.Quad(texture, part.Cell.UvAreaOn(part.Sheet), part.ToWorld, part.Cell.Area, uint.MaxValue, uint.MaxValue);
            // Older after-images get a deeper colour. Otherwise they would be invisible against a bright sky.
            var remaining = shape.SecondsLeft / FadeSeconds;
            var color = Engine.Color.Lerp(shape.Glow * shape.Glow, shape.Glow, remaining);
            World.Skeletons.Offscreen.EndAndDraw(batch, PartLight.PackLight(color.Fade(Strength * remaining * remaining), BlendFactor));
        }
    }

    private sealed class Shape
    {
        public readonly PartShape[] Parts = new PartShape[48];
        public int Count;
        public float SecondsLeft;
        public Color Glow;
        public Area Bounds;
    }
}
