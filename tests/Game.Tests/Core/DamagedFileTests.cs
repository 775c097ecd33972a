namespace Eightfold.Tests;

public sealed class DamagedFileTests : IDisposable
{
    /// <summary>15 seconds.</summary>
    private const int MostFrames = 15 * 60;

    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>A file that the battle needs is truncated or empty. The player gets an error message and returns to the previous screen.</summary>
    [Theory]
    [InlineData("scenes/gameplayPVEMode.xml", "")]
    [InlineData("scenes/gameplayPVEMode.xml", "<object name='scene'><obj")]
    [InlineData("Player/skill/Char_0/DashAttack.xml", "")]
    [InlineData("Player/skill/Char_0/DashAttack.xml", "<object name='dash'><Dash")]
    [InlineData("Player/controller/Char_0.xml", "")]
    public void NobodyIsLeftInABattleThatCantBeFought(string damaged, string content)
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.STEP_COMPLETE };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        SceneManager.Instance.LoadScene(SceneName.SceneDemo);
        _world.StepUntil(() => IsAtHome());
        World.Assets.TextOverride = file => file == damaged ? content : null;
        var isTold = false;
        AppSignals.SceneLoadFailed.ListenAlways(GameManager.Instance, () => isTold = true);
        SceneManager.Instance.LoadScene(SceneName.gameplayPVEMode);
        for (var frame = 0; frame < MostFrames && !(isTold && IsAtHome()); frame++) _world.Step();
        Assert.True(isTold && IsAtHome(), $"told: {isTold}, still in {SceneManager.Instance.CurrentScene}");
        // An error that recurs in every frame is only logged a few times.
        Assert.True(_world.Complaints.Count < 100, $"{_world.Complaints.Count} complaints");

        static bool IsAtHome() =>
            SceneManager.Instance.CurrentScene == SceneName.SceneDemo && MainMenuCanvas.Instance?.ControllerPanel.CurrentWindow == MainMenuPanelType.MainScreen;
    }
}
