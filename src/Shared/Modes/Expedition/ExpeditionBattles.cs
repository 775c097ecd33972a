namespace Eightfold;

/// <summary>
/// Expeditions: a map out of the bag leads to its land once for each of its tries. Where that is, is settled when one
/// sets out, whatever becomes of the map meanwhile.
/// </summary>
public sealed class ExpeditionBattles() : BattleMode(TypeMode.EventExpedition)
{
    /// <summary>What a land asks and gives in this run, or in the latest one: who was on his way when it ended is paid.</summary>
    public static EventExpeditionMapReward? LandOf(Buyer player, int land) => RunFor(player) is { } run
        ? player.Rules.Get(Loaders.EventExpeditionMapRewardData).GetEventCollection(run.DataId)?.Content[land] : null;

    /// <summary>Whether anybody can set out now.</summary>
    public static bool IsOpen(Buyer player) => player.Events.Running(GameEventType.EVENT_EXPEDITION_MAP_CHALLENGE, player.Rules.Now) is not null;

    /// <summary>Has the map lead to another land. Which one, the server draws.</summary>
    public static Deal Reroll(Buyer player, int uid) => !IsOpen(player) ? LogicCode.EVENT_OVER : MapOf(player, uid) is not null && RunFor(player) is { } run
        ? new Deal([player.Rules.Get(Loaders.EventExpeditionRerollCostData).GetEventCollection(run.DataId)!.Content.Cost], () => { })
        : LogicCode.INVALID_INPUT_DATA;

    public override BattleWish ReadWish(ByteBuf body) => new(PlaceOf(body.GetInt(), body.GetShort()));

    public override CompleteCampaignMessage ReadResult(ByteBuf body, BattlePlace place)
    {
        var end = body.GetJson<CompletePlayEventExpeditionMessage>();
        return new CompleteCampaignMessage
        {
            StageId = PlaceOf(end.ItemMapUid, end.Rarity) == place ? place.Id : 0, ListHero = end.ListHero,
            EnemyKilled = end.EnemyKilled, HighestCombo = end.HighestCombo, InGameStatisticsMessage = end.InGameStatisticsMessage,
        };
    }

    /// <summary>A map whose tries are used up is gone.</summary>
    public override Deal Enter(Buyer player, BattleWish wish)
    {
        if (!IsOpen(player)) return LogicCode.EVENT_OVER;
        if (MapOf(player, wish.Place.Id) is not { } map || map.Id != LandIn(wish.Place) || LandOf(player, map.Id) is not { } land)
            return LogicCode.INVALID_INPUT_DATA;
        return new Deal([land.Cost], () =>
        {
            if (--map.NumberTry == 0) player.Account.Bag.ItemMapExpeditions.Remove(map);
        });
    }

    public override IEnumerable<Resource> Spoils(Buyer player, BattlePlace place, int variant = 0) => LandOf(player, LandIn(place))?.Rewards ?? [];

    /// <summary>One of the things that may lie there, or nothing.</summary>
    public override Resource? Find(Buyer player, BattlePlace place, Random dice) =>
        LandOf(player, LandIn(place)) is { RewardRandoms: var things } && dice.Next(things.Count + 1) is var drawn && drawn < things.Count
            ? things[drawn]
            : null;

    public override void Conquer(Buyer player, BattlePlace place, CompleteCampaignMessage result)
    {
        var record = (PlayerEventExpeditionChallenge)player.Account.Get(GameEventType.EVENT_EXPEDITION_MAP_CHALLENGE, LiveEvents.ExpeditionChallenge.Begin);
        record.MapClear[LandIn(place)] = record.MapClear.GetValueOrDefault(LandIn(place)) + 1;
    }

    public override IEnumerable<Deed> Deeds(Buyer player, CompleteCampaignMessage result, bool isWon) => [];

    public override long SeasonOf(Buyer player) => RunFor(player)?.Season ?? 0;

    /// <summary>The lands are numbered by the rarity of their maps, and that is how hard they are.</summary>
    internal static BattlePlace PlaceOf(int uid, int rarity) => new(uid, (DifficultLevel)rarity);

    private static int LandIn(BattlePlace place) => (int)place.Difficulty;

    private static PlayerItemMap? MapOf(Buyer player, int uid) => player.Account.Bag.ItemMapExpeditions.Find(map => map.UId == uid && map.NumberTry > 0);

    private static EventTime? RunFor(Buyer player) => player.Events.GetEventTime(GameEventType.EVENT_EXPEDITION_MAP_CHALLENGE);
}
