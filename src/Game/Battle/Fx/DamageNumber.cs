using System.Numerics;

namespace Eightfold;

/// <summary>Floating text above a unit that was hit, usually the damage. It jumps up, stays for a moment and fades.</summary>
public sealed class DamageNumber : SceneComponent
{
    private const float Jump = 0.1f;
    private const float Hang = 0.55f;
    private const float Gone = 0.85f;

    /// <summary>World units that the text rises slowly after its jump.</summary>
    private const float Drift = 0.2f;

    /// <summary>
    /// Candidates for the text's position lie on a spiral: their maximum number, the golden angle between two of them
    /// in radians, and the spiral's spacing in world units.
    /// </summary>
    private const int Tries = 200;
    private const float Turn = 2.4f;
    private const float Step = 0.3f;

    /// <summary>Overlaps up to this area are rounding errors.</summary>
    private const float Nothing = 0.001f;

    /// <summary>From this number of visible texts on, damage is added to an existing one.</summary>
    private const int Crowd = 12;

    private static readonly Area Everywhere = new Area(Vector2.Zero, Vector2.Zero).Grow(1e5f);

    private static readonly List<DamageNumber> Seen = [];

    private readonly List<ITinted> _parts = [];
    private WorldText? _text;
    private Vector3 _start;
    private Vector3 _way;
    private Area _air;
    private float _age;
    private float _side;
    private float _sum;
    private object? _owner;
    private NumberKind? _kind;

    private static Area View => World.Painter.MainCamera.OrNull()?.View ?? Everywhere;

    /// <summary>Height of the jump, in world units.</summary>
    public float Rise { get; set; } = 0.9f;

    /// <summary>Horizontal space to the next number, so that the two don't read as one.</summary>
    public float Gap { get; set; } = 0.16f;

    /// <summary>Prefix of the number, such as a plus sign.</summary>
    public string Sign { get; set; } = "";

    /// <summary>
    /// If many numbers are visible, adds the damage to the nearest one of the same kind. That one then stays visible
    /// for its full time again.
    /// </summary>
    /// <returns>False if the damage needs a new number.</returns>
    public static bool Join(int amount, Vector2 place, NumberKind kind)
    {
        if (Seen.Count < Crowd) return false;
        var (nearest, distance) = (default(DamageNumber), float.MaxValue);
        foreach (var number in Seen)
        {
            var way = number._start.AsVector2() - place;
            if (number._kind == kind && number._age < Hang && way.LengthSquared() < distance) (nearest, distance) = (number, way.LengthSquared());
        }
        if (nearest == null) return false;
        nearest._sum += amount;
        nearest._age = Math.Min(nearest._age, Jump);
        nearest.Write(nearest._sum);
        return true;
    }

    /// <param name="side">Direction of the attack: 1 for right, -1 for left.</param>
    public void Show(int amount, float side, NumberKind kind)
    {
        (_sum, _kind) = (amount, kind);
        Write(amount);
        Begin(side);
    }

    public void Show(string text, float side)
    {
        _text!.Content = text;
        Begin(side);
    }

    /// <summary>Shows a running total. Fractions are kept, although the text shows whole numbers.</summary>
    /// <param name="owner">Identifies the total: only this owner can <see cref="Add"/> to it.</param>
    public void ShowSum(float amount, float side, object owner)
    {
        (_sum, _owner) = (amount, owner);
        Write(amount);
        Begin(side);
    }

    /// <returns>False if the number has another owner by now, or is fading.</returns>
    public bool Add(float amount, object owner)
    {
        if (owner != _owner || _age > Hang) return false;
        _sum += amount;
        Write(_sum);
        return true;
    }

    private void Write(float amount) => _text!.Write($"{Sign}{(int)MathF.Ceiling(amount):N0}");

    private void Begin(float side)
    {
        (_start, _side, _way, _air) = (Transform.Position, side, default, default);
        Transform.LocalEuler = new Vector3(0, 0, RandNumber.Cosmetic.NextSingle() * 14 - 5);
        Seen.Add(this);
        Place();
    }

    /// <summary>Chooses where the jump ends. Called in the first late frame, when the other numbers and health bars of the same hit exist.</summary>
    private void ChooseWay()
    {
        _air = FindAir(new Vector2(_start.X + _side * Rise / 2, _start.Y + Rise));
        _way = new Vector3(_air.Center.X, _air.Min.Y + _text!.PreferredSize.Y / 2, _start.Z) - _start;
    }

    /// <summary>
    /// Returns the area in which the text is readable: below the upper edge of the view, and between its sides if the
    /// hit unit is in view.
    /// </summary>
    private static Area Room(float x)
    {
        var view = View;
        var (left, right) = x > view.Min.X && x < view.Max.X ? (view.Min.X, view.Max.X) : (Everywhere.Min.X, Everywhere.Max.X);
        return Area.Between(new Vector2(left, Everywhere.Min.Y), new Vector2(right, view.Max.Y));
    }

    /// <summary>
    /// Returns the first area near a position that is in view and covers no other number or health bar. If there is
    /// none, returns the one that covers the least.
    /// </summary>
    private Area FindAir(Vector2 around)
    {
        var size = _text!.PreferredSize + new Vector2(Gap, Drift);
        var room = Room(_start.X);
        around = Vector2.Clamp(around, room.Min + size / 2, room.Max - size / 2);
        var start = RandNumber.Cosmetic.NextSingle() * MathF.Tau;
        var (best, least) = (default(Area), float.MaxValue);
        for (var i = 0; i < Tries && least > Nothing; i++)
        {
            var (sin, cos) = MathF.SinCos(start + i * Turn);
            // Only upwards, as the fighting units are below.
            var center = around + new Vector2(cos, MathF.Abs(sin)) * (Step * MathF.Sqrt(i));
            var air = new Area(center - size / 2, size);
            var beyond = Vector2.Max(default, room.Min - air.Min) + Vector2.Max(default, air.Max - room.Max);
            var hidden = HealthBloodBar.Hidden(air) + beyond.X * size.Y + beyond.Y * size.X;
            foreach (var other in Seen)
            {
                var shared = air.Intersect(other._air);
                hidden += shared.Width * shared.Height;
            }
            if (hidden < least) (best, least) = (air, hidden);
        }
        return best;
    }

    protected override void OnCreated()
    {
        _text = Object.GetInChildren<WorldText>(includeInactive: true);
        Object.GetAllInChildren(_parts, includeInactive: true);
    }

    protected override void OnActivated() => _age = 0;

    protected override void OnDeactivated()
    {
        Seen.Remove(this);
        (_owner, _kind) = (null, null);
    }

    protected override void OnLateFrame()
    {
        if (_age == 0) ChooseWay();
        _age += (float)Clock.FrameLength;
        if (_age < Gone) Place();
        else SmartPool.Instance.Despawn(Object);
    }

    private void Place()
    {
        var jump = Math.Min(1, _age / Jump);
        var fall = Math.Max(0, _age - Jump) / (Gone - Jump);
        var place = _start + _way * (1 - (1 - jump) * (1 - jump)) + new Vector3(0, Drift * fall, 0);
        // Keeps the text in view if the camera moves down with the hit unit.
        Transform.Place(place with { Y = Math.Min(place.Y, View.Max.Y - _air.Height / 2) });
        Transform.LocalScale = new Vector3(_age < Jump ? 0.5f + 0.9f * jump : 1 + 0.4f * MathF.Exp((Jump - _age) * 18));
        var alpha = Math.Clamp((Gone - _age) / (Gone - Hang), 0, 1);
        foreach (var part in _parts) part.Color = part.Color with { A = alpha };
    }
}
