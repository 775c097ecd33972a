using System.Numerics;

namespace Eightfold;

/// <summary>Plant that bends away from passing units and springs back.</summary>
public sealed class InteractiveGrass : Renderer
{
    /// <summary>Distance from the camera beyond which the plant isn't animated.</summary>
    private const float Sight = 60;

    private const float Rest = 1e-5f;

    private SoundSource _rustle = null!;
    private Vector2 _lean;
    private bool _isContactTarget;
    private bool _anyObjectOn;
    private bool _leanRight;

    public Sprite? Sprite { get; set; }

    /// <summary>Maximum offset of the plant's top, in world units.</summary>
    public Vector2 Lean { get; set; } = new(0.55f, -0.16f);

    /// <summary>Fraction of the remaining movement covered in 1/60 second.</summary>
    public float AnimationSpeed { get; set; } = 0.1f;

    protected override void OnCreated() => _rustle = Object.Get<SoundSource>()!;

    protected override void OnContactBegin(Collider other)
    {
        if (other.IsTrigger) return;
        if (!_anyObjectOn) _rustle.Play();
        _anyObjectOn = _isContactTarget = true;
    }

    protected override void OnContactStay(Collider other)
    {
        if (!other.IsTrigger) _leanRight = other.Bounds.Center.X < Transform.Position.X;
    }

    protected override void OnContactEnd(Collider other)
    {
        if (!other.IsTrigger) _anyObjectOn = false;
    }

    protected override void OnEveryFrame()
    {
        if (!_isContactTarget || MathF.Abs(World.Painter.MainCamera!.Transform.Position.X - Transform.Position.X) > Sight) return;
        var goal = _anyObjectOn ? new Vector2(_leanRight ? Lean.X : -Lean.X, Lean.Y) : Vector2.Zero;
        _lean += (goal - _lean) * (1 - MathF.Pow(1 - Math.Clamp(AnimationSpeed, 0, 1), World.Time.Delta * 60));
        if (_anyObjectOn || _lean.Length() > Rest) return;
        (_lean, _isContactTarget) = (Vector2.Zero, false);
    }

    protected override void Draw(Batch batch)
    {
        if (Sprite is not { Texture: { } texture } sprite) return;
        var (size, toWorld) = (sprite.Size / SpriteRenderer.UnitsPerWorldUnit, Transform.ToPlane);
        var corners = batch.Grid(texture, columns: 2, rows: 2);
        for (var i = 0; i < corners.Length; i++)
        {
            var (right, down) = (i / 2, i % 2);
            var place = size * (new Vector2(right, 1 - down) - sprite.Pivot)
                + (down == 0 ? _lean with { X = _lean.X * MathF.Sign(toWorld.M11) } : Vector2.Zero);
            corners[i] = new Vertex(Vector2.Transform(place, toWorld), sprite.UvArea.Min + sprite.UvArea.Size * new Vector2(right, down), uint.MaxValue, 0);
        }
    }
}
