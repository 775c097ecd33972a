namespace Eightfold;

public sealed class ArenaBattleLogInbound : ResultInbound
{
    public ArenaBattleRecords History { get; private set; } = new();

    protected override void ReadOnSuccess(ByteBuf buffer) => History = buffer.GetJson<ArenaBattleRecords>();
}
