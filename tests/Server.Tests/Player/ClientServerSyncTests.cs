/*
 * Lets the account scene play by itself and reads its verdict on whether client and server hold
 * the same account. The constructor starts the server, loads the scene, and waits until the
 * account has arrived and has eight heroes, so the tests begin with some progress. Each test then
 * starts an action on the page and waits until the comparison text is no longer empty.
 */
namespace Eightfold.Server.Tests;

/// <summary>Simulates play in the developers' account scene, and checks that client and server compute the same account.</summary>
public sealed class ClientServerSyncTests : ClientServerTestBase
{
    private const string SyncedText = "Client and server agree";

    private readonly AccountPage _page;
    private readonly Text _comparisonText;
    /// <summary>
    /// Replaced when a test restarts the server, so Dispose ends the one in use at that time.
    /// </summary>
    private GameServer _server;

    public ClientServerSyncTests()
    {
        _server = StartServer();
        World.Scenes.Load("account");
        Game.StepUntil(() => DataAccountPlayer.PlayerInventory is not null);
        _page = World.Scenes.Find<AccountPage>()!;
        _comparisonText = _page.Object.Child("recordPanel/agreement")!.Get<Text>()!;
        _page.PlayOn();
        Game.StepUntil(() => DataAccountPlayer.PlayerHeroes!.Heroes.Count == 8);
    }

    public override void Dispose()
    {
        _server.Dispose();
        base.Dispose();
    }

    [Fact]
    public void HourWithClockJumpsStaysInSync()
    {
        _page.PlayAnHour();
        Game.StepUntil(() => _comparisonText.Content != "");
        Assert.Equal(SyncedText, _comparisonText.Content);
        // Makes sure that the simulated hour included purchases.
        Assert.True(DataAccountPlayer.PlayerShop!.CurrencyPackPurchasesToday.Count > 1);

        // Adds stamina on the client alone. The comparison has to notice it, which shows that the
        // agreement above isn't reported regardless of the data.
        ResourcesUtil.Instance.AddMoney(new Money(MoneyType.Stamina, 2));
        _page.NextHero();
        Game.StepUntil(() => _comparisonText.Content != "");
        Assert.StartsWith("They differ: account", _comparisonText.Content);
    }

    [Fact]
    public void ItemActionsStayInSyncAcrossRestart()
    {
        _page.RunItemActions();
        Game.StepUntil(() => _comparisonText.Content != "");
        Assert.Equal(SyncedText, _comparisonText.Content);
        var helm = ItemActionScenario.Helm;
        Assert.Equal((1, 1, 21, 1), (helm.AwakeningStars, helm.AwakeningSteps, helm.Level, DataAccountPlayer.PlayerInventory!.ExpansionCount));
        Assert.Equal([Runes.EmptySocket], helm.Sockets);
        Assert.Contains(DataAccountPlayer.PlayerInventory.Equipments, piece => piece.IsLocked);
        // Opening a chest and unequipping the helmet are refused while the bag is full.
        Assert.Equal(Enumerable.Repeat($"LOGIC_CODE: {(int)LogicCode.ITEM_FULL_SLOT}", 2), Game.LoggedProblems);

        // The new server has only what the old one saved, so the comparison below also covers
        // writing and loading the account.
        _server.Dispose();
        _server = StartServer();
        _server.Accounts.RunAndSave(() =>
            Assert.Empty(AccountComparison.FindDifferences(DataAccountPlayer.Account, _server.Accounts.Open(1)!, _server.RuleBook)));
    }
}
