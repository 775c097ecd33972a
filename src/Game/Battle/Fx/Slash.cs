using System.Numerics;

namespace Eightfold;

/// <summary>
/// The track of a blow in the air: a crescent that grows behind the blade, then thins out from inside and tears into
/// strands. Its picture shows the track unrolled, the blade at its right: white stays hot, black takes the colour.
/// </summary>
public sealed class Slash : Renderer, ITinted
{
    private const int Columns = 48;

    /// <summary>Where the band tapers, its picture would zigzag over two.</summary>
    private const int Rows = 6;

    /// <summary>The share of the picture above the way of the blade's tip: its glow.</summary>
    private const float Outside = 0.165f;

    private static readonly Color Hot = Color.Hex("#FFF6EA");

    private float _age;
    private float _head;

    public Color Color { get; set; } = Color.Hex("#FF4D4D");

    public Sprite? Sprite { get; set; }

    /// <summary>Half of the width of the whole curve, to the tip of the blade.</summary>
    public float Radius { get; set; } = 2;

    /// <summary>How deep it reaches inwards where it is widest.</summary>
    public float Depth { get; set; } = 1.2f;

    /// <summary>The height of the curve to its width: a blow that goes round the body is seen flat.</summary>
    public float Squash { get; set; } = 1;

    /// <summary>Where it begins, in degrees against the clock from straight ahead.</summary>
    public float From { get; set; } = 190;

    /// <summary>Where it ends, whatever way round that is.</summary>
    public float To { get; set; } = -30;

    /// <summary>Until the last of it is gone.</summary>
    public float Seconds { get; set; } = 0.3f;

    /// <summary>Seconds in which it goes round by itself.</summary>
    public float Swing { get; set; } = 0.06f;

    /// <summary>It ends in a point from the start, as a thrust does.</summary>
    public bool IsPointed { get; set; }

    /// <summary>It goes as far round as the tip of this, which may stand still for a hit.</summary>
    public SkeletonPart? Blade { get; set; }

    /// <summary>It needs no blade: one that goes round the body isn't seen on the far side.</summary>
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
        // Once the blade has left it, it ends in a point.
        var point = IsPointed ? 1 : Smooth((age - 0.2f) / 0.25f);
        var light = Batch.Pack(Hot.Fade(strength));
        // Deeper than the owner's own glow, or it would drown in a bright sky.
        var deep = Batch.PackDark(Color.Lerp(Color, Color * Color * Color, 0.6f), strength);
        var toWorld = Transform.ToPlane;
        var corners = batch.Grid(texture, Columns, Rows);
        for (var i = 0; i < Columns; i++)
        {
            // The last column lies a little ahead and can't be seen: so the end is no hard line.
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

    /// <summary>The share of the curve that a point has gone round; 0 before its beginning.</summary>
    private float Passed(Vector2 tip)
    {
        var place = Transform.InverseTransformPoint(new Vector3(tip, 0));
        var angle = MathF.Atan2(place.Y / Squash, place.X) * (180 / MathF.PI);
        var turn = (angle - From) * MathF.Sign(To - From) % 360;
        if (turn < 0) turn += 360;
        var whole = MathF.Abs(To - From);
        return turn > (360 + whole) / 2 ? 0 : Math.Min(1, turn / whole);
    }

    /// <summary>Nothing at its end, full where the blade just was.</summary>
    private static float Thickness(float along) => MathF.Sin(MathF.Pow(along, 0.8f) * MathF.PI * 0.62f) / 0.94f;

    private static float Smooth(float share)
    {
        share = Math.Clamp(share, 0, 1);
        return share * share * (3 - 2 * share);
    }
}
