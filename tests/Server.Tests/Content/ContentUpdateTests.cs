using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>Updates of the client's content by the server.</summary>
public sealed class ContentUpdateTests : IDisposable
{
    private const string File = "conf/player/common/names";

    private readonly GameWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    private string Content => Path.Combine(_folder.Path, "content");

    private string Cache => Path.Combine(World.Device.Folders.Cache, "bundles");

    public ContentUpdateTests() => Publish("conf/new/text.txt", "first");

    public void Dispose()
    {
        NetworkConfig.ConfigurationServer = null;
        _world.Dispose();
        _folder.Dispose();
    }

    [Fact]
    public void WhatIsPublishedWinsOverTheBuiltInFileAndAChangeArrivesWithTheNextCheck()
    {
        using var server = Serve();
        var builtIn = World.Assets.ReadText(File + ".csv");
        Publish(File + ".csv", "name\nNewcomer");
        Update();
        Assert.Equal("name\nNewcomer", World.Assets.ReadText(File + ".csv"));
        Assert.NotNull(World.Assets.ReadText("conf/player/common/hero_sell.csv"));

        Publish("conf/new/text.txt", "second");
        System.IO.File.Delete(Path.Combine(Content, File + ".csv"));
        Update();
        Assert.Equal("second", World.Assets.ReadText("conf/new/text.txt"));
        Assert.Equal(builtIn, World.Assets.ReadText(File + ".csv"));
        Assert.Single(Directory.GetFiles(Cache));
    }

    [Fact]
    public void TheServerCountsByWhatItTellsItsClients()
    {
        const string SlotTable = "conf/item/inventory_slot";
        using var server = Serve();
        foreach (var room in new[] { 60, 75 })
        {
            Publish(SlotTable + ".csv", $"default_capacity,up_slot,up_cost,max_capacity,money_type,money_value\n{room},10,20,300,Gem,50");
            Update();
            Assert.Equal(room, server.GetTable<InventorySlotData>(SlotTable).GetCapacity(0));
            Assert.Equal(room, Loaders.InventorySlotData.Get()!.GetCapacity(0));
        }
    }

    /// <summary>The published content may be older than the client, or meant for another version.</summary>
    [Fact]
    public void WhereThePublishedContentIsOfNoUseTheBuiltInOneServes()
    {
        const string SlotTable = "conf/item/inventory_slot";
        Publish(SlotTable + ".csv", "");
        Publish("conf/language/English.txt", "yes = Aye");
        Publish("conf/new (copy)/text.txt", "copied");
        using var server = Serve();
        Update();
        Assert.Equal("copied", World.Assets.ReadText("conf/new (copy)/text.txt"));
        Assert.True(Loaders.InventorySlotData.Get()!.GetCapacity(0) > 0);
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        Assert.Equal("Aye", "yes".Localize());
        Assert.True(Localize.Has("no"));
    }

    /// <summary>The client reloads the list of files. If the file is still missing, the game starts without it.</summary>
    [Fact]
    public void WhatIsListedButMissingHoldsNobodyUp()
    {
        using var server = Serve();
        using var gate = new DownloadGate(NetworkConfig.ContentURI) { IsLosing = true };
        gate.Open();
        World.Assets.TextOverride = file => file == "version/version.csv" ? $"asset_bundle\n{gate.Address}" : null;
        Assert.Equal(gate.Address, World.Assets.Get<VersionConfig>("version/version")!.AssetBundle);
        Update();
        Assert.False(AssetBundleController.Instance.IsDownloadingAsset);
    }

    [Fact]
    public void ADamagedFileIsNeverReadAndComesAnew()
    {
        using var server = Serve();
        Update();
        var file = Assert.Single(Directory.GetFiles(Cache));
        var bytes = System.IO.File.ReadAllBytes(file);
        bytes[^1] ^= 1;
        System.IO.File.WriteAllBytes(file, bytes);
        Assert.Null(World.Assets.ReadText("conf/new/text.txt"));
        Assert.Contains(_world.Complaints, text => text.Contains("damaged"));
        Assert.Empty(Directory.GetFiles(Cache));

        Update();
        Assert.Equal("first", World.Assets.ReadText("conf/new/text.txt"));
    }

    [Fact]
    public void AServerThatComesBackWithOtherContentHoldsNobodyUp()
    {
        var content = AssetBundleController.Instance;
        var server = Serve();
        var isKnown = false;
        content.GetVersionLink(() =>
        {
            if (isKnown) content.DownLoadAsset();
            isKnown = true;
        });
        _world.StepUntil(() => isKnown);
        Publish("conf/new/text.txt", "second");
        var port = server.ConfigurationPort;
        server.Dispose();
        using var next = Serve(port);
        content.DownLoadAsset();
        _world.StepUntil(() => World.Assets.ReadText("conf/new/text.txt") == "second");
    }

    /// <summary>The game starts without the file. The client keeps trying, and uses the file once it is intact.</summary>
    [Fact]
    public void WhatNeverArrivesSoundHoldsNobodyUp()
    {
        using var server = Serve();
        using var gate = new DownloadGate(NetworkConfig.ContentURI) { IsDamaging = true };
        gate.Open();
        World.Assets.TextOverride = file => file == "version/version.csv" ? $"asset_bundle\n{gate.Address}" : null;
        Assert.Equal(gate.Address, World.Assets.Get<VersionConfig>("version/version")!.AssetBundle);
        Update();
        Assert.False(AssetBundleController.Instance.IsDownloadingAsset);
        gate.IsDamaging = false;
        _world.StepUntil(() => World.Assets.ReadText("conf/new/text.txt") == "first");
    }

    private GameServer Serve(int port = 0)
    {
        var options = _folder.Options() with { ContentFolder = Content };
        var server = new GameServer(port == 0 ? options : options with { ConfigurationPort = port });
        NetworkConfig.ConfigurationServer = $"127.0.0.1:{server.ConfigurationPort}";
        return server;
    }

    private void Publish(string file, string text)
    {
        var path = Path.Combine(Content, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        System.IO.File.WriteAllText(path, text);
    }

    private void Update()
    {
        AssetBundleController.Instance.GetVersionLink(AssetBundleController.Instance.DownLoadAsset);
        _world.StepUntil(() => AssetBundleController.Instance.IsReady);
    }
}
