/*
 * Checks that EventDispatcher copes with listeners that change the list, throw, or belong to a
 * destroyed object. Listeners are called in the order of registration, and the tests compare what
 * was heard after each post.
 */
namespace Eightfold.Tests;

public class EventDispatcherTests
{
    private sealed class Screen : SceneComponent;

    [Fact]
    public void ListenersMayThrowRegisterAndLeaveDuringAPost()
    {
        using var world = new GameWorld();
        var bus = EventDispatcher.Instance;
        var heard = new List<string>();
        EventListener late = (_, _) => heard.Add("late");
        EventListener leaving = (_, _) => heard.Add("leaving");
        bus.RegisterListener(EventID.ChangeHP, (_, _) =>
        {
            heard.Add("first");
            // Takes effect at once: "leaving" is skipped although it was registered when the post
            // began. A listener added during a post has to wait for the next one.
            bus.RemoveListener(EventID.ChangeHP, leaving);
            bus.RegisterListener(EventID.ChangeHP, late);
        });
        bus.RegisterListener(EventID.ChangeHP, leaving);
        bus.RegisterListener(EventID.ChangeHP, (_, _) => throw new InvalidOperationException("on purpose"));
        bus.RegisterListener(EventID.ChangeHP, (_, param) => heard.Add($"last {param}"));

        bus.PostEvent(EventID.ChangeHP, null, 5);
        Assert.Equal(["first", "last 5"], heard);
        Assert.Contains(world.Complaints, line => line.Contains("on purpose"));

        heard.Clear();
        bus.PostEvent(EventID.ChangeHP);
        // A null parameter adds nothing after "last ". The first listener registers "late" again
        // here, yet it is heard once in this post.
        Assert.Equal(["first", "last ", "late"], heard);
    }

    [Fact]
    public void ADestroyedScreenHearsNothingAndASwitchedOffOneStillDoes()
    {
        using var world = new GameWorld();
        var heard = 0;
        var screen = new SceneObject("screen").Add<Screen>();
        screen.RegisterListener(EventID.ChangeLanguage, (_, _) => heard++);
        screen.Object.ActiveSelf = false;
        screen.PostEvent(EventID.ChangeLanguage);
        Assert.Equal(1, heard);
        screen.Object.DestroyNow();
        EventDispatcher.Instance.PostEvent(EventID.ChangeLanguage);
        Assert.Equal(1, heard);
        // The registration itself must be gone, not just skipped.
        Assert.Equal(0, EventDispatcher.Instance.ListenerCount);
    }
}
