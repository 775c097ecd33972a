using System.Globalization;
using Condition = System.Func<Eightfold.PlayerController, Eightfold.PlayerController, bool>;

namespace Eightfold;

/// <summary>
/// Decision table for a bot's hero. Each column is an action, each row a situation, and each cell the score of the
/// action in that situation.
/// </summary>
public sealed class BotDecisionTable : SheetAsset<BotDecisionTable>
{
    private const string ActionCondition = "action/condition";

    /// <summary>Actions, one per column.</summary>
    public List<BotAction> Actions { get; private set; } = [];

    /// <summary>Conditions of each row, from <see cref="HeroConditions"/>. A row counts if all of its conditions are true.</summary>
    public List<Condition[]> RowConditions { get; } = [];

    /// <summary>Scores of all cells, row by row.</summary>
    public List<float> Scores { get; } = [];

    protected override void LoadData(List<SheetRow> rows)
    {
        var columns = rows[0].ColumnNames.Where(column => column != ActionCondition)
            .Select(column => (Name: column, Action: Read(rows[0], column, FindAction)!)).Where(column => column.Action is not null).ToList();
        Actions = columns.ConvertAll(column => column.Action);
        foreach (var group in Sheet.Group(rows, ActionCondition))
        {
            var conditions = group[0].String(ActionCondition).Split('&', StringSplitOptions.RemoveEmptyEntries);
            RowConditions.Add([.. conditions.Select(text => Read(group[0], text, FindCondition)).OfType<Condition>()]);
            Scores.AddRange(columns.Select(column => group[0].Float(column.Name)));
        }
    }

    private static BotAction? FindAction(string name, float[] parameters) =>
        Enum.TryParse<BotActionType>(name, out var type) ? new BotAction(type, parameters[0]) : null;

    private static Condition? FindCondition(string name, float[] parameters) =>
        HeroConditions.Find(name) is { } condition ? (self, target) => condition(self, target, parameters) : null;

    /// <param name="text">Name, followed by its numeric parameters, separated by slashes.</param>
    private static T? Read<T>(SheetRow row, string text, Func<string, float[], T?> find) where T : class
    {
        var parts = text.Split('/');
        var found = find(parts[0].Trim(), [
            .. parts.Skip(1).Select(part => float.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : 0), 0, 0
        ]);
        if (found is null) Log.Error($"{row.Position}: unknown condition \"{parts[0]}\"");
        return found;
    }
}
