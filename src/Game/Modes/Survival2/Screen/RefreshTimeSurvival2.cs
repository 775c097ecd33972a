namespace Eightfold;

/// <summary>How long the season of the ladder lasts.</summary>
public sealed class RefreshTimeSurvival2 : SeasonClock
{
    protected override GameEventType Event => GameEventType.SURVIVAL2;

    protected override string About => "survival2_desc";

    protected override bool IsOutdated(EventTime season) => DataAccountPlayer.PlayerSurvival2?.CurrentSeason != season.Season;

    protected override void Renew() => AccountDataHandler.GetPlayerData(PlayerDataType.SURVIVAL2, PlayerDataType.BASIC_INFO);
}
