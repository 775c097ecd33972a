/*
 * Fills the card once, in OnCreated, so HeroId must be set before that; setting it later doesn't
 * redraw anything.
 */
namespace Eightfold;

/// <summary>Hero on the wish list screen, with the hero's best weapon.</summary>
public sealed class WishListCard : SceneComponent
{
    public int HeroId { get; set; }

    [FromTemplate] private UiHeroFigure Figure { get; set; } = null!;
    [FromTemplate] private Image Weapon { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;

    protected override void OnCreated()
    {
        Figure.Show(HeroId);
        // Relies on the hero's best piece being listed last; Last throws if there is none.
        var best = AssetPaths.Equipment.Get()!.All.Last(piece => piece.RequiredHeroId == HeroId);
        Weapon.Sprite = IconHelper.GetIcon(ResourceType.Equipment, best.Id);
        HeroName.Content = HeroProfile.Of(HeroId).GetLocalizedName();
    }
}
