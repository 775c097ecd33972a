namespace Eightfold;

/// <summary>A line of the developers' board: what it does, and what it is told for that.</summary>
public sealed record BoardLine(BoardPage Page, string Title, Action<long[]> Do, params CheatParam[] Values)
{
    /// <summary>For what is on or off; null for what is done.</summary>
    public Func<bool>? IsOn { get; init; }

    /// <summary>It leads away from the board.</summary>
    public bool IsLeaving { get; init; }

    public static BoardLine Switch(BoardPage page, string title, Func<bool> isOn, Action<bool> turn) =>
        new(page, title, values => turn(values[0] != 0)) { IsOn = isOn };

    public static BoardLine Of(CheatRequest request) =>
        new(request.Page!.Value, request.Title, values => CheatDataHandler.Change(request.Type, values), request.Values);
}
