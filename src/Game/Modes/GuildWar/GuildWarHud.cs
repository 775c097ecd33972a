/*
 * Writes the stage label once, then polls the running battle every frame and rewrites the
 * contribution text only when the number has changed.
 */
namespace Eightfold;

/// <summary>HUD of a guild war battle: the stage, and the player's contribution so far.</summary>
public sealed class GuildWarHud : SceneComponent
{
    /// <summary>
    /// Starts at -1 so that a first contribution of 0 counts as a change.
    /// </summary>
    private float _shownContribution = -1;

    [FromTemplate] private Text ContributionTxt { get; set; } = null!;
    [FromTemplate] private Text StageTxt { get; set; } = null!;

    protected override void OnFirstFrame() => StageTxt.Key = $"war_stage_{GuildWarBattle.StageId}";

    protected override void OnEveryFrame()
    {
        if (ManagerModeBase.Instance is not GuildWarBattle { Contribution: var contribution } || contribution == _shownContribution) return;
        _shownContribution = contribution;
        ContributionTxt.Content = string.Create(Text.Culture, $"{"war_share".Localize()}  {contribution:N2}%");
    }
}
