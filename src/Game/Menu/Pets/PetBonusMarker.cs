/*
 * Fills one marker with the level and value of a single bonus and moves it along the level bar.
 * The bonus's index sets the unlock level; the pet's own level decides only the sprite and
 * colours, so a locked bonus still shows its value.
 */
namespace Eightfold;

/// <summary>Innate bonus of a pet, placed on the level bar at the level that unlocks it.</summary>
public sealed class PetBonusMarker : SceneComponent
{
    [FromTemplate] private Image Background { get; set; } = null!;
    [FromTemplate] private Text LevelText { get; set; } = null!;
    [FromTemplate] private Text Value { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    public void Show(Pet pet, int bonusIndex, RarityType rarity, int maxLevel)
    {
        var (level, isUnlocked) = (StatFormatter.GetRequiredLevel(bonusIndex), StatFormatter.IsBonusUnlocked(bonusIndex, pet.Level));
        var bonus = AssetPaths.PetBonusRanges.Get()!.Find(pet.Bonuses[bonusIndex].Id, rarity)!.GetMainStatModifier(pet.Bonuses[bonusIndex]);
        Background.Sprite = World.Assets.Sprite(isUnlocked ? "common/milestone_reached" : "common/milestone");
        (LevelText.Content, LevelText.Color) = (level.ToString(Text.Culture), isUnlocked ? TextColors.OnGold : Color.Hex("#C9D0E2"));
        (Value.Content, Label.Content) = (StatFormatter.FormatBonus(bonus), StatFormatter.GetStatName((StatType)bonus.StatId));
        (Value.Color, Label.Color) = isUnlocked ? (TextColors.Primary, TextColors.Secondary) : (TextColors.Muted, TextColors.Muted);
        // Level 1 lies at 0 and maxLevel at 1; level 10 of 19 gives 9 / 18 = 0.5. Needs a maxLevel
        // above 1. PetCard fills its bar on the same scale.
        Rect.AnchorMin = Rect.AnchorMin with { X = (level - 1f) / (maxLevel - 1) };
        Rect.AnchorMax = Rect.AnchorMax with { X = (level - 1f) / (maxLevel - 1) };
    }
}
