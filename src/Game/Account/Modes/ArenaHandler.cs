namespace Eightfold;

/// <summary>Asks the server about the arena.</summary>
public sealed class ArenaHandler : AbstractHandler
{
    public ArenaHandler(Connector connector) : base(connector) =>
        RegisterReceiver(OpCode.HISTORY_LIST_GET, new ArenaBattleLogInbound(), answer =>
        {
            if (answer.IsSuccess) RankingSignals.ArenaBattleLog.Post(answer);
            else PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
        });

    /// <summary>The player's latest battles; <see cref="RankingSignals.ArenaBattleLog"/> brings them.</summary>
    public void GetBattleLog(TypeMode gameMode) => Connector.Send(OpCode.HISTORY_LIST_GET, new UnknownOutbound().PutByte((int)gameMode));
}

public sealed class ArenaBattleLogInbound : AbstractLogicCode
{
    public ArenaBattleHistoryCollection ArenaBattleHistoryCollection { get; private set; } = new();

    protected override void ReadOnSuccess(ByteBuf buffer) => ArenaBattleHistoryCollection = buffer.GetJson<ArenaBattleHistoryCollection>();
}
