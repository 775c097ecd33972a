namespace Eightfold;

/// <summary>
/// How a kind of enemy decides: a table of states. In each frame it is walked anew from the first one; whatever has to be
/// remembered, the enemy remembers.
/// </summary>
public sealed class EnemyMind : SheetAsset<EnemyMind>
{
    private readonly Dictionary<string, EnemyAIState> _states = [];
    private EnemyAIState? _start;

    public void Think(EnemyController enemy) => _start?.UpdateState(enemy);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
            if (row.String("state") is { Length: > 0 } name && !_states.TryAdd(name, new EnemyAIState(name, EnemyAIWords.ReadAction(row))))
                Log.Error($"{row.Place}: there is a state \"{name}\" already");
        EnemyAIState? state = null;
        foreach (var row in rows)
        {
            // A row without a name goes on with the state above it.
            state = _states.GetValueOrDefault(row.String("state"), state!);
            if (EnemyAIWords.ReadQuestion(row) is { } asks) state.Decisions.Add(new EnemyAIDecision(asks, Find(row, "yes"), Find(row, "no")));
        }
        foreach (var row in rows)
            if (_states.TryGetValue(row.String("state"), out var one) && one.LeadsTo(one, []))
            {
                Log.Error($"{row.Place}: \"{one.Name}\" leads back to itself");
                return;
            }
        _start = _states.GetValueOrDefault(rows[0].String("state"));
    }

    private EnemyAIState? Find(SheetRow row, string column)
    {
        if (row.String(column) is not { Length: > 0 } name) return null;
        if (!_states.TryGetValue(name, out var state)) Log.Error($"{row.Place}: there is no state \"{name}\"");
        return state;
    }
}
