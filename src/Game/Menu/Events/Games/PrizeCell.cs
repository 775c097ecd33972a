using System.Numerics;

namespace Eightfold;

/// <summary>Prize of a wheel or box, with a ring in the colour of its rarity.</summary>
public sealed class PrizeCell : ModuleItemReward
{
    private const float HighlightScale = 1.33f;

    [FromTemplate] private Image Ring { get; set; } = null!;

    [FromTemplate] private Transform PrizeView { get; set; } = null!;

    public void Show(Resource prize)
    {
        InitData(prize, "{0}", isClaimed: false);
        Ring.Color = ItemHelper.GetRarityColor(Rarity);
        PrizeView.LocalScale = Vector3.One;
    }

    /// <summary>Highlights the prize that the player has won.</summary>
    public void Highlight() => PrizeView.ScaleTo(HighlightScale, 0.25f).Ease(Ease.OutBack).Loop(2, yoyo: true).InRealTime();
}
