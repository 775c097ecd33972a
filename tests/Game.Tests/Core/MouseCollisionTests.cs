/*
 * Checks that a collider reports a press and its release only when the press starts on it. The
 * test places a circle before a camera and collects the events in a list. A local helper plays
 * each gesture in three frames, so that press, move and lift are handled separately.
 */
using System.Numerics;

namespace Eightfold.Tests;

public class MouseCollisionTests
{
    [Fact]
    public void MouseEventsRequirePressOnObject()
    {
        using var world = new GameWorld();
        new SceneObject("camera").Add<Camera>();
        var target = new SceneObject("thing");
        target.Add<CircleCollider>().Radius = 1;
        var events = new List<string>();
        var mouseEvents = target.Add<ColliderPressEvents>();
        mouseEvents.Pressed.Add(_ => events.Add("down"));
        mouseEvents.Released.Add(_ => events.Add("up"));
        world.Step();
        // The circle has radius 1 around the origin, so x = 1.5 lies outside it.
        var (inside, outside) = (ToScreen(Vector2.Zero), ToScreen(new Vector2(1.5f, 0)));

        Press(outside, inside);
        Assert.Empty(events);
        Press(inside, outside);
        Assert.Equal(["down", "up"], events);

        void Press(Vector2 from, Vector2 to)
        {
            world.Input.PressAt(from.X, from.Y);
            world.Step();
            world.Input.MoveTo(to.X, to.Y);
            world.Step();
            world.Input.Lift();
            world.Step();
        }

        static Vector2 ToScreen(Vector2 point) => World.Painter.MainCamera!.ToScreen(point);
    }
}
