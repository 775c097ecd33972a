/*
 * Supplies the season countdown with the survival event, its description key, the test for stale
 * player data and the requests that renew it.
 */
namespace Eightfold;

/// <summary>Countdown to the end of the survival season.</summary>
public sealed class RefreshTimeSurvival : SeasonCountdown
{
    protected override GameEventType Event => GameEventType.SURVIVAL;

    protected override string DescriptionKey => "survival_desc";

    /// <summary>
    /// Missing survival data gives null, which differs from a season number and so counts as
    /// outdated, too.
    /// </summary>
    protected override bool IsOutdated(EventTime season) => DataAccountPlayer.PlayerSurvival?.CurrentSeason != season.Season;

    protected override void Reload()
    {
        AccountDataHandler.GetPlayerData(PlayerDataType.SURVIVAL, PlayerDataType.BASIC_INFO);
        RankingHandler.GetRankingData(RankingType.RANKING_SURVIVAL);
    }
}
