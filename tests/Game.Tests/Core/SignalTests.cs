/*
 * Checks which listeners a signal calls when they throw, subscribe, are destroyed or become
 * inactive. Listeners are tied to a screen component, whose end also ends the subscription. The
 * signal is static and shared by the tests, so they rely on each world removing its listeners when
 * it is disposed.
 */
namespace Eightfold.Tests;

public class SignalTests
{
    private static readonly Signal<int> Score = new();

    private sealed class Screen : SceneComponent;

    [Fact]
    public void ListenersMayThrowSubscribeAndUnsubscribeDuringPost()
    {
        using var world = new GameWorld();
        var calls = new List<string>();
        var (permanentListener, leavingListener) = (CreateScreen(), CreateScreen());
        Score.Listen(permanentListener, () =>
        {
            calls.Add("first");
            // A destroyed component equals null, so the second post returns here. Otherwise "late"
            // would be subscribed again.
            if (leavingListener == null) return;
            leavingListener.Object.DestroyNow();
            Score.Listen(permanentListener, () => calls.Add("late"));
        });
        Score.Listen(leavingListener, () => calls.Add("leaving"));
        Score.Listen(permanentListener, _ => throw new InvalidOperationException("on purpose"));
        Score.ListenDespiteErrors(permanentListener, _ => throw new InvalidOperationException("each time"));
        Score.Listen(permanentListener, points => calls.Add($"last {points}"));

        Score.Post(5);
        // "leaving" is skipped as its screen was destroyed earlier in this post, and "late" has to
        // wait for the next post.
        Assert.Equal(["first", "last 5"], calls);
        Assert.Contains(world.LoggedProblems, line => line.Contains("Score") && line.Contains("on purpose"));

        calls.Clear();
        world.LoggedProblems.Clear();
        Score.Post(6);
        Assert.Equal(["first", "last 6", "late"], calls);
        // A listener added with Listen is dropped once it throws, so only the one that was added
        // despite errors is logged again.
        Assert.Contains("each time", Assert.Single(world.LoggedProblems));
    }

    [Fact]
    public void InactiveListenerIsCalledUntilWorldEnds()
    {
        var calls = 0;
        using (new GameWorld())
        {
            var screen = CreateScreen();
            // The screen outlives scene changes, so it's the end of the world that removes the
            // listener.
            screen.Object.PersistAcrossScenes();
            Score.Listen(screen, () => calls++);
            screen.Object.ActiveSelf = false;
            Score.Post(1);
            Assert.Equal(1, calls);
        }
        using var next = new GameWorld();
        Score.Post(1);
        Assert.Equal(1, calls);
    }

    private static Screen CreateScreen() => new SceneObject("screen").Add<Screen>();
}
