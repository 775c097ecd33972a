using System.Globalization;
using Condition = System.Func<Eightfold.PlayerController, Eightfold.PlayerController, bool>;

namespace Eightfold;

/// <summary>
/// How a hero who is played by the computer weighs what he can do. Each column is an action, each row a situation, and
/// the cells say how much the action is worth there.
/// </summary>
public sealed class HeroAIData : SheetAsset<HeroAIData>
{
    private const string ActionCondition = "action/condition";

    /// <summary>By column.</summary>
    public List<ActionAI> ActionAIs { get; private set; } = [];

    /// <summary>By row: <see cref="HeroQuestions"/>, all of which have to hold.</summary>
    public List<Condition[]> ConditionAIs { get; } = [];

    /// <summary>Row after row.</summary>
    public List<float> Points { get; } = [];

    protected override void LoadData(List<SheetRow> rows)
    {
        var columns = rows[0].Columns.Where(column => column != ActionCondition)
            .Select(column => (Name: column, Action: Read(rows[0], column, FindAction)!)).Where(column => column.Action is not null).ToList();
        ActionAIs = columns.ConvertAll(column => column.Action);
        foreach (var group in Sheet.Group(rows, ActionCondition))
        {
            var conditions = group[0].String(ActionCondition).Split('&', StringSplitOptions.RemoveEmptyEntries);
            ConditionAIs.Add([.. conditions.Select(text => Read(group[0], text, FindCondition)).OfType<Condition>()]);
            Points.AddRange(columns.Select(column => group[0].Float(column.Name)));
        }
    }

    private static ActionAI? FindAction(string name, float[] numbers) =>
        Enum.TryParse<ActionAITypes>(name, out var kind) ? new ActionAI(kind, numbers[0]) : null;

    private static Condition? FindCondition(string name, float[] numbers) =>
        HeroQuestions.Find(name) is { } asks ? (self, target) => asks(self, target, numbers) : null;

    /// <param name="text">A name, and the numbers that belong to it behind strokes.</param>
    private static T? Read<T>(SheetRow row, string text, Func<string, float[], T?> find) where T : class
    {
        var parts = text.Split('/');
        var found = find(parts[0].Trim(), [
            .. parts.Skip(1).Select(part => float.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : 0), 0, 0
        ]);
        if (found is null) Log.Error($"{row.Position}: heroes don't know \"{parts[0]}\"");
        return found;
    }
}
