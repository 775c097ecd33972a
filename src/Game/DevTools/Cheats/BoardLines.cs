namespace Eightfold;

/// <summary>All lines of the developers' board: a new one is a row here, or in <see cref="CheatRequest.All"/> if the server does it.</summary>
public static partial class BoardLines
{
    /// <summary>Put together when they are first wanted: what they are made of stands in several files.</summary>
    private static BoardLine[] All => field ??=
    [
        .. CheatRequest.All.Where(static request => request.Page is not null).Select(BoardLine.Of), .. OfBattle, .. OfStart, .. OfAccount, .. OfDraws, .. OfGame
    ];

    public static IEnumerable<BoardLine> On(BoardPage page) => All.Where(line => line.Page == page);
}
