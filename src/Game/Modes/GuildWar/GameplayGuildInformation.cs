namespace Eightfold;

/// <summary>HUD of a guild war battle: the stage, and the player's contribution so far.</summary>
public sealed class GameplayGuildInformation : SceneComponent
{
    private float _shown = -1;

    [FromTemplate] private Text ShareTxt { get; set; } = null!;
    [FromTemplate] private Text StageTxt { get; set; } = null!;

    protected override void OnFirstFrame() => StageTxt.Key = $"war_stage_{ManagerGuildMode.Stage}";

    protected override void OnEveryFrame()
    {
        if (ManagerModeBase.Instance is not ManagerGuildMode { Share: var share } || share == _shown) return;
        _shown = share;
        ShareTxt.Content = string.Create(Text.Culture, $"{"war_share".Localize()}  {share:N2}%");
    }
}
