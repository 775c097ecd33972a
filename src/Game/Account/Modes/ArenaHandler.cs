/*
 * Requests the battle history of one game mode and posts the whole answer to a signal, so callers
 * get nothing back and have to listen there.
 */
namespace Eightfold;

/// <summary>Asks the server about the arena.</summary>
public static class ArenaHandler
{
    /// <summary>The player's latest battles; <see cref="RankingSignals.ArenaBattleLog"/> brings them.</summary>
    public static void GetBattleLog(TypeMode gameMode) => Requests.AskQuietly<ArenaBattleLogInbound>(
        OpCode.HISTORY_LIST_GET, new UnknownOutbound().PutByte((int)gameMode), answer =>
        {
            // Listeners hear nothing of a failed answer.
            if (answer.IsSuccess) RankingSignals.ArenaBattleLog.Post(answer);
        });
}

public sealed class ArenaBattleLogInbound : AbstractLogicCode
{
    /// <summary>
    /// Starts empty rather than null, until a successful read replaces it.
    /// </summary>
    public ArenaBattleHistoryCollection ArenaBattleHistoryCollection { get; private set; } = new();

    protected override void ReadOnSuccess(ByteBuf buffer) => ArenaBattleHistoryCollection = buffer.GetJson<ArenaBattleHistoryCollection>();
}
