/*
 * Fills one entry of a costume list from a pack and reports clicks on it. Show stores the pack and
 * draws it; the two buttons are wired in OnCreated and act on the pack that Show stored last, so
 * Show has to run before a click. Buying goes through ShopHandler, selection through the Selected
 * callback.
 */
namespace Eightfold;

/// <summary>Costume for sale, worn by its hero.</summary>
public sealed class CostumeCell : SceneComponent
{
    private PurchasePack _pack = null!;

    /// <summary>Called when the player selects the costume.</summary>
    public Action<PurchasePack> Selected { get; set; } = _ => { };

    [FromTemplate] private UiHeroFigure Hero { get; set; } = null!;
    [FromTemplate] private Text CostumeName { get; set; } = null!;
    /// <summary>Badge of a best-selling costume.</summary>
    [FromTemplate] private SceneObject TopSale { get; set; } = null!;
    [FromTemplate] private Button SelectButton { get; set; } = null!;
    [FromTemplate] private PriceButton BuyButton { get; set; } = null!;

    public void Show(PurchasePack pack, PlayerContext player)
    {
        _pack = pack;
        var costume = ItemRecords.Find(ResourceType.Costume, pack.Rewards[0].Id)!;
        Hero.Show(costume.RequiredHeroId, previewHero: new PlayerHero(costume.RequiredHeroId) { CostumeId = costume.Id });
        CostumeName.Content = pack.NameKey.Localize();
        TopSale.ActiveSelf = pack.IsTopSale;
        if (PackFamily.Costumes.IsPurchaseBlocked(player, pack))
            BuyButton.Show("owned".Localize(), World.Assets.Sprite("common/glyph_check"), isEnabled: false, isGold: false);
        else BuyButton.Show(pack, isEnabled: true);
    }

    protected override void OnCreated()
    {
        SelectButton.Clicked.Add(_ => Selected(_pack));
        BuyButton.Clicked.Add(_ => Buy());
    }

    /// <summary>Buys the costume. Asks for confirmation if the player doesn't have the hero.</summary>
    private void Buy()
    {
        // Selects first, so that the owner of the cell can show the costume that the question is
        // about.
        Selected(_pack);
        var hero = ItemRecords.Find(ResourceType.Costume, _pack.Rewards[0].Id)!.RequiredHeroId;
        // A null question leaves the choice to the family's default confirmation. While
        // PlayerHeroes is null, the hero counts as not unlocked and the question is asked.
        ShopHandler.Buy(PackFamily.Costumes, _pack, DataAccountPlayer.PlayerHeroes?.IsUnlocked(hero) == true ? null
            : UtilityGame.Format("buy_costume_without_hero".Localize(), HeroProfile.Of(hero).GetLocalizedName()));
    }
}
