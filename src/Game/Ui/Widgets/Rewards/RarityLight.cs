namespace Eightfold;

/// <summary>Glow and sparks in the colour of a rarity. Their brightness is set in the template.</summary>
public sealed class RarityLight : SceneComponent
{
    private static readonly Color CommonColor = Color.Hex("#FFC765");

    [FromTemplate] private Image[] Lights { get; set; } = [];
    [FromTemplate] private ParticleEmitter[] Sparks { get; set; } = [];

    public void Show(RarityType rarity)
    {
        Object.ActiveSelf = true;
        var color = rarity <= RarityType.Common ? CommonColor : ItemHelper.GetRarityColor(rarity);
        foreach (var light in Lights) light.Color = color with { A = light.Color.A };
        foreach (var spark in Sparks) spark.Color = color;
    }
}
