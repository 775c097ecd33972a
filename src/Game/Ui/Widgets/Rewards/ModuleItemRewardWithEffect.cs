namespace Eightfold;

/// <summary>A reward that shines in the colour of how rare it is.</summary>
public sealed class ModuleItemRewardWithEffect : ModuleItemReward
{
    /// <summary>Of these it matters how many there are; the others speak for themselves.</summary>
    private static readonly TypeResources[] AllowShowValueType =
        [TypeResources.Money, TypeResources.HeroExp, TypeResources.Rune, TypeResources.EnhanceCrystal, TypeResources.RandomItem];

    public void LoadEffectColor() => Fx!.Show(Rarity);

    public void LoadEffectColorAndSetShowValue()
    {
        LoadEffectColor();
        Value.Object.ActiveSelf = AllowShowValueType.Contains(ItemData.Type);
    }
}
