using System.Numerics;

namespace Eightfold;

/// <summary>Reduces a unit's health and endurance. Endurance protects against stun and knockback.</summary>
public sealed class ProcessHealth(BaseCharacterController unit)
{
    private bool _isDepleted;

    /// <summary>Whether the unit has endurance left, which protects against stun and knockback.</summary>
    public bool HasEndurance { get; private set; }

    /// <summary>Must be called at the start of each life, after the unit's stats have been set.</summary>
    public void Init() => (HasEndurance, _isDepleted) = (unit.Stat.Endurance.HasEndurance, false);

    /// <param name="direction">Direction of the hit.</param>
    public void ReduceHealth(float amount, Vector3 direction)
    {
        if (!unit.CanHurt) return;
        if (GameManager.Instance.IsTest && IsProtectedByCheat()) amount = 0;
        unit.Stat.ReduceHealth(amount);
        if (HasEndurance) unit.Stat.ReduceEndurance(amount);
        if (!unit.State.IsDead && unit.Stat.Health.IsDead) unit.OnDead(direction);
        if (!HasEndurance || !unit.Stat.Endurance.IsDepleted || unit.State.IsDead || !unit.Object.IsActive) return;
        (HasEndurance, _isDepleted) = (false, true);
        BattleFx.Instance.Play("effectgfx/guard_break", unit.Middle);
    }

    /// <summary>Regenerates depleted endurance. It only protects again once it is full.</summary>
    public void RegenEndurance(float delta)
    {
        if (!_isDepleted || unit.State.IsDead) return;
        var (endurance, seconds) = (unit.Stat.Endurance, unit.Stat.TimeRegenEndurance.Value);
        var missing = endurance.Max - endurance.Value;
        endurance.Add(seconds > 0 ? Math.Min(missing, delta / seconds * endurance.Max) : missing);
        if (endurance.IsFull) (HasEndurance, _isDepleted) = (true, false);
    }

    /// <summary>Whether a developer cheat protects this side.</summary>
    private bool IsProtectedByCheat()
    {
        var cheats = GameManager.Instance.Cheats;
        if (unit.IsEnemy && cheats.IsCheatEnemyTakeNoDamage) return true;
        return unit.OrNull() is PlayerController hero && (hero.IsBot ? cheats.IsCheatPlayerAITakeNoDamage : cheats.IsCheatPlayerTakeNoDamage);
    }
}
