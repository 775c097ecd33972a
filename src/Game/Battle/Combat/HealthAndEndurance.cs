using System.Numerics;

namespace Eightfold;

/// <summary>Reduces a unit's health and endurance. Endurance protects against stun and knockback.</summary>
public sealed class HealthAndEndurance(BaseCharacterController unit)
{
    private bool _isEnduranceDepleted;

    /// <summary>Whether endurance protects the unit against stun and knockback now. Depleted endurance has to regenerate completely first.</summary>
    public bool IsProtectedByEndurance { get; private set; }

    /// <summary>Must be called at the start of each life, after the unit's stats have been set.</summary>
    public void StartLife() => (IsProtectedByEndurance, _isEnduranceDepleted) = (unit.Stats.Endurance.HasEndurance, false);

    /// <param name="direction">Direction of the hit.</param>
    public void ReduceHealth(float amount, Vector3 direction)
    {
        if (!unit.CanLoseHealth) return;
        if (GameManager.Instance.IsTestModeOn && IsProtectedByCheat()) amount = 0;
        unit.Stats.ReduceHealth(amount);
        if (IsProtectedByEndurance) unit.Stats.ReduceEndurance(amount);
        if (!unit.State.IsDead && unit.Stats.Health.IsDead) unit.OnDead(direction);
        if (!IsProtectedByEndurance || !unit.Stats.Endurance.IsDepleted || unit.State.IsDead || !unit.Object.IsActive) return;
        (IsProtectedByEndurance, _isEnduranceDepleted) = (false, true);
        BattleFx.Instance.Play("effectgfx/guard_break", unit.Middle);
    }

    /// <summary>Regenerates depleted endurance. It only protects again once it is full.</summary>
    public void RegenerateEndurance(float elapsedSeconds)
    {
        if (!_isEnduranceDepleted || unit.State.IsDead) return;
        var (endurance, seconds) = (unit.Stats.Endurance, unit.Stats.EnduranceRegenSeconds.Value);
        var missing = endurance.Max - endurance.Value;
        endurance.Add(seconds > 0 ? Math.Min(missing, elapsedSeconds / seconds * endurance.Max) : missing);
        if (endurance.IsFull) (IsProtectedByEndurance, _isEnduranceDepleted) = (true, false);
    }

    /// <summary>Whether a developer cheat makes the unit invulnerable.</summary>
    private bool IsProtectedByCheat()
    {
        var cheats = GameManager.Instance.Cheats;
        if (unit.IsEnemy && cheats.AreEnemiesInvulnerable) return true;
        return unit.OrNull() is PlayerController hero && (hero.IsBot ? cheats.AreAIHeroesInvulnerable : cheats.IsHeroInvulnerable);
    }
}
