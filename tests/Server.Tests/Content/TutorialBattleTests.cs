/*
 * Drives the tutorial battle from its first wave to its end, with StartBattle providing a local
 * account and KillEnemies acting as the player in each step. The first test ties each button's
 * unlocking to the number of enemies spawned so far. The second runs a battle beside a download
 * that a DownloadProxy holds back, and expects the popup to pause the game until it is closed or
 * the download completes.
 */
using System.Numerics;
using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>The tutorial battle, which new players may finish before a content update has been downloaded.</summary>
public sealed class TutorialBattleTests : IDisposable
{
    private readonly GameWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    private static ManagerModeBase Battle => ManagerModeBase.Instance!;

    private static PanelManager Panels => MainMenuCanvas.Instance!.Panels;

    public void Dispose()
    {
        // Later tests share this static address, and the server behind it is gone by then.
        NetworkConfig.ConfigurationServer = null;
        _world.Dispose();
        _folder.Dispose();
    }

    /// <summary>Every second wave unlocks buttons when it begins, but not earlier. After the last enemy, the battle ends.</summary>
    [Fact]
    public void ButtonsAreUnlockedStepByStep()
    {
        StartBattle();
        var buttons = new List<CooldownButton>();
        Battle.Object.GetAllInChildren(buttons, includeInactive: true);
        buttons.RemoveAll(button => button.Object.Get<TutorialButtonLock>() == null);
        var (unlocked, enemyCount) = (new List<(string Button, int EnemyCount)>(), 0);
        // Counts from here on, after StartBattle has returned; the expected numbers depend on
        // that.
        BattleSignals.EnemySpawned.Listen(Battle, _ => enemyCount++);
        var mark = Battle.Object.Child("mark")!;
        _world.StepUntil(() =>
        {
            foreach (var button in buttons.Where(static button => !button.IsLocked))
                if (unlocked.TrueForAll(known => known.Button != button.Object.Name))
                    unlocked.Add((button.Object.Name, enemyCount));
            Assert.True(unlocked.Count == 0 || !mark.IsActive);
            return KillEnemies(Battle.IsFightInactive);
        });
        // The number tells how many enemies had spawned when the button was unlocked. For example,
        // "dash" appears once two have spawned and "skill1" once six have, so the waves before it
        // brought two and four. The last three buttons share 11 and are unlocked together.
        Assert.Equal([("attack", 0), ("jump", 0), ("dash", 2), ("skill1", 6), ("skill2", 11), ("skill3", 11), ("ultimate", 11)], unlocked);
        Assert.True(Battle.HasWon);
        _world.StepUntil(() => ManagerModeBase.Instance == null);
    }

    /// <summary>After a victory or defeat, the player waits in the download popup, or closes it and fights on.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void BattleEndsWhenTheDownloadIsComplete(bool hasFallen, bool fightsOn)
    {
        var content = Path.Combine(_folder.Path, "content");
        Directory.CreateDirectory(Path.Combine(content, "conf"));
        File.WriteAllText(Path.Combine(content, "conf", "news.txt"), "news");
        using var server = new GameServer(_folder.Options() with { ContentFolder = content });
        NetworkConfig.ConfigurationServer = $"127.0.0.1:{server.ConfigurationPort}";
        using var proxy = new DownloadProxy(NetworkConfig.ContentURI);
        // Replaces the version file with a table of one column and one row, which leads the client
        // to the proxy.
        World.Assets.TextOverride = file => file == "version/version.csv" ? $"asset_bundle\n{proxy.Address}" : null;
        Assert.Equal(proxy.Address, World.Assets.Get<EditionConfig>("version/version")!.ContentUrl);
        AssetBundleController.Instance.FindNewContent(AssetBundleController.Instance.StartDownload);
        // Without this wait, the battle could end before the download has begun, and no popup
        // would be due.
        _world.StepUntil(() => AssetBundleController.Instance.IsDownloading);
        StartBattle();
        if (hasFallen) Battle.Finish(isWin: false);

        // After a victory or defeat, KillEnemies returns its argument unchanged, so this waits for
        // the panel.
        _world.StepUntil(() => KillEnemies(Panels.CurrentPanel == PanelType.ContentDownloadProgress));
        _world.Step(30);
        Assert.Equal(0, World.Time.Scale.Value);
        if (fightsOn)
        {
            Panels.GetCurrentPanel()!.Close();
            _world.StepUntil(() => KillEnemies(World.Time.Scale.Value == 1 && !Battle.IsFightInactive));
            // Gives the popup time to return by mistake while the download is still held back.
            _world.Step(60);
            Assert.NotEqual(PanelType.ContentDownloadProgress, Panels.CurrentPanel);
        }
        proxy.Open();
        // When the download ends, an unfinished battle may have to be fought to its end first, so
        // the hero goes on killing.
        _world.StepUntil(() => ManagerModeBase.Instance == null || KillEnemies(false));
    }

    private void StartBattle()
    {
        var account = DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        account.ReactivePlayerInfo = new ReactivePlayerInfo(account);
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        World.Scenes.Load(nameof(SceneName.gameplayTutorial));
        // The instance may exist before the fight is active, and KillEnemies would do nothing
        // until then.
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
    }

    /// <summary>Moves the hero into the next arena, and kills all enemies that are there.</summary>
    private static bool KillEnemies(bool isOver)
    {
        if (isOver || Battle.IsFightInactive) return isOver;
        // Entering the zone starts its wave. The hero is placed slightly above the ground of the
        // first arena not yet started.
        if (Battle.Arenas.Find(zone => !zone.IsStarted).OrNull() is { } zone)
            Battle.PlayerTeam.CurrentHero.SetPosition(zone.Transform.Position + new Vector3(0, 0.1f, 0));
        foreach (var enemy in Battle.Enemies.Where(enemy => enemy.CanLoseHealth && !enemy.State.IsDead).ToList()) enemy.OnDead(default);
        return false;
    }
}
