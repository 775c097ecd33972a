namespace Eightfold;

/// <summary>The dungeons of the day. A ticket lets one in, and only a victory takes it.</summary>
public sealed class DungeonBattles() : BattleMode(TypeMode.DailyDungeon)
{
    /// <summary>A battle nowhere has the number 0, which is also that of the first dungeon.</summary>
    private const int First = 1;

    private const int DeraZududed = 7;

    public static BattlePlace PlaceOf(int dungeon, DifficultLevel difficulty) => new(dungeon + First, difficulty);

    public static DailyDungeonData? Find(int dungeon, Buyer player) => player.Rules.Get(Loaders.DataDailyDungeon).GetDailyDungeonData(dungeon);

    public override BattleWish ReadWish(ByteBuf body) => new(PlaceOf(body.GetByte(), (DifficultLevel)body.GetByte()));

    public override CompleteCampaignMessage ReadResult(ByteBuf body, BattlePlace place)
    {
        var end = body.GetJson<CompleteDungeonMessage>();
        return new CompleteCampaignMessage
        {
            StageId = PlaceOf(end.DungeonId, (DifficultLevel)end.Difficulty) == place ? place.Id : 0, StarBitMask = end.IsWin, ListHero = end.ListHeroUse,
            EnemyKilled = end.EnemyKilled, HighestCombo = end.HighestCombo, InGameStatisticsMessage = end.InGameStatisticsMessage,
        };
    }

    public override bool IsVictory(CompleteCampaignMessage result) => result.StarBitMask > 0;

    public override Deal Enter(Buyer player, BattleWish wish) =>
        !IsOpen(player, wish.Place) ? LogicCode.INVALID_INPUT_DATA
        : player.Info.IsEnough(DungeonOf(wish.Place, player)!.Cost) ? new Deal([], () => { }) : LogicCode.NOT_ENOUGH_RESOURCES;

    public static List<Resource> PayOf(Buyer player, BattlePlace place) => DungeonOf(place, player)?.GetDungeonElement(place.Difficulty)?.Rewards ?? [];

    /// <summary>Who has spent the ticket elsewhere meanwhile wins nothing.</summary>
    public override IEnumerable<Resource> Spoils(Buyer player, BattlePlace place, int variant = 0) =>
        DungeonOf(place, player) is { } dungeon && player.Info.IsEnough(dungeon.Cost) ? PayOf(player, place) : [];

    public override void Conquer(Buyer player, BattlePlace place, CompleteCampaignMessage result)
    {
        player.Info.TryPay(DungeonOf(place, player)!.Cost, player.Rules);
        player.Account.Get<PlayerDailyDungeon>().CompleteDungeon(place.Id - First, (int)place.Difficulty);
    }

    public override IEnumerable<Deed> Deeds(Buyer player, CompleteCampaignMessage result, bool isWon) =>
        isWon ? DeedsIn(result.StageId - First, result.ListHero) : [];

    public override void TellVictory(ByteBuf answer, Buyer player, FullReward pay) { }

    /// <summary>The reward of one that he has beaten, for two tickets and no fight.</summary>
    public static Deal Skip(Buyer player, int dungeon, DifficultLevel difficulty) =>
        IsBeaten(player, dungeon, difficulty) ? new Deal(Find(dungeon, player)!.CostToSkip, () => { }) : LogicCode.INVALID_INPUT_DATA;

    /// <summary>Another ticket for a video.</summary>
    public static Deal WatchAdvert(Buyer player, int dungeon)
    {
        var record = player.Account.Get<PlayerDailyDungeon>();
        return Find(dungeon, player) is { } row && record.GetDailyAdsViewLimit(dungeon) < row.MostAdverts(player)
            ? new Deal([], () => record.AdsTicketToday[dungeon] = record.GetDailyAdsViewLimit(dungeon) + 1) : LogicCode.INVALID_INPUT_DATA;
    }

    public static bool IsBeaten(Buyer player, int dungeon, DifficultLevel difficulty) =>
        Find(dungeon, player)?.GetDungeonElement(difficulty) is not null
            && player.Account.Get<PlayerDailyDungeon>().GetMaxDifficulty(dungeon) > (int)difficulty;

    /// <summary>What quests hear of a dungeon that is done.</summary>
    public static IEnumerable<Deed> DeedsIn(int dungeon, List<int> heroes) =>
        [
            new(QuestType.DAILY_DUNGEON_WIN, Target: dungeon),
            .. heroes.Contains(DeraZududed) ? [new Deed(QuestType.DERA_ZUDUDED_WIN_DAILY_DUNGEON)] : (Deed[])[]
        ];

    private static bool IsOpen(Buyer player, BattlePlace place) =>
        DungeonOf(place, player)?.GetDungeonElement(place.Difficulty) is not null
            && player.Account.Get<PlayerDailyDungeon>().GetMaxDifficulty(place.Id - First) >= (int)place.Difficulty;

    private static DailyDungeonData? DungeonOf(BattlePlace place, Buyer player) => Find(place.Id - First, player);
}
