namespace Eightfold;

/// <summary>
/// Action that an attack performs when its animation reports an event. If several actions of the same type share an
/// event, its first occurrence triggers the first one, its second occurrence the second one, and so on. Further
/// occurrences trigger the last one. The count restarts with each step.
/// </summary>
public abstract class Cue
{
    /// <summary>Animation event that triggers the action. Empty for the start of the animation.</summary>
    public string On { get; set; } = "";

    /// <summary>Animation event that ends the action before its step ends. Empty for none.</summary>
    public string Until { get; set; } = "";

    /// <summary>Whether the attack must have hit, or must have missed, for the action to run.</summary>
    public StepCondition After { get; set; }

    /// <summary>Whether the action runs together with the previous one instead of waiting for the next occurrence of the event.</summary>
    public bool IsAlong { get; set; }

    /// <summary>
    /// Index of the damage data that the action uses: a part of the hero's skill, or another row of the enemy's or
    /// pet's table. Below 0 for the data of the step.
    /// </summary>
    public int Part { get; set; } = -1;

    /// <summary>Id of the passive skill that a hero must have learned. 0 for none.</summary>
    public int With { get; set; }

    /// <summary>Id of the passive skill that a hero must not have learned. 0 for none.</summary>
    public int Without { get; set; }

    /// <summary>Whether the action would have no effect now, because everything that it summons is there already.</summary>
    protected internal virtual bool IsInVain => false;

    /// <summary>Replaces the action's effects with those of the hero's costume.</summary>
    /// <param name="find">Returns the path of an effect for the costume, and preloads the given number of instances.</param>
    protected internal virtual void Dress(Func<string, int, string> find) { }

    protected internal abstract void Do(StrikePlayer strike);

    /// <summary>Called in each frame of the step, even if the action hasn't been triggered.</summary>
    protected internal virtual void Stay(StrikePlayer strike) { }

    /// <summary>Called when the action or its step ends, even if the action was never triggered.</summary>
    protected internal virtual void End(StrikePlayer strike) { }
}
