namespace Eightfold;

/// <summary>Reward with a glow in the colour of its rarity.</summary>
public sealed class ModuleItemRewardWithEffect : ModuleItemReward
{
    /// <summary>Types of rewards whose amount is shown.</summary>
    private static readonly TypeResources[] TypesWithAmount =
        [TypeResources.Money, TypeResources.HeroExp, TypeResources.Rune, TypeResources.EnhanceCrystal, TypeResources.RandomItem];

    public void ShowGlow() => Fx!.Show(Rarity);

    public void ShowGlowAndAmount()
    {
        ShowGlow();
        Value.Object.ActiveSelf = TypesWithAmount.Contains(Entry.Type);
    }
}
