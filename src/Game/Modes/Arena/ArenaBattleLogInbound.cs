namespace Eightfold;

public sealed class ArenaBattleLogInbound : ResultInbound
{
    public ArenaBattleHistoryCollection ArenaBattleHistoryCollection { get; private set; } = new();

    protected override void ReadOnSuccess(ByteBuf buffer) => ArenaBattleHistoryCollection = buffer.GetJson<ArenaBattleHistoryCollection>();
}
