using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Recent arena battles of a player, the latest first.</summary>
public sealed class ArenaBattleRecords
{
    [JsonProperty("0")]
    public List<ArenaBattleRecord> Battles { get; set; } = [];
}

/// <summary>Arena battle in which the player attacked or was attacked.</summary>
public sealed record ArenaBattleRecord
{
    [JsonProperty("0")]
    public string Id { get; set; } = "";

    [JsonProperty("1")]
    public long AttackerId { get; set; }

    [JsonProperty("2")]
    public long DefenderId { get; set; }

    [JsonProperty("3")]
    public bool HasAttackerWon { get; set; }

    [JsonProperty("4")]
    public long CreatedTime { get; set; }

    [JsonProperty("5")]
    public CompactPlayerInfo? OtherPlayerInfo { get; set; }

    /// <summary>Elo that the owner of this record gained or lost; never negative. The opponent's change can differ.</summary>
    [JsonProperty("10")]
    public int EloChange { get; set; }

    [JsonProperty("11")]
    public int AttackerElo { get; set; }

    [JsonProperty("12")]
    public int DefenderElo { get; set; }

    /// <summary>Whether the player has already taken revenge for this battle.</summary>
    [JsonProperty("13")]
    public bool IsAvenged { get; set; }

    public bool IsWonBy(long playerId) => HasAttackerWon == (AttackerId == playerId);

    /// <summary>Whether the player can take revenge: once for each defeat, and only if the opponent's team is known.</summary>
    public bool CanBeAvenged(long playerId) => !IsAvenged && !IsWonBy(playerId) && OtherPlayerInfo is { Heroes.Count: > 0 };

    /// <summary>Finds the battle that a revenge on an opponent counts for: the latest defeat by that opponent.</summary>
    public static ArenaBattleRecord? FindBattleToAvenge(IEnumerable<ArenaBattleRecord> battles, long playerId, long opponentId) =>
        battles.Where(battle => battle.CanBeAvenged(playerId) && battle.OtherPlayerInfo!.PlayerId == opponentId).MaxBy(battle => battle.CreatedTime);

    /// <summary>Returns the opponent as recorded in the battle. The Elo after it is estimated from the player's own change.</summary>
    public ArenaOpponentInfo GetOpponent(long playerId)
    {
        var (opponent, isAttacker) = (OtherPlayerInfo!, AttackerId == playerId);
        return new()
        {
            PlayerId = isAttacker ? DefenderId : AttackerId, ServerId = opponent.ServerId, PlayerName = opponent.PlayerName, AvatarId = opponent.AvatarId,
            PlayerLevel = opponent.PlayerLevel, Heroes = opponent.Heroes, VipIapLevel = opponent.VipIapLevel, IsVipIapVisible = opponent.IsVipIapVisible,
            VipIaaLevel = opponent.VipIaaLevel, IsVipIaaVisible = opponent.IsVipIaaVisible,
            Elo = (isAttacker ? DefenderElo : AttackerElo) + (IsWonBy(playerId) ? -EloChange : EloChange),
        };
    }
}
