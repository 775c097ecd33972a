namespace Eightfold;

/// <summary>
/// Overlays on an item icon: fragment symbol, costume rarity and awakening stars. They are added to an icon when it
/// first needs one.
/// </summary>
public sealed class IconOverlays : SceneComponent
{
    [FromTemplate] private SceneObject Fragment { get; set; } = null!;

    [FromTemplate] private Image Rarity { get; set; } = null!;

    [FromTemplate] private UiTransform Stars { get; set; } = null!;

    /// <param name="icon">Icon that gets the overlays.</param>
    public static void Show(Image icon, IInventoryEntry entry)
    {
        var (type, stars) = (entry.GetResourceType(), entry is EquipmentPiece piece ? piece.AwakeningStars : 0);
        var isFragment = type is ResourceType.EquipmentFragment or ResourceType.RuneFragment or ResourceType.CostumeFragment;
        var view = icon.Object.Child("marks");
        if (view == null && !isFragment && type != ResourceType.Costume && stars == 0) return;
        if (view == null) view = World.Assets.Template("ui/common/icon_marks")!.Create(icon.Transform);
        view!.Get<IconOverlays>()!.Show(isFragment, type == ResourceType.Costume ? ItemHelper.GetRarity(type, entry.GetId()) : RarityType.None,
            stars);
    }

    private void Show(bool isFragment, RarityType rarity, int stars)
    {
        Fragment.ActiveSelf = isFragment;
        Rarity.Object.ActiveSelf = rarity != RarityType.None;
        if (rarity != RarityType.None) Rarity.Sprite = IconHelper.GetCostumeRaritySprite(rarity);
        // If there are more stars than positions, each additional star turns a normal star into a special one.
        var maxStars = Stars.ChildCount;
        var shownCount = Math.Min(stars, maxStars);
        for (var i = 0; i < maxStars; i++)
        {
            var star = Stars.Child(i).Object;
            star.ActiveSelf = i < shownCount;
            if (i < shownCount) star.Get<Image>()!.Sprite = IconHelper.GetAwakenStarSprite(isNormalStar: i >= stars - maxStars);
        }
        var offset = (maxStars - shownCount) / (2f * maxStars);
        (Stars.AnchorMin, Stars.AnchorMax) = (Stars.AnchorMin with { X = offset }, Stars.AnchorMax with { X = 1 + offset });
    }
}
