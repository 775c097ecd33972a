using System.Numerics;

namespace Eightfold;

/// <summary>Card of a campaign world, with an image of each map. Expands under the pointer.</summary>
public sealed class WorldCard : SceneComponent
{
    private const float SlantWidth = 68, BorderWidth = 3;

    private int _worldId;

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private SlantedImage Frame { get; set; } = null!;
    [FromTemplate] private WorldCardMap[] Maps { get; set; } = [];

    [FromTemplate] private Text WorldNumberText { get; set; } = null!;

    /// <summary>Stage that unlocks the world.</summary>
    [FromTemplate] private Text ConditionTxt { get; set; } = null!;

    [FromTemplate] private SceneObject Lock { get; set; } = null!;

    /// <summary>Shown if a star reward can be claimed in this world.</summary>
    [FromTemplate] private UiTransform Badge { get; set; } = null!;

    [FromTemplate] private Button ContinueButton { get; set; } = null!;
    [FromTemplate] private Text NextStage { get; set; } = null!;

    public bool IsPointedAt => Button.State != ControlState.Normal || ContinueButton.State != ControlState.Normal;

    public bool IsUnlocked { get; private set; }

    private static CampaignConfig Config => AssetPaths.CampaignConfig.Get()!;

    public void Show(int worldId)
    {
        _worldId = worldId;
        var requiredStage = Config.GetStageUnlockingWorld(worldId);
        IsUnlocked = MapLevelManager.Campaign.IsWorldUnlocked(worldId);
        var maps = Config.GetMaps(worldId, DifficultyLevel.Normal);
        for (var i = 0; i < Maps.Length; i++) Maps[i].Show(maps[i], IsUnlocked);
        WorldNumberText.Content = UtilityGame.Format("world_number".Localize(), worldId).ToUpper();
        Lock.ActiveSelf = !IsUnlocked;
        Badge.Object.ActiveSelf = CampaignExtensions.HasUnclaimedStarRewardIn(worldId);
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(requiredStage);
        ConditionTxt.Content = UtilityGame.Format(TextKeys.PASS_STAGE_TO_UNLOCK_FEATURE.Localize(), map, stage, UtilityGame.GetDifficultyName(difficulty));
        var next = CampaignHelper.ExpandFullStageId(MapLevelManager.Campaign.NextStageId);
        NextStage.Content = next.World == worldId ? $"{next.MapId}–{next.StageId} {UtilityGame.GetMapName(next.MapId)}"
            : $"{UtilityGame.GetMapName(maps[^1])}, {UtilityGame.GetDifficultyName(DifficultyLevel.Nightmare)}";
    }

    /// <param name="expansion">How far the card is expanded, from 0 to 1.</param>
    /// <param name="isFirst">Whether the card is the first one, whose left edge is vertical. The right edge of the last one is vertical too.</param>
    public void SetLayout(float left, float width, float expansion, bool isFirst, bool isLast)
    {
        (Rect.AnchoredPosition, Rect.Size) = (new Vector2(left, 0), Rect.Size with { X = width });
        var (slantLeft, slantRight) = (isFirst ? 0 : SlantWidth, isLast ? 0 : SlantWidth);
        (Frame.SlantLeft, Frame.SlantRight) = (slantLeft, slantRight);
        Badge.AnchoredPosition = Badge.AnchoredPosition with { X = slantRight };
        Frame.Color = Color.White.Fade(0.28f + 0.72f * expansion);
        var mapWidth = (width - 2 * BorderWidth) / Maps.Length;
        for (var i = 0; i < Maps.Length; i++)
            Maps[i].SetLayout(BorderWidth + i * mapWidth, mapWidth - (i < Maps.Length - 1 ? BorderWidth : 0), i == 0 ? slantLeft : SlantWidth,
                i == Maps.Length - 1 ? slantRight : SlantWidth);
        ContinueButton.Object.ActiveSelf = IsUnlocked && expansion > 0.9f;
    }

    protected override void OnCreated()
    {
        Button.Clicked.Add(_ => Open());
        ContinueButton.Clicked.Add(_ => Open());
    }

    /// <summary>Opens the player's current map. In a completed world, this is the last map on the highest difficulty.</summary>
    private void Open()
    {
        if (!IsUnlocked)
        {
            Toasts.Show(ConditionTxt.Content);
            return;
        }
        var map = MainMenuCanvas.Open<ModuleUICampaign>(PanelType.CampaignScreen);
        if (CampaignExtensions.IsWorldCompleted(_worldId))
            map.OrNull()?.ShowMap(Config.GetMaps(_worldId, DifficultyLevel.Nightmare)[^1], DifficultyLevel.Nightmare);
    }
}
