/*
 * Presents a hero that the player doesn't have, with either ways to buy it or a hint about the
 * campaign stage that unlocks it. Show looks up the hero's pack and stores it with the ids, and
 * the button handlers work on that stored state, so Show must come before any press. Purchases go
 * through HeroPurchaseHandler for in-game currency and ShopHandler for real money.
 */
namespace Eightfold;

/// <summary>Page for a hero that the player doesn't have: description, some skills, and how to get the hero.</summary>
public sealed class LockedHeroPage : HeroPage
{
    /// <summary>Ids of the skills that characterise a hero best.</summary>
    private static readonly int[] ShownSkillIds = [1, 4, 10];

    private PurchasePack? _pack;
    private int _heroId;
    private int _costumeId;

    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private SkillSummary[] Skills { get; set; } = [];
    [FromTemplate] private SceneObject OfferControls { get; set; } = null!;
    [FromTemplate] private PriceLabel Price { get; set; } = null!;

    /// <summary>Buys the hero for in-game currency.</summary>
    [FromTemplate] private Button BuyButton { get; set; } = null!;

    [FromTemplate] private Button TryButton { get; set; } = null!;

    /// <summary>Buys the hero for real money.</summary>
    [FromTemplate] private Button StoreButton { get; set; } = null!;

    [FromTemplate] private Text StorePrice { get; set; } = null!;
    [FromTemplate] private SceneObject UnlockHint { get; set; } = null!;
    [FromTemplate] private Text HintText { get; set; } = null!;

    public override void Show(PlayerHero hero)
    {
        (_heroId, _costumeId) = (hero.HeroId, hero.CostumeId);
        _pack = HeroPacks.Find(hero.HeroId, DataAccountPlayer.Rules);
        Description.Content = HeroProfile.Of(hero.HeroId).DescriptionKey.Localize();
        // The template may have at most as many skill summaries as ShownSkillIds has entries, or
        // the index runs past the end.
        for (var i = 0; i < Skills.Length; i++) Skills[i].LoadData(hero.HeroId, ShownSkillIds[i]);
        // A hero without a pack counts as not for sale, because null == true is false. Past this
        // point, isForSale therefore implies that _pack isn't null.
        var isForSale = _pack?.IsUnlockedFor(DataAccountPlayer.Account) == true;
        (OfferControls.ActiveSelf, UnlockHint.ActiveSelf) = (isForSale, !isForSale);
        if (isForSale)
        {
            Price.Show(_pack!.Cost);
            // Either way of paying can be missing: a cost of 0 hides this button, and an empty
            // product id hides the store button.
            BuyButton.Object.ActiveSelf = _pack.Cost.Value > 0;
            StoreButton.Object.ActiveSelf = _pack.StoreProductId.Length > 0;
            StorePrice.Content = _pack.GetPrice();
            return;
        }
        var (_, _, map, stage) = CampaignHelper.ExpandFullStageId(HeroStages.GetUnlockingStage(hero.HeroId, DataAccountPlayer.Rules));
        HintText.Content = UtilityGame.Format("win_stage_to_meet".Localize(), map, stage);
    }

    /// <summary>Asks the player after a tryout battle whether to buy the hero. Does nothing if the hero isn't for sale yet.</summary>
    public void OfferToBuy()
    {
        // The visibility that Show set doubles as the record of whether the hero is for sale.
        if (OfferControls.ActiveSelf) PopupManager.Instance.OpenNotification(TextKeys.DO_YOU_WANT_OWN_THIS_HERO.Localize(), BuyInStore, isYesNo: true);
    }

    protected override void OnCreated()
    {
        BuyButton.Clicked.Add(_ => Buy());
        StoreButton.Clicked.Add(_ => BuyInStore());
        TryButton.Clicked.Add(_ => TryoutBattle.Start(_heroId, _costumeId));
    }

    private void Buy()
    {
        // Computed here for its costs, which decide between the message about missing currency and
        // the confirmation. The purchase itself is started by BuyHero.
        var change = HeroPacks.Buy(DataAccountPlayer.Account, _heroId, DataAccountPlayer.Rules);
        if (!ResourcesUtil.Instance.CanAfford([.. change.Costs])) HeroUpgradeDialogs.ShowMissingCurrency(change);
        else SpendingPrompt.ConfirmIfExpensive(change.Costs, () => HeroPurchaseHandler.BuyHero(_heroId));
    }

    private void BuyInStore()
    {
        // The pattern also fails for a null pack, so without a store product nothing happens, even
        // when the call comes from the dialog after a tryout.
        if (_pack is { StoreProductId.Length: > 0 }) ShopHandler.Buy(PackFamily.Heroes, _pack);
    }
}
