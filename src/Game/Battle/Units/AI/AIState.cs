namespace Eightfold;

/// <summary>State of an AI: an optional action, and transitions to further states.</summary>
public sealed class AIState<TUnit>(string name, Action<TUnit>? action) where TUnit : IAIControlled
{
    public string Name => name;

    public List<AITransition<TUnit>> Transitions { get; } = [];

    public void Evaluate(TUnit unit)
    {
        if (action is not null)
        {
            unit.AIStateName = name;
            action(unit);
        }
        foreach (var transition in Transitions)
        {
            // The evaluation ends at the first transition that has no state for its result.
            if ((transition.Condition(unit) ? transition.TrueState : transition.FalseState) is not { } next) return;
            next.Evaluate(unit);
        }
    }

    internal bool CanReach(AIState<TUnit> target, HashSet<AIState<TUnit>> visited)
    {
        return Transitions.Exists(transition => LeadsToTarget(transition.TrueState) || LeadsToTarget(transition.FalseState));

        bool LeadsToTarget(AIState<TUnit>? next) => next is not null && (next == target || visited.Add(next) && next.CanReach(target, visited));
    }
}

public sealed record AITransition<TUnit>(Func<TUnit, bool> Condition, AIState<TUnit>? TrueState, AIState<TUnit>? FalseState) where TUnit : IAIControlled;

public interface IAIControlled
{
    /// <summary>Name of the current AI state, for developers.</summary>
    string AIStateName { get; set; }
}
