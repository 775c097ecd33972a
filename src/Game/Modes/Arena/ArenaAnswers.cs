namespace Eightfold;

public sealed class ArenaOpponentInbound : AbstractLogicCode
{
    /// <summary>Who can be fought, one after the other.</summary>
    public List<ArenaOpponentInfo> ArenaOpponentInfo { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer) => ArenaOpponentInfo = buffer.GetJson<List<ArenaOpponentInfo>>();
}

public sealed class ArenaBattleResultInbound : AbstractLogicCode
{
    public FullReward FullReward { get; private set; } = new();

    public int OldElo { get; private set; }

    /// <summary>Never negative: the winner gains it and the loser loses it.</summary>
    public int EloChange { get; private set; }

    /// <summary>The same of the opponent: who was only attacked loses and gains less. Not every server tells it.</summary>
    public int EnemyChange { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        (FullReward, OldElo, EloChange) = (buffer.GetJson<FullReward>(), buffer.GetInt(), buffer.GetInt());
        EnemyChange = buffer.UnreadBytes > 0 ? buffer.GetInt() : EloChange;
    }
}
