namespace Eightfold;

/// <summary>Makes the unit immune until the end event, or else until the end of the attack step.</summary>
public class GrantImmunity : AttackAction
{
    /// <summary>Kind of immunity.</summary>
    public UnitStatus Immunity { get; set; } = UnitStatus.CCImmune;

    protected internal override void Execute(AttackRunner attack) => attack.Unit.Statuses.Request(this, Immunity);

    protected internal override void End(AttackRunner attack) => attack.Unit.Statuses.Release(this);
}

/// <summary>Makes the unit immune to everything while it is invisible. Its animation makes the body disappear.</summary>
public sealed class Vanish : GrantImmunity
{
    public Vanish() => (StartEvent, Immunity) = ("vanish", UnitStatus.HitImmune | UnitStatus.Invisible);
}
