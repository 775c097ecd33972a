namespace Eightfold;

/// <summary>Nothing can be done to the unit from here to the end of the step.</summary>
public class Endure : Cue
{
    /// <summary>What it is proof against.</summary>
    public Hold Against { get; set; } = Hold.CCImmune;

    protected internal override void Do(StrikePlayer strike) => strike.Unit.Holds.Request(this, Against);

    protected internal override void End(StrikePlayer strike) => strike.Unit.Holds.Release(this);
}

/// <summary>It isn't there, so that nothing reaches it.</summary>
public sealed class Vanish : Endure
{
    public Vanish() => (On, Against) = ("vanish", Hold.Immortal);
}
