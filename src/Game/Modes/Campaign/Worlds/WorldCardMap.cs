using System.Numerics;

namespace Eightfold;

/// <summary>Map on the card of a campaign world: image, name and stars.</summary>
public sealed class WorldCardMap : SceneComponent
{
    private const float Indent = 20, Gap = 6;

    /// <summary>Minimum width in pixels at which the number of stars is shown below the name.</summary>
    private const float MinWidthForStars = 280;

    private bool _isUnlocked;

    private static readonly Color LockedColor = Color.Hex("#6A6F84");

    [FromTemplate] private SlantedImage Picture { get; set; } = null!;

    /// <summary>Contains the map's name and its stars.</summary>
    [FromTemplate] private UiTransform Labels { get; set; } = null!;
    [FromTemplate] private Text MapName { get; set; } = null!;
    [FromTemplate] private Text Stars { get; set; } = null!;

    /// <summary>Shown if the player's next stage is on this map.</summary>
    [FromTemplate] private SceneObject Pin { get; set; } = null!;

    [FromTemplate] private Image Hero { get; set; } = null!;

    public void Show(int mapId, bool isUnlocked)
    {
        _isUnlocked = isUnlocked;
        Picture.Sprite = CampaignMapImage.Of(mapId);
        Picture.Color = isUnlocked ? Color.White : LockedColor;
        MapName.Content = UtilityGame.GetMapName(mapId);
        var (config, questMasks) = (AssetPaths.CampaignConfig.Get()!, DataAccountPlayer.PlayerCampaign?.QuestMasks ?? []);
        var next = CampaignHelper.ExpandFullStageId(MapLevelManager.Campaign.NextStageId);
        var difficulty = next.Difficulty;
        var stars = CampaignHelper.GetTotalStars(questMasks, CampaignHelper.GetFullMapId(mapId, difficulty, config.GetWorldOfMap(mapId)));
        Stars.Content = $"{stars}/{config.GetStages(mapId, difficulty).Count * UtilityGame.MAX_STARS_PER_STAGE}";
        Pin.ActiveSelf = next.MapId == mapId;
        if (Pin.ActiveSelf) Hero.Sprite = HeroProfile.Of(DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.PVEMode).FirstOrDefault()?.HeroId ?? 0).Icon;
    }

    public void SetLayout(float left, float width, float slantLeft, float slantRight)
    {
        (Rect.AnchoredPosition, Rect.Size) = (new Vector2(left, 0), Rect.Size with { X = width });
        (Picture.SlantLeft, Picture.SlantRight) = (slantLeft, slantRight);
        MapName.Rect.Size = MapName.Rect.Size with { X = width + slantRight - slantLeft - 1.5f * Indent };
        Stars.Object.ActiveSelf = _isUnlocked && width > MinWidthForStars;
        // The name may take two lines.
        Stars.Rect.AnchoredPosition = Stars.Rect.AnchoredPosition with { Y = -MapName.Layout.Size.Y - Gap };
        Labels.AnchoredPosition = new Vector2(slantLeft + Indent, -Indent);
    }
}
