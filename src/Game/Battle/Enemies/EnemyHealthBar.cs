using System.Numerics;

namespace Eightfold;

/// <summary>
/// Health bar over an enemy's head, shown for a moment after each change. Lost health disappears from the bar
/// gradually. If two bars would overlap, the later one moves up.
/// </summary>
public sealed class EnemyHealthBar : SceneComponent
{
    private const float VisibleSeconds = 1.4f;
    private const float DrainSeconds = 0.4f;

    /// <summary>Size of a bar with its margins, in world units.</summary>
    private const float Width = 1.2f, Height = 0.24f;

    /// <summary>Fraction of the remaining movement applied per frame.</summary>
    private const float MoveRate = 0.25f;

    /// <summary>All visible bars, in the order in which they appeared.</summary>
    private static readonly List<EnemyHealthBar> VisibleBars = [];

    private EnemyController _enemy = null!;
    private float _secondsLeft;
    private float _drainSpeed;
    private Vector3 _defaultLocalPosition;
    private Vector2 _targetPosition;

    /// <summary>Frame around the bar. The whole bar is hidden while the frame is inactive.</summary>
    [FromTemplate] private SceneObject Frame { get; set; } = null!;
    [FromTemplate] private SpriteRenderer Health { get; set; } = null!;

    /// <summary>
    /// Second bar, behind <see cref="Health"/>. It shows the health that was just lost, and shrinks until only the
    /// remaining health is visible.
    /// </summary>
    [FromTemplate] private SpriteRenderer LostHealth { get; set; } = null!;

    /// <summary>Returns how much of the visible health bars an area covers, in square world units.</summary>
    public static float CoveredArea(Area area)
    {
        var covered = 0f;
        foreach (var bar in VisibleBars)
        {
            var overlap = area.Intersect(new Area(bar._targetPosition - new Vector2(Width, Height) / 2, new Vector2(Width, Height)));
            covered += overlap.Width * overlap.Height;
        }
        return covered;
    }

    public void Show(float fraction, float previousFraction)
    {
        // An inactive bar would stay in the list of visible ones forever.
        if (!Object.IsActive) return;
        if (!Frame.ActiveSelf)
        {
            LostHealth.FillAmount = previousFraction;
            Frame.ActiveSelf = true;
            VisibleBars.Add(this);
            MoveAboveOthers(1);
        }
        Health.FillAmount = fraction;
        (_secondsLeft, _drainSpeed) = (VisibleSeconds, Math.Max(0, LostHealth.FillAmount - fraction) / DrainSeconds);
    }

    protected override void OnCreated() =>
        (_enemy, _defaultLocalPosition, Frame.ActiveSelf) = (Object.GetInParents<EnemyController>()!, Transform.LocalPosition, false);

    protected override void OnLateFrame()
    {
        if (!Frame.ActiveSelf) return;
        // The bar always fills from the left, even if its owner is mirrored.
        Transform.Rotation = Quaternion.Identity;
        MoveAboveOthers(MoveRate);
        LostHealth.FillAmount = Math.Max(Health.FillAmount, LostHealth.FillAmount - _drainSpeed * World.Time.Delta);
        _secondsLeft -= World.Time.Delta;
        if (_secondsLeft <= 0 || LostHealth.FillAmount <= 0 || _enemy.IsInvisible) Hide();
    }

    protected override void OnDeactivated() => Hide();

    private void Hide()
    {
        Frame.ActiveSelf = false;
        VisibleBars.Remove(this);
    }

    /// <summary>Moves the bar above all earlier ones that it would overlap.</summary>
    /// <param name="fraction">Fraction of the remaining distance to move.</param>
    private void MoveAboveOthers(float fraction)
    {
        var owner = Transform.Parent!.Position;
        var basePosition = _targetPosition = new Vector2(owner.X, owner.Y + _defaultLocalPosition.Y);
        for (var i = 0; VisibleBars[i] != this; i++)
        {
            var other = VisibleBars[i]._targetPosition;
            if (MathF.Abs(other.X - _targetPosition.X) >= Width || MathF.Abs(other.Y - _targetPosition.Y) >= Height * 0.99f) continue;
            (_targetPosition.Y, i) = (other.Y + Height, -1);
        }
        var offsetY = Transform.LocalPosition.Y - _defaultLocalPosition.Y;
        Transform.LocalPosition = _defaultLocalPosition + new Vector3(0, offsetY + (_targetPosition.Y - basePosition.Y - offsetY) * fraction, 0);
    }
}
