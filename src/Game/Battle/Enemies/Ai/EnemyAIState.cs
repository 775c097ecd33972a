/*
 * Runs one state of an AI graph: its action first, then each decision in order, entering the
 * chosen state within the same update, so that several actions can run and a null state ends only
 * its own branch.
 */
namespace Eightfold;

/// <summary>What an enemy does there, if anything, and where its questions lead on.</summary>
public sealed class EnemyAIState(string name, Action<EnemyController>? action)
{
    public string Name => name;

    public List<EnemyAIDecision> Decisions { get; } = [];

    public void UpdateState(EnemyController enemy)
    {
        if (action is not null)
        {
            enemy.Thought = name;
            action(enemy);
        }
        foreach (var decision in Decisions) (decision.Asks(enemy) ? decision.TrueState : decision.FalseState)?.UpdateState(enemy);
    }

    /// <summary>
    /// Depth-first search. The set of seen states stops it at loops, and the goal is tested first,
    /// so a state can ask whether it leads back to itself.
    /// </summary>
    internal bool LeadsTo(EnemyAIState goal, HashSet<EnemyAIState> seen)
    {
        return Decisions.Exists(decision => Goes(decision.TrueState) || Goes(decision.FalseState));

        bool Goes(EnemyAIState? next) => next is not null && (next == goal || seen.Add(next) && next.LeadsTo(goal, seen));
    }
}

public sealed record EnemyAIDecision(Func<EnemyController, bool> Asks, EnemyAIState? TrueState, EnemyAIState? FalseState);
