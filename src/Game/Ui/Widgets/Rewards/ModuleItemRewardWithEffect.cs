namespace Eightfold;

/// <summary>Reward with a glow in the colour of its rarity.</summary>
public sealed class ModuleItemRewardWithEffect : ModuleItemReward
{
    /// <summary>Types of rewards whose amount is shown.</summary>
    private static readonly ResourceType[] TypesWithAmount =
        [ResourceType.Money, ResourceType.HeroExp, ResourceType.Rune, ResourceType.EnhanceCrystal, ResourceType.RandomItem];

    public void ShowGlow() => Fx!.Show(Rarity);

    public void ShowGlowAndAmount()
    {
        ShowGlow();
        Value.Object.ActiveSelf = TypesWithAmount.Contains(Entry.Type);
    }
}
