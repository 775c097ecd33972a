namespace Eightfold;

/// <summary>Command on the cheat board, with its parameters.</summary>
public sealed record CheatCommand(CheatPage Page, string Title, Action<long[]> Run, params CheatParam[] Parameters)
{
    /// <summary>Current state of a toggle; null for commands that aren't toggles.</summary>
    public Func<bool>? IsOn { get; init; }

    /// <summary>Whether the board closes when the command is run.</summary>
    public bool ClosesBoard { get; init; }

    public static CheatCommand Toggle(CheatPage page, string title, Func<bool> isActive, Action<bool> setActive) =>
        new(page, title, values => setActive(values[0] != 0)) { IsOn = isActive };

    public static CheatCommand Of(CheatRequest request) =>
        new(request.Page!.Value, request.Title, values => CheatDataHandler.Execute(request.Type, values), request.Parameters);
}
