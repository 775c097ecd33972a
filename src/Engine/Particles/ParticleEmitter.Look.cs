using System.Numerics;

namespace Eightfold.Engine;

/// <summary>What a template fills in, and how it is drawn.</summary>
public sealed partial class ParticleEmitter
{
    private Ramp<float>? _sizeOverLife;
    private Ramp<Vector4>? _colorOverLife;

    /// <summary>One of them by lot for each particle; a plain square without any.</summary>
    public Sprite[] Sprites { get; set; } = [];

    public Sprite? Sprite { get => Sprites.Length > 0 ? Sprites[0] : null; set => Sprites = value is null ? [] : [value]; }

    /// <summary>Adds its light to what lies below: for sparks and fire.</summary>
    public bool Additive { get; set; }

    /// <summary>Seconds of one round.</summary>
    public float Duration { get; set; } = 1;

    public bool Loops { get; set; }

    public float Delay { get; set; }

    /// <summary>Begins each time its object is switched on.</summary>
    public bool PlaysAtOnce { get; set; } = true;

    /// <summary>A looping one begins as if it had run for long: leaves and snow.</summary>
    public bool IsFull { get; set; }

    /// <summary>Goes on while the game is paused or slowed.</summary>
    public bool RealTime { get; set; }

    /// <summary>Particles stay behind when the object moves on.</summary>
    public bool InWorld { get; set; } = true;

    /// <summary>So many at most at once.</summary>
    public int Most { get; set; } = 500;

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; }

    /// <summary>Particles for each unit that the object moves.</summary>
    public float RateOverDistance { get; set; }

    public ParticleBurst[] Bursts { get; set; } = [];

    public SubEmitter[] SubEmitters { get; set; } = [];

    public EmitterShape Shape { get; set; }

    /// <summary>Width and height of a line or box, both radii of a circle.</summary>
    public Vector2 Extent { get; set; } = Vector2.One;

    /// <summary>Degrees over which the directions fan out: 360 for all.</summary>
    public float Angle { get; set; } = 20;

    /// <summary>Seconds.</summary>
    public MinMax Life { get; set; } = 1;

    public MinMax Speed { get; set; } = 2;

    public MinMax Size { get; set; } = 0.2f;

    /// <summary>Degrees at the start.</summary>
    public MinMax Turn { get; set; }

    /// <summary>Degrees a second.</summary>
    public MinMax Spin { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>Times the colour; each particle takes one from it by lot.</summary>
    public Gradient? Colors { get; set; }

    /// <summary>Times the colour, from birth (0) to death (1).</summary>
    public Gradient? ColorOverLife { get; set => _colorOverLife = Ramp<Vector4>.Of(field = value); }

    /// <summary>Times the size.</summary>
    public Curve? SizeOverLife { get; set => _sizeOverLife = Ramp<float>.Of(field = value); }

    /// <summary>Times the gravity of the world.</summary>
    public float Gravity { get; set; }

    /// <summary>A steady push, in units a second each second: wind, rising smoke.</summary>
    public Vector2 Force { get; set; }

    /// <summary>How fast the air slows them: at 1 about two thirds of the speed are gone after a second.</summary>
    public float Drag { get; set; }

    /// <summary>Turns them along their way and draws them longer by so many seconds of it: sparks, rain.</summary>
    public float Stretch { get; set; }

    /// <summary>They meet the ground, which costs a ray each in every frame.</summary>
    public bool MeetsGround { get; set; }

    /// <summary>The layers that are ground, a bit each.</summary>
    public int GroundLayers { get; set; } = World.Collisions.Layers.Mask("Ground", "Platform");

    /// <summary>The share of the speed with which they leave the ground.</summary>
    public float Bounce { get; set; } = 0.3f;

    /// <summary>The share of the speed along the ground that it takes.</summary>
    public float Friction { get; set; } = 0.4f;

    public bool EndsOnGround { get; set; }

    protected internal override void Draw(Batch batch)
    {
        if (_swarm.Count == 0) return;
        var fade = Transform is UiTransform element ? element.Scope.Alpha : 1;
        var toWorld = InWorld ? Matrix3x2.Identity : Transform.ToPlane;
        var alphaShown = Additive ? 0f : 1f;
        for (var i = 0; i < _swarm.Count; i++)
        {
            var share = _swarm.Age[i] / _swarm.Life[i];
            var color = _swarm.Color[i];
            if (_colorOverLife is { } colors) color *= colors[share];
            var alpha = color.W * fade;
            if (alpha <= 0) continue;
            var packed = new Color(color.X * alpha, color.Y * alpha, color.Z * alpha, alpha * alphaShown).Packed;
            var size = _swarm.Size[i] * (_sizeOverLife?[share] ?? 1);
            if (Sprites.Length == 0)
            {
                var texture = batch.Plain(out var white);
                Draw(batch, texture, new Area(white, Vector2.Zero), toWorld, i, new Vector2(size), packed);
            }
            else if (Sprites[Math.Min(_swarm.Sprite[i], Sprites.Length - 1)] is { Texture: { } texture } sprite)
            {
                // The size is that of the longer side.
                var shape = sprite.Size / MathF.Max(sprite.Size.X, sprite.Size.Y);
                Draw(batch, texture, sprite.Part, toWorld, i, shape * size, packed);
            }
        }
    }

    private void Draw(Batch batch, Texture texture, Area part, in Matrix3x2 toWorld, int i, Vector2 size, uint color)
    {
        Vector2 right;
        var velocity = _swarm.Velocity[i];
        if (Stretch > 0 && velocity != Vector2.Zero)
        {
            var speed = velocity.Length();
            right = velocity / speed;
            size.X += speed * Stretch;
        }
        else
        {
            var (sin, cos) = MathF.SinCos(_swarm.Turn[i]);
            right = new Vector2(cos, sin);
        }
        var toSwarm = new Matrix3x2(right.X, right.Y, -right.Y, right.X, _swarm.Place[i].X, _swarm.Place[i].Y);
        batch.Quad(texture, part, InWorld ? toSwarm : toSwarm * toWorld, new Area(size / -2, size), color);
    }
}
