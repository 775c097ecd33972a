namespace Eightfold;

/// <summary>Hero on the wish list screen, with his best weapon.</summary>
public sealed class WishCard : SceneComponent
{
    /// <summary>Id of the hero.</summary>
    public int Hero { get; set; }

    [FromTemplate] private SkinGraphicUIPlayer Figure { get; set; } = null!;
    [FromTemplate] private Image Weapon { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;

    protected override void OnCreated()
    {
        Figure.Show(Hero);
        var best = Loaders.ItemCollection.Get()!.All.Last(piece => piece.RequiredHeroId == Hero);
        Weapon.Sprite = IconHelper.GetSpriteResource(TypeResources.Equipment, best.Id);
        HeroName.Content = HeroBannerInfo.Of(Hero).GetHeroNameLocalized();
    }
}
