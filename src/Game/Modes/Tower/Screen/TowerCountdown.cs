namespace Eightfold;

/// <summary>Countdown to the end of the tower's season. The description depends on the difficulty.</summary>
public sealed class TowerCountdown : SeasonCountdown
{
    public DifficultyLevel Difficulty { get; set; } = DifficultyLevel.Normal;

    protected override GameEventType Event => GameEventType.TOWER;

    protected override string DescriptionKey => $"{Difficulty.ToString().ToLowerInvariant()}_tower_info";

    /// <summary>Floors are rewarded at once, so nothing is mailed.</summary>
    protected override string EndMessageKey => "season_ended";

    protected override bool IsOutdated(EventRun season) => DataAccountPlayer.PlayerTower?.CurrentSeason != season.Season;

    protected override void Reload() => AccountDataHandler.RequestParts(PlayerDataType.TOWER, PlayerDataType.BASIC_INFO);
}
