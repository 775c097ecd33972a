namespace Eightfold;

/// <summary>From now on the unit is another one: its animations for that form take the place of the first ones.</summary>
public sealed class Change : Cue
{
    /// <summary>How it stands then. The others' names end the same.</summary>
    public string Idle { get; set; } = "";

    protected internal override void Do(StrikePlayer strike)
    {
        var spine = strike.Unit.SpineController;
        spine.Form = Idle[spine.View.IdleAnim.Length..];
    }
}
