using System.Numerics;

namespace Eightfold;

/// <summary>Prize of a wheel or box, with a ring in the colour of its rarity.</summary>
public sealed class PrizeLens : ModuleItemReward
{
    private const float Larger = 1.33f;

    [FromTemplate] private Image Ring { get; set; } = null!;

    [FromTemplate] private Transform Lens { get; set; } = null!;

    public void Show(Resource prize)
    {
        InitData(prize, "{0}", isClaimed: false);
        Ring.Color = ItemHelper.GetRarityColor(Rarity);
        Lens.LocalScale = Vector3.One;
    }

    /// <summary>Highlights the prize that the player has won.</summary>
    public void Grow() => Lens.ScaleTo(Larger, 0.25f).Ease(Ease.OutBack).Loop(2, yoyo: true).InRealTime();
}
