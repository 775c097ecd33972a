namespace Eightfold;

/// <summary>Response with the player's latest arena battles.</summary>
public sealed class ArenaBattleLogInbound : ResultInbound
{
    public ArenaBattleRecords History { get; private set; } = new();

    protected override void ReadOnSuccess(ByteBuf buffer) => History = buffer.GetJson<ArenaBattleRecords>();
}
