namespace Eightfold.Server;

/// <summary>
/// Tells what runs when, and keeps how the player stands in the modes beside the campaign. Most of them run in seasons:
/// with a new one he begins anew.
/// </summary>
public sealed class SeasonFeature : Feature
{
    private const int FullHealth = 10000;
    private const int Heroes = 8;

    public SeasonFeature()
    {
        On(OpCode.EVENT_DATA_GET, TellStandings);
        Sends(PlayerDataType.EVENT_TIME, request => request.Answer.PutJson(Calendar));
        Sends<PlayerArena>(PlayerDataType.ARENA);
        Sends<PlayerTower>(PlayerDataType.TOWER);
        Sends<PlayerSurvival>(PlayerDataType.SURVIVAL);
        Sends<PlayerSurvival2>(PlayerDataType.SURVIVAL2);
        Sends<PlayerDailyDungeon>(PlayerDataType.DAILY_DUNGEON);
        Sends<PlayerHeroBoostVidevu>(PlayerDataType.VIDEVU_BOOST);
        Sends<PlayerHeroBoostRuziro>(PlayerDataType.RUZIRO_BOOST);
        Sends<PlayerHeroBoostRaredu>(PlayerDataType.RAREDU_BOOST);
        Sends<PlayerHeroBoostZezozir>(PlayerDataType.ZEZOZIR_BOOST);
        Sends<PlayerHeroBoostRudevav>(PlayerDataType.RUDEVAV_BOOST);
        Sends<PlayerHeroBoostDeraZududed>(PlayerDataType.DERA_ZUDUDED_BOOST);
    }

    private PlayerEventTimes Calendar => EventCalendar.Of(Server);

    protected internal override void Prepare(Account account) =>
        account.Get<PlayerArena>().Elo = Server.Rules<ArenaConfigData>(Loaders.ArenaConfig.Path).StartElo;

    protected internal override void BeginDay(Account account)
    {
        account.Get<PlayerDailyDungeon>().AdsTicketToday.Clear();
        var arena = account.Get<PlayerArena>();
        (arena.NumberTicketBuy, arena.AdsDaily, arena.AdsShopDaily, arena.NumberChangeOpponent) = (0, 0, 0, 0);
        var survival = account.Get<PlayerSurvival>();
        (survival.AdsTicketClaimed, survival.BoughtTicket) = (0, 0);
        BeginSeasons(account);
    }

    private LogicCode TellStandings(Request request)
    {
        var wanted = PlayerDataMask.Read(request.Body);
        var told = Server.Standings.Where(standing => wanted.Has((int)standing.Key))
            .Select(standing => (Event: standing.Key, Record: standing.Value(request.Account))).Where(standing => standing.Record is not null).ToList();
        told.Aggregate(new PlayerDataMask(), (mask, standing) => mask.With((int)standing.Event)).Serialize(request.Answer);
        foreach (var (_, record) in told)
        {
            request.Answer.PutBool(true);
            request.Answer.PutJson(record!);
        }
        return LogicCode.SUCCESS;
    }

    private void BeginSeasons(Account account)
    {
        var calendar = Calendar;
        if (calendar.GetEventTime(GameEventType.TOWER) is { } tower && account.Get<PlayerTower>() is var climbed && climbed.CurrentSeason != tower.Season)
        {
            (climbed.CurrentSeason, climbed.CurrentData) = (tower.Season, tower.DataId);
            climbed.CurrentDifficultFloor.Clear();
        }
        if (calendar.GetEventTime(GameEventType.SURVIVAL) is { } survival && account.Get<PlayerSurvival>() is var best && best.CurrentSeason != survival.Season)
            (best.CurrentSeason, best.HighestScoreInSeason, best.HighestWave, best.SavedLastMatch) = (survival.Season, 0, 0, null);
        if (calendar.GetEventTime(GameEventType.SURVIVAL2) is { } event2 && account.Get<PlayerSurvival2>() is var run && run.CurrentSeason != event2.Season)
            BeginRun(run, event2.Season);
    }

    /// <summary>Each season is fought with another hero.</summary>
    private static void BeginRun(PlayerSurvival2 run, int season)
    {
        (run.CurrentSeason, run.HeroId, run.SkinId) = (season, season % Heroes, -1);
        (run.PreviousSeasonRank, run.Rank) = (run.Rank, 0);
        (run.SavedWave, run.SavedHealth, run.TotalClearTime, run.CanRegenByAd) = (0, FullHealth, 0, false);
        run.RewardClaimed.Clear();
        run.ChoosingBuffCard.Clear();
        run.BuffCardMap.Clear();
    }
}
