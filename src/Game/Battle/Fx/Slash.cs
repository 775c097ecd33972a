using System.Numerics;

namespace Eightfold;

/// <summary>
/// Crescent-shaped trail of a melee attack. It grows behind the blade, then gets thinner from the inside and tears into
/// strands. The texture shows the trail straightened, with the blade at the right. Its white areas stay almost white,
/// its black areas take the trail's colour.
/// </summary>
public sealed class Slash : Renderer, ITinted
{
    private const int Columns = 48;

    /// <summary>Rows of the mesh. With only two, the texture would be distorted where the trail tapers.</summary>
    private const int Rows = 6;

    /// <summary>Fraction of the texture outside the path of the blade's tip. It holds the glow.</summary>
    private const float Outside = 0.165f;

    private static readonly Color Hot = Color.Hex("#FFF6EA");

    private float _age;
    private float _head;

    public Color Color { get; set; } = Color.Hex("#FF4D4D");

    public Sprite? Sprite { get; set; }

    /// <summary>Horizontal radius of the path of the blade's tip, in world units.</summary>
    public float Radius { get; set; } = 2;

    /// <summary>Maximum thickness of the trail, in world units.</summary>
    public float Depth { get; set; } = 1.2f;

    /// <summary>Ratio of the path's height to its width. An attack that goes round the body has a flat path.</summary>
    public float Squash { get; set; } = 1;

    /// <summary>Angle at which the trail begins: in degrees, counterclockwise from straight ahead.</summary>
    public float From { get; set; } = 190;

    /// <summary>Angle at which the trail ends. If it is smaller than <see cref="From"/>, the attack goes clockwise.</summary>
    public float To { get; set; } = -30;

    /// <summary>Seconds until the trail has disappeared.</summary>
    public float Seconds { get; set; } = 0.3f;

    /// <summary>Seconds in which the trail reaches its full length if it doesn't follow a blade.</summary>
    public float Swing { get; set; } = 0.06f;

    /// <summary>Whether the front end is pointed from the start, as for a thrust.</summary>
    public bool IsPointed { get; set; }

    /// <summary>Weapon whose tip the front end follows. It may stop for a hit pause.</summary>
    public SkeletonPart? Blade { get; set; }

    /// <summary>
    /// Whether the trail ignores the blade, for attacks that go round the body: the blade's position can't be used on
    /// the far side.
    /// </summary>
    public bool IsFree { get; set; }

    protected override void OnActivated() => (_age, _head, Blade) = (0, 0, null);

    protected override void OnLateFrame()
    {
        _age += World.Time.Delta;
        _head = Math.Max(_head, !IsFree && Blade is { } blade ? Passed(blade.Tip) : Math.Min(1, _age / Swing));
    }

    protected override void Draw(Batch batch)
    {
        var age = _age / Seconds;
        if (age >= 1 || _head <= 0 || Sprite is not { Texture: { } texture } sprite) return;
        var tail = 0.75f * Smooth((age - 0.25f) / 0.75f);
        var depth = Depth * (1 - 0.85f * Smooth((age - 0.25f) / 0.65f));
        var strength = (1 - Smooth((age - 0.45f) / 0.5f)) * Color.A;
        // After the swing, the front end becomes pointed.
        var point = IsPointed ? 1 : Smooth((age - 0.2f) / 0.25f);
        var light = Batch.Pack(Hot.Fade(strength));
        // More saturated than the attacker's colour, to stand out against a bright sky.
        var deep = Batch.PackDark(Color.Lerp(Color, Color * Color * Color, 0.6f), strength);
        var toWorld = Transform.ToPlane;
        var corners = batch.Grid(texture, Columns, Rows);
        for (var i = 0; i < Columns; i++)
        {
            // The last column is transparent and slightly ahead, which avoids a hard edge.
            var isLast = i == Columns - 1;
            var along = Math.Min(1, i / (Columns - 2f));
            var angle = float.Lerp(From, To, float.Lerp(tail * _head, _head, along) + (isLast ? 0.004f : 0)) * (MathF.PI / 180);
            var way = new Vector2(MathF.Cos(angle), MathF.Sin(angle) * Squash);
            var thick = depth * Thickness(along) * (1 - point * MathF.Pow(along, 4));
            for (var row = 0; row < Rows; row++)
            {
                var inwards = row / (Rows - 1f);
                var radius = Math.Max(0.05f, Radius + thick * (Outside - inwards));
                corners[i * Rows + row] = new Vertex(
                    Vector2.Transform(way * radius, toWorld),
                    sprite.UvArea.Min + sprite.UvArea.Size * new Vector2(along, inwards), isLast ? 0 : light, isLast ? 0 : deep);
            }
        }
    }

    /// <summary>Returns which fraction of the path a point has passed; 0 for a point before the start.</summary>
    private float Passed(Vector2 tip)
    {
        var place = Transform.InverseTransformPoint(new Vector3(tip, 0));
        var angle = MathF.Atan2(place.Y / Squash, place.X) * (180 / MathF.PI);
        var turn = (angle - From) * MathF.Sign(To - From) % 360;
        if (turn < 0) turn += 360;
        var whole = MathF.Abs(To - From);
        return turn > (360 + whole) / 2 ? 0 : Math.Min(1, turn / whole);
    }

    /// <summary>Returns the relative thickness at a fraction of the trail: 0 at its tail, nearly 1 at the blade.</summary>
    private static float Thickness(float along) => MathF.Sin(MathF.Pow(along, 0.8f) * MathF.PI * 0.62f) / 0.94f;

    private static float Smooth(float share)
    {
        share = Math.Clamp(share, 0, 1);
        return share * share * (3 - 2 * share);
    }
}
