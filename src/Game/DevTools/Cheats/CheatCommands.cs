namespace Eightfold;

/// <summary>
/// All commands of the cheat board. Those that only pass their parameters to the server are listed in
/// <see cref="CheatRequest.All"/>, all others in this class.
/// </summary>
public static partial class CheatCommands
{
    /// <summary>Created on first use, because the order in which static fields of a partial class are initialized is undefined.</summary>
    private static CheatCommand[] All => field ??=
    [
        .. CheatRequest.All.Where(static request => request.Page is not null).Select(CheatCommand.Of), .. BattleCommands, .. StartCommands, .. AccountCommands,
            .. StatisticsCommands, .. GameCommands
    ];

    public static IEnumerable<CheatCommand> GetPage(CheatPage page) => All.Where(line => line.Page == page);
}
