using System.Numerics;

namespace Eightfold;

/// <summary>
/// Health bar over an enemy's head, shown for a moment after each change. The health just lost drains with a delay. If
/// two bars would overlap, the later one moves up.
/// </summary>
public sealed class HealthBloodBar : SceneComponent
{
    private const float Stays = 1.4f;
    private const float Drains = 0.4f;

    /// <summary>Size of a bar with its margins, in world units.</summary>
    private const float Width = 1.2f, Height = 0.24f;

    /// <summary>Fraction of the remaining movement applied per frame.</summary>
    private const float Haste = 0.25f;

    /// <summary>All visible bars, in the order in which they appeared.</summary>
    private static readonly List<HealthBloodBar> Seen = [];

    private float _left;
    private float _drain;
    private Vector3 _home;
    private Vector2 _place;

    [FromTemplate] private SceneObject Border { get; set; } = null!;
    [FromTemplate] private SpriteRenderer Health { get; set; } = null!;
    [FromTemplate] private SpriteRenderer FakeHealth { get; set; } = null!;

    /// <summary>Returns the area of all health bars that something would cover.</summary>
    public static float Hidden(Area behind)
    {
        var hidden = 0f;
        foreach (var bar in Seen)
        {
            var shared = behind.Intersect(new Area(bar._place - new Vector2(Width, Height) / 2, new Vector2(Width, Height)));
            hidden += shared.Width * shared.Height;
        }
        return hidden;
    }

    public void Show(float percent, float percentBefore)
    {
        // An inactive bar would stay in the list of visible ones forever.
        if (!Object.IsActive) return;
        if (!Border.ActiveSelf)
        {
            FakeHealth.Fill = percentBefore;
            Border.ActiveSelf = true;
            Seen.Add(this);
            Rise(1);
        }
        Health.Fill = percent;
        (_left, _drain) = (Stays, Math.Max(0, FakeHealth.Fill - percent) / Drains);
    }

    protected override void OnCreated() => (_home, Border.ActiveSelf) = (Transform.LocalPosition, false);

    protected override void OnLateFrame()
    {
        if (!Border.ActiveSelf) return;
        // The bar always fills from the left, even if its owner is mirrored.
        Transform.Rotation = Quaternion.Identity;
        Rise(Haste);
        FakeHealth.Fill = Math.Max(Health.Fill, FakeHealth.Fill - _drain * World.Time.Delta);
        _left -= World.Time.Delta;
        if (_left <= 0 || FakeHealth.Fill <= 0) Hide();
    }

    protected override void OnDeactivated() => Hide();

    private void Hide()
    {
        Border.ActiveSelf = false;
        Seen.Remove(this);
    }

    /// <summary>Moves the bar above all earlier ones that it would overlap.</summary>
    private void Rise(float share)
    {
        var owner = Transform.Parent!.Position;
        var ground = _place = new Vector2(owner.X, owner.Y + _home.Y);
        for (var i = 0; Seen[i] != this; i++)
        {
            var other = Seen[i]._place;
            if (MathF.Abs(other.X - _place.X) >= Width || MathF.Abs(other.Y - _place.Y) >= Height * 0.99f) continue;
            (_place.Y, i) = (other.Y + Height, -1);
        }
        var lift = Transform.LocalPosition.Y - _home.Y;
        Transform.LocalPosition = _home + new Vector3(0, lift + (_place.Y - ground.Y - lift) * share, 0);
    }
}
