using System.Numerics;

namespace Eightfold;

/// <summary>
/// Crescent-shaped trail of a melee attack. It grows behind the blade, then gets thinner from the inside and tears into
/// strands. The texture shows the trail straightened, with the blade at the right. Its white areas stay almost white,
/// its black areas take the trail's colour.
/// </summary>
public sealed class SlashTrail : Renderer, ITinted
{
    private const int Columns = 48;

    /// <summary>Rows of the mesh. With only two, the texture would be distorted where the trail tapers.</summary>
    private const int Rows = 6;

    /// <summary>Fraction of the texture outside the path of the blade's tip. It holds the glow.</summary>
    private const float GlowFraction = 0.165f;

    /// <summary>Colour of the texture's white areas.</summary>
    private static readonly Color HotColor = Color.Hex("#FFF6EA");

    private float _age;
    private float _swingProgress;

    public Color Color { get; set; } = Color.Hex("#FF4D4D");

    public Sprite? Sprite { get; set; }

    /// <summary>Horizontal radius of the path of the blade's tip, in world units.</summary>
    public float Radius { get; set; } = 2;

    /// <summary>Maximum thickness of the trail, in world units.</summary>
    public float MaxThickness { get; set; } = 1.2f;

    /// <summary>Ratio of the path's height to its width. An attack that goes round the body has a flat path.</summary>
    public float HeightRatio { get; set; } = 1;

    /// <summary>Angle at which the trail begins: in degrees, counterclockwise from straight ahead.</summary>
    public float StartAngle { get; set; } = 190;

    /// <summary>Angle at which the trail ends. If it is smaller than <see cref="StartAngle"/>, the attack goes clockwise.</summary>
    public float EndAngle { get; set; } = -30;

    /// <summary>Seconds until the trail has disappeared.</summary>
    public float Seconds { get; set; } = 0.3f;

    /// <summary>Seconds in which the trail reaches its full length if it doesn't follow a blade.</summary>
    public float SwingSeconds { get; set; } = 0.06f;

    /// <summary>Whether the front end is pointed from the start, as for a thrust.</summary>
    public bool HasPointedFront { get; set; }

    /// <summary>Weapon whose tip the front end follows. It may stop for a hit pause.</summary>
    public SkeletonPart? Blade { get; set; }

    /// <summary>
    /// Whether the trail ignores the blade, for attacks that go round the body: the blade's position can't be used on
    /// the far side.
    /// </summary>
    public bool IgnoresBlade { get; set; }

    protected override void OnActivated() => (_age, _swingProgress, Blade) = (0, 0, null);

    protected override void OnLateFrame()
    {
        _age += World.Time.Delta;
        _swingProgress = Math.Max(_swingProgress, !IgnoresBlade && Blade is { } blade ? GetPathFraction(blade.Tip) : Math.Min(1, _age / SwingSeconds));
    }

    protected override void Draw(Batch batch)
    {
        var age = _age / Seconds;
        if (age >= 1 || _swingProgress <= 0 || Sprite is not { Texture: { } texture } sprite) return;
        var tail = 0.75f * SmoothStep((age - 0.25f) / 0.75f);
        var thickness = MaxThickness * (1 - 0.85f * SmoothStep((age - 0.25f) / 0.65f));
        var alpha = (1 - SmoothStep((age - 0.45f) / 0.5f)) * Color.A;
        // After the swing, the front end becomes pointed.
        var sharpness = HasPointedFront ? 1 : SmoothStep((age - 0.2f) / 0.25f);
        var lightColor = Batch.Pack(HotColor.Fade(alpha));
        // More saturated than the attacker's colour, to stand out against a bright sky.
        var darkColor = Batch.PackDark(Color.Lerp(Color, Color * Color * Color, 0.6f), alpha);
        var toWorld = Transform.ToWorld2D;
        var vertices = batch.ReserveGrid(texture, Columns, Rows);
        for (var i = 0; i < Columns; i++)
        {
            // The last column is transparent and slightly ahead, which avoids a hard edge.
            var isLast = i == Columns - 1;
            var fraction = Math.Min(1, i / (Columns - 2f));
            var pathFraction = float.Lerp(tail * _swingProgress, _swingProgress, fraction) + (isLast ? 0.004f : 0);
            var angle = float.DegreesToRadians(float.Lerp(StartAngle, EndAngle, pathFraction));
            var direction = new Vector2(MathF.Cos(angle), MathF.Sin(angle) * HeightRatio);
            var localThickness = thickness * GetRelativeThickness(fraction) * (1 - sharpness * MathF.Pow(fraction, 4));
            for (var row = 0; row < Rows; row++)
            {
                var textureY = row / (Rows - 1f);
                var radius = Math.Max(0.05f, Radius + localThickness * (GlowFraction - textureY));
                vertices[i * Rows + row] = new Vertex(
                    Vector2.Transform(direction * radius, toWorld),
                    sprite.UvArea.Min + sprite.UvArea.Size * new Vector2(fraction, textureY), isLast ? 0 : lightColor, isLast ? 0 : darkColor);
            }
        }
    }

    /// <summary>Returns which fraction of the path a point has passed; 0 for a point before the start.</summary>
    private float GetPathFraction(Vector2 tip)
    {
        var position = Transform.InverseTransformPoint(new Vector3(tip, 0));
        var angle = float.RadiansToDegrees(MathF.Atan2(position.Y / HeightRatio, position.X));
        var angleFromStart = (angle - StartAngle) * MathF.Sign(EndAngle - StartAngle) % 360;
        if (angleFromStart < 0) angleFromStart += 360;
        var totalAngle = MathF.Abs(EndAngle - StartAngle);
        return angleFromStart > (360 + totalAngle) / 2 ? 0 : Math.Min(1, angleFromStart / totalAngle);
    }

    /// <summary>Returns the relative thickness at a fraction of the trail: 0 at its tail, nearly 1 at the blade.</summary>
    private static float GetRelativeThickness(float fraction) => MathF.Sin(MathF.Pow(fraction, 0.8f) * MathF.PI * 0.62f) / 0.94f;

    private static float SmoothStep(float value)
    {
        value = Math.Clamp(value, 0, 1);
        return value * value * (3 - 2 * value);
    }
}
