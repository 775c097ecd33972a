/*
 * Lets the account page play scripted actions through the real client, then reads the verdict that
 * the page writes into its agreement text. The constructor starts the server, loads the scene and
 * plays on until the account owns eight heroes, so both tests begin from the same progress. An
 * empty text means that no verdict has arrived yet.
 */
namespace Eightfold.Server.Tests;

/// <summary>Simulates play in the developers' account scene, and checks that client and server compute the same account.</summary>
public sealed class AgreementTests : RealClient
{
    private const string Agreed = "Client and server agree";

    private readonly AccountPage _page;
    private readonly Text _agreement;
    /// <summary>
    /// Replaced when a test restarts the server, so Dispose stops the latest one.
    /// </summary>
    private GameServer _server;

    public AgreementTests()
    {
        _server = Serve();
        World.Scenes.Load("account");
        Game.StepUntil(() => DataAccountPlayer.PlayerInventory is not null);
        _page = World.Scenes.Find<AccountPage>()!;
        _agreement = _page.Object.Child("recordPanel/agreement")!.Get<Text>()!;
        _page.PlayOn();
        Game.StepUntil(() => DataAccountPlayer.PlayerHeroes!.Heroes.Count == 8);
    }

    public override void Dispose()
    {
        _server.Dispose();
        base.Dispose();
    }

    [Fact]
    public void AfterAnHourWithAClockThatJumpsClientAndServerAgree()
    {
        _page.PlayAnHour();
        Game.StepUntil(() => _agreement.Content != "");
        Assert.Equal(Agreed, _agreement.Content);
        // Makes sure that the simulated hour included purchases.
        Assert.True(DataAccountPlayer.PlayerShop!.CurrencyDailyBought.Count > 1);

        // Adds stamina on the client only. This proves that the comparison notices a difference
        // and doesn't simply report agreement.
        ResourcesUtil.Instance.AddMoney(new Money(MoneyType.Stamina, 2));
        _page.NextHero();
        // The wait ends at the first text that isn't empty, so it relies on NextHero having
        // removed the previous verdict.
        Game.StepUntil(() => _agreement.Content != "");
        Assert.StartsWith("They differ: account", _agreement.Content);
    }

    [Fact]
    public void ACollectorsDayIsTheSameOnBothSidesAndAfterARestart()
    {
        _page.PlayWithThings();
        Game.StepUntil(() => _agreement.Content != "");
        Assert.Equal(Agreed, _agreement.Content);
        var helm = ItemActionScenario.Helm;
        Assert.Equal((1, 1, 21, 1), (helm.AwakenStar, helm.AwakenPreUpLevel, helm.Level, DataAccountPlayer.PlayerInventory!.Level));
        Assert.Equal([Runes.EmptySocket], helm.ListSocket);
        Assert.Contains(DataAccountPlayer.PlayerInventory.Equipments, piece => piece.IsLock);
        // Opening a chest and unequipping the helmet are refused while the bag is full.
        Assert.Equal(Enumerable.Repeat($"LOGIC_CODE: {(int)LogicCode.ITEM_FULL_SLOT}", 2), Game.Complaints);

        // The first server has to stop before the second one opens the stored account. The client
        // keeps its own copy in memory, which is then compared with what was loaded.
        _server.Dispose();
        _server = Serve();
        _server.Accounts.Change(() => Assert.Empty(AccountComparison.FindDifferences(DataAccountPlayer.Account, _server.Accounts.Open(1)!, _server.RuleBook)));
    }
}
