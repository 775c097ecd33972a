namespace Eightfold;

/// <summary>
/// Something that a strike does when its animation says so. Of several of a kind the first is for the first time, and so
/// on; the last one goes on, and a strike that goes round begins anew.
/// </summary>
public abstract class Cue
{
    /// <summary>The event of the animation; empty for its beginning.</summary>
    public string On { get; set; } = "";

    /// <summary>The event that ends it before the step does.</summary>
    public string Until { get; set; } = "";

    /// <summary>It may only come if the strike has hit somebody by then, or nobody.</summary>
    public StepCondition After { get; set; }

    /// <summary>It comes together with the one before it, not after that.</summary>
    public bool IsAlong { get; set; }

    /// <summary>Whose numbers it has: a part of a hero's skill, or another row of an enemy or pet. Below 0 those of the strike.</summary>
    public int Part { get; set; } = -1;

    /// <summary>Only for a hero who has learned this passive; 0 for everybody.</summary>
    public int With { get; set; }

    /// <summary>Only for a hero who hasn't learned this one.</summary>
    public int Without { get; set; }

    /// <summary>It would do nothing now: all whom it calls are there already.</summary>
    protected internal virtual bool IsInVain => false;

    /// <summary>Its effects may be a costume's.</summary>
    /// <param name="find">Says where an effect lies, and has so many copies ready.</param>
    protected internal virtual void Dress(Func<string, int, string> find) { }

    protected internal abstract void Do(StrikePlayer strike);

    /// <summary>Each frame of the step, whether it has been its turn or not.</summary>
    protected internal virtual void Stay(StrikePlayer strike) { }

    /// <summary>It is over, as the step is, however that ended. It may never have been its turn.</summary>
    protected internal virtual void End(StrikePlayer strike) { }
}
