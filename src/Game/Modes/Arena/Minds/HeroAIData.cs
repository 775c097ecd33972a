using System.Globalization;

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

    /// <summary>By row. All of a row have to hold.</summary>
    public List<ConditionAI[]> ConditionAIs { get; } = [];

    /// <summary>Row after row.</summary>
    public List<float> Points { get; } = [];

    protected override void LoadData(List<SheetRow> rows)
    {
        var columns = rows[0].Columns.Where(column => column != ActionCondition).ToList();
        ActionAIs = columns.ConvertAll(column => Read<ActionAITypes, ActionAI>(rows[0], column, (kind, numbers) => new ActionAI(kind, numbers.FirstOrDefault())));
        foreach (var group in Sheet.Group(rows, ActionCondition))
        {
            ConditionAIs.Add([.. group[0].String(ActionCondition).Split('&', StringSplitOptions.RemoveEmptyEntries)
                .Select(text => Read<ConditionAITypes, ConditionAI>(group[0], text, (kind, numbers) => new ConditionAI(kind, numbers)))]);
            Points.AddRange(columns.Select(column => group[0].Float(column)));
        }
    }

    /// <param name="text">A name, and the numbers that belong to it behind strokes.</param>
    private static T Read<TKind, T>(SheetRow row, string text, Func<TKind, float[], T> make) where TKind : struct, Enum
    {
        var parts = text.Split('/');
        if (!Enum.TryParse<TKind>(parts[0].Trim(), out var kind)) Log.Error($"{row.Place}: there is no {typeof(TKind).Name} \"{parts[0]}\"");
        return make(kind, [.. parts.Skip(1).Select(part => float.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : 0), 0, 0]);
    }
}
