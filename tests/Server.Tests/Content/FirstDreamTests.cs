/*
 * Plays the tutorial battle in the game world without a login: Dream creates a local account and
 * loads the scene, and Fight is called in each step to clear one arena after the other. One test
 * records the order in which buttons unlock. The other starts a download that a DownloadGate holds
 * back, reaches the download popup, and checks that the battle scene goes away once the gate
 * opens.
 */
using System.Numerics;
using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>The tutorial battle, which new players may finish before a content update has been downloaded.</summary>
public sealed class FirstDreamTests : IDisposable
{
    private readonly GameWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    private static ManagerModeBase Battle => ManagerModeBase.Instance!;

    private static PanelUGUIControl Panels => MainMenuCanvas.Instance!.ControllerPanel;

    public void Dispose()
    {
        NetworkConfig.ConfigurationServer = null;
        _world.Dispose();
        _folder.Dispose();
    }

    /// <summary>The waves of the battle unlock its buttons step by step. After the last enemy, the battle ends.</summary>
    [Fact]
    public void OnePowerWakesAfterTheOther()
    {
        Dream();
        var buttons = new List<ButtonCoolDown>();
        Battle.Object.GetAllInChildren(buttons, includeInactive: true);
        // Leaves only buttons that the tutorial locks; others would disturb the expected order.
        buttons.RemoveAll(button => button.Object.Get<ButtonActionTutorial>() == null);
        var woken = new List<string>();
        var mark = Battle.Object.Child("mark")!;
        _world.StepUntil(() =>
        {
            // Adds each name once, in the step in which its button is first seen unlocked.
            woken.AddRange(buttons.Where(button => !button.IsLock).Select(button => button.Object.Name).Except(woken).ToList());
            // The mark may only show while no button has been unlocked.
            Assert.True(woken.Count == 0 || !mark.IsActive);
            return Fight(Battle.IsFinishGame);
        });
        Assert.Equal(["attack", "jump", "dash", "skill1", "skill2", "skill3", "ultimate"], woken);
        Assert.True(Battle.IsWinGame);
        _world.StepUntil(() => ManagerModeBase.Instance == null);
    }

    /// <summary>After a victory or defeat, the player waits in the download popup, or closes it and fights on.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void TheDreamEndsWhenTheContentIsHere(bool hasFallen, bool fightsOn)
    {
        var content = Path.Combine(_folder.Path, "content");
        Directory.CreateDirectory(Path.Combine(content, "conf"));
        File.WriteAllText(Path.Combine(content, "conf", "news.txt"), "news");
        using var server = new GameServer(_folder.Options() with { ContentFolder = content });
        NetworkConfig.ConfigurationServer = $"127.0.0.1:{server.ConfigurationPort}";
        using var gate = new DownloadGate(NetworkConfig.ContentURI);
        World.Assets.TextOverride = file => file == "version/version.csv" ? $"asset_bundle\n{gate.Address}" : null;
        Assert.Equal(gate.Address, World.Assets.Get<VersionConfig>("version/version")!.AssetBundle);
        // Has to be running before the battle ends, because the popup is expected only while
        // content is missing.
        AssetBundleController.Instance.GetVersionLink(AssetBundleController.Instance.DownLoadAsset);
        _world.StepUntil(() => AssetBundleController.Instance.IsDownloadingAsset);
        Dream();
        // Fight does nothing in a finished battle, so the next loop then just waits for the popup.
        if (hasFallen) Battle.Finish(isWin: false);

        _world.StepUntil(() => Fight(Panels.CurrentWindow == MainMenuPanelType.TutorialDownloadBoard));
        _world.Step(30);
        Assert.Equal(0, World.Time.Scale.Value);
        if (fightsOn)
        {
            Panels.GetCurrentPanel()!.Close();
            // Closing the popup must resume time and reopen the battle, even after a defeat.
            _world.StepUntil(() => Fight(World.Time.Scale.Value == 1 && !Battle.IsFinishGame));
            _world.Step(60);
            Assert.NotEqual(MainMenuPanelType.TutorialDownloadBoard, Panels.CurrentWindow);
        }
        gate.Open();
        // Fight(false) only plays on and returns false, so the loop ends when the battle is gone.
        // The null check comes first because Fight needs an instance.
        _world.StepUntil(() => ManagerModeBase.Instance == null || Fight(false));
    }

    private void Dream()
    {
        // Stands in for the login: the battle gets a new account with a single hero.
        var account = DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        account.ReactivePlayerInfo = new ReactivePlayerInfo(account);
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        World.Scenes.Load(nameof(SceneName.gameplayTutorial));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
    }

    /// <summary>Moves the hero into the next arena, and kills all enemies that are there.</summary>
    private static bool Fight(bool isOver)
    {
        // Passes the caller's condition through, so that Fight can wrap the condition of
        // StepUntil. In a finished battle, nothing is moved or killed.
        if (isOver || Battle.IsFinishGame) return isOver;
        if (Battle.Zones.Find(zone => !zone.IsStarted).OrNull() is { } zone)
            Battle.UserInGame.CurrentController.SetPosition(zone.Transform.Position + new Vector3(0, 0.1f, 0));
        // The copy keeps the loop valid if a death changes the list of enemies.
        foreach (var enemy in Battle.Enemies.Where(enemy => enemy.CanHurt && !enemy.State.IsDead).ToList()) enemy.OnDead(default);
        return false;
    }
}
