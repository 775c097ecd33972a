/*
 * Draws one stage of the map from the player's progress and opens the stage's popup on a click.
 * UpdateInfo must run first: it stores the stage id and the unlocked state, and Open reads both
 * later without asking the progress again. A node therefore stays as it was drawn until UpdateInfo
 * is called anew.
 */
namespace Eightfold;

/// <summary>A stage on the map of the campaign.</summary>
public sealed class ModuleItemNodeLevel : SceneComponent
{
    private bool _isUnlocked;

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Plate { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private SceneObject Lock { get; set; } = null!;

    /// <summary>Shines around the stage to play next.</summary>
    [FromTemplate] private SceneObject CheckPoint { get; set; } = null!;

    [FromTemplate] private Image[] Stars { get; set; } = [];

    public int FullStageId { get; private set; }

    public void UpdateInfo(int fullStageId, LandProgress progress)
    {
        FullStageId = fullStageId;
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(fullStageId);
        var (isWon, isNext) = (progress.IsCompletedStage(fullStageId), progress.NextStage == fullStageId);
        _isUnlocked = progress.IsUnlocked(map, stage, difficulty);
        // Being next takes precedence over being won, so a stage that is both gets the plate of
        // the next one.
        Plate.Sprite = World.Assets.Sprite(isNext ? "map/node_next" : isWon ? "map/node_won" : "map/node_locked");
        Label.Content = $"{stage}";
        Label.Color = Color.Hex(isNext ? "#2A1606" : "#F2F4FA");
        Label.Object.ActiveSelf = _isUnlocked;
        Lock.ActiveSelf = !_isUnlocked;
        CheckPoint.ActiveSelf = isNext;
        // Used as a count, not as a bit mask: with 2 stars won, images 0 and 1 are filled and
        // later ones stay open. Without a campaign record it is 0.
        var won = DataAccountPlayer.PlayerCampaign?.GetNumberStar(fullStageId) ?? 0;
        for (var i = 0; i < Stars.Length; i++)
        {
            Stars[i].Object.ActiveSelf = _isUnlocked;
            Stars[i].Sprite = World.Assets.Sprite(i < won ? "result/star" : "result/star_open");
        }
    }

    /// <summary>Shows what waits there.</summary>
    public void Open()
    {
        if (_isUnlocked) MainMenuCanvas.Open<ModuleItemStageInfo>(MainMenuPanelType.StageInfoPopup)?.Show(FullStageId);
        else AndroidUtils.ShowToast("you_have_not_completed_this_stage".Localize());
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Open());
}
