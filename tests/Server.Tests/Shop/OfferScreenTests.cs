namespace Eightfold.Server.Tests;

/// <summary>Offers as players see them, beside the server that sells them.</summary>
public sealed class OfferScreenTests : PlayerInHub
{
    /// <summary>
    /// All that the points reach is claimed by itself, in its order and once. Nobody can leave
    /// before, and nobody has to stay, even if he was called away meanwhile.
    /// </summary>
    [Fact]
    public void PointsOfAPurchaseClaimGiftAfterGift()
    {
        EnterHub();
        Change(account => Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)MoneyType.VipPoint, 160)));
        Fetch();
        ModuleUIAccumulationPurchase.QueueAfterPurchase(added: 160);
        Game.StepUntil(() => Counter is not null);
        Assert.False(Counter!.CanClose);
        Panels.OpenPopupAndCloseParent(MainMenuPanelType.CharacterSelectScreen);
        Panels.CloseCurrentPopupAndOpenOrigin();
        Game.StepUntil(() => Counter!.CanClose);
        Assert.Equal([1, 2, 3], DataAccountPlayer.PlayerShop!.AccumulationsClaimed);
        Change(account => Assert.Equal([1, 2, 3], account.Get<PlayerShop>().AccumulationsClaimed));
        Counter!.Close();
        Assert.Null(Counter);
    }

    /// <summary>What ends while one looks at it makes room for the next; after the last one the screen closes.</summary>
    [Fact]
    public void AnOfferThatEndsGivesWay()
    {
        var (packs, now) = (Loaders.SpecialOfferData.Get()!.Packs, GameManager.GetCurrentTime());
        DataAccountPlayer.PlayerSpecialOffer = new PlayerSpecialOffer
        {
            OpeningTimes = { [1] = now - packs[0].Duration + 5, [2] = now - packs[1].Duration + 20 }
        };
        var screen = MainMenuCanvas.Open<ModuleUIOfferScreen>(MainMenuPanelType.SpecialOffer)!;
        Assert.Equal(packs[0].GetName(), Shown(), ignoreCase: true);
        World.Frame(hitchSeconds: 5);
        Game.Step(90);
        Assert.Equal(packs[1].GetName(), Shown(), ignoreCase: true);
        World.Frame(hitchSeconds: 15);
        Game.StepUntil(() => !screen.IsOpened);

        string Shown() => screen.Object.Child("page/text/packName")!.Get<Text>()!.Content;
    }

    /// <summary>The same in the shop, where one follows another for beginners.</summary>
    [Fact]
    public void TheNextOfferForBeginnersTakesThePlaceOfTheLast()
    {
        var (packs, now) = (Loaders.ShopFirstPurchaseData.Get()!.Packs, GameManager.GetCurrentTime());
        DataAccountPlayer.PlayerBasicInfo!.CreatedTime = now - packs[0].Duration + 5;
        ModuleUIShop.Open(ShopTab.FIRST_PURCHASE);
        Assert.Equal(packs[0].GetName(), Shown(), ignoreCase: true);
        World.Frame(hitchSeconds: 5);
        Game.Step(90);
        Assert.Equal(packs[1].GetName(), Shown(), ignoreCase: true);

        static string Shown() => MainMenuUGUIBase.Find(In<ShopPackCell>(Panels.GetCurrentPanel()!.Object).Single().Object, "packName")!.Get<Text>()!.Content;
    }

    [Fact]
    public void WhoComesBackFindsTheOfferThatHeLookedAt()
    {
        var (packs, now) = (Loaders.SpecialOfferData.Get()!.Packs, GameManager.GetCurrentTime());
        DataAccountPlayer.PlayerSpecialOffer = new PlayerSpecialOffer { OpeningTimes = { [1] = now, [2] = now } };
        ModuleUIOfferScreen.Open(MainMenuPanelType.SpecialOffer, packs[1]);
        Panels.OpenPopupAndCloseParent(MainMenuPanelType.CharacterSelectScreen);
        Panels.CloseCurrentPopupAndOpenOrigin();
        Assert.Equal(packs[1].GetName(), Panels.GetCurrentPanel()!.Object.Child("page/text/packName")!.Get<Text>()!.Content, ignoreCase: true);
    }

    /// <summary>The same where all of them stand side by side, each with a time of its own.</summary>
    [Fact]
    public void WhatIsOverCantBeBoughtFromAWindowThatIsStillOpen()
    {
        var (packs, now) = (Loaders.HeroWeaponOfferData.Get()!.Packs, GameManager.GetCurrentTime());
        DataAccountPlayer.PlayerHeroWeaponOffer = new PlayerHeroWeaponOffer
        {
            PacksTimeStart = { [0] = now - packs[0].Duration + 5, [1] = now - packs[0].Duration + 20 }
        };
        var screen = MainMenuCanvas.Open<ModuleUIOffers>(MainMenuPanelType.HeroWeaponOffer)!;
        Assert.Equal(packs.Count(pack => pack.HeroId is 0 or 1), Shown());
        World.Frame(hitchSeconds: 5);
        Assert.Equal(LogicCode.PURCHASE_PACK_NOT_FOUND, PurchaseFamily.HeroWeapons.Check(packs.Find(pack => pack.HeroId == 0)!, PlayerContext.Local));
        Game.StepUntil(() => Shown() == packs.Count(pack => pack.HeroId == 1));
        World.Frame(hitchSeconds: 15);
        Game.StepUntil(() => !screen.IsOpened);

        int Shown() => In<ShopPackCell>(screen.Object).Count;
    }

    /// <summary>A hero who comes with a pack is offered a costume, and then a weapon.</summary>
    [Fact]
    public void WhoeverHasJoinedIsDressedAndArmed()
    {
        BuyHero();
        foreach (var offer in (MainMenuPanelType[])[MainMenuPanelType.SkinPackAfterStarterPack, MainMenuPanelType.HeroWeaponOffer])
        {
            Game.StepUntil(() => Go(offer));
            Panels.CloseCurrentPopupAndOpenOrigin();
        }
    }

    /// <summary>The sale of a pack ends with its purchase.</summary>
    [Fact]
    public void WhatWasBoughtStaysToBeLookedAt()
    {
        EnterHub();
        Change(account => account.Get<PlayerFlashSale>().StartTimes[1] = Server.Now);
        Fetch();
        var screen = MainMenuCanvas.Open<ModuleUIOffers>(MainMenuPanelType.FlashSale)!;
        ShopHandler.Buy(PurchaseFamily.FlashSales, Loaders.FlashSaleData.Get()!.Packs[0]);
        Game.StepUntil(() => !PurchaseFamily.FlashSales.IsOffered(PlayerContext.Local));
        Assert.Single(In<ShopPackCell>(screen.Object));
        Game.StepUntil(() => !screen.IsOpened);
    }

    /// <summary>Also with the last pack that there was, or when he closes the offer at once; and who goes to meet the hero takes nothing from him.</summary>
    [Theory]
    [InlineData(true, false, false)]
    [InlineData(false, true, false)]
    [InlineData(false, false, true)]
    public void WhoeverHasJoinedIsOfferedACostume(bool isLast, bool closes, bool meets)
    {
        EnterHub();
        SceneManager.Instance.CurrentScene = SceneName.SceneDemo;
        Change(account => (account.Get<PlayerStarterPack>().StartTime, account.Get<PlayerShop>().PocketMoney.Balance) = (Server.Now, 10_000));
        Fetch();
        MainMenuCanvas.Open(MainMenuPanelType.StarterPack);
        foreach (var pack in Loaders.StarterPackData.Get()!.Packs
            .OrderBy(pack => pack.Rewards.Exists(thing => thing.Type == TypeResources.Hero)).Skip(isLast ? 0 : 2))
        {
            ShopHandler.Buy(PurchaseFamily.StarterPacks, pack);
            Game.StepUntil(() => PurchaseFamily.StarterPacks.RemainingOf(pack, PlayerContext.Local) == 0);
        }
        if (closes) Panels.Close(Panels.GetPanelPopup(MainMenuPanelType.StarterPack)!);
        if (meets)
        {
            Game.Step(240);
            Game.StepUntil(() => Go(MainMenuPanelType.ReceiveHeroPopup));
            Game.Step(60);
            ((ModuleUIReceiveHero)Panels.GetCurrentPanel()!).Meet();
            Game.StepUntil(() => Panels.CurrentWindow == MainMenuPanelType.SkinPackAfterStarterPack);
        }
        Game.StepUntil(() => Go(MainMenuPanelType.SkinPackAfterStarterPack));
    }

    /// <summary>The offer closes by itself while he looks at the costume that he has bought: his weapon waits.</summary>
    [Fact]
    public void NobodyIsOfferedAWeaponWhileHeLooksAtHisCostume()
    {
        BuyHero();
        Game.StepUntil(() => Go(MainMenuPanelType.SkinPackAfterStarterPack));
        while (PurchaseFamily.StarterSkins.Packs.OnSale(PlayerContext.Local)
            .FirstOrDefault(pack => PurchaseFamily.StarterSkins.RemainingOf(pack, PlayerContext.Local) != 0) is { } skin)
        {
            ShopHandler.Buy(PurchaseFamily.StarterSkins, skin);
            Game.StepUntil(() => PurchaseFamily.StarterSkins.RemainingOf(skin, PlayerContext.Local) == 0);
        }
        Game.Step(240);
        Assert.Equal(MainMenuPanelType.RewardScreen, Panels.CurrentWindow);
        Game.StepUntil(() => Go(MainMenuPanelType.HeroWeaponOffer));
    }

    /// <summary>Whatever brought them since the tree was last seen.</summary>
    [Fact]
    public void ATreeTellsHowManyPointsItGrowsFrom()
    {
        Change(account => Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.StarterAccumulation, day: 0));
        Fetch();
        Change(account => Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)MoneyType.VipPoint, 10)));
        MainMenuCanvas.Open(MainMenuPanelType.StarterAccumulation);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal(10, LiveEvents.StarterAccumulation.Player!.TotalVipPoint);
    }

    private void BuyHero()
    {
        EnterHub();
        SceneManager.Instance.CurrentScene = SceneName.SceneDemo;
        Change(account => account.Get<PlayerStarterPack>().StartTime = Server.Now);
        Fetch();
        MainMenuCanvas.Open(MainMenuPanelType.StarterPack);
        ShopHandler.Buy(PurchaseFamily.StarterPacks,
            Loaders.StarterPackData.Get()!.Packs.Find(pack => pack.Rewards.Exists(thing => thing.Type == TypeResources.Hero))!);
    }

    /// <summary>What he has bought, and that he has joined, is read away.</summary>
    private static bool Go(MainMenuPanelType to)
    {
        if (Panels.CurrentWindow == to) return true;
        if (Panels.CurrentWindow != MainMenuPanelType.StarterPack) Panels.CloseCurrentPopupAndOpenOrigin();
        return false;
    }

    [AliveOrNull]
    private static ModuleUIAccumulationPurchase? Counter =>
        Panels.GetCurrentPanel().OrNull() is ModuleUIAccumulationPurchase { IsOpened: true } counter ? counter : null;

    private static PanelUGUIControl Panels => MainMenuCanvas.Instance!.ControllerPanel;
}
