namespace Eightfold;

/// <summary>Reward with a glow in the colour of its rarity.</summary>
public sealed class ModuleItemRewardWithEffect : ModuleItemReward
{
    /// <summary>Types of rewards whose amount is shown.</summary>
    private static readonly TypeResources[] AllowShowValueType =
        [TypeResources.Money, TypeResources.HeroExp, TypeResources.Rune, TypeResources.EnhanceCrystal, TypeResources.RandomItem];

    public void LoadEffectColor() => Fx!.Show(Rarity);

    public void LoadEffectColorAndSetShowValue()
    {
        LoadEffectColor();
        Value.Object.ActiveSelf = AllowShowValueType.Contains(ItemData.Type);
    }
}
