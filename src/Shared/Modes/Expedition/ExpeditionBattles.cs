namespace Eightfold;

/// <summary>
/// Expeditions: a map item leads to a destination and allows a limited number of tries. The destination is fixed when
/// an expedition begins, even if the map changes afterwards.
/// </summary>
public sealed class ExpeditionBattles() : BattleMode(TypeMode.EventExpedition)
{
    /// <summary>
    /// Returns a destination's table for the current run of the event, or for the latest one: expeditions that began
    /// before the event ended are still rewarded.
    /// </summary>
    public static ExpeditionDestination? DestinationOf(PlayerContext player, int destinationId) => RunFor(player) is { } run
        ? player.Rules.Get(AssetPaths.ExpeditionDestinations).GetEventCollection(run.DataId)?.Content[destinationId] : null;

    /// <summary>Whether expeditions can begin now.</summary>
    public static bool IsOpen(PlayerContext player) => player.Events.GetActiveRun(GameEventType.EVENT_EXPEDITION_MAP_CHALLENGE, player.Rules.Now) is not null;

    /// <summary>Returns the price of a new destination for a map. The server draws the destination.</summary>
    public static AccountChange Reroll(PlayerContext player, int uid) =>
        !IsOpen(player) ? LogicCode.EVENT_OVER : MapOf(player, uid) is not null && RunFor(player) is { } run
        ? new AccountChange([player.Rules.Get(AssetPaths.ExpeditionRerollPrice).GetEventCollection(run.DataId)!.Content.Cost], () => { })
        : LogicCode.INVALID_INPUT_DATA;

    public override BattleEntry ReadEntry(ByteBuf body) => new(PlaceOf(body.GetInt(), body.GetShort()));

    public override BattleResultMessage ReadResult(ByteBuf body, BattlePlace place)
    {
        var message = body.GetJson<ExpeditionResultMessage>();
        return new BattleResultMessage
        {
            StageId = PlaceOf(message.MapUid, message.MapRarity) == place ? place.Id : 0, HeroIds = message.HeroIds,
            KillsByEnemy = message.KillsByEnemy, HighestCombo = message.HighestCombo, Statistics = message.Statistics,
        };
    }

    /// <summary>Returns the change that pays the price and uses up one of the map's tries. A map without any tries left is removed.</summary>
    public override AccountChange Enter(PlayerContext player, BattleEntry entry)
    {
        if (!IsOpen(player)) return LogicCode.EVENT_OVER;
        if (MapOf(player, entry.Place.Id) is not { } map || map.Id != RarityOf(entry.Place) || DestinationOf(player, map.Id) is not { } destination)
            return LogicCode.INVALID_INPUT_DATA;
        return new AccountChange([destination.Cost], () =>
        {
            if (--map.TriesLeft == 0) player.Account.Bag.ExpeditionMaps.Remove(map);
        });
    }

    public override IEnumerable<Resource> GetRewards(PlayerContext player, BattlePlace place, int variant = 0) =>
        DestinationOf(player, RarityOf(place))?.Rewards ?? [];

    /// <summary>Draws one of the possible additional rewards, or none.</summary>
    public override Resource? DrawBonusReward(PlayerContext player, BattlePlace place, Random random) =>
        DestinationOf(player, RarityOf(place)) is { RandomRewards: var rewards } && random.Next(rewards.Count + 1) is var index && index < rewards.Count
            ? rewards[index]
            : null;

    public override void RecordVictory(PlayerContext player, BattlePlace place, BattleResultMessage result)
    {
        var record = (PlayerEventExpeditionChallenge)player.Account.Get(GameEventType.EVENT_EXPEDITION_MAP_CHALLENGE,
            LiveEvents.ExpeditionChallenge.CreateRecord);
        record.CompletedExpeditions[RarityOf(place)] = record.CompletedExpeditions.GetValueOrDefault(RarityOf(place)) + 1;
    }

    public override IEnumerable<QuestEvent> GetQuestEvents(PlayerContext player, BattleResultMessage result, bool isWon) => [];

    public override long SeasonOf(PlayerContext player) => RunFor(player)?.Season ?? 0;

    /// <summary>
    /// Returns the place of an expedition. Its difficulty holds the rarity of the map, which is the same number as
    /// <see cref="ExpeditionMap.Id"/>.
    /// </summary>
    internal static BattlePlace PlaceOf(int uid, int rarity) => new(uid, (DifficultyLevel)rarity);

    private static int RarityOf(BattlePlace place) => (int)place.Difficulty;

    private static ExpeditionMap? MapOf(PlayerContext player, int uid) =>
        player.Account.Bag.ExpeditionMaps.Find(map => map.UId == uid && map.TriesLeft > 0);

    private static EventRun? RunFor(PlayerContext player) => player.Events.GetRun(GameEventType.EVENT_EXPEDITION_MAP_CHALLENGE);
}
