namespace Eightfold;

/// <summary>Daily dungeons. Entering requires a ticket, but only a victory uses it up.</summary>
public sealed class DungeonBattles() : BattleMode(TypeMode.DailyDungeon)
{
    /// <summary>Offset of the place id: dungeons are numbered from 0, but place 0 means "no battle".</summary>
    private const int PlaceIdOffset = 1;

    public static BattlePlace PlaceOf(int dungeonId, DifficultyLevel difficulty) => new(dungeonId + PlaceIdOffset, difficulty);

    public static DailyDungeonData? Find(int dungeonId, PlayerContext player) => player.Rules.Get(AssetPaths.DailyDungeonTable).GetDailyDungeonData(dungeonId);

    public override BattleEntry ReadEntry(ByteBuf body) => new(PlaceOf(body.GetByte(), (DifficultyLevel)body.GetByte()));

    public override BattleResultMessage ReadResult(ByteBuf body, BattlePlace place)
    {
        var message = body.GetJson<DungeonResultMessage>();
        return new BattleResultMessage
        {
            StageId = PlaceOf(message.DungeonId, (DifficultyLevel)message.Difficulty) == place ? place.Id : 0, StarMask = message.IsWin,
            HeroIds = message.HeroIds,
            KillsByEnemy = message.KillsByEnemy, HighestCombo = message.HighestCombo, Statistics = message.Statistics,
        };
    }

    public override bool IsVictory(BattleResultMessage result) => result.StarMask > 0;

    public override AccountChange Enter(PlayerContext player, BattleEntry entry) =>
        !IsOpen(player, entry.Place) ? LogicCode.INVALID_INPUT_DATA
        : player.Info.CanAfford(DungeonOf(entry.Place, player)!.Cost) ? new AccountChange([], () => { }) : LogicCode.NOT_ENOUGH_RESOURCES;

    public static List<Resource> RewardsOf(PlayerContext player, BattlePlace place) =>
        DungeonOf(place, player)?.GetDifficulty(place.Difficulty)?.Rewards ?? [];

    /// <summary>Returns the rewards of a victory. Empty if the player spent the ticket elsewhere during the battle.</summary>
    public override IEnumerable<Resource> GetRewards(PlayerContext player, BattlePlace place, int variant = 0) =>
        DungeonOf(place, player) is { } dungeon && player.Info.CanAfford(dungeon.Cost) ? RewardsOf(player, place) : [];

    public override void RecordVictory(PlayerContext player, BattlePlace place, BattleResultMessage result)
    {
        player.Info.TryPay(DungeonOf(place, player)!.Cost, player.Rules);
        player.Account.Get<PlayerDailyDungeon>().CompleteDungeon(place.Id - PlaceIdOffset, (int)place.Difficulty);
    }

    public override IEnumerable<QuestEvent> GetQuestEvents(PlayerContext player, BattleResultMessage result, bool isWon) =>
        isWon ? QuestEventsOf(result.StageId - PlaceIdOffset, result.HeroIds) : [];

    public override void WriteWinResponse(ByteBuf response, PlayerContext player, FullReward reward) { }

    /// <summary>
    /// Returns the change that claims a dungeon's rewards without a battle, for a dungeon ticket and a skip ticket. The
    /// player must have beaten the dungeon in this difficulty before.
    /// </summary>
    public static AccountChange Skip(PlayerContext player, int dungeonId, DifficultyLevel difficulty) =>
        IsBeaten(player, dungeonId, difficulty) ? new AccountChange(Find(dungeonId, player)!.CostToSkip, () => { }) : LogicCode.INVALID_INPUT_DATA;

    /// <summary>Returns the change that counts a ticket for watching an ad towards the dungeon's daily limit. The caller grants the ticket.</summary>
    public static AccountChange ClaimAdTicket(PlayerContext player, int dungeonId)
    {
        var record = player.Account.Get<PlayerDailyDungeon>();
        return Find(dungeonId, player) is { } row && record.GetAdTicketsToday(dungeonId) < row.MaxAdTicketsFor(player)
            ? new AccountChange([], () => record.AdTicketsToday[dungeonId] = record.GetAdTicketsToday(dungeonId) + 1) : LogicCode.INVALID_INPUT_DATA;
    }

    public static bool IsBeaten(PlayerContext player, int dungeonId, DifficultyLevel difficulty) =>
        Find(dungeonId, player)?.GetDifficulty(difficulty) is not null
            && player.Account.Get<PlayerDailyDungeon>().GetMaxDifficulty(dungeonId) > (int)difficulty;

    /// <summary>Returns the progress in quests from a completed dungeon.</summary>
    public static IEnumerable<QuestEvent> QuestEventsOf(int dungeonId, List<int> heroes) =>
        [
            new(QuestType.DAILY_DUNGEON_WIN, TargetId: dungeonId),
            .. heroes.Contains(PlayerHeroes.DeraZududedId) ? [new QuestEvent(QuestType.DERA_ZUDUDED_WIN_DAILY_DUNGEON)] : (QuestEvent[])[]
        ];

    private static bool IsOpen(PlayerContext player, BattlePlace place) =>
        DungeonOf(place, player)?.GetDifficulty(place.Difficulty) is not null
            && player.Account.Get<PlayerDailyDungeon>().GetMaxDifficulty(place.Id - PlaceIdOffset) >= (int)place.Difficulty;

    private static DailyDungeonData? DungeonOf(BattlePlace place, PlayerContext player) => Find(place.Id - PlaceIdOffset, player);
}
