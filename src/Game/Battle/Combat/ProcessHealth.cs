using System.Numerics;

namespace Eightfold;

/// <summary>Takes a unit's health, and the endurance that keeps it upright.</summary>
public sealed class ProcessHealth(BaseCharacterController unit)
{
    private Routine? _regen;

    /// <summary>While some endurance is left, nothing can stun or throw the unit.</summary>
    public bool IsEndurance { get; private set; }

    /// <summary>To be called when the unit has got its stats for a new life.</summary>
    public void Begin()
    {
        _regen?.Stop();
        IsEndurance = unit.Stat.Endurance.HasEnduranceDefault;
    }

    /// <param name="direction">Of the blow.</param>
    public void ReduceHealth(float amount, Vector3 direction)
    {
        if (!unit.CanHurt) return;
        if (GameManager.Instance.IsTest && IsSpared()) amount = 0;
        unit.Stat.ReduceHealth(amount);
        if (IsEndurance) unit.Stat.ReduceEndurance(amount);
        if (!unit.State.IsDead && unit.Stat.Health.IsDead) unit.OnDead(direction);
        if (!IsEndurance || !unit.Stat.Endurance.IsRemoveEndurance) return;
        IsEndurance = false;
        if (unit.State.IsDead || !unit.Object.IsActive) return;
        BattleFx.Instance.Play("effectgfx/guard_break", unit.Middle);
        _regen = unit.Start(RegenEndurance());
    }

    /// <summary>Developers can switch off that a side is hurt.</summary>
    private bool IsSpared()
    {
        var cheats = CheatManager.Instance;
        return unit.OrNull() is not PlayerController hero ? cheats.IsCheatEnemyTakeNoDamage
            : hero.IsHeroAI ? cheats.IsCheatPlayerAITakeNoDamage : cheats.IsCheatPlayerTakeNoDamage;
    }

    private IEnumerator<Wait> RegenEndurance()
    {
        var (endurance, seconds) = (unit.Stat.Endurance, unit.Stat.TimeRegenEndurance.Value);
        while (!endurance.IsFull)
        {
            yield return Wait.NextFrame;
            endurance.Add(seconds > 0 ? Math.Min(endurance.Max - endurance.Value, World.Time.Delta / seconds * endurance.Max) : endurance.Max - endurance.Value);
        }
        IsEndurance = true;
    }
}
