using Newtonsoft.Json;

namespace Eightfold;

public sealed class ArenaBattleHistoryCollection
{
    [JsonProperty("0")]
    public List<ArenaBattleHistory> ArenaBattleHistories { get; set; } = [];
}

/// <summary>A battle of the arena that the player began, or in which he was attacked.</summary>
public sealed record ArenaBattleHistory
{
    [JsonProperty("0")]
    public string BattleStringId { get; set; } = "";

    [JsonProperty("1")]
    public long Attacker { get; set; }

    [JsonProperty("2")]
    public long Defender { get; set; }

    [JsonProperty("3")]
    public bool IsAttackerWin { get; set; }

    [JsonProperty("4")]
    public long CreatedTime { get; set; }

    [JsonProperty("5")]
    public CompactPlayerInfo? OtherPlayerInfo { get; set; }

    /// <summary>Never negative: the winner gained it and the loser lost it.</summary>
    [JsonProperty("10")]
    public int EloChange { get; set; }

    [JsonProperty("11")]
    public int AttackerElo { get; set; }

    [JsonProperty("12")]
    public int DefenderElo { get; set; }

    /// <summary>The player has taken his revenge for it.</summary>
    [JsonProperty("13")]
    public bool IsRevenge { get; set; }

    public bool IsWonBy(long player) => IsAttackerWin == (Attacker == player);

    /// <summary>Once, and only where the other one is known.</summary>
    public bool CanBeRevenged(long player) => !IsRevenge && !IsWonBy(player) && OtherPlayerInfo is { Heroes.Count: > 0 };

    /// <summary>A revenge on somebody is for the latest defeat by him.</summary>
    public static ArenaBattleHistory? ToRevenge(IEnumerable<ArenaBattleHistory> battles, long player, long other) =>
        battles.Where(battle => battle.CanBeRevenged(player) && battle.OtherPlayerInfo!.PlayerId == other).MaxBy(battle => battle.CreatedTime);

    /// <summary>The other one as he was, with the points that the battle left him.</summary>
    public ArenaOpponentInfo GetOpponent(long player)
    {
        var (other, isAttacker) = (OtherPlayerInfo!, Attacker == player);
        return new()
        {
            PlayerId = isAttacker ? Defender : Attacker, Server = other.Server, PlayerName = other.PlayerName, PlayerAvatar = other.PlayerAvatar,
            PlayerLevel = other.PlayerLevel, Heroes = other.Heroes, VipIapLevel = other.VipIapLevel, IsShowVipIap = other.IsShowVipIap,
            VipIaaLevel = other.VipIaaLevel, IsShowVipIaa = other.IsShowVipIaa,
            Elo = (isAttacker ? DefenderElo : AttackerElo) + (IsWonBy(player) ? -EloChange : EloChange),
        };
    }
}
