namespace Eightfold;

/// <summary>The tower: one floor after the other, and each is paid once.</summary>
public sealed class TowerBattles() : BattleMode(TypeMode.TowerMode)
{
    public static readonly Encore Twice = new(OpCode.TOWER_WIN_ADS, static _ => true)
    {
        Read = static body =>
        {
            var difficulty = (DifficultLevel)body.GetInt();
            return new BattlePlace(body.GetInt(), difficulty);
        },
        Times = static (player, floor) => Find(floor, player.Rules)?.Ads == true ? 2 : 1,
    };

    public override BattleWish ReadWish(ByteBuf body)
    {
        var wish = body.GetJson<TowerPlayMessage>();
        return new BattleWish(new(wish.FloorId, (DifficultLevel)wish.Difficulty), wish.ListHero);
    }

    public override CompleteCampaignMessage ReadResult(ByteBuf body, BattlePlace place)
    {
        var end = body.GetJson<TowerEndMessage>();
        return new CompleteCampaignMessage
        {
            StageId = place.Id, ListHero = body.GetIntList(), EnemyKilled = end.EnemyKilled, HighestCombo = end.HighestCombo,
            InGameStatisticsMessage = end.InGameStatisticsMessage,
        };
    }

    public override Deal Enter(Buyer player, BattleWish wish)
    {
        if (Find(wish.Place, player.Rules) is not { } floor || wish.Heroes is not { Count: > 0 } heroes || !player.Account.Heroes.IsTeam(heroes))
            return LogicCode.INVALID_INPUT_DATA;
        return floor.FloorId == player.Account.Get<PlayerTower>().CalculateCurrentFloor((int)wish.Place.Difficulty) + 1
            ? new Deal([floor.Cost], () => { }) : LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
    }

    public override IEnumerable<Resource> Spoils(Buyer player, BattlePlace place, int variant) => Find(place, player.Rules)!.Rewards;

    public override void Conquer(Buyer player, BattlePlace place, CompleteCampaignMessage result) =>
        player.Account.Get<PlayerTower>().ComputeCurrentDifficultFloor(place.Id, (int)place.Difficulty);

    public override IEnumerable<Deed> Deeds(Buyer player, CompleteCampaignMessage result, bool isWon) => [new(QuestType.PLAY_HELL_TOWER)];

    public override long SeasonOf(Buyer player) => player.Account.Get<PlayerTower>().CurrentSeason;

    private static ConfigTowerElementData? Find(BattlePlace place, RuleBook rules) =>
        ConfigTowerFollowModeData.Of(place.Difficulty, rules)?.CalculateConfigTowerElementData(place.Id);
}
