/*
 * Checks the managers for sound, scenes and server time in a running GameWorld. Scene changes,
 * fades and music take several frames, so most tests start an action, step the world and then read
 * the state. Sixty steps are one second. The scene tests define a small "hub" scene from text in
 * place of the real one.
 */
namespace Eightfold.Tests;

public class ManagerTests
{
    [Fact]
    public void EverySoundTypeAndSceneIsDefined()
    {
        using var world = new GameWorld();
        // PlaySound returns a positive number if the sound could be played.
        Assert.Equal([], Enum.GetValues<SoundType>().Where(type => SoundManager.Instance.PlaySound(type) <= 0));
        Assert.Equal([], Enum.GetValues<SceneName>().Except(SceneManager.Instance.Scenes.Keys));
    }

    [Fact]
    public void SceneLoadsThroughLoadingScreen()
    {
        using var world = new GameWorld();
        Template.FromText("<object name='hub'/>", "scenes/SceneDemo");
        var scenes = SceneManager.Instance;
        // Loading a scene has to cancel pending calls. The action may be null because it never
        // runs.
        var delayedCall = GameManager.Instance.InvokeAfter(5, null);
        scenes.LoadScene(SceneName.SceneDemo);
        Assert.Equal((SceneName.loadingMenu, SceneName.loadingScene, false), (scenes.LastScene, scenes.CurrentScene, delayedCall.IsRunning));
        // The music of the new scene is already chosen while the loading screen is shown.
        Assert.Equal("hub", SoundManager.SceneMusic!.Name);
        world.StepUntil(() => scenes.CurrentScene == SceneName.SceneDemo);
        Assert.NotNull(World.Scenes.Find("hub"));
    }

    [Fact]
    public void FailedSceneLoadReturnsToPreviousScene()
    {
        using var world = new GameWorld();
        Template.FromText("<object name='hub'/>", "scenes/SceneDemo");
        var scenes = SceneManager.Instance;
        scenes.LoadScene(SceneName.SceneDemo);
        world.StepUntil(() => scenes.CurrentScene == SceneName.SceneDemo);
        // This scene doesn't exist.
        scenes.LoadScene(SceneName.gameplayTrickGameMode);
        // Also stops if the missing scene is entered, so that the test fails at the comparison
        // below. All parts of the second condition are needed: right after the call the hub can
        // still exist, but CurrentScene is already the loading screen.
        world.StepUntil(() => scenes.CurrentScene == SceneName.gameplayTrickGameMode
            || World.Scenes.Find("hub") is not null && World.Scenes.Current.Name == "SceneDemo" && scenes.CurrentScene == SceneName.SceneDemo);
        Assert.Equal((SceneName.SceneDemo, "SceneDemo"), (scenes.CurrentScene, World.Scenes.Current.Name));
    }

    [Fact]
    public void VolumeSettingIsConvertedToDecibels()
    {
        using var world = new GameWorld();
        // The values lie on two straight lines. Up to 0.5 the volume rises by 60 dB per unit (-28
        // + 0.3 × 60 = -10), and above that by 20 (-10 + 0.3 × 20 = -4). Zero is an exception: the
        // line would give -40, but silence needs -100.
        foreach (var (volume, decibels) in (ReadOnlySpan<(float, float)>)[(0, -100), (0.2f, -28), (0.5f, -10), (0.8f, -4), (1, 0)])
        {
            PlayerLocalData.Instance.MusicVolume.Value = volume;
            SoundManager.Instance.ApplyMusicVolume();
            Assert.Equal(decibels, World.Sound.GetVolume(SoundGroup.Music), 0.001f);
        }
    }

    [Fact]
    public void MusicIsAudibleAgainAfterFadeOut()
    {
        using var world = new GameWorld();
        var isDone = false;
        SoundManager.Instance.PlayMusic(SoundType.StageBgm);
        SoundManager.Instance.FadeMusic(fadeIn: false, 0.5f, () => isDone = true);
        // The fade takes 30 frames, so 40 are enough to finish it.
        world.Step(40);
        Assert.Equal((true, 0), (isDone, World.Sound.Music.Volume));
        SoundManager.Instance.PlayMusic(SoundType.BossStageBgm);
        world.Step(70);
        // Nothing fades the music in again, so PlayMusic itself has to restore the volume that the
        // fade left at 0.
        Assert.Equal(("boss", 1), (World.Sound.Music.Clip!.Name, World.Sound.Music.Volume));
    }

    [Fact]
    public void ClosedPageDoesNotReplaceMusicOfNewScene()
    {
        using var world = new GameWorld();
        SoundManager.Instance.PlayMusic(SoundType.StageBgm);
        new SceneObject("page").Add<EventBackground>().Music = World.Sound.Music.Clip;
        world.Step(2);
        // Loading the scene removes the page while "boss" begins. A page that closes normally
        // hands back to the scene music, which must not happen here, not even some frames later.
        World.Scenes.Load("battle", () => World.Sound.Music.Play("boss"));
        world.Step(90);
        Assert.Equal("boss", World.Sound.Music.Clip?.Name);
    }

    /// <summary>The next page is activated before the previous one is deactivated. A popup covers its page, which stays active.</summary>
    [Fact]
    public void MusicBelongsToVisibleEventPage()
    {
        using var world = new GameWorld();
        // Both pages are active at first, and the one activated last decides. Closing "valentine"
        // therefore changes nothing, closing the popup brings "lunar" back, and closing the last
        // page brings back the scene music.
        var (page, nextPage) = (CreatePage("valentine"), CreatePage("lunar"));
        page.ActiveSelf = false;
        world.Step(90);
        Assert.Equal("lunar", World.Sound.Music.Clip?.Name);
        var popup = CreatePage("spring");
        world.Step(90);
        Assert.Equal("spring", World.Sound.Music.Clip?.Name);
        popup.ActiveSelf = false;
        world.Step(90);
        Assert.Equal("lunar", World.Sound.Music.Clip?.Name);
        nextPage.ActiveSelf = false;
        world.Step(90);
        Assert.Equal(SoundManager.SceneMusic, World.Sound.Music.Clip);

        static SceneObject CreatePage(string music) => Template.FromText($"<object name='page'><EventBackground music='{music}' /></object>").Create();
    }

    [Fact]
    public void ServerTimeAdvancesDuringPause()
    {
        using var world = new GameWorld();
        GameManager.SetServerTime(1000);
        var pauseOwner = new SceneObject("holder");
        GameApp.PauseGame(pauseOwner);
        world.Step(150);
        // 150 frames are 2.5 seconds, of which two whole ones count. The clock must not depend on
        // the time scale, which is 0 during the pause.
        Assert.Equal((1002, true, 0), (GameManager.GetCurrentTime(), GameApp.IsPaused, World.Time.Scale.Value));
        GameApp.UnPauseGame(pauseOwner);
        Assert.Equal((false, 1), (GameApp.IsPaused, World.Time.Scale.Value));
    }

    /// <summary>Countdowns are updated once per second. If rounding delayed a second, they would show the same one twice.</summary>
    [Fact]
    public void EverySecondOfServerTimeBeginsInItsFrame()
    {
        using var world = new GameWorld();
        // Each pass begins one frame later than the last one ended, so rounding is tested from 20
        // different starting times.
        for (var start = 0; start < 20; start++)
        {
            world.Step();
            GameManager.SetServerTime(1000);
            for (var second = 1; second <= 5; second++)
            {
                world.Step(60);
                Assert.Equal(1000 + second, GameManager.GetCurrentTime());
            }
        }
    }

    /// <summary>A late response over a slow connection must not set a correct clock back.</summary>
    [Theory]
    [InlineData(990, 12, 1000)]
    [InlineData(990, 1, 990)]
    [InlineData(1010, 12, 1010)]
    public void ServerTimeCorrectionAllowsForResponseTime(long reportedTime, double responseSeconds, long expected)
    {
        using var world = new GameWorld();
        GameManager.SetServerTime(1000);
        // The true time lies between the reported time and that time plus the response time. With
        // 990 and 12 seconds, 1000 is within 990 to 1002 and is kept. With 1 second the limit is
        // 991, so the clock is set back to 990. A clock behind the report, as with 1010, is moved
        // forward.
        GameManager.CorrectServerTime(reportedTime, responseSeconds);
        Assert.Equal(expected, GameManager.GetCurrentTime());
    }
}
