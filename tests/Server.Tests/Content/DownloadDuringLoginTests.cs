/*
 * Logs a player in through the start screen while the content files are held back, then releases
 * them and waits until the start scene is gone and the content is ready. A GameServer runs on a
 * temporary folder, and a DownloadProxy in front of its content address withholds the files until
 * Open. The client has to know both addresses before the loading scene starts.
 */
using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>A content update may finish during the login or long after. The hub waits for it, the first battle of a new player doesn't.</summary>
public sealed class DownloadDuringLoginTests : IDisposable
{
    private readonly GameWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    private static bool HasLoaded => World.Scenes.Find<StartScene>() == null;

    private static bool IsStartButton(Button button) => button.Name == "tabToPlayButton";

    public void Dispose()
    {
        // The address is static and would otherwise leak into the next test.
        NetworkConfig.ConfigurationServer = null;
        _world.Dispose();
        _folder.Dispose();
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, true)]
    [InlineData(true, false)]
    public void LoginSucceedsDuringADownload(bool isSlow, bool isBeginner)
    {
        // Set when the account parts arrive, because PlayerBasicInfo is null-checked away here and
        // belongs to the login's answer.
        if (!isBeginner)
            AccountSignals.PartsRequestAnswered.Listen(GameManager.Instance,
                () => DataAccountPlayer.PlayerBasicInfo!.TutorialStep = TutorialManagerNew.CompletedStep);
        Directory.CreateDirectory(World.Device.Folders.Settings);
        // Creates the secrets before the server starts, so that the server and the client's
        // settings folder hold the same ones.
        SharedSecrets.LoadOrCreate(_folder.Path);
        File.Copy(Path.Combine(_folder.Path, "secrets.json"), Path.Combine(World.Device.Folders.Settings, "secrets.json"));
        using var server = new GameServer(_folder.Options());
        NetworkConfig.ConfigurationServer = $"127.0.0.1:{server.ConfigurationPort}";
        using var proxy = new DownloadProxy(NetworkConfig.ContentURI);
        World.Assets.TextOverride = file => file == "version/version.csv" ? $"asset_bundle\n{proxy.Address}" : null;
        Assert.Equal(proxy.Address, World.Assets.Get<EditionConfig>("version/version")!.ContentUrl);

        World.Scenes.Load(nameof(SceneName.loadingMenu));
        var buttons = new List<Button>();
        _world.StepUntil(() =>
        {
            foreach (var root in World.Scenes.Current.Roots) root.GetAllInChildren(buttons);
            return buttons.Exists(IsStartButton);
        });
        buttons.Find(IsStartButton)!.Click();
        Assert.False(AssetBundleController.Instance.IsReady);
        if (isSlow)
        {
            _world.StepUntil(() => DataAccountPlayer.PlayerInventory is not null);
            // A beginner gets into the battle without the content. Others must still be on the
            // start scene after 200 steps.
            if (isBeginner) _world.StepUntil(() => HasLoaded && ManagerModeBase.Instance != null);
            else _world.Step(200);
            Assert.Equal(isBeginner, HasLoaded);
            Assert.False(AssetBundleController.Instance.IsReady);
        }
        proxy.Open();
        _world.StepUntil(() => HasLoaded && AssetBundleController.Instance.IsReady);
        Assert.Equal(1, DataAccountPlayer.PlayerBasicInfo!.Level);
        Assert.Empty(_world.LoggedProblems);
    }
}
