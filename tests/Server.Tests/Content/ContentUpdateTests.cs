/*
 * Checks how the client finds, downloads and caches content published by the server, and how it
 * copes with missing, damaged or unusable files. Publish writes files into the server's content
 * folder, StartServer serves that folder and points the client to it, and Update runs the client's
 * search and download until the content is ready. The tests then read texts and tables through
 * World.Assets, where published files take precedence over built-in ones. Folder, cache and game
 * world belong to a single test.
 */
using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>Updates of the client's content by the server.</summary>
public sealed class ContentUpdateTests : IDisposable
{
    /// <summary>
    /// Without the extension, which is added where the file is read or written.
    /// </summary>
    private const string NamesTable = "conf/player/common/names";

    private readonly GameWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    private string PublishedFolder => Path.Combine(_folder.Path, "content");

    private string CacheFolder => Path.Combine(World.Device.Folders.Cache, "bundles");

    /// <summary>
    /// Gives each test at least one published file that has no built-in counterpart, so reading it
    /// proves that the download worked.
    /// </summary>
    public ContentUpdateTests() => Publish("conf/new/text.txt", "first");

    public void Dispose()
    {
        // The address is static and would otherwise carry over into the next test.
        NetworkConfig.ConfigurationServer = null;
        _world.Dispose();
        _folder.Dispose();
    }

    [Fact]
    public void PublishedFilesOverrideBuiltInOnesUntilTheyAreRemoved()
    {
        using var server = StartServer();
        // Read before the update, while nothing overrides the table yet, for comparison after the
        // removal.
        var builtIn = World.Assets.ReadText(NamesTable + ".csv");
        Publish(NamesTable + ".csv", "name\nNewcomer");
        Update();
        Assert.Equal("name\nNewcomer", World.Assets.ReadText(NamesTable + ".csv"));
        // A table that isn't published still comes from the built-in content.
        Assert.NotNull(World.Assets.ReadText("conf/player/common/hero_sell.csv"));

        Publish("conf/new/text.txt", "second");
        System.IO.File.Delete(Path.Combine(PublishedFolder, NamesTable + ".csv"));
        Update();
        Assert.Equal("second", World.Assets.ReadText("conf/new/text.txt"));
        Assert.Equal(builtIn, World.Assets.ReadText(NamesTable + ".csv"));
        // The download for the earlier content must not stay behind in the cache.
        Assert.Single(Directory.GetFiles(CacheFolder));
    }

    [Fact]
    public void ServerUsesThePublishedTablesToo()
    {
        const string SlotTable = "conf/item/inventory_slot";
        using var server = StartServer();
        // The second round shows that neither side holds on to the table from the first. The
        // server keeps running in between.
        foreach (var capacity in new[] { 60, 75 })
        {
            Publish(SlotTable + ".csv", $"default_capacity,up_slot,up_cost,max_capacity,money_type,money_value\n{capacity},10,20,300,Gem,50");
            Update();
            // With 0 as argument the capacity is the table's default_capacity, so 60 and then 75.
            Assert.Equal(capacity, server.GetTable<InventorySlotData>(SlotTable).GetCapacity(0));
            Assert.Equal(capacity, AssetPaths.InventorySlotData.Get()!.GetCapacity(0));
        }
    }

    /// <summary>The published content may be older than the client, or meant for another version.</summary>
    [Fact]
    public void UnusablePublishedFilesFallBackToBuiltInOnes()
    {
        const string SlotTable = "conf/item/inventory_slot";
        // An empty table can't be used, so the built-in one has to supply the capacity.
        Publish(SlotTable + ".csv", "");
        // Contains a single text. The others, such as "no", have to come from the built-in
        // language file.
        Publish("conf/language/English.txt", "yes = Aye");
        // Spaces and brackets in the path have to survive publishing, download and lookup.
        Publish("conf/new (copy)/text.txt", "copied");
        using var server = StartServer();
        Update();
        Assert.Equal("copied", World.Assets.ReadText("conf/new (copy)/text.txt"));
        Assert.True(AssetPaths.InventorySlotData.Get()!.GetCapacity(0) > 0);
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        Assert.Equal("Aye", "yes".Localize());
        Assert.True(Localize.Has("no"));
    }

    /// <summary>The client reloads the list of files. If the file is still missing, the game starts without it.</summary>
    [Fact]
    public void MissingFileDoesntBlockTheStart()
    {
        using var server = StartServer();
        using var proxy = new DownloadProxy(NetworkConfig.ContentURI) { LosesFiles = true };
        proxy.Open();
        // Sends the client's downloads through the proxy by replacing the version table. Null
        // leaves other files as they are.
        World.Assets.TextOverride = file => file == "version/version.csv" ? $"asset_bundle\n{proxy.Address}" : null;
        // Makes sure that the override works. Otherwise the client would bypass the proxy and the
        // test would pass without a lost file.
        Assert.Equal(proxy.Address, World.Assets.Get<EditionConfig>("version/version")!.ContentUrl);
        Update();
        Assert.False(AssetBundleController.Instance.IsDownloading);
    }

    [Fact]
    public void DamagedCacheFileIsDownloadedAgain()
    {
        using var server = StartServer();
        Update();
        var file = Assert.Single(Directory.GetFiles(CacheFolder));
        var bytes = System.IO.File.ReadAllBytes(file);
        // Flips one bit and keeps the file's length, so the damage only shows in the content
        // itself.
        bytes[^1] ^= 1;
        System.IO.File.WriteAllBytes(file, bytes);
        // Reading discovers the damage: the text is missing, a problem is logged and the cache
        // file is deleted, which lets the next update download it again.
        Assert.Null(World.Assets.ReadText("conf/new/text.txt"));
        Assert.Contains(_world.LoggedProblems, text => text.Contains("damaged"));
        Assert.Empty(Directory.GetFiles(CacheFolder));

        Update();
        Assert.Equal("first", World.Assets.ReadText("conf/new/text.txt"));
    }

    [Fact]
    public void ContentMayChangeBeforeTheDownload()
    {
        var content = AssetBundleController.Instance;
        // Not declared with using, because the server is replaced in the middle of the test.
        var server = StartServer();
        var hasFileList = false;
        content.FindNewContent(() =>
        {
            // The first call only notes that the list has arrived, which leaves time to change the
            // content. A later call means that a new list was loaded, and starts the download for
            // it.
            if (hasFileList) content.StartDownload();
            hasFileList = true;
        });
        _world.StepUntil(() => hasFileList);
        Publish("conf/new/text.txt", "second");
        // Has to be read before the server is disposed of. The new server takes over the same
        // port, so the client still finds it.
        var port = server.ConfigurationPort;
        server.Dispose();
        using var restartedServer = StartServer(port);
        // Starts with the outdated list. The client has to notice this and load the list again,
        // which calls the callback above.
        content.StartDownload();
        _world.StepUntil(() => World.Assets.ReadText("conf/new/text.txt") == "second");
    }

    /// <summary>The game starts without the file. The client keeps trying, and uses the file once it is intact.</summary>
    [Fact]
    public void DamagedDownloadDoesntBlockTheStart()
    {
        using var server = StartServer();
        using var proxy = new DownloadProxy(NetworkConfig.ContentURI) { DamagesFiles = true };
        proxy.Open();
        World.Assets.TextOverride = file => file == "version/version.csv" ? $"asset_bundle\n{proxy.Address}" : null;
        Assert.Equal(proxy.Address, World.Assets.Get<EditionConfig>("version/version")!.ContentUrl);
        Update();
        Assert.False(AssetBundleController.Instance.IsDownloading);
        proxy.DamagesFiles = false;
        // There is no second Update here, so the client has to repeat the download by itself.
        _world.StepUntil(() => World.Assets.ReadText("conf/new/text.txt") == "first");
    }

    /// <summary>
    /// Port 0 keeps the port from the options. Another value reopens a known port after a restart.
    /// </summary>
    private GameServer StartServer(int port = 0)
    {
        var options = _folder.Options() with { ContentFolder = PublishedFolder };
        var server = new GameServer(port == 0 ? options : options with { ConfigurationPort = port });
        NetworkConfig.ConfigurationServer = $"127.0.0.1:{server.ConfigurationPort}";
        return server;
    }

    /// <summary>
    /// Creates missing folders and overwrites an existing file, so it works before the server
    /// starts as well as for a new version.
    /// </summary>
    private void Publish(string file, string text)
    {
        var path = Path.Combine(PublishedFolder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        System.IO.File.WriteAllText(path, text);
    }

    private void Update()
    {
        // The download is passed as the callback, as it needs the list of files that the search
        // loads first.
        AssetBundleController.Instance.FindNewContent(AssetBundleController.Instance.StartDownload);
        _world.StepUntil(() => AssetBundleController.Instance.IsReady);
    }
}
