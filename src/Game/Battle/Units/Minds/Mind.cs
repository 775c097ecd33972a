using System.Globalization;

namespace Eightfold;

/// <summary>
/// AI of a kind of unit, loaded from a table of states with actions and conditions. Evaluated from the first state in
/// each frame. It has no memory of its own; the unit stores what has to be remembered.
/// </summary>
public abstract class Mind<TSelf, TUnit> : SheetAsset<TSelf> where TSelf : Mind<TSelf, TUnit>, new() where TUnit : IThinker
{
    private readonly Dictionary<string, AIState<TUnit>> _states = [];
    private AIState<TUnit>? _start;

    public void Think(TUnit unit) => _start?.UpdateState(unit);

    /// <returns>Null for an unknown name.</returns>
    protected abstract Action<TUnit>? FindAction(string words, float[] numbers);

    /// <inheritdoc cref="FindAction"/>
    protected abstract Func<TUnit, bool>? FindQuestion(string words, float[] numbers);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
            if (row.String("state") is { Length: > 0 } name && !_states.TryAdd(name, new AIState<TUnit>(name, Read(row, row.String("does"), FindAction))))
                Log.Error($"{row.Position}: there is a state \"{name}\" already");
        AIState<TUnit>? state = null;
        foreach (var row in rows)
        {
            // A row without a name belongs to the state above it.
            state = _states.GetValueOrDefault(row.String("state"), state!);
            if (ReadQuestions(row) is { } asks) state.Transitions.Add(new AITransition<TUnit>(asks, Find(row, "yes"), Find(row, "no")));
        }
        foreach (var row in rows)
            if (_states.TryGetValue(row.String("state"), out var one) && one.LeadsTo(one, []))
            {
                Log.Error($"{row.Position}: \"{one.Name}\" leads back to itself");
                return;
            }
        _start = _states.GetValueOrDefault(rows[0].String("state"));
    }

    private AIState<TUnit>? Find(SheetRow row, string column)
    {
        if (row.String(column) is not { Length: > 0 } name) return null;
        if (!_states.TryGetValue(name, out var state)) Log.Error($"{row.Position}: there is no state \"{name}\"");
        return state;
    }

    /// <summary>Reads conditions that are combined with &amp; (all) or | (any). Null for a row without conditions.</summary>
    private Func<TUnit, bool>? ReadQuestions(SheetRow row)
    {
        var text = row.String("asks");
        var isOr = text.Contains('|');
        Func<TUnit, bool>[] asked = [.. text.Split(isOr ? '|' : '&').Select(part => Read(row, part, FindQuestion)).OfType<Func<TUnit, bool>>()];
        if (asked is [] or [_]) return asked.FirstOrDefault();
        return unit =>
        {
            foreach (var question in asked)
                if (question(unit) == isOr)
                    return isOr;
            return !isOr;
        };
    }

    /// <summary>Reads a name and its numeric arguments. Null for an empty text.</summary>
    private static T? Read<T>(SheetRow row, string text, Func<string, float[], T?> find) where T : class
    {
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).ToLookup(part => float.TryParse(part, CultureInfo.InvariantCulture, out _));
        var words = string.Join(' ', parts[false]);
        if (words == "") return null;
        var found = find(words, [.. parts[true].Select(number => float.Parse(number, CultureInfo.InvariantCulture))]);
        if (found is null) Log.Error($"{row.Position}: minds don't know \"{words}\"");
        return found;
    }
}
