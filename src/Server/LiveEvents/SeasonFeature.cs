/*
 * Registers the player data for event times, the tower, both survival modes and the hero lands,
 * and moves accounts from one season of a mode to the next. SeasonalModes ties each mode to its
 * event and to the account's record. EndSeasons walks that table and compares the season number in
 * the record with that of the calendar's run, so a second call in the same season finds nothing to
 * do.
 */
namespace Eightfold.Server;

/// <summary>
/// Sends the event times, and the players' progress in the game modes beside the campaign. When a season of such a mode
/// ends, mails the rewards and resets the progress.
/// </summary>
public sealed class SeasonFeature : Feature
{
    private static readonly (TypeMode Mode, GameEventType Event, Func<Account, ISeasonRecord> Record)[] SeasonalModes =
    [
        (TypeMode.TowerMode, GameEventType.TOWER, account => account.Get<PlayerTower>()),
        (TypeMode.SurvivalMode, GameEventType.SURVIVAL, account => account.Get<PlayerSurvival>()),
        (TypeMode.Survival2Mode, GameEventType.SURVIVAL2, account => account.Get<PlayerSurvival2>()),
    ];

    public SeasonFeature()
    {
        RegisterPart(PlayerDataType.EVENT_TIME, request => request.Answer.PutJson(EventCalendar.Of(Server, request.Account)));
        RegisterPart<PlayerTower>(PlayerDataType.TOWER);
        RegisterPart<PlayerSurvival>(PlayerDataType.SURVIVAL);
        RegisterPart<PlayerSurvival2>(PlayerDataType.SURVIVAL2);
        foreach (var land in Land.HeroLands) RegisterPart(land.ProgressDataType, request => request.Answer.PutJson(LandOf(request.Account, land)));
    }

    /// <summary>Returns the player's progress in a hero's land.</summary>
    internal static PlayerLand LandOf(Account account, Land land) => (PlayerLand)land.RecordOf(account);

    protected internal override void BeginDay(Account account)
    {
        var survival = account.Get<PlayerSurvival>();
        (survival.AdTicketsToday, survival.BoughtTicketsToday) = (0, 0);
    }

    protected internal override void EndSeasons(Account account, TypeMode? currentMode)
    {
        var calendar = EventCalendar.Of(Server);
        foreach (var (mode, type, record) in SeasonalModes)
        {
            // The mode in currentMode is passed over and keeps its old season number, so it is
            // still due at a later call without that mode.
            if (mode == currentMode || calendar.GetRun(type) is not { } season || record(account) is not { } progress
                || progress.CurrentSeason == season.Season)
                continue;
            // Has to run before the next line overwrites the old number: with 4 stored and 5
            // running, the mail is for season 4. A stored 0 means that there is no earlier season
            // to reward.
            if (progress.CurrentSeason > 0) Server.Feature<RankingFeature>().SeasonBoards.MailReward(account, type, (int)progress.CurrentSeason);
            progress.CurrentSeason = season.Season;
            progress.BeginSeason(season);
            if (progress is PlayerSurvival2 run) run.SelectCostume(Server.GetTable(AssetPaths.Costumes));
            // Outside the check for an earlier season, so the first season also brings the initial
            // tickets.
            if (type == GameEventType.SURVIVAL)
                Server.Treasury.Give(account,
                    new Resource(ResourceType.Money, (int)MoneyType.SurvivalTicket, Server.GetTable(AssetPaths.SurvivalConfig).InitialTickets));
        }
    }
}
