using System.Numerics;

namespace Eightfold;

/// <summary>Plant that bends away from passing units and springs back.</summary>
public sealed class InteractiveGrass : Renderer
{
    /// <summary>Distance from the camera beyond which the plant isn't animated.</summary>
    private const float AnimationRange = 60;

    private const float RestTolerance = 1e-5f;

    private SoundSource _rustle = null!;
    private Vector2 _lean;
    private bool _isAnimating;
    private bool _isTouched;
    private bool _leansRight;

    public Sprite? Sprite { get; set; }

    /// <summary>Maximum offset of the plant's top, in world units.</summary>
    public Vector2 MaxLean { get; set; } = new(0.55f, -0.16f);

    /// <summary>Fraction of the remaining movement covered in 1/60 second.</summary>
    public float SmoothingRate { get; set; } = 0.1f;

    protected override void OnCreated() => _rustle = Object.Get<SoundSource>()!;

    protected override void OnContactBegin(Collider other)
    {
        if (!CanBend(other)) return;
        if (!_isTouched) _rustle.Play();
        _isTouched = _isAnimating = true;
    }

    protected override void OnContactStay(Collider other)
    {
        // Another unit may have left the plant meanwhile.
        if (CanBend(other)) (_isTouched, _leansRight) = (true, other.Bounds.Center.X < Transform.Position.X);
    }

    protected override void OnContactEnd(Collider other)
    {
        if (CanBend(other)) _isTouched = false;
    }

    /// <summary>Whether the collider bends the plant. The ground always touches it, but doesn't.</summary>
    private static bool CanBend(Collider other) => !other.IsTrigger && (1 << other.Object.Layer & GameManager.LayerGroundPlatformMask) == 0;

    protected override void OnEveryFrame()
    {
        if (!_isAnimating || MathF.Abs(World.Painter.MainCamera!.Transform.Position.X - Transform.Position.X) > AnimationRange) return;
        var targetLean = _isTouched ? new Vector2(_leansRight ? MaxLean.X : -MaxLean.X, MaxLean.Y) : Vector2.Zero;
        _lean += (targetLean - _lean) * (1 - MathF.Pow(1 - Math.Clamp(SmoothingRate, 0, 1), World.Time.Delta * 60));
        if (_isTouched || _lean.Length() > RestTolerance) return;
        (_lean, _isAnimating) = (Vector2.Zero, false);
    }

    protected override void Draw(Batch batch)
    {
        if (Sprite is not { Texture: { } texture } sprite) return;
        var (size, toWorld) = (sprite.Size / SpriteRenderer.SpriteUnitsPerWorldUnit, Transform.ToWorld2D);
        var vertices = batch.ReserveGrid(texture, columns: 2, rows: 2);
        for (var i = 0; i < vertices.Length; i++)
        {
            var (right, down) = (i / 2, i % 2);
            var position = size * (new Vector2(right, 1 - down) - sprite.Pivot)
                + (down == 0 ? _lean with { X = _lean.X * MathF.Sign(toWorld.M11) } : Vector2.Zero);
            vertices[i] = new Vertex(Vector2.Transform(position, toWorld), sprite.UvArea.Min + sprite.UvArea.Size * new Vector2(right, down), uint.MaxValue, 0);
        }
    }
}
