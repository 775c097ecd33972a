namespace Eightfold;

/// <summary>Countdown to the end of the tower's season. The description depends on the difficulty.</summary>
public sealed class RefreshTimeTower : SeasonCountdown
{
    public DifficultLevel CurrentDifficult { get; set; } = DifficultLevel.Normal;

    protected override GameEventType Event => GameEventType.TOWER;

    protected override string DescriptionKey => $"{CurrentDifficult.ToString().ToLowerInvariant()}_tower_info";

    protected override bool IsOutdated(EventTime season) => DataAccountPlayer.PlayerTower?.CurrentSeason != season.Season;

    protected override void Reload() => AccountDataHandler.GetPlayerData(PlayerDataType.TOWER, PlayerDataType.BASIC_INFO);
}
