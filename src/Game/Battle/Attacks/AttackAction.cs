namespace Eightfold;

/// <summary>
/// Action that an attack performs when its animation reports an event. If several actions of the same type share an
/// event, its first occurrence triggers the first one, its second occurrence the second one, and so on. Further
/// occurrences trigger the last one. The count restarts with each step.
/// </summary>
public abstract class AttackAction
{
    /// <summary>Animation event that triggers the action. Empty for the start of the animation.</summary>
    public string StartEvent { get; set; } = "";

    /// <summary>Animation event that ends the action before its step ends. Empty for none.</summary>
    public string EndEvent { get; set; } = "";

    /// <summary>Whether the attack must have hit, or must have missed, for the action to run.</summary>
    public HitCondition HitCondition { get; set; }

    /// <summary>Whether the action runs together with the previous one instead of waiting for the next occurrence of the event.</summary>
    public bool IsSimultaneous { get; set; }

    /// <summary>
    /// Identifies the damage data of the action's hits: a skill part of a hero, a skill of an enemy, or a row in the
    /// table of a pet's skill. Below 0, the hits use the damage data of the attack step.
    /// </summary>
    public int DamageIndex { get; set; } = -1;

    /// <summary>Id of the passive skill that a hero must have learned. 0 for none.</summary>
    public int RequiredPassiveId { get; set; }

    /// <summary>Id of the passive skill that a hero must not have learned. 0 for none.</summary>
    public int ExcludedPassiveId { get; set; }

    /// <summary>Whether the action would have no effect now, because everything that it summons is there already.</summary>
    protected internal virtual bool IsRedundant => false;

    /// <summary>Replaces the action's effects with those of the hero's costume.</summary>
    /// <param name="getPreloadedPath">Returns the path of an effect for the costume, and preloads the given number of instances.</param>
    protected internal virtual void UseCostumeEffects(Func<string, int, string> getPreloadedPath) { }

    /// <summary>Resets the action when its unit begins a new life.</summary>
    protected internal virtual void Reset() { }

    protected internal abstract void Execute(AttackRunner attack);

    /// <summary>Called in each frame of the step, even if the action hasn't been triggered.</summary>
    protected internal virtual void OnEveryFrame(AttackRunner attack) { }

    /// <summary>Called when the action or its step ends, even if the action was never triggered.</summary>
    protected internal virtual void End(AttackRunner attack) { }
}
