namespace Eightfold.Engine;

/// <summary>Leaves fading after-images of the object's skeleton behind while <see cref="IsEmitting"/> is set, for example during a dash.</summary>
public sealed class AfterImages : SceneComponent
{
    private const int MaxImages = 8;

    /// <summary>Blend factor of an after-image, from additive (0) to opaque (1).</summary>
    private const float BlendFactor = 0.95f;

    private readonly AfterImage[] _images = [.. Enumerable.Range(0, MaxImages).Select(_ => new AfterImage())];
    private Skeleton? _skeleton;
    private int _nextIndex;
    private float _framesUntilNext;

    /// <summary>Whether new after-images are created. Existing ones fade out in either case.</summary>
    public bool IsEmitting { get; set; }

    /// <summary>Colour of the after-images; null for the skeleton's glow colour.</summary>
    public Color? Color { get; set; }

    /// <summary>Frames between two after-images.</summary>
    public float IntervalFrames { get; set; } = 3;

    /// <summary>Seconds until an after-image has faded out.</summary>
    public float FadeSeconds { get; set; } = 0.3f;

    public float Opacity { get; set; } = 0.7f;

    protected internal override void OnFirstFrame()
    {
        _skeleton = Object.Get<Skeleton>();
        _skeleton.OrNull()?.AfterImages = this;
    }

    protected internal override void OnLateFrame()
    {
        var delta = World.Time.Delta;
        foreach (var image in _images) image.SecondsLeft -= delta;
        if (!IsEmitting)
        {
            _framesUntilNext = 0;
            return;
        }
        _framesUntilNext -= delta * 60;
        if (_framesUntilNext > 0 || _skeleton is not { Body: { } body }) return;
        _framesUntilNext = IntervalFrames;
        var newImage = _images[_nextIndex++ % MaxImages];
        newImage.PartCount = body.Appearance.Capture(newImage.Parts);
        newImage.Bounds = body.Appearance.Bounds;
        newImage.SecondsLeft = FadeSeconds;
        newImage.Glow = Color ?? body.Appearance.Glow;
    }

    protected internal override void OnDeactivated()
    {
        foreach (var image in _images) image.SecondsLeft = 0;
    }

    internal void Draw(Batch batch)
    {
        foreach (var image in _images)
        {
            if (image.SecondsLeft <= 0 || !World.Skeletons.Offscreen.Begin(batch, image.Bounds)) continue;
            foreach (var part in image.Parts.AsSpan(0, image.PartCount))
                if (part.Sheet.Texture is { } texture)
                    batch.DrawQuad(texture, part.Cell.UvAreaOn(part.Sheet), part.ToWorld, part.Cell.Area, uint.MaxValue, uint.MaxValue);
            // Older after-images get a deeper colour. Otherwise they would be invisible against a bright sky.
            var remaining = image.SecondsLeft / FadeSeconds;
            var color = Engine.Color.Lerp(image.Glow * image.Glow, image.Glow, remaining);
            World.Skeletons.Offscreen.EndAndDraw(batch, PartLight.PackLight(color.Fade(Opacity * remaining * remaining), BlendFactor));
        }
    }

    private sealed class AfterImage
    {
        public readonly PartShape[] Parts = new PartShape[48];
        public int PartCount;
        public float SecondsLeft;
        public Color Glow;
        public Area Bounds;
    }
}
