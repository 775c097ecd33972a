using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Rules of a battle mode that the server supervises: entry requirements, rewards and saved progress. Client and server
/// share the same instance in <see cref="BattleModes"/>. The server applies a result first, then the client.
/// </summary>
/// <param name="type">Type of the mode. Usually, it also determines which of the player's teams fights.</param>
public abstract class BattleMode(TypeMode type)
{
    public TypeMode Type => type;

    /// <summary>Request to enter a battle.</summary>
    public required OpCode StartRequest { get; init; }

    /// <summary>Request that reports a victory, or any result if <see cref="LoseRequest"/> is null.</summary>
    public required OpCode WinRequest { get; init; }

    /// <summary>
    /// Request that reports a defeat. Null if <see cref="WinRequest"/> reports both outcomes; <see cref="IsVictory"/> then
    /// tells them apart.
    /// </summary>
    public OpCode? LoseRequest { get; init; }

    /// <summary>Request to revive a hero; null if that isn't possible.</summary>
    public OpCode? ReviveRequest { get; init; }

    /// <summary>
    /// Request to continue with the next stage right after a victory, without paying again. Null if the player returns
    /// to the hub in between.
    /// </summary>
    public OpCode? ContinueRequest { get; init; }

    /// <summary>
    /// Request that saves the progress during the battle, in case the player never finishes it. Null if unfinished
    /// battles don't count.
    /// </summary>
    public OpCode? SaveRequest { get; init; }

    /// <summary>Feature that has to be unlocked. Null if the mode is available from the beginning, or has its own conditions.</summary>
    public FeatureType? RequiredFeature { get; init; }

    /// <summary>Additional rewards for watching ads after a victory.</summary>
    public AdBonus[] AdBonuses { get; init; } = [];

    /// <summary>Reads the request to enter a battle.</summary>
    public abstract BattleEntry ReadEntry(ByteBuf body);

    /// <param name="place">Place of the battle, as recorded by the server when the player entered. Some messages don't contain it.</param>
    public abstract BattleResultMessage ReadResult(ByteBuf body, BattlePlace place);

    /// <summary>Whether the result is a victory. Only relevant if <see cref="LoseRequest"/> is null.</summary>
    public virtual bool IsVictory(BattleResultMessage result) => true;

    /// <summary>Whether the result can have been achieved in the seconds since the battle began. Rejects manipulated results.</summary>
    public virtual bool IsPlausible(PlayerContext player, BattleResultMessage result, long seconds) => true;

    /// <summary>Returns the price and effect of entering, or the reason for a refusal.</summary>
    public abstract AccountChange Enter(PlayerContext player, BattleEntry entry);

    /// <summary>Returns the rewards of a victory. Must be called before <see cref="RecordVictory"/>.</summary>
    /// <param name="variant">See <see cref="BattleResultMessage.RewardVariant"/>.</param>
    public abstract IEnumerable<Resource> GetRewards(PlayerContext player, BattlePlace place, int variant = 0);

    /// <summary>Draws an additional random reward for a victory; null for none.</summary>
    public virtual Resource? DrawBonusReward(PlayerContext player, BattlePlace place, Random random) => null;

    /// <summary>Records a victory in the player's progress.</summary>
    public abstract void RecordVictory(PlayerContext player, BattlePlace place, BattleResultMessage result);

    /// <summary>Saves the progress of an unfinished battle.</summary>
    public virtual void SaveProgress(PlayerContext player, BattleResultMessage result) { }

    /// <summary>Whether saved progress still has to be rewarded, though the battle was abandoned.</summary>
    public virtual bool HasSavedProgress(PlayerContext player) => false;

    /// <summary>Called when the battle is lost, or abandoned for another one.</summary>
    public virtual void RecordDefeat(PlayerContext player) { }

    /// <summary>
    /// Returns the number of kills by enemy id. Modes whose messages don't contain them count all enemies of a battle that
    /// was won.
    /// </summary>
    public virtual Dictionary<int, int> GetKills(PlayerContext player, BattleResultMessage result, bool isWon) => result.KillsByEnemy;

    /// <summary>
    /// Returns the progress in quests from a finished battle, except for progress that was reported during the fight.
    /// Called before a victory is recorded.
    /// </summary>
    public abstract IEnumerable<QuestEvent> GetQuestEvents(PlayerContext player, BattleResultMessage result, bool isWon);

    /// <summary>Writes the response to <see cref="StartRequest"/>, whether the player was admitted or not.</summary>
    public virtual void WriteStartResponse(ByteBuf response, PlayerContext player, long battleId) => response.PutLong(battleId);

    /// <summary>
    /// Writes the response to <see cref="WinRequest"/>. If this request reports both outcomes, a defeat gets the same response
    /// without rewards.
    /// </summary>
    public virtual void WriteWinResponse(ByteBuf response, PlayerContext player, FullReward reward) => response.PutJson(reward);

    /// <summary>Returns the current season; 0 for modes without seasons. Battles that began in another season can't be continued.</summary>
    public virtual long SeasonOf(PlayerContext player) => 0;

    /// <summary>Returns the conditions for reviving a hero; null if that isn't possible.</summary>
    public virtual ReviveConfig? GetReviveConfig(PlayerContext player) => null;
}

/// <summary>Identifies where a battle takes place: a stage, a floor or a dungeon.</summary>
/// <param name="Id">Full id of the stage, or number of the floor, dungeon or map.</param>
/// <param name="Difficulty">Difficulty, if the id doesn't include it.</param>
public readonly record struct BattlePlace([property: JsonProperty("0")] int Id, [property: JsonProperty("1")] DifficultyLevel Difficulty = default);

/// <summary>Request to enter a battle.</summary>
/// <param name="Heroes">Ids of the heroes; null if the request doesn't contain them.</param>
/// <param name="HasWatchedAd">
/// Whether the player watched an ad, which replaces the price and strengthens the heroes. Null for modes whose response
/// doesn't repeat this.
/// </param>
public sealed record BattleEntry(BattlePlace Place, List<int>? Heroes = null, bool? HasWatchedAd = null);

/// <summary>Progress towards all quests of a type.</summary>
/// <param name="TargetId">Id of the hero or stage.</param>
public readonly record struct QuestEvent(QuestType Type, long Amount = 1, int TargetId = BaseQuestData.AnyTarget);

/// <summary>
/// Reward for watching an ad after a victory: multiplies some of the victory's rewards. Each ad bonus can be claimed
/// once per victory.
/// </summary>
/// <param name="SelectsReward">Selects the rewards that are multiplied.</param>
public sealed record AdBonus(OpCode OpCode, Predicate<Resource> SelectsReward)
{
    /// <summary>Reads from the request where the victory was won.</summary>
    public required Func<ByteBuf, BattlePlace> ReadPlace { get; init; }

    /// <summary>Returns the multiplier of the selected rewards; 1 if the ad isn't offered.</summary>
    public required Func<PlayerContext, BattlePlace, int> GetMultiplier { get; init; }

    /// <summary>Counts the ad towards the player's limits.</summary>
    public Action<IAccount> CountAd { get; init; } = static _ => { };
}
