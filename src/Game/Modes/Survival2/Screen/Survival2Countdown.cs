/*
 * Supplies the season countdown with the Survival 2 event, its description and the account parts
 * to reload.
 */
namespace Eightfold;

/// <summary>Countdown to the end of the Survival 2 season.</summary>
public sealed class Survival2Countdown : SeasonCountdown
{
    protected override GameEventType Event => GameEventType.SURVIVAL2;

    protected override string DescriptionKey => "survival2_desc";

    /// <summary>
    /// Without a loaded run the comparison is with null, which also counts as outdated.
    /// </summary>
    protected override bool IsOutdated(EventRun season) => DataAccountPlayer.PlayerSurvival2?.CurrentSeason != season.Season;

    protected override void Reload() => AccountDataHandler.RequestParts(PlayerDataType.SURVIVAL2, PlayerDataType.BASIC_INFO);
}
