using System.Numerics;

namespace Eightfold;

/// <summary>Floating text above a unit that was hit, usually the damage. It jumps up, stays for a moment and fades.</summary>
public sealed class DamageNumber : SceneComponent
{
    private const float JumpSeconds = 0.1f;
    private const float FadeStartSeconds = 0.55f;
    private const float TotalSeconds = 0.85f;

    /// <summary>World units that the text rises slowly after its jump.</summary>
    private const float DriftHeight = 0.2f;

    /// <summary>Maximum number of candidates for the text's position. They lie on a spiral.</summary>
    private const int MaxCandidates = 200;

    /// <summary>Angle between two candidates on the spiral, in radians.</summary>
    private const float GoldenAngle = 2.4f;

    /// <summary>Spacing of the spiral's candidates, in world units.</summary>
    private const float SpiralSpacing = 0.3f;

    /// <summary>Overlaps up to this area are rounding errors.</summary>
    private const float AreaTolerance = 0.001f;

    /// <summary>From this number of visible texts on, damage is added to an existing one.</summary>
    private const int MinCountToMerge = 12;

    private static readonly Area UnlimitedArea = new Area(Vector2.Zero, Vector2.Zero).Grow(1e5f);

    private static readonly List<DamageNumber> VisibleNumbers = [];

    private readonly List<ITinted> _tintedParts = [];
    private WorldText? _text;
    private Vector3 _startPosition;
    private Vector3 _jumpOffset;
    private Area _textArea;
    private float _age;
    private float _direction;
    private float _total;
    private object? _owner;
    private DamageNumberKind? _kind;

    private static Area View => World.Painter.MainCamera.OrNull()?.View ?? UnlimitedArea;

    /// <summary>Height of the jump, in world units.</summary>
    public float JumpHeight { get; set; } = 0.9f;

    /// <summary>Horizontal space to the next number, so that the two don't read as one.</summary>
    public float HorizontalSpacing { get; set; } = 0.16f;

    /// <summary>Prefix of the number, such as a plus sign.</summary>
    public string Prefix { get; set; } = "";

    /// <summary>
    /// If many numbers are visible, adds the damage to the nearest one of the same kind. That one then stays visible
    /// for its full time again.
    /// </summary>
    /// <returns>False if the damage needs a new number.</returns>
    public static bool TryAddToNearest(int amount, Vector2 position, DamageNumberKind kind)
    {
        if (VisibleNumbers.Count < MinCountToMerge) return false;
        var (nearest, distance) = (default(DamageNumber), float.MaxValue);
        foreach (var number in VisibleNumbers)
        {
            var offset = number._startPosition.AsVector2() - position;
            if (number._kind == kind && number._age < FadeStartSeconds && offset.LengthSquared() < distance)
                (nearest, distance) = (number, offset.LengthSquared());
        }
        if (nearest == null) return false;
        nearest._total += amount;
        nearest._age = Math.Min(nearest._age, JumpSeconds);
        nearest.SetNumber(nearest._total);
        return true;
    }

    /// <param name="direction">Direction of the attack: 1 for right, -1 for left.</param>
    public void Show(int amount, float direction, DamageNumberKind kind)
    {
        (_total, _kind) = (amount, kind);
        SetNumber(amount);
        StartJump(direction);
    }

    public void Show(string text, float direction)
    {
        _text!.Content = text;
        StartJump(direction);
    }

    /// <summary>Shows a running total. Fractions are kept, although the text shows whole numbers.</summary>
    /// <param name="owner">Identifies the total: only this owner can <see cref="Add"/> to it.</param>
    public void ShowSum(float amount, float direction, object owner)
    {
        (_total, _owner) = (amount, owner);
        SetNumber(amount);
        StartJump(direction);
    }

    /// <returns>False if the number has another owner by now, or is fading.</returns>
    public bool Add(float amount, object owner)
    {
        if (owner != _owner || _age > FadeStartSeconds) return false;
        _total += amount;
        SetNumber(_total);
        return true;
    }

    private void SetNumber(float amount) => _text!.Write($"{Prefix}{(int)MathF.Ceiling(amount):N0}");

    private void StartJump(float direction)
    {
        (_startPosition, _direction, _jumpOffset, _textArea) = (Transform.Position, direction, default, default);
        Transform.LocalEuler = new Vector3(0, 0, RandNumber.Cosmetic.NextSingle() * 14 - 5);
        VisibleNumbers.Add(this);
        UpdatePosition();
    }

    /// <summary>Chooses where the jump ends. Called in the first late frame, when the other numbers and health bars of the same hit exist.</summary>
    private void ChooseJumpTarget()
    {
        _textArea = FindFreeArea(new Vector2(_startPosition.X + _direction * JumpHeight / 2, _startPosition.Y + JumpHeight));
        _jumpOffset = new Vector3(_textArea.Center.X, _textArea.Min.Y + _text!.PreferredSize.Y / 2, _startPosition.Z) - _startPosition;
    }

    /// <summary>
    /// Returns the area in which the text is readable: below the upper edge of the view, and between its sides if the
    /// hit unit is in view.
    /// </summary>
    private static Area GetReadableArea(float x)
    {
        var view = View;
        var (left, right) = x > view.Min.X && x < view.Max.X ? (view.Min.X, view.Max.X) : (UnlimitedArea.Min.X, UnlimitedArea.Max.X);
        return Area.Between(new Vector2(left, UnlimitedArea.Min.Y), new Vector2(right, view.Max.Y));
    }

    /// <summary>
    /// Returns the first area near a position that is in view and covers no other number or health bar. If there is
    /// none, returns the one that covers the least.
    /// </summary>
    private Area FindFreeArea(Vector2 preferred)
    {
        var size = _text!.PreferredSize + new Vector2(HorizontalSpacing, DriftHeight);
        var readableArea = GetReadableArea(_startPosition.X);
        preferred = Vector2.Clamp(preferred, readableArea.Min + size / 2, readableArea.Max - size / 2);
        var startAngle = RandNumber.Cosmetic.NextSingle() * MathF.Tau;
        var (best, smallestCover) = (default(Area), float.MaxValue);
        for (var i = 0; i < MaxCandidates && smallestCover > AreaTolerance; i++)
        {
            var (sin, cos) = MathF.SinCos(startAngle + i * GoldenAngle);
            // The candidates are only above the preferred position, because the fighting units are below.
            var center = preferred + new Vector2(cos, MathF.Abs(sin)) * (SpiralSpacing * MathF.Sqrt(i));
            var candidate = new Area(center - size / 2, size);
            var outside = Vector2.Max(default, readableArea.Min - candidate.Min) + Vector2.Max(default, candidate.Max - readableArea.Max);
            var coveredArea = EnemyHealthBar.CoveredArea(candidate) + outside.X * size.Y + outside.Y * size.X;
            foreach (var other in VisibleNumbers)
            {
                var overlap = candidate.Intersect(other._textArea);
                coveredArea += overlap.Width * overlap.Height;
            }
            if (coveredArea < smallestCover) (best, smallestCover) = (candidate, coveredArea);
        }
        return best;
    }

    protected override void OnCreated()
    {
        _text = Object.GetInChildren<WorldText>(includeInactive: true);
        Object.GetAllInChildren(_tintedParts, includeInactive: true);
    }

    protected override void OnActivated() => _age = 0;

    protected override void OnDeactivated()
    {
        VisibleNumbers.Remove(this);
        (_owner, _kind) = (null, null);
    }

    protected override void OnLateFrame()
    {
        if (_age == 0) ChooseJumpTarget();
        _age += (float)Clock.FrameLength;
        if (_age < TotalSeconds) UpdatePosition();
        else SmartPool.Instance.Despawn(Object);
    }

    private void UpdatePosition()
    {
        var jumpProgress = Math.Min(1, _age / JumpSeconds);
        var driftProgress = Math.Max(0, _age - JumpSeconds) / (TotalSeconds - JumpSeconds);
        var position = _startPosition + _jumpOffset * (1 - (1 - jumpProgress) * (1 - jumpProgress)) + new Vector3(0, DriftHeight * driftProgress, 0);
        // Keeps the text in view if the camera moves down with the hit unit.
        Transform.Teleport(position with { Y = Math.Min(position.Y, View.Max.Y - _textArea.Height / 2) });
        Transform.LocalScale = new Vector3(_age < JumpSeconds ? 0.5f + 0.9f * jumpProgress : 1 + 0.4f * MathF.Exp((JumpSeconds - _age) * 18));
        var alpha = Math.Clamp((TotalSeconds - _age) / (TotalSeconds - FadeStartSeconds), 0, 1);
        foreach (var part in _tintedParts) part.Color = part.Color with { A = alpha };
    }
}
