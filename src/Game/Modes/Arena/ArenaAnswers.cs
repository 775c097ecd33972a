namespace Eightfold;

/// <summary>Response to a search for arena opponents.</summary>
public sealed class ArenaOpponentInbound : ResultInbound
{
    /// <summary>Opponents, in the order in which they are offered.</summary>
    public List<ArenaOpponentInfo> Opponents { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer) => Opponents = buffer.GetJson<List<ArenaOpponentInfo>>();
}

/// <summary>Response to the result of an arena battle, with rewards and rating changes.</summary>
public sealed class ArenaBattleResultInbound : ResultInbound
{
    public FullReward FullReward { get; private set; } = new();

    /// <summary>The player's rating before the battle.</summary>
    public int OldElo { get; private set; }

    /// <summary>Rating points that the player gains by a victory or loses by a defeat. Never negative.</summary>
    public int EloChange { get; private set; }

    /// <summary>
    /// Rating points that the opponent loses by the player's victory or gains by the player's defeat. Never negative.
    /// The rating of an attacked player changes by less than the attacker's. If the server doesn't send this value,
    /// <see cref="EloChange"/> applies.
    /// </summary>
    public int OpponentEloChange { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        (FullReward, OldElo, EloChange) = (buffer.GetJson<FullReward>(), buffer.GetInt(), buffer.GetInt());
        OpponentEloChange = buffer.UnreadByteCount > 0 ? buffer.GetInt() : EloChange;
    }
}
