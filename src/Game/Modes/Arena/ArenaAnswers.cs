namespace Eightfold;

public sealed class ArenaOpponentInbound : ResultInbound
{
    /// <summary>Opponents, in the order in which they are offered.</summary>
    public List<ArenaOpponentInfo> ArenaOpponentInfo { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer) => ArenaOpponentInfo = buffer.GetJson<List<ArenaOpponentInfo>>();
}

public sealed class ArenaBattleResultInbound : ResultInbound
{
    public FullReward FullReward { get; private set; } = new();

    public int OldElo { get; private set; }

    /// <summary>Rating points that the winner gains and the loser loses. Never negative.</summary>
    public int EloChange { get; private set; }

    /// <summary>
    /// Rating points that the opponent gains or loses, never negative. An attacked player's rating changes by less than
    /// the attacker's. If the server doesn't send it, <see cref="EloChange"/> applies.
    /// </summary>
    public int EnemyChange { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        (FullReward, OldElo, EloChange) = (buffer.GetJson<FullReward>(), buffer.GetInt(), buffer.GetInt());
        EnemyChange = buffer.UnreadBytes > 0 ? buffer.GetInt() : EloChange;
    }
}
