namespace Eightfold.Tests;

public sealed class DamagedFileTests : IDisposable
{
    /// <summary>15 seconds.</summary>
    private const int MaxFrames = 15 * 60;

    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>A file that the battle needs is truncated or empty. The player gets an error message and returns to the previous screen.</summary>
    [Theory]
    [InlineData("scenes/gameplayPVEMode.xml", "")]
    [InlineData("scenes/gameplayPVEMode.xml", "<object name='scene'><obj")]
    [InlineData("Player/skill/Char_0/DashAttack.xml", "")]
    [InlineData("Player/skill/Char_0/DashAttack.xml", "<object name='dash'><Dash")]
    [InlineData("Player/controller/Char_0.xml", "")]
    public void BattleWithDamagedFileReturnsToHomeScreen(string damagedFile, string content)
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.CompletedStep };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        SceneManager.Instance.LoadScene(SceneName.SceneDemo);
        _world.StepUntil(() => IsAtHome());
        World.Assets.TextOverride = file => file == damagedFile ? content : null;
        var isReported = false;
        AppSignals.SceneLoadFailed.ListenDespiteErrors(GameManager.Instance, () => isReported = true);
        SceneManager.Instance.LoadScene(SceneName.gameplayPVEMode);
        for (var frame = 0; frame < MaxFrames && !(isReported && IsAtHome()); frame++) _world.Step();
        Assert.True(isReported && IsAtHome(), $"told: {isReported}, still in {SceneManager.Instance.CurrentScene}");
        // The hub closes all toasts when it is entered. The player has to be able to read this one.
        _world.Step(60);
        Assert.Equal("place_damaged".Localize(), PopupManager.Instance.Object.Child("toastPopup")!.GetInChildren<Text>().OrNull()?.Content);
        // An error that recurs in every frame is only logged a few times.
        Assert.True(_world.LoggedProblems.Count < 100, $"{_world.LoggedProblems.Count} complaints");

        static bool IsAtHome() =>
            SceneManager.Instance.CurrentScene == SceneName.SceneDemo && MainMenuCanvas.Instance?.Panels.CurrentPanel == PanelType.MainScreen;
    }
}
