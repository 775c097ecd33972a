namespace Eightfold;

/// <summary>Drop rate of event boxes on one map of the campaign, and how many drop at a time.</summary>
public sealed class BoxDropCell : SceneComponent
{
    [FromTemplate] private Image MapImage { get; set; } = null!;
    [FromTemplate] private Text LandName { get; set; } = null!;
    [FromTemplate] private Text AmountPerDrop { get; set; } = null!;
    [FromTemplate] private Text Chance { get; set; } = null!;

    internal void Show(BoxDrop drop)
    {
        MapImage.Sprite = CampaignMapImage.Of(drop.Map);
        LandName.Content = UtilityGame.GetMapName(drop.Map);
        AmountPerDrop.Content = UtilityGame.Format("so_many_at_a_time".Localize(), drop.Min == drop.Max ? $"{drop.Min}" : $"{drop.Min}–{drop.Max}");
        Chance.Content = $"{drop.ChancePercent}%";
    }
}
