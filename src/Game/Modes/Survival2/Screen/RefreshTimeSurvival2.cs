/*
 * Ties the season clock to the Survival 2 event and requests the run and basic info together on
 * renewal.
 */
namespace Eightfold;

/// <summary>Countdown to the end of the Survival 2 season.</summary>
public sealed class RefreshTimeSurvival2 : SeasonClock
{
    protected override GameEventType Event => GameEventType.SURVIVAL2;

    protected override string About => "survival2_desc";

    /// <summary>
    /// A missing run counts as outdated too.
    /// </summary>
    protected override bool IsOutdated(EventTime season) => DataAccountPlayer.PlayerSurvival2?.CurrentSeason != season.Season;

    protected override void Renew() => AccountDataHandler.GetPlayerData(PlayerDataType.SURVIVAL2, PlayerDataType.BASIC_INFO);
}
