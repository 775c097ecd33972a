namespace Eightfold;

/// <summary>Makes the unit immune until the end of the attack step.</summary>
public class Endure : Cue
{
    /// <summary>Kind of immunity.</summary>
    public Hold Against { get; set; } = Hold.CCImmune;

    protected internal override void Do(StrikePlayer strike) => strike.Unit.Holds.Request(this, Against);

    protected internal override void End(StrikePlayer strike) => strike.Unit.Holds.Release(this);
}

/// <summary>Makes the unit immune to everything while it is invisible.</summary>
public sealed class Vanish : Endure
{
    public Vanish() => (On, Against) = ("vanish", Hold.Immortal);
}
