using System.Numerics;

namespace Eightfold;

/// <summary>The health of an enemy over its head, for a moment after each change. What it has just lost is seen a little longer.</summary>
public sealed class HealthBloodBar : SceneComponent
{
    private const float Stays = 1.4f;
    private const float Drains = 0.4f;

    private float _left;
    private float _drain;

    [FromTemplate] private SceneObject Border { get; set; } = null!;
    [FromTemplate] private SpriteRenderer Health { get; set; } = null!;
    [FromTemplate] private SpriteRenderer FakeHealth { get; set; } = null!;

    public void Show(float percent, float percentBefore)
    {
        if (!Border.ActiveSelf) FakeHealth.Fill = percentBefore;
        Border.ActiveSelf = true;
        Health.Fill = percent;
        (_left, _drain) = (Stays, Math.Max(0, FakeHealth.Fill - percent) / Drains);
    }

    protected override void OnCreated() => Border.ActiveSelf = false;

    protected override void OnLateFrame()
    {
        if (!Border.ActiveSelf) return;
        // It fills from the left, wherever its owner looks.
        Transform.Rotation = Quaternion.Identity;
        FakeHealth.Fill = Math.Max(Health.Fill, FakeHealth.Fill - _drain * World.Time.Delta);
        _left -= World.Time.Delta;
        if (_left <= 0 || FakeHealth.Fill <= 0) Border.ActiveSelf = false;
    }

    protected override void OnDeactivated() => Border.ActiveSelf = false;
}
