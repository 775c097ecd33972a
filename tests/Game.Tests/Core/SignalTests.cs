namespace Eightfold.Tests;

public class SignalTests
{
    private static readonly Signal<int> Score = new();

    private sealed class Screen : SceneComponent;

    [Fact]
    public void ListenersMayThrowComeAndLeaveDuringAPost()
    {
        using var world = new GameWorld();
        var heard = new List<string>();
        var (stays, leaves) = (NewScreen(), NewScreen());
        Score.Listen(stays, () =>
        {
            heard.Add("first");
            if (leaves == null) return;
            leaves.Object.DestroyNow();
            Score.Listen(stays, () => heard.Add("late"));
        });
        Score.Listen(leaves, () => heard.Add("leaving"));
        Score.Listen(stays, _ => throw new InvalidOperationException("on purpose"));
        Score.ListenAlways(stays, _ => throw new InvalidOperationException("each time"));
        Score.Listen(stays, points => heard.Add($"last {points}"));

        Score.Post(5);
        Assert.Equal(["first", "last 5"], heard);
        Assert.Contains(world.Complaints, line => line.Contains("Score") && line.Contains("on purpose"));

        heard.Clear();
        world.Complaints.Clear();
        Score.Post(6);
        Assert.Equal(["first", "last 6", "late"], heard);
        Assert.Contains("each time", Assert.Single(world.Complaints));
    }

    [Fact]
    public void ASwitchedOffScreenHearsAndNobodyDoesInTheNextWorld()
    {
        var heard = 0;
        using (new GameWorld())
        {
            var screen = NewScreen();
            screen.Object.PersistAcrossScenes();
            Score.Listen(screen, () => heard++);
            screen.Object.ActiveSelf = false;
            Score.Post(1);
            Assert.Equal(1, heard);
        }
        using var next = new GameWorld();
        Score.Post(1);
        Assert.Equal(1, heard);
    }

    private static Screen NewScreen() => new SceneObject("screen").Add<Screen>();
}
