/*
 * Checks that spending gems waits for a confirmation while spending keys goes through at once.
 * Each theory case names an entry in a table that pairs a price with the action that spends it.
 * The account is first set to hold exactly that price, so the balance afterwards is either
 * untouched or zero and shows whether the purchase was made. A second test works the gacha panel
 * through its buttons and expects one confirmation to cover three draws.
 */
namespace Eightfold.Server.Tests;

/// <summary>Confirmation of large expenses, for players who press golden buttons just to have a look.</summary>
public sealed class SpendingConfirmationTests : HubTestBase
{
    private const int GoldenWeaponChest = 2, ShadowEggPackId = 3;

    /// <summary>
    /// Looked up by name because attribute arguments must be constants, so InlineData can pass
    /// neither a Money nor a delegate. Both ten-draw entries run the same action; only the money in
    /// the account differs.
    /// </summary>
    private static readonly Dictionary<string, (Money Price, Action Buy)> Purchases = new()
    {
        ["a draw for a key"] = (new Money(MoneyType.KeyPremium, 1), () => OpenChest(isSingle: true)),
        ["ten for keys"] = (new Money(MoneyType.KeyPremium, 10), () => OpenChest(isSingle: false)),
        ["ten for gems"] = (new Money(MoneyType.Gem, 1800), () => OpenChest(isSingle: false)),
        ["an egg"] = (new Money(MoneyType.Gem, 800),
            () => ShopHandler.Buy(PackFamily.PetShop, PackFamily.PetShop.Packs.OnSale(PlayerContext.Local).First(pack => pack.Id == ShadowEggPackId))),
    };

    /// <summary>The same button takes gems once the keys are spent.</summary>
    [Theory]
    [InlineData("a draw for a key", false)]
    [InlineData("ten for keys", false)]
    [InlineData("ten for gems", true)]
    [InlineData("an egg", true)]
    public void LargeExpensesNeedConfirmation(string purchase, bool needsConfirmation)
    {
        var (price, buy) = Purchases[purchase];
        SetOnlyMoney(price);
        buy();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // While the dialog waits, an egg leaves all 800 gems in place. A purchase without a dialog
        // has already brought the balance to 0.
        Assert.Equal(needsConfirmation ? price.Value : 0, DataAccountPlayer.Account.Info.GetMoney(price.MoneyType));
        if (!needsConfirmation) return;
        World.Scenes.Find<ModuleUINotification>()!.ClickBtnYes();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal(0, DataAccountPlayer.Account.Info.GetMoney(price.MoneyType));
    }

    /// <summary>Further draws need no confirmation, since their price is shown beside the button.</summary>
    [Fact]
    public void RepeatedGemDrawsAreConfirmedOnce()
    {
        // Pays for the first draw and two repeats, 5400 gems in all. The loop never presses
        // "yesButton", so a repeat that asked again would keep the balance from reaching 0.
        SetOnlyMoney(new Money(MoneyType.Gem, 3 * 1800));
        MainMenuCanvas.Open<ModuleUIGacha>(PanelType.GachaPanel);
        Press("multi");
        Press("yesButton");
        for (var i = 0; i < 2; i++)
        {
            Press("turnAllButton");
            Press("again");
        }
        Game.StepUntil(() => DataAccountPlayer.Account.Info.GetMoney(MoneyType.Gem) == 0);

        void Press(string name)
        {
            // The button is looked up again in every step, since it may not exist or be pressable
            // until the previous press has taken effect.
            Game.StepUntil(() => FindButton(name).OrNull() is { IsPressable: true });
            FindButton(name)!.Click();
        }
    }

    private void SetOnlyMoney(Money money)
    {
        ChangeAccount(account =>
        {
            // Both currencies are cleared before the price is set; the other way round, the price
            // would be erased.
            account.Info.Money[MoneyType.KeyPremium] = account.Info.Money[MoneyType.Gem] = 0;
            account.Info.Money[money.MoneyType] = money.Value;
            account.Get<PlayerShop>().WishListHeroes = [0, 1, 2];
            account.Get<PlayerShop>().NextFreeDrawTimes[GoldenWeaponChest] = long.MaxValue;
        });
        // The assertions read the client's copy of the account, so the changed parts must be
        // fetched before the purchase.
        FetchAccount(PlayerDataType.BASIC_INFO, PlayerDataType.SHOP);
    }

    private static void OpenChest(bool isSingle) => ChestHandler.Open(AssetPaths.ShopChests.Get()!.GetChest(GoldenWeaponChest)!, isSingle, (_, _) => { });
}
