using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Properties that are set by templates, and drawing.</summary>
public sealed partial class ParticleEmitter
{
    private LifetimeTable<float>? _sizeOverLife;
    private LifetimeTable<Vector4>? _colorOverLife;

    /// <summary>Each particle gets one of these sprites at random. Without sprites, particles are plain squares.</summary>
    public Sprite[] Sprites { get; set; } = [];

    public Sprite? Sprite { get => Sprites.Length > 0 ? Sprites[0] : null; set => Sprites = value is null ? [] : [value]; }

    /// <summary>Whether particles are blended additively: for sparks and fire.</summary>
    public bool Additive { get; set; }

    /// <summary>Length of a cycle in seconds.</summary>
    public float Duration { get; set; } = 1;

    public bool Loops { get; set; }

    /// <summary>Seconds until the first cycle begins.</summary>
    public float Delay { get; set; }

    /// <summary>Whether the emitter starts each time its object is activated.</summary>
    public bool PlaysOnActivation { get; set; } = true;

    /// <summary>Whether a looping emitter is prewarmed: it starts as if it had been running for a while. For leaves and snow.</summary>
    public bool IsPrewarmed { get; set; }

    /// <summary>Whether the emitter continues while the game is paused or in slow motion.</summary>
    public bool UsesRealTime { get; set; }

    /// <summary>Whether particles are simulated in world space, and so stay behind when the object moves.</summary>
    public bool InWorldSpace { get; set; } = true;

    /// <summary>Maximum number of particles at once.</summary>
    public int MaxParticles { get; set; } = 500;

    /// <summary>Particles emitted per second.</summary>
    public float Rate { get; set; }

    /// <summary>Particles emitted per unit that the object moves.</summary>
    public float RateOverDistance { get; set; }

    public ParticleBurst[] Bursts { get; set; } = [];

    public SubEmitter[] SubEmitters { get; set; } = [];

    public EmitterShape Shape { get; set; }

    /// <summary>Width and height of a line or box, both radii of a circle.</summary>
    public Vector2 Extent { get; set; } = Vector2.One;

    /// <summary>Range of the emission directions in degrees: 360 for all.</summary>
    public float SpreadAngle { get; set; } = 20;

    /// <summary>Lifetime in seconds.</summary>
    public MinMax ParticleLifetime { get; set; } = 1;

    public MinMax Speed { get; set; } = 2;

    public MinMax Size { get; set; } = 0.2f;

    /// <summary>Initial rotation in degrees.</summary>
    public MinMax Rotation { get; set; }

    /// <summary>Angular velocity in degrees per second.</summary>
    public MinMax Spin { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>Multiplies the colour. Each particle gets a random colour of this gradient.</summary>
    public Gradient? RandomColors { get; set; }

    /// <summary>Multiplies the colour, from birth (0) to death (1).</summary>
    public Gradient? ColorOverLife { get; set => _colorOverLife = LifetimeTable<Vector4>.Of(field = value); }

    /// <summary>Multiplies the size, from birth (0) to death (1).</summary>
    public Curve? SizeOverLife { get; set => _sizeOverLife = LifetimeTable<float>.Of(field = value); }

    /// <summary>Factor for the world's gravity.</summary>
    public float GravityScale { get; set; }

    /// <summary>Constant acceleration in units per second squared: for wind and rising smoke.</summary>
    public Vector2 Acceleration { get; set; }

    /// <summary>Air resistance: at 1, particles lose about two thirds of their speed in a second.</summary>
    public float Drag { get; set; }

    /// <summary>
    /// Motion stretching, for sparks and rain: particles are aligned with their velocity, and lengthened by the
    /// distance covered in this time in seconds. 0 disables it.
    /// </summary>
    public float StretchSeconds { get; set; }

    /// <summary>Whether particles collide with the ground, which costs a raycast per particle in every frame.</summary>
    public bool CollidesWithGround { get; set; }

    /// <summary>Bit mask of the layers that are ground.</summary>
    public int GroundLayerMask { get; set; } = World.Collisions.Layers.GetMask("Ground", "Platform");

    /// <summary>Restitution: fraction of the speed towards the ground with which particles bounce off.</summary>
    public float Bounce { get; set; } = 0.3f;

    /// <summary>Fraction of the speed along the ground that particles lose on contact.</summary>
    public float Friction { get; set; } = 0.4f;

    public bool DiesOnGround { get; set; }

    protected internal override void Draw(Batch batch)
    {
        if (_particles.Count == 0) return;
        var fade = Transform is UiTransform element ? element.Scope.Alpha : 1;
        var toWorld = InWorldSpace ? Matrix3x2.Identity : Transform.ToWorld2D;
        var opacity = Additive ? 0f : 1f;
        for (var i = 0; i < _particles.Count; i++)
        {
            var age = _particles.Age[i] / _particles.Lifetime[i];
            var color = _particles.Color[i];
            if (_colorOverLife is { } colors) color *= colors[age];
            var alpha = color.W * fade;
            if (alpha <= 0) continue;
            var packed = new Color(color.X * alpha, color.Y * alpha, color.Z * alpha, alpha * opacity).Packed;
            var size = _particles.Size[i] * (_sizeOverLife?[age] ?? 1);
            if (Sprites.Length == 0)
            {
                var texture = batch.GetWhiteTexture(out var whiteUv);
                Draw(batch, texture, new Area(whiteUv, Vector2.Zero), toWorld, i, new Vector2(size), packed);
            }
            else if (Sprites[Math.Min(_particles.SpriteIndex[i], Sprites.Length - 1)] is { Texture: { } texture } sprite)
            {
                // The particle's size is that of the sprite's longer side.
                var proportions = sprite.Size / MathF.Max(sprite.Size.X, sprite.Size.Y);
                Draw(batch, texture, sprite.UvArea, toWorld, i, proportions * size, packed);
            }
        }
    }

    private void Draw(Batch batch, Texture texture, Area uv, in Matrix3x2 toWorld, int i, Vector2 size, uint color)
    {
        Vector2 right;
        var velocity = _particles.Velocity[i];
        if (StretchSeconds > 0 && velocity != Vector2.Zero)
        {
            var speed = velocity.Length();
            right = velocity / speed;
            size.X += speed * StretchSeconds;
        }
        else
        {
            var (sin, cos) = MathF.SinCos(_particles.Rotation[i]);
            right = new Vector2(cos, sin);
        }
        var toSimulationSpace = new Matrix3x2(right.X, right.Y, -right.Y, right.X, _particles.Position[i].X, _particles.Position[i].Y);
        batch.DrawQuad(texture, uv, InWorldSpace ? toSimulationSpace : toSimulationSpace * toWorld, new Area(size / -2, size), color);
    }
}
