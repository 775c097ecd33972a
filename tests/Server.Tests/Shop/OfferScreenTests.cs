/*
 * Screens with offers are opened in a running client and watched as time passes, packs are bought
 * or other windows intervene. Tests about expiry write start times into the client's data and let
 * long frames pass, while tests about purchases start the offer on the server and fetch the
 * account first. Windows open and close while the game is stepped, so most tests wait with
 * StepUntil. DismissPopupUntil serves as such a condition and clears popups that come before the
 * expected window.
 */
namespace Eightfold.Server.Tests;

/// <summary>Offer screens against a real server.</summary>
public sealed class OfferScreenTests : HubTestBase
{
    /// <summary>
    /// All reached rewards are claimed automatically, once and in order. Only then can the screen be closed, even if
    /// another screen was open in between.
    /// </summary>
    [Fact]
    public void PurchasePointsClaimRewardsInOrder()
    {
        EnterHub();
        // The 160 points reach the first three rewards and no more, as the lists of claimed
        // rewards below show.
        ChangeAccount(account => Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.VipPoint, 160)));
        FetchAccount();
        ModuleUIVipPointRewards.QueueAfterPurchase(addedPoints: 160);
        Game.StepUntil(() => PointsScreen is not null);
        // Claims are still under way, so the player mustn't be able to leave yet.
        Assert.False(PointsScreen!.CanClose);
        // Covers the screen and returns to it, which must neither stop the claims nor start them
        // again.
        Panels.OpenInPlace(PanelType.CharacterSelectScreen);
        Panels.CloseCurrent();
        Game.StepUntil(() => PointsScreen!.CanClose);
        // The client and the server each keep a list of claimed rewards. Both are compared,
        // because a reward claimed twice or out of order could show up in just one of them.
        Assert.Equal([1, 2, 3], DataAccountPlayer.PlayerShop!.ClaimedVipPointRewards);
        ChangeAccount(account => Assert.Equal([1, 2, 3], account.Get<PlayerShop>().ClaimedVipPointRewards));
        PointsScreen!.Close();
        Assert.Null(PointsScreen);
    }

    /// <summary>After the last offer has expired, the screen closes.</summary>
    [Fact]
    public void ExpiredOfferIsReplacedByNext()
    {
        // The first offer has 5 seconds left and the second 20, whatever their durations are.
        var (packs, now) = (AssetPaths.SpecialOfferData.Get()!.Packs, GameManager.GetCurrentTime());
        DataAccountPlayer.PlayerSpecialOffer = new PlayerSpecialOffer
        {
            OpeningTimes = { [1] = now - packs[0].Duration + 5, [2] = now - packs[1].Duration + 20 }
        };
        var screen = MainMenuCanvas.Open<ModuleUIOfferScreen>(PanelType.SpecialOffer)!;
        Assert.Equal(packs[0].GetName(), GetPackName(), ignoreCase: true);
        // One long frame takes the clock past the end of the first offer. Together with the 15
        // seconds further down, that makes 20, the end of the second.
        World.RunFrame(hitchSeconds: 5);
        Game.Step(90);
        Assert.Equal(packs[1].GetName(), GetPackName(), ignoreCase: true);
        World.RunFrame(hitchSeconds: 15);
        Game.StepUntil(() => !screen.IsOpened);

        string GetPackName() => screen.Object.Child("page/text/packName")!.Get<Text>()!.Content;
    }

    /// <summary>The shop's packs for beginners are offered one after the other.</summary>
    [Fact]
    public void ExpiredBeginnerPackIsReplacedByNext()
    {
        var (packs, now) = (AssetPaths.ShopFirstPurchaseData.Get()!.Packs, GameManager.GetCurrentTime());
        // The time for these packs runs from the creation of the account, so this date leaves 5
        // seconds for the first one.
        DataAccountPlayer.PlayerBasicInfo!.CreatedTime = now - packs[0].Duration + 5;
        ModuleUIShop.Open(ShopTab.FIRST_PURCHASE);
        Assert.Equal(packs[0].GetName(), GetPackName(), ignoreCase: true);
        // Skipping time instead would fail if the client synchronises its clock with the server meanwhile.
        DataAccountPlayer.PlayerBasicInfo!.CreatedTime -= 5;
        Game.Step(90);
        Assert.Equal(packs[1].GetName(), GetPackName(), ignoreCase: true);

        // Single fails if the old pack and the new one are shown together.
        static string GetPackName() => MenuPanel.Find(FindIn<ShopPackCell>(Panels.GetCurrentPanel()!.Object).Single().Object, "packName")!.Get<Text>()!.Content;
    }

    [Fact]
    public void SelectedOfferIsKeptAfterReturning()
    {
        var (packs, now) = (AssetPaths.SpecialOfferData.Get()!.Packs, GameManager.GetCurrentTime());
        DataAccountPlayer.PlayerSpecialOffer = new PlayerSpecialOffer { OpeningTimes = { [1] = now, [2] = now } };
        // The second pack is selected because the first could also appear by default, which would
        // prove nothing.
        ModuleUIOfferScreen.Open(PanelType.SpecialOffer, packs[1]);
        Panels.OpenInPlace(PanelType.CharacterSelectScreen);
        Panels.CloseCurrent();
        Assert.Equal(packs[1].GetName(), Panels.GetCurrentPanel()!.Object.Child("page/text/packName")!.Get<Text>()!.Content, ignoreCase: true);
    }

    /// <summary>This screen shows several offers at once, each with its own end.</summary>
    [Fact]
    public void ExpiredOfferCannotBeBoughtFromOpenScreen()
    {
        // As the packs end 5 and 20 seconds from now, one of them runs out while the screen stays
        // open for the other.
        var (packs, now) = (AssetPaths.FlashSaleData.Get()!.Packs, GameManager.GetCurrentTime());
        DataAccountPlayer.PlayerFlashSale = new PlayerFlashSale
        {
            StartTimes = { [1] = now - packs[0].Duration + 5, [2] = now - packs[1].Duration + 20 }
        };
        var screen = MainMenuCanvas.Open<ModuleUIOffers>(PanelType.FlashSale)!;
        Assert.Equal(2, CountPacks());
        World.RunFrame(hitchSeconds: 5);
        // The purchase has to be refused as soon as the time is up, even if the cell is still
        // visible. The screen may take a few more steps to remove it.
        Assert.Equal(LogicCode.PURCHASE_PACK_NOT_FOUND, PackFamily.FlashSales.CheckAvailability(packs[0], PlayerContext.Local));
        Game.StepUntil(() => CountPacks() == 1);
        World.RunFrame(hitchSeconds: 15);
        Game.StepUntil(() => !screen.IsOpened);

        int CountPacks() => FindIn<ShopPackCell>(screen.Object).Count;
    }

    /// <summary>The weapons of several heroes wouldn't fit beside each other. The latest offer is shown first.</summary>
    [Fact]
    public void WeaponsOfEachHeroHaveTheirOwnTab()
    {
        var now = GameManager.GetCurrentTime();
        // The keys are heroes. Hero 4 has the latest start, 20 seconds ago, then hero 2 and hero
        // 0, so the tabs must follow the times and not the order of the entries.
        DataAccountPlayer.PlayerHeroWeaponOffer = new PlayerHeroWeaponOffer { StartTimes = { [0] = now - 60, [4] = now - 20, [2] = now - 40 } };
        var screen = MainMenuCanvas.Open<ModuleUIOfferScreen>(PanelType.HeroWeaponOffer)!;
        Assert.Equal(((int[])[4, 2, 0]).Select(hero => HeroProfile.Of(hero).GetLocalizedName()),
            FindIn<SaleTab>(screen.Object).Select(tab => tab.Object.Child("label")!.Get<Text>()!.Content));
        // The shelf holds just the packs of hero 4, so the first tab is also the selected one.
        Assert.Equal(AssetPaths.HeroWeaponOfferData.Get()!.Packs.Count(pack => pack.HeroId == 4), FindIn<PackShelfCell>(screen.Object).Count);
    }

    /// <summary>In variant 1, the packs have the opposite order.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void PackWithHighestExtraValueIsLabelledAsBest(int variant)
    {
        // Set before the screen opens, so that the screen is built with the order of this variant.
        RemoteConfig.Instance.SetOverride(AbTest.StarterPack2, variant);
        DataAccountPlayer.PlayerStarterPack2 = new PlayerStarterPack2 { StartTime = GameManager.GetCurrentTime() };
        var screen = MainMenuCanvas.Open<ModuleUIOfferScreen>(PanelType.StarterPack2)!;
        // Single also makes sure that no second pack carries the label.
        var best = FindIn<PackShelfCell>(screen.Object).Single(cell => MenuPanel.Find(cell.Object, "pennant")!.ActiveSelf);
        Assert.Equal(AssetPaths.StarterPack2Data.Get()!.Packs.MaxBy(pack => pack.ExtraValuePercent)!.GetName(),
            MenuPanel.Find(best.Object, "packName")!.Get<Text>()!.Content, ignoreCase: true);
    }

    /// <summary>The hero was part of a bought pack.</summary>
    [Fact]
    public void NewHeroIsFollowedByCostumeAndWeaponOffers()
    {
        BuyHero();
        // The order counts: the costume comes first, and closing it makes way for the weapon.
        foreach (var offer in (PanelType[])[PanelType.SkinPackAfterStarterPack, PanelType.HeroWeaponOffer])
        {
            Game.StepUntil(() => DismissPopupUntil(offer));
            Panels.CloseCurrent();
        }
    }

    /// <summary>The purchase ends the flash sale.</summary>
    [Fact]
    public void BoughtPackStaysVisibleUntilScreenCloses()
    {
        EnterHub();
        ChangeAccount(account => account.Get<PlayerFlashSale>().StartTimes[1] = Server.Now);
        FetchAccount();
        var screen = MainMenuCanvas.Open<ModuleUIOffers>(PanelType.FlashSale)!;
        ShopHandler.Buy(PackFamily.FlashSales, AssetPaths.FlashSaleData.Get()!.Packs[0]);
        // Waits until the client knows that the sale is over. The pack must still be visible at
        // that moment, or the player would see it vanish before the screen closes.
        Game.StepUntil(() => !PackFamily.FlashSales.IsOffered(PlayerContext.Local));
        Assert.Single(FindIn<ShopPackCell>(screen.Object));
        Game.StepUntil(() => !screen.IsOpened);
    }

    /// <summary>
    /// The costume is also offered after buying the last pack, after closing the pack offer at once, and after going to
    /// the new hero's page.
    /// </summary>
    [Theory]
    [InlineData(true, false, false)]
    [InlineData(false, true, false)]
    [InlineData(false, false, true)]
    public void NewHeroIsFollowedByCostumeOffer(bool buysAllPacks, bool closesOffer, bool visitsHero)
    {
        EnterHub();
        SceneManager.Instance.CurrentScene = SceneName.SceneDemo;
        ChangeAccount(account => (account.Get<PlayerStarterPack>().StartTime, account.Get<PlayerShop>().PocketMoney.BalanceCents) = (Server.Now, 10_000));
        FetchAccount();
        MainMenuCanvas.Open(PanelType.StarterPack);
        // False sorts before true, so the pack with the hero comes last. With three packs,
        // skipping two leaves just that one, and skipping none buys it after the others.
        foreach (var pack in AssetPaths.StarterPackData.Get()!.Packs
            .OrderBy(pack => pack.Rewards.Exists(item => item.Type == ResourceType.Hero)).Skip(buysAllPacks ? 0 : 2))
        {
            ShopHandler.Buy(PackFamily.StarterPacks, pack);
            // Each purchase has to be complete before the next begins, and before the offer is
            // closed below.
            Game.StepUntil(() => PackFamily.StarterPacks.RemainingPurchasesOf(pack, PlayerContext.Local) == 0);
        }
        if (closesOffer) Panels.Close(Panels.GetOrCreatePanel(PanelType.StarterPack)!);
        if (visitsHero)
        {
            Game.Step(240);
            Game.StepUntil(() => DismissPopupUntil(PanelType.ReceiveHeroPopup));
            Game.Step(60);
            ((NewHeroPopup)Panels.GetCurrentPanel()!).Meet();
            // No popup is dismissed here: after meeting the hero, the costume offer has to come up
            // by itself.
            Game.StepUntil(() => Panels.CurrentPanel == PanelType.SkinPackAfterStarterPack);
        }
        Game.StepUntil(() => DismissPopupUntil(PanelType.SkinPackAfterStarterPack));
    }

    /// <summary>The costume offer closes by itself while the reward screen shows the bought costume.</summary>
    [Fact]
    public void WeaponOfferWaitsUntilRewardScreenCloses()
    {
        BuyHero();
        Game.StepUntil(() => DismissPopupUntil(PanelType.SkinPackAfterStarterPack));
        // Buys costumes one after the other until none has a purchase left, which ends the costume
        // offer.
        while (PackFamily.StarterCostumes.Packs.OnSale(PlayerContext.Local)
            .FirstOrDefault(pack => PackFamily.StarterCostumes.RemainingPurchasesOf(pack, PlayerContext.Local) != 0) is { } skin)
        {
            ShopHandler.Buy(PackFamily.StarterCostumes, skin);
            Game.StepUntil(() => PackFamily.StarterCostumes.RemainingPurchasesOf(skin, PlayerContext.Local) == 0);
        }
        // Leaves enough time for the weapon offer to appear too early. It must not have covered
        // the reward screen by then.
        Game.Step(240);
        Assert.Equal(PanelType.RewardScreen, Panels.CurrentPanel);
        // Closing the reward screen, which this condition does, is what lets the weapon offer
        // through.
        Game.StepUntil(() => DismissPopupUntil(PanelType.HeroWeaponOffer));
    }

    /// <summary>The points include those earned since the last request.</summary>
    [Fact]
    public void RewardTreeShowsCurrentVipPoints()
    {
        ChangeAccount(account => Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.StarterAccumulation, day: 0));
        FetchAccount();
        // Given after the client has fetched the account, so its copy lacks these points. The
        // screen can show them only if it asks the server on opening.
        ChangeAccount(account => Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.VipPoint, 10)));
        MainMenuCanvas.Open(PanelType.StarterPurchaseRewards);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal(10, LiveEvents.StarterAccumulation.TypedProgress!.TotalVipPoints);
    }

    /// <summary>
    /// Starts the offer with the hero on the server and buys that pack from the open screen.
    /// Returns without waiting for the delivery, so callers have to step the game until the
    /// expected window appears.
    /// </summary>
    private void BuyHero()
    {
        EnterHub();
        SceneManager.Instance.CurrentScene = SceneName.SceneDemo;
        ChangeAccount(account => account.Get<PlayerStarterPack>().StartTime = Server.Now);
        FetchAccount();
        MainMenuCanvas.Open(PanelType.StarterPack);
        ShopHandler.Buy(PackFamily.StarterPacks,
            AssetPaths.StarterPackData.Get()!.Packs.Find(pack => pack.Rewards.Exists(item => item.Type == ResourceType.Hero))!);
    }

    /// <summary>Returns whether the window is open. Otherwise closes the popup that is open instead.</summary>
    private static bool DismissPopupUntil(PanelType window)
    {
        if (Panels.CurrentPanel == window) return true;
        // The pack offer is left open, because the popups awaited here follow from a purchase made
        // on it.
        if (Panels.CurrentPanel != PanelType.StarterPack) Panels.CloseCurrent();
        // False even if the expected window has just come to the front. The next call will find
        // it.
        return false;
    }

    /// <summary>
    /// Null unless the points screen is in front and open, so it is also null while another screen
    /// covers it. Each access looks again, which lets conditions wait for it to appear.
    /// </summary>
    [AliveOrNull]
    private static ModuleUIVipPointRewards? PointsScreen =>
        Panels.GetCurrentPanel().OrNull() is ModuleUIVipPointRewards { IsOpened: true } counter ? counter : null;

    private static PanelManager Panels => MainMenuCanvas.Instance!.Panels;
}
