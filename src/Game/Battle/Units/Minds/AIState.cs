namespace Eightfold;

/// <summary>State of an AI: an optional action, and transitions to further states.</summary>
public sealed class AIState<TUnit>(string name, Action<TUnit>? action) where TUnit : IThinker
{
    public string Name => name;

    public List<AITransition<TUnit>> Transitions { get; } = [];

    public void UpdateState(TUnit unit)
    {
        if (action is not null)
        {
            unit.Thought = name;
            action(unit);
        }
        foreach (var transition in Transitions)
        {
            // A transition without a target state ends the evaluation.
            if ((transition.Asks(unit) ? transition.TrueState : transition.FalseState) is not { } next) return;
            next.UpdateState(unit);
        }
    }

    internal bool LeadsTo(AIState<TUnit> goal, HashSet<AIState<TUnit>> seen)
    {
        return Transitions.Exists(transition => Goes(transition.TrueState) || Goes(transition.FalseState));

        bool Goes(AIState<TUnit>? next) => next is not null && (next == goal || seen.Add(next) && next.LeadsTo(goal, seen));
    }
}

public sealed record AITransition<TUnit>(Func<TUnit, bool> Asks, AIState<TUnit>? TrueState, AIState<TUnit>? FalseState) where TUnit : IThinker;

public interface IThinker
{
    /// <summary>Name of the current AI state, for developers.</summary>
    string Thought { get; set; }
}
