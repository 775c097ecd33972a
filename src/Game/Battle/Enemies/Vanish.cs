namespace Eightfold;

/// <summary>Nothing reaches the unit from here to the end of the step.</summary>
public sealed class Vanish : Cue
{
    public Vanish() => On = "vanish";

    protected internal override void Do(StrikePlayer strike) => strike.Unit.Holds.Request(this, Hold.Immortal);

    protected internal override void End(StrikePlayer strike) => strike.Unit.Holds.Release(this);
}
