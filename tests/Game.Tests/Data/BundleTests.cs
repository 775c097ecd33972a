/*
 * Checks how content bundles are chosen, downloaded, cached and validated. Version choice and hash
 * validation are tested on plain objects, while the queue tests drive BundleDownloadQueue through
 * StartNext, ReportProgress, RetryLater and Complete. Retry delays run on game time, so those
 * tests step the GameWorld until a failed bundle is handed out again. xUnit creates a new instance
 * of the class for each case, so each has its own world, disposed of afterwards.
 */
using System.IO.Compression;

namespace Eightfold.Tests;

public sealed class BundleTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData("1.2.0 1.2.2 1.3.0", 1)]
    [InlineData("1.2.3 1.2.2 1.2.3 1.3.0", 0)]
    [InlineData("1.2.2 1.2.2 1.2.0", 1)]
    [InlineData("1.2", 0)]
    [InlineData("1.3.0 2.0.0", -1)]
    [InlineData("", -1)]
    public void ExactVersionWinsOverNewestOlderVersion(string versions, int expectedIndex)
    {
        // An empty string gives an empty list instead of one blank version. For program version
        // 1.2.3, the list 1.2.0, 1.2.2, 1.3.0 yields 1.2.2, because 1.3.0 is newer than the
        // program. With nothing but newer versions, the result is null.
        var entries = versions.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(version => new ContentLink { ProgramVersion = version }).ToList();
        Assert.Equal(expectedIndex < 0 ? null : entries[expectedIndex], ContentLink.Choose(entries, "1.2.3"));
    }

    [Fact]
    public void FailedDownloadRetriesWithGrowingDelayAndBlocksNoOther()
    {
        var download = new BundleDownloadQueue();
        for (var i = 0; i < 7; i++) download.Queue(new AssetBundleInfo { Name = $"{i}", Size = 100 });
        // Five downloads may run at once: this one and the four started next. The sixth call
        // returns null although two bundles still wait.
        var failing = download.StartNext()!;
        for (var i = 1; i < 5; i++) Assert.NotNull(download.StartNext());
        Assert.Null(download.StartNext());

        var retryDelays = new List<double>();
        for (var failure = 0; failure < 7; failure++)
        {
            download.RetryLater(failing);
            var failureTime = World.Time.UnscaledNow;
            // RetryLater frees one slot, which bundles 5 and 6 use during the first wait. They
            // must be completed here, or they would keep the slot and the failed bundle could not
            // restart.
            while (download.StartNext() is var next && next != failing)
            {
                if (next is not null) download.Complete(next);
                _world.Step();
            }
            retryDelays.Add(World.Time.UnscaledNow - failureTime);
        }
        // The delay doubles from one second and is capped at 30, so the sixth is 30 and not 32.
        // Rounding absorbs the length of a world step.
        Assert.Equal([1, 2, 4, 8, 16, 30, 30], retryDelays.Select(delay => Math.Round(delay)));
        Assert.False(download.IsComplete);
        Assert.True(download.DisplayedBytes < download.TotalBytes);
    }

    [Fact]
    public void DownloadProgressNeverDecreases()
    {
        var download = new BundleDownloadQueue();
        download.Queue(new AssetBundleInfo { Name = "a", Size = 1000 });
        download.Queue(new AssetBundleInfo { Name = "b", Size = 1000 });
        var (first, second) = (download.StartNext()!, download.StartNext()!);
        download.ReportProgress(first, 600);
        download.ReportProgress(second, 300);
        Assert.Equal(900u, download.DisplayedBytes);
        download.RetryLater(first);
        // The retry discards the 600 bytes of the first bundle, but the display holds its highest
        // value, 600 + 300 = 900, until real progress exceeds it.
        Assert.Equal(900u, download.DisplayedBytes);
        download.Complete(second);
        Assert.Equal(1000u, download.DisplayedBytes);
        _world.StepUntil(() => download.StartNext() == first);
        download.ReportProgress(first, 1000);
        // Although all bytes have arrived, the display stays 20 short of the total until Complete
        // is called.
        Assert.Equal(1980u, download.DisplayedBytes);
        download.Complete(first);
        Assert.Equal(2000u, download.DisplayedBytes);
    }

    /// <summary>A full disk must not keep the game from starting.</summary>
    [Fact]
    public void UnsavedBundleIsUsedFromMemory()
    {
        using var memory = new MemoryStream();
        // The writer closes before the archive, and both before ToArray, because the zip directory
        // is written on disposal. Without leaveOpen, the stream would be closed along with the
        // archive.
        using (var zip = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
        using (var table = new StreamWriter(zip.CreateEntry("prices.csv").Open())) table.Write("7");
        var bundle = AssetBundleInfo.Create("conf/shop", memory.ToArray(), uploadNumber: 1);
        // A file in place of the cache folder makes saving fail.
        Directory.CreateDirectory(World.Device.Folders.Cache);
        var cachePath = Path.Combine(World.Device.Folders.Cache, "bundles");
        File.WriteAllText(cachePath, "");

        var cache = new BundleCache(cachePath);
        // Store reports success although the file can't be written, and Read then finds the table
        // under the bundle name followed by the entry name.
        Assert.True(cache.Store(bundle, memory.ToArray()));
        cache.Activate(new BundleManifest { Bundles = [bundle] });
        Assert.Equal("7", cache.Read("conf/shop/prices.csv"));
    }

    [Theory]
    [InlineData("../../../../tmp/0123456789abcdef")]
    [InlineData("0123456789ABCDEF0123456789ABCDEF")]
    [InlineData("")]
    public void InvalidHashIsRejected(string hash) => Assert.False(new AssetBundleInfo { Hash = hash }.HasValidHash);
}
