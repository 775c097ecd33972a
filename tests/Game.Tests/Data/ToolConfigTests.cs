/*
 * Checks that the developer tool and the game agree on where content lies, and which of the tool's
 * settings a new ToolConfig takes over from an earlier one.
 */
namespace Eightfold.Tests;

public class ToolConfigTests
{
    [Fact]
    public void PlayersLookWhereContentIsPublished()
    {
        using var world = new GameWorld();
        var link = new AssetBundleLink();
        link.Choose([new LinkVersion { Build = UtilityGame.GetVersion(), Data = "1.4.0", UpVersion = 7 }]);
        var published = ToolConfig.GetBucketBundleConfigPath(BundlePlatform.Android, AppSaleType.Free, "1.4.0", 7, BundleType.main);
        Assert.EndsWith("/" + published, link.GetConfigAssetBundleURI());
    }

    [Fact]
    public void TheLastChoiceIsRemembered()
    {
        using var world = new GameWorld();
        // The bucket and the upload version carry over to the next instance, the sale type starts
        // as Free again. The bucket name comes back in lower case with a hyphen for the
        // underscore.
        new ToolConfig { SelectedBucket = "Game_Content", UploadVersion = 3 }.AppSaleType = AppSaleType.Paid;
        var later = new ToolConfig();
        Assert.Equal(("game-content", 3, AppSaleType.Free), (later.GetSelectedBucketName(), later.UploadVersion, later.AppSaleType));
    }
}
