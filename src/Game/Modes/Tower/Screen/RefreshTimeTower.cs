namespace Eightfold;

/// <summary>How long this tower stands; what is said about it depends on its side.</summary>
public sealed class RefreshTimeTower : SeasonClock
{
    public DifficultLevel CurrentDifficult { get; set; } = DifficultLevel.Normal;

    protected override GameEventType Event => GameEventType.TOWER;

    protected override string About => $"{CurrentDifficult.ToString().ToLowerInvariant()}_tower_info";

    protected override bool IsOutdated(EventTime season) => DataAccountPlayer.PlayerTower?.CurrentSeason != season.Season;

    protected override void Renew() => AccountDataHandler.GetPlayerData(PlayerDataType.TOWER, PlayerDataType.BASIC_INFO);
}
