using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>The developers' account scene plays; whatever is won, bought or grows by itself, both sides count alike.</summary>
public sealed class AgreementTests : IDisposable
{
    private readonly GameWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    public void Dispose()
    {
        NetworkConfig.ConfigurationServer = null;
        _world.Dispose();
        _folder.Dispose();
    }

    [Fact]
    public void AfterAnHourWithAClockThatJumpsClientAndServerAgree()
    {
        Directory.CreateDirectory(World.Device.Folders.Settings);
        SharedSecrets.Of(_folder.Path);
        File.Copy(Path.Combine(_folder.Path, "secrets.json"), Path.Combine(World.Device.Folders.Settings, "secrets.json"));
        using var server = new GameServer(new ServerOptions(_folder.Path, TestWorld.ContentFolder));
        NetworkConfig.ConfigurationServer = $"127.0.0.1:{server.ConfigurationPort}";
        World.Scenes.Load("account");
        _world.StepUntil(() => DataAccountPlayer.PlayerInventory is not null);
        var page = World.Scenes.Find<AccountPage>()!;
        var agreement = page.Object.Child("recordPanel/agreement")!.Get<Text>()!;
        page.PlayOn();
        _world.StepUntil(() => DataAccountPlayer.PlayerHeroes!.Heroes.Count == 8);

        page.PlayAnHour();
        _world.StepUntil(() => agreement.Content != "");
        Assert.Equal("Client and server agree", agreement.Content);
        // It did happen: a level, a bought meal, a video.
        Assert.True(DataAccountPlayer.PlayerShop!.CurrencyDailyBought.Count > 1);

        ResourcesUtil.Instance.AddMoney(new Money(MoneyType.Stamina, 1));
        page.NextHero();
        _world.StepUntil(() => agreement.Content != "");
        Assert.StartsWith("They differ: account", agreement.Content);
    }
}
