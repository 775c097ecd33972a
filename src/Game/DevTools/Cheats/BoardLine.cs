namespace Eightfold;

/// <summary>Command on the cheat board, with its parameters.</summary>
public sealed record BoardLine(BoardPage Page, string Title, Action<long[]> Do, params CheatParam[] Values)
{
    /// <summary>Current state of a toggle; null for commands that aren't toggles.</summary>
    public Func<bool>? IsOn { get; init; }

    /// <summary>Whether the board closes when the command is run.</summary>
    public bool IsLeaving { get; init; }

    public static BoardLine Switch(BoardPage page, string title, Func<bool> isOn, Action<bool> turn) =>
        new(page, title, values => turn(values[0] != 0)) { IsOn = isOn };

    public static BoardLine Of(CheatRequest request) =>
        new(request.Page!.Value, request.Title, values => CheatDataHandler.Change(request.Type, values), request.Values);
}
