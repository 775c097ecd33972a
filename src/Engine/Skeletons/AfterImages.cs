namespace Eightfold.Engine;

/// <summary>
/// Leaves shapes of the skeleton on its object behind, which fade. Switch <see cref="Leaves"/> on for a dash.
/// </summary>
public sealed class AfterImages : SceneComponent
{
    private const int Most = 8;

    /// <summary>How much of a shape covers what is behind it; the rest only adds its light.</summary>
    private const float Covers = 0.95f;

    private readonly Shape[] _shapes = [.. Enumerable.Range(0, Most).Select(_ => new Shape())];
    private Skeleton? _skeleton;
    private int _next;
    private float _due;

    /// <summary>New shapes are left; those that are there fade in any case.</summary>
    public bool Leaves { get; set; }

    /// <summary>The skeleton's own glow unless set.</summary>
    public Color? Color { get; set; }

    /// <summary>Frames from one to the next.</summary>
    public float Interval { get; set; } = 3;

    /// <summary>Seconds until one is gone.</summary>
    public float Fade { get; set; } = 0.3f;

    public float Strength { get; set; } = 0.7f;

    protected internal override void OnFirstFrame()
    {
        _skeleton = Object.Get<Skeleton>();
        _skeleton.OrNull()?.Images = this;
    }

    protected internal override void OnLateFrame()
    {
        var passed = World.Time.Delta;
        foreach (var shape in _shapes) shape.Left -= passed;
        if (!Leaves)
        {
            _due = 0;
            return;
        }
        _due -= passed * 60;
        if (_due > 0 || _skeleton is not { Body: { } body }) return;
        _due = Interval;
        var next = _shapes[_next++ % Most];
        next.Count = body.Look.Capture(next.Parts);
        next.Bounds = body.Look.Bounds;
        next.Left = Fade;
        next.Glow = Color ?? body.Look.Glow;
    }

    protected internal override void OnDeactivated()
    {
        foreach (var shape in _shapes) shape.Left = 0;
    }

    internal void Draw(Batch batch)
    {
        foreach (var shape in _shapes)
        {
            if (shape.Left <= 0 || !World.Skeletons.Aside.Begin(batch, shape.Bounds)) continue;
            foreach (var part in shape.Parts.AsSpan(0, shape.Count))
                if (part.Sheet.Texture is { } texture)
                    batch.Quad(texture, part.Cell.On(part.Sheet), part.ToWorld, part.Cell.Place, uint.MaxValue, uint.MaxValue);
            // The older, the deeper: a bright sky would swallow them.
            var left = shape.Left / Fade;
            var color = Engine.Color.Lerp(shape.Glow * shape.Glow, shape.Glow, left);
            World.Skeletons.Aside.Show(batch, PartLight.Shine(color.Fade(Strength * left * left), Covers));
        }
    }

    private sealed class Shape
    {
        public readonly PartShape[] Parts = new PartShape[48];
        public int Count;
        public float Left;
        public Color Glow;
        public Area Bounds;
    }
}
