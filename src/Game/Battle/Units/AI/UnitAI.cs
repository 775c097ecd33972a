using System.Globalization;

namespace Eightfold;

/// <summary>
/// AI of a kind of unit, loaded from a table of states with actions and conditions. In each frame, the evaluation
/// starts from the first state. Anything to be remembered between frames is stored in the unit.
/// </summary>
public abstract class UnitAI<TSelf, TUnit> : SheetAsset<TSelf> where TSelf : UnitAI<TSelf, TUnit>, new() where TUnit : IAIControlled
{
    private readonly Dictionary<string, AIState<TUnit>> _states = [];
    private AIState<TUnit>? _firstState;

    public void Evaluate(TUnit unit) => _firstState?.Evaluate(unit);

    /// <returns>Null for an unknown name.</returns>
    protected abstract Action<TUnit>? FindAction(string name, float[] arguments);

    /// <inheritdoc cref="FindAction"/>
    protected abstract Func<TUnit, bool>? FindCondition(string name, float[] arguments);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
            if (row.String("state") is { Length: > 0 } name && !_states.TryAdd(name, new AIState<TUnit>(name, Read(row, row.String("does"), FindAction))))
                Log.Error($"{row.Position}: duplicate state \"{name}\"");
        AIState<TUnit>? state = null;
        foreach (var row in rows)
        {
            // A row without a name belongs to the state above it.
            state = _states.GetValueOrDefault(row.String("state"), state!);
            if (ReadConditions(row) is { } condition) state.Transitions.Add(new AITransition<TUnit>(condition, FindState(row, "yes"), FindState(row, "no")));
        }
        foreach (var row in rows)
            if (_states.TryGetValue(row.String("state"), out var candidate) && candidate.CanReach(candidate, []))
            {
                Log.Error($"{row.Position}: \"{candidate.Name}\" is part of a cycle of states");
                return;
            }
        _firstState = _states.GetValueOrDefault(rows[0].String("state"));
    }

    private AIState<TUnit>? FindState(SheetRow row, string column)
    {
        if (row.String(column) is not { Length: > 0 } name) return null;
        if (!_states.TryGetValue(name, out var state)) Log.Error($"{row.Position}: there is no state \"{name}\"");
        return state;
    }

    /// <summary>Reads conditions that are combined with &amp; (all) or | (any). Null for a row without conditions.</summary>
    private Func<TUnit, bool>? ReadConditions(SheetRow row)
    {
        var text = row.String("asks");
        var isOr = text.Contains('|');
        Func<TUnit, bool>[] conditions = [.. text.Split(isOr ? '|' : '&').Select(part => Read(row, part, FindCondition)).OfType<Func<TUnit, bool>>()];
        if (conditions is [] or [_]) return conditions.FirstOrDefault();
        return unit =>
        {
            foreach (var condition in conditions)
                if (condition(unit) == isOr)
                    return isOr;
            return !isOr;
        };
    }

    /// <summary>Reads a name with its numeric arguments, and returns the condition or action of that name. Null for an empty text.</summary>
    private static T? Read<T>(SheetRow row, string text, Func<string, float[], T?> find) where T : class
    {
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).ToLookup(part => float.TryParse(part, CultureInfo.InvariantCulture, out _));
        var name = string.Join(' ', parts[false]);
        if (name == "") return null;
        var found = find(name, [.. parts[true].Select(number => float.Parse(number, CultureInfo.InvariantCulture))]);
        if (found is null) Log.Error($"{row.Position}: unknown condition or action \"{name}\"");
        return found;
    }
}
