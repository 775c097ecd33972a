/*
 * Ties the shared season countdown to survival: which event to follow, which text to show, when
 * the player's data is behind and what to request then.
 */
namespace Eightfold;

/// <summary>Countdown to the end of the survival season.</summary>
public sealed class SurvivalCountdown : SeasonCountdown
{
    protected override GameEventType Event => GameEventType.SURVIVAL;

    protected override string DescriptionKey => "survival_desc";

    /// <summary>
    /// Also true while no survival data is loaded, since null doesn't equal a season number.
    /// </summary>
    protected override bool IsOutdated(EventRun season) => DataAccountPlayer.PlayerSurvival?.CurrentSeason != season.Season;

    protected override void Reload()
    {
        AccountDataHandler.RequestParts(PlayerDataType.SURVIVAL, PlayerDataType.BASIC_INFO);
        RankingHandler.RequestLeaderboards(RankingType.RANKING_SURVIVAL);
    }
}
