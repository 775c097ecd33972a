using System.Numerics;

namespace Eightfold;

/// <summary>
/// The health of an enemy over its head, for a moment after each change. What it has just lost is seen a little longer.
/// Where two would cover each other, the later one goes higher.
/// </summary>
public sealed class HealthBloodBar : SceneComponent
{
    private const float Stays = 1.4f;
    private const float Drains = 0.4f;

    /// <summary>What a bar takes of the air, with some room around it.</summary>
    private const float Width = 1.2f, Height = 0.24f;

    /// <summary>What a frame makes up of the way to its place.</summary>
    private const float Haste = 0.25f;

    /// <summary>The longer one is seen, the earlier it comes.</summary>
    private static readonly List<HealthBloodBar> Seen = [];

    private float _left;
    private float _drain;
    private Vector3 _home;
    private Vector2 _place;

    [FromTemplate] private SceneObject Border { get; set; } = null!;
    [FromTemplate] private SpriteRenderer Health { get; set; } = null!;
    [FromTemplate] private SpriteRenderer FakeHealth { get; set; } = null!;

    /// <summary>How much of the bars would be behind something.</summary>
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
        // Off the field it would keep its place in the air for ever.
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
        // It fills from the left, wherever its owner looks.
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

    /// <summary>Goes above all that are in its way.</summary>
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
