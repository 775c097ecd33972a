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
        MapImage.Sprite = CampaignMapImage.Of(drop.MapNumber);
        LandName.Content = UtilityGame.GetMapName(drop.MapNumber);
        AmountPerDrop.Content = UtilityGame.Format("so_many_at_a_time".Localize(),
            drop.MinCount == drop.MaxCount ? $"{drop.MinCount}" : $"{drop.MinCount}–{drop.MaxCount}");
        Chance.Content = $"{drop.ChancePercent}%";
    }
}
